import type { UserInfo } from '@/api/auth'
import { memberInfoApi, type MemberRecord } from '@/api/cityservice/memberinfo'
import { emit } from '@/platform/events'
import { useUserStore } from '@/store/user'
import { type ApiResponse, replyTo, type RequestFailure, succeeded } from '@/utils/request'

let again: ReturnType<typeof setTimeout> | undefined

/**
 * Who the user is has changed: the gates learn of the new rights, other forms of the new record, and `memberChanged`
 * tells the pages that show it. Answers whether the rights are known, which are asked for until they come.
 */
export async function renewIdentity(pause = 5000) {
  clearTimeout(again)
  const user = useUserStore()
  const { userId } = user
  const read = arrives(user.RefreshMember())
  const isKnown = await arrives(user.RefreshTokenByReal(true))
  if (!isKnown) again = setTimeout(() => userId && user.userId === userId && renewIdentity(pause * 2), pause)
  void read.then(() => emit('memberChanged'))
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

/**
 * The user's member record. A server may refuse a call, or refuse whoever has none: nobody is verified without one, and
 * for all others two refusals say so.
 */
export async function ownRecord(userId: number): Promise<ApiResponse<MemberRecord | null>> {
  const reply = await replyTo(memberInfoApi.getMemberInfo(userId))
  if (succeeded(reply)) return reply
  const found = await memberInfoApi.memberByUserId(userId)
  const hasNone = !succeeded(found) && !useUserStore().permissions.DXROLE_REALNAME
  return hasNone ? { code: 0, data: null } : found
}

/** Until the record is there, the session says whether the user is verified. */
export const verificationOf = (member?: MemberRecord) =>
  member?.smrzState ?? (useUserStore().permissions.DXROLE_REALNAME ? '认证成功' : '待认证')

/**
 * For calls that change who the user is: also whoever has left the page meanwhile sees it everywhere. What is new in the
 * member record and in that of the session counts at once, however long they take to come anew.
 */
export async function changesIdentity<Reply extends ApiResponse>(
  call: Promise<Reply>,
  member: Partial<MemberRecord> = {},
  userInfo: Partial<UserInfo> = {},
) {
  const reply = await call
  if (succeeded(reply)) {
    useUserStore().takeOver(member, userInfo)
    void renewIdentity()
  }
  return reply
}
