/**
 * Answers as loosely as the servers of real cities do, for trying out that the app takes it: numbers as texts and the
 * reverse, null for what is empty, fields that nobody knows, others left out, times in another form.
 */
export const loose = { on: false }

/** Many servers number new records with more digits than a number can hold exactly, and send them as text. */
export const longId = (number: number) => `17456283746501${String(number).padStart(5, '0')}`

const isNumber = /^(0|[1-9]\d{0,14})$/
const isTime = /^\d{4}-\d\d-\d\d \d\d:\d\d:\d\d$/

function fieldOf(value: unknown): unknown {
  if (typeof value === 'number') return String(value)
  if (typeof value === 'string') {
    if (isNumber.test(value)) return Number(value)
    return isTime.test(value) ? value.replace(' ', 'T') : value || null
  }
  return Array.isArray(value) && !value.length ? null : loosened(value)
}

export function loosened(value: unknown): unknown {
  if (Array.isArray(value)) return value.map((item) => (typeof item === 'object' ? loosened(item) : item))
  if (typeof value !== 'object' || value === null) return value
  const fields = Object.entries(value).map(([name, field]) => [name, fieldOf(field)] as const)
  // Of what is empty, some servers leave out a part.
  const sent = fields.filter(([name, field]) => field !== null || name.length % 2)
  return { ...Object.fromEntries(sent), revision: '3' }
}

/** Who may not sign in learns it by a status of its own. */
const statusOf = ({ status }: Response, path: string) =>
  status === 500 && path.startsWith('/api/auth/') ? 426 : status

export async function loosely(reply: Response, path: string) {
  if (!loose.on || !reply.headers.get('content-type')?.startsWith('application/json')) return reply
  return Response.json(loosened(await reply.json()), { status: statusOf(reply, path) })
}
