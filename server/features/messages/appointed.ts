import type { PageAddress } from '../../../src/config/pageTable'
import type { Account } from '../../core/accounts'
import type { Server } from '../../core/server'
import { tell } from './tell'

interface Post {
  /** Under which it is told. */
  title: string
  /** What they become, such as "莫志强的帮扶人". */
  post: string
  /** What it is about. */
  page: PageAddress
}

/**
 * Who works for the city and is entered by phone number to look after somebody or something hears of it, and of the end;
 * whoever has changed it knows.
 */
export function tellAppointed(server: Server, by: Account, then: string[], now: string[], { title, post, page }: Post) {
  function say(phones: string[], text: string) {
    for (const phone of new Set(phones)) {
      const account = server.accounts.byPhone(phone)
      if (account && account.userId !== by.userId && server.can(account, 'DXROLE_CITY'))
        tell(server, account.userId, title, text, page)
    }
  }
  const asked = server.accounts.isInUse(by.userId) ? '请您' : '已注销账号，由您'
  say(
    now.filter((phone) => !then.includes(phone)),
    `${by.nickname}${asked}担任${post}`,
  )
  say(
    then.filter((phone) => !now.includes(phone)),
    `您不再担任${post}`,
  )
}
