/** The server says 0 or "0". */
export const succeeded = (reply: { code?: number | string } | undefined): boolean => String(reply?.code) === '0'
