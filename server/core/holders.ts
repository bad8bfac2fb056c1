import type { Account, Accounts } from './accounts'

/** A record that names somebody by phone number. */
interface Naming {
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
