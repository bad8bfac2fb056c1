import { readJson } from '../../src/utils/readJson'
import type { Account, Accounts } from './accounts'
import { plain } from './guard'
import type { Fields, Table } from './table'

/** A record that names somebody by phone number. */
export interface Naming {
  /** Whom the number had led to when that person left it. */
  ledTo?: { phone: string; userId: number }
}

/**
 * Whether the phone number in a record means this user. Where `followHolders` looks after the records, they belong to
 * the person: with another number somebody keeps what is theirs, and whoever has the old one next gets nothing of it.
 */
export function means(row: object, phone: unknown, user: Account) {
  const { ledTo } = row as Naming
  return ledTo && ledTo.phone === phone ? ledTo.userId === user.userId : !!phone && phone === user.phone
}

/** Under which number somebody is reached now whom a record names by an older one. */
export function numberNow(accounts: Accounts, row: object, phone: string) {
  const { ledTo } = row as Naming
  return (ledTo?.phone === phone && accounts.find(ledTo.userId)?.phone) || phone
}

/** Also where several numbers are joined by ",", or a text holds a whole form. */
function renewed(value: unknown, from: string, to: string): unknown {
  if (typeof value !== 'string' || !value.includes(from)) return value
  const form = /^[{[]/.test(value) && readJson(value, (_name, part: unknown) => renewed(part, from, to))
  if (form) return JSON.stringify(form)
  return value
    .split(',')
    .map((one) => (one === from ? to : one))
    .join()
}

export function renew(row: Fields, from: string, to: string) {
  for (const [name, value] of Object.entries(plain(row))) {
    const now = renewed(value, from, to)
    if (now !== value) row[name] = now
  }
}

/** In directories and rosters the number of somebody is theirs wherever it stands. */
export const renewNumbers = (accounts: Accounts, rows: () => readonly object[]) =>
  accounts.whenNumberLeft((account, phone) => {
    if (phone) for (const row of rows()) renew(row as Fields, account.phone, phone)
  })

/** What people have given as their own number, so that one reaches them, is their new one from then on. */
export const renewOwnNumbers = (accounts: Accounts, tables: () => Table[]) =>
  accounts.whenNumberLeft((account, phone) => {
    if (!phone) return
    for (const table of tables())
      for (const row of table.rows) {
        const { [table.owner]: owner, createUserId, userId, lawyerId, policeUserId, idcard } = plain(row)
        const isOwn = [owner, createUserId, userId, lawyerId, policeUserId].some((id) => Number(id) === account.userId)
        // Of whom the registers tell is known by the ID number.
        if (isOwn || (idcard && idcard === account.idcard)) renew(row, account.phone, phone)
      }
  })

/** `renew` writes the new number into records that are there to reach people. */
export const followHolders = <Row extends object>(
  accounts: Accounts,
  rows: () => readonly Row[],
  phoneOf: (row: Row) => unknown,
  renew?: (row: Row, phone: string) => void,
) =>
  accounts.whenNumberLeft((account, phone) => {
    for (const row of rows().filter((one) => means(one, phoneOf(one), account))) {
      if (phone) renew?.(row, phone)
      Object.assign(row, { ledTo: { phone: String(phoneOf(row)), userId: account.userId } } satisfies Naming)
    }
  })
