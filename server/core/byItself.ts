import type { Account } from './accounts'
import type { Call } from './routes'
import { plain } from './guard'
import type { Server } from './server'
import type { Fields, Table } from './table'
import { testing } from './testing'
import { hoursFrom } from './time'

interface Timed {
  createTime?: string
  updateTime?: string
}

/**
 * For offices in which nobody of the app sits: what has waited there for a minute is handled as their clerk would do it,
 * or an administrator where no clerk is left. `waits` tells which records need something.
 *
 *     const isNew = ({ state }) => state === 1
 *     handledByItself(server, applications, isNotary, isNew, ({ id }, call) => applications.change(call, { id, state: 2 }))
 */
export function handledByItself<Row extends Timed>(
  server: Server,
  table: Table<Row>,
  isClerk: (account: Account, row: Row) => boolean,
  waits: (row: Row) => boolean,
  handle: (row: Row, call: Call) => unknown,
) {
  if (testing) return
  const due = () => {
    const since = hoursFrom(-1 / 60)
    return table.rows.filter((row) => {
      const { updateTime, createTime = '' } = plain(row)
      return (updateTime ?? createTime) < since && waits(plain(row))
    })
  }
  server.every(15, due, (row) => {
    // Somebody else may have been quicker.
    if (!waits(row)) return
    const { accounts } = server
    const isTheirs = (account: Account) => isClerk(account, row)
    const [admin] = accounts.orAdmins([], ({ userId }) => userId !== (row as Fields)[table.owner])
    const user = accounts.all.find(isTheirs) ?? standIn(accounts.former(isTheirs), admin)
    if (user) handle(row, { user } as Call)
  })
}

/** An administrator in the place of a clerk who has left, with the rights of both. */
const standIn = (clerk?: Account, admin?: Account) =>
  clerk && admin ? { ...admin, roles: [...admin.roles, ...clerk.roles], deptId: clerk.deptId } : admin
