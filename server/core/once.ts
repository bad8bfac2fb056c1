import { succeeded } from '../../src/utils/request/succeeded'
import { readJson } from '../../src/utils/readJson'
import type { Account } from './accounts'
import { refuse } from './refusal'
import type { Call, Manner } from './routes'
import type { Table } from './table'
import { hoursFrom, now } from './time'

interface Answered {
  key: string
  userId?: number
  time: string
  reply: string
}

/**
 * A phone that has lost the reply to a call sends it again under the same key (`src/utils/request/once.ts`). What was
 * done gets its first answer again, for a day; a refusal has done nothing and is not remembered.
 */
export const onceIn = (answered: Table<Answered>, hasChanged: () => boolean) =>
  async function once(call: Call<Account | undefined>, answer: () => Promise<Response>, goesOn?: Manner['goesOn']) {
    const { marks, user } = call
    const key = marks?.saveKey
    if (!key) return answer()
    const since = hoursFrom(-24)
    const find = (key: string) =>
      answered.having('key', key).find((one) => one.userId === user?.userId && one.time > since)
    const known = find(key)
    if (known) return Response.json(JSON.parse(known.reply))
    // The user has changed something since, not knowing that it was stored.
    const stored = marks.former?.split(',').map(find).findLast(Boolean)
    if (stored && !goesOn?.(call)) throw refuse('上次提交已经成功，这次的修改没有保存，请返回查看')
    call.stored = readJson<{ data: unknown }>(stored?.reply)?.data
    const response = await answer()
    // What only asks may be answered anew.
    if (!hasChanged()) return response
    const reply = await response.clone().text()
    if (!succeeded(readJson(reply))) return response
    const isBefore = (time: string) => (answered.rows.at(-1)?.time ?? '9') <= time
    // Those of an hour together: after each removal all are indexed anew.
    if (isBefore(hoursFrom(-25))) while (isBefore(since)) answered.rows.pop()
    answered.add({ key, userId: user?.userId, time: now(), reply })
    return response
  }
