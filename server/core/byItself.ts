import type { Account } from './accounts'
import type { Call } from './routes'
import type { Server } from './server'
import type { Table } from './table'
import { testing } from './testing'
import { hoursFrom } from './time'

interface Timed {
  createTime?: string
  updateTime?: string
}

/**
 * For offices in which nobody of the app sits: what has waited there for a minute is handled as their clerk would do it.
 * `handle` is given every such record and lets those be that need nothing.
 *
 *     handledByItself(server, applications, isNotary, ({ id, state }, call) => state === 1 && applications.change(…))
 */
export function handledByItself<Row extends Timed>(
  server: Server,
  table: Table<Row>,
  isClerk: (account: Account, row: Row) => boolean,
  handle: (row: Row, call: Call) => unknown,
) {
  if (testing) return
  const waiting = () => {
    const since = hoursFrom(-1 / 60)
    return table.rows.filter(({ updateTime, createTime = '' }) => (updateTime ?? createTime) < since)
  }
  server.every(15, waiting, (row) => {
    const user = server.accounts.all.find((account) => isClerk(account, row))
    if (user) handle(row, { user } as Call)
  })
}
