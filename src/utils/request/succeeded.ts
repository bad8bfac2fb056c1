/** The server says 0 or "0". */
export const succeeded = (reply: { code?: number | string } | undefined): boolean => String(reply?.code) === '0'

/** Why the server has refused a call: many don't say. */
export const refusalOf = (reply: { msg?: string } | undefined) => reply?.msg || '操作失败，请稍后再试'
