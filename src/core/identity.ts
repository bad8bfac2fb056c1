import { memberInfoApi, type MemberRecord } from '@/api/cityservice/memberinfo'
import { emit } from '@/platform/events'
import { useUserStore } from '@/store/user'
import { type ApiResponse, replyTo, type RequestFailure, succeeded } from '@/utils/request'

/**
 * Who the user is has changed: the gates learn of the new rights, other forms of the new record, and `memberChanged`
 * tells the pages that show it. Without an answer, which `false` tells, all that waits for the next start.
 */
export async function renewIdentity() {
  const user = useUserStore()
  const isKnown = await arrives(user.RefreshTokenByReal())
  await arrives(user.RefreshMember())
  emit('memberChanged')
  return isKnown
}

/** Nobody has asked for it who would be told of a failure: it would seem to be that of what they have just done. */
const arrives = (call: Promise<unknown>) =>
  call.then(
    () => true,
    (failure: RequestFailure) => {
      failure.told = true
      console.error('what has changed of the user could not be fetched', failure)
      return false
    },
  )

/** The user's member record. None is there only where the server says so: it may also refuse a call. */
export async function ownRecord(userId: number): Promise<ApiResponse<MemberRecord | null>> {
  const reply = await replyTo(memberInfoApi.getMemberInfo(userId))
  return succeeded(reply) ? reply : memberInfoApi.memberByUserId(userId)
}

/** Until the record is there, the session says whether the user is verified. */
export const verificationOf = (member?: MemberRecord) =>
  member?.smrzState ?? (useUserStore().permissions.DXROLE_REALNAME ? '认证成功' : '待认证')

/** For calls that change who the user is: also whoever has left the page meanwhile sees it everywhere. */
export async function changesIdentity<Reply extends ApiResponse>(call: Promise<Reply>) {
  const reply = await call
  if (succeeded(reply)) void renewIdentity()
  return reply
}
