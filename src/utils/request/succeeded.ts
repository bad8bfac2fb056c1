import type { ApiResponse, RequestFailure } from './types'

/** The server says 0 or "0". */
export const succeeded = (reply: { code?: number | string } | undefined): boolean => String(reply?.code) === '0'

/** What a reply brings. A refusal is thrown, with its reason. */
export function dataOf<Data>(reply: ApiResponse<Data>): Data {
  if (succeeded(reply)) return reply.data
  throw { errMsg: reply.msg } satisfies RequestFailure
}

/** The reply to a question for one record. That it is gone, many servers tell as a success without data. */
export const found = <Data>(reply: ApiResponse<Data>) =>
  (succeeded(reply) && reply.data == null ? { ...reply, code: 1, msg: '没有找到该记录' } : reply) as ApiResponse<
    NonNullable<Data>
  >

/**
 * The reply to a call, for whoever tells the user what came of it: a call that failed is refused, too, with its reason. So
 * nobody taps without an answer:
 *
 *     const reply = await replyTo(imMsgApi.recall(message))
 *     if (!succeeded(reply)) return showToast(refusalOf(reply))
 */
export const replyTo = <Data>(call: Promise<ApiResponse<Data>>) =>
  call.catch((failure: RequestFailure): ApiResponse<Data> => {
    failure.told = true
    return { code: 1, msg: failure.errMsg, data: null as Data }
  })

/** Why the server has refused a call: many don't say. */
export const refusalOf = (reply: { msg?: string } | undefined) => reply?.msg || '操作失败，请稍后再试'
