import { authApi } from '@/api/auth'
import { type ApiResponse, type RequestFailure, succeeded } from '@/utils/request'
import { inTime } from '@/utils/inTime'

/**
 * For calls that a server refuses the second time because it has done them the first: then the code is used up, the number
 * taken, the password no longer the old one. Where an answer was lost, `isDone` finds out whether it holds by now, at once
 * and after each further try.
 *
 *   const orDone = useOrDone()
 *   submit(() => orDone(userApi.editphone(form), isBound))
 */
export function useOrDone() {
  let isLost = false
  return async (call: Promise<ApiResponse>, isDone: () => Promise<boolean>): Promise<ApiResponse> => {
    const reply = await call.catch((failure: RequestFailure) => Object.assign(failure, { told: true }))
    const isAnswer = 'code' in reply
    if (isAnswer && succeeded(reply)) return reply
    isLost ||= !isAnswer && !reply.result
    const holds = isLost && isDone().catch((failure: RequestFailure) => void (failure.told = true))
    if (holds && (await inTime(holds, 5000))) return { code: 0, data: true }
    if (isAnswer) return reply
    throw reply
  }
}

/** Whether this is somebody's password: it is tried. */
export async function opens(username: string, password: string) {
  const { access_token } = await authApi.login({ username, password, code: '' })
  authApi.logout(access_token).catch(() => undefined)
  return true
}
