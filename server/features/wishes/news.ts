/*
 * Turns each step of a wish into messages and books the helper's points at the last one. The
 * caller passes in who may be asked, and gets back `newsAfter`, which finds the handler for the
 * step the wish has now, and two functions for closed accounts. `offer` serves both a first
 * acceptance and a wish whose claimant has left, so both reach the same people.
 */
import type { WishType } from '../../../src/api/civora/dxwishbusiness'
import type { Account } from '../../core/accounts'
import type { Server } from '../../core/server'
import { tell } from '../messages/tell'
import { ledgerOf } from '../points/ledger'
import type { WishRecord } from './steps'

/**
 * Keyed by `wishType`. Messages to publishers and clerks lead to pages under `wall`, those to
 * volunteers and helpers to pages under `desk`. `satisfies` makes the compiler demand an entry for
 * each type.
 */
export const kinds = {
  1: { title: '微心愿', wall: 'views/civora/wallWish', desk: 'views/civora/wishHandle' },
  2: { title: '志愿服务', wall: 'views/civora/wallVolunteer', desk: 'views/civora/volunteerHandle' },
} as const satisfies Record<WishType, object>

/** What follows the steps of a wish: whoever waits hears of each, whoever is next is told, and the helper is paid. */
export function newsOf(
  server: Server,
  volunteersFor: (wish: WishRecord) => Account[],
  clerksFor: (wish: WishRecord) => Account[],
) {
  const { book } = ledgerOf(server)

  function tellPublisher({ id, wishType, title: name, releaseUserId }: WishRecord, news: string) {
    const { title, wall } = kinds[wishType]
    tell(server, releaseUserId, title, `“${name}”${news}`, `${wall}/situation?id=${id}`)
  }
  function offer(wish: WishRecord, news: string) {
    const { title, desk, wall } = kinds[wish.wishType]
    tellPublisher(wish, news)
    // Asked once, as the same list also decides whether the clerks are told instead.
    const volunteers = volunteersFor(wish)
    for (const { userId } of volunteers)
      tell(server, userId, title, `“${wish.title}”正在等待认领`, `${desk}/details?id=${wish.id}`)
    // Nobody would hear of it: the community finds somebody.
    for (const { userId } of volunteers.length ? [] : clerksFor(wish))
      tell(server, userId, title, `“${wish.title}”还没有志愿者，请帮忙联系`, `${wall}/details?id=${wish.id}`)
  }
  const after: Record<string, (wish: WishRecord, user: Account) => void> = {
    10: (wish) => offer(wish, '已由社区受理，正在等待认领'),
    20(wish, { userId, nickname }) {
      const { title, desk } = kinds[wish.wishType]
      tellPublisher(wish, `已由${nickname}认领`)
      const next = `您已认领“${wish.title}”，请联系${wish.fullName}（${wish.tel}），办好后填写办理情况`
      tell(server, userId, title, next, `${desk}/myDetails?id=${wish.id}`)
    },
    30: (wish) => tellPublisher(wish, '已办理，请您评价'),
    40({ id, wishType, title: name, handleUserId, integralNum }, publisher) {
      const { title, desk } = kinds[wishType]
      const helper = server.accounts.find(handleUserId)!
      // "8" gives 8 and 7.9 gives 7; a missing number becomes NaN and then 0. At 0 or below
      // nothing is booked, and the message leaves out the points.
      const points = Math.trunc(Number(integralNum)) || 0
      const entry = { businessCode: 'volunteer', businessId: String(id), businessName: title }
      if (points > 0) book(helper, publisher, { ...entry, integralNum: points, integralExplain: `完成“${name}”` })
      const earned = points > 0 ? `，您获得${points}积分` : ''
      tell(server, helper.userId, title, `“${name}”已评价${earned}`, `${desk}/myDetails?id=${id}`)
    },
  }
  return {
    newsAfter: ({ step }: WishRecord) => after[step],
    offerAgain: (wish: WishRecord) => offer(wish, '的认领人已注销账号，正在等待重新认领'),
    /** To whoever was about to fulfil it. */
    tellGone({ handleUserId, wishType, title: name, fullName }: WishRecord) {
      const { title, desk } = kinds[wishType]
      if (handleUserId) tell(server, handleUserId, title, `${fullName}已注销账号，不用再办理“${name}”`, `${desk}/index`)
    },
  }
}
