import type { ApiResponse } from './types'

/** The server says 0 or "0". */
export const succeeded = (reply: { code?: number | string } | undefined): boolean => String(reply?.code) === '0'

/** The reply to a question for one record. That it is gone, many servers tell as a success without data. */
export const found = <Data>(reply: ApiResponse<Data>): ApiResponse<Data> =>
  succeeded(reply) && reply.data == null ? { ...reply, code: 1, msg: '没有找到该记录' } : reply

/** Why the server has refused a call: many don't say. */
export const refusalOf = (reply: { msg?: string } | undefined) => reply?.msg || '操作失败，请稍后再试'
