/*
 * Sets up the menus, tables and calls for residents' points and daily sign-ins. A sign-in takes
 * two calls: the first adds a row to the sign table, the second names that row's id and books one
 * point for it. An exchange at the desk books a negative entry. The balance is not stored;
 * `balanceOf` sums the ledger's entries whenever it is needed, and both the credit and the
 * exchange write through `book`.
 */
import type { PointsEntry } from '../../../src/api/civora/dxbaseintegraldetailed'
import type { DailySign } from '../../../src/api/core/everydaysign'
import { people, userOf } from '../../city/people'
import type { Account } from '../../core/accounts'
import { refuse } from '../../core/refusal'
import { bare, type Server } from '../../core/server'
import { pageOf } from '../../core/table'
import { daysFrom, now } from '../../core/time'
import { tell } from '../messages/tell'
import { ledgerOf } from './ledger'

type SignIn = DailySign & { createUserId: number; createTime?: string }

const today = () => now().slice(0, 10)

const resident = people.find(({ username }) => username === 'resident')!
const owner = {
  ascriptionUserId: userOf('resident'),
  ascriptionUserName: resident.nickname,
  ascriptionUserMobile: resident.phone,
}
/**
 * `integralNum` carries its sign: positive is earned, negative is spent. The sample entries below
 * add up to 1 + 1 - 20 + 50 = 32.
 */
const entry = (daysAgo: number, businessCode: string, integralNum: number, integralExplain: string, by = '刘淑芬') => ({
  ...owner,
  businessCode,
  integralNum,
  integralExplain,
  createUserName: by,
  createTime: daysFrom(-daysAgo, '08:05:00'),
})

/** Residents earn points by signing in every day and spend them at the community's desk. Each is booked once. */
export default (server: Server) => {
  server.menu('社区生活', [
    ['我的积分', 'points', 'gold', 'views/civora/myPoints/index', 'signedIn'],
    ['每日签到', 'clock', 'teal', 'views/core/everydaysign/index', 'signedIn'],
  ])
  server.homeTiles('便民服务', [['我的积分', 'Points', 'points', 'Orange', 'views/civora/myPoints/index', 'signedIn']])
  const desk = 'views/civora/integralExchange/index'
  server.menu('日常工作', [['积分兑换', 'points', 'orange', desk, 'signedIn']], { city: true })
  server.homeTiles('工作台', [['积分兑换', 'Exchange', 'points', 'Orange', desk, 'signedIn']], 'ROLE_CITY')
  const isAtDesk = (user: Account) => server.can(user, 'DXROLE_CITY')

  const ledger = server.table<PointsEntry>('civora/dxbaseintegraldetailed', {
    owner: 'ascriptionUserId',
    see: 'city',
    like: ['integralExplain', 'ascriptionUserName'],
    filters: {
      // Type 0 lets everything through, 1 keeps what was earned, and another value keeps what was
      // spent.
      typeCode: ({ integralNum }, type) => type === '0' || (type === '1' ? integralNum > 0 : integralNum < 0),
    },
    rows: [
      entry(1, 'signin', 1, '每日签到积分+1', resident.nickname),
      entry(2, 'signin', 1, '每日签到积分+1', resident.nickname),
      entry(3, 'exchange', -20, '兑换洗衣液一瓶'),
      entry(6, 'volunteer', 50, '参加社区志愿服务'),
    ],
  })
  const { balanceOf, book } = ledgerOf(server)

  const base = 'civora/dxbaseintegraldetailed'
  // Asked for signed out, too.
  server.open.get(`${base}/getMyPointsNum`, ({ user }) => balanceOf(user?.userId))
  server.get(`${base}/getByUserList/:id`, ({ params, user }) => {
    const id = Number(params.id)
    // An id that is not a number becomes NaN, which equals no userId, so only the desk gets past
    // this line with it.
    if (id !== user.userId && !isAtDesk(user)) throw refuse('您没有权限查看他人的积分')
    return bare({ code: 0, msg: 'success', data: null, pra: balanceOf(id) })
  })

  /** The balance that the body tells is what the desk has seen; what counts is the ledger. */
  server.post(`${base}/exchange`, ({ body, user }) => {
    const { ascriptionUserId, integralNum: amount = 0, integralExplain = '' } = body<PointsEntry>()
    if (!isAtDesk(user)) throw refuse('只有社区工作人员可以兑换积分')
    const account = server.accounts.find(ascriptionUserId)
    if (!account || !server.accounts.isInUse(account.userId)) throw refuse('没有找到该居民')
    // The amount must come as a negative whole number, for it is booked as it is. 5 and -0.5 are
    // refused, and so is a missing amount, which counts as 0.
    if (!Number.isInteger(amount) || amount >= 0) throw refuse('请填写要消耗的积分')
    // With a balance of 32, -32 passes and leaves 0, while -33 would leave -1 and is refused.
    if (balanceOf(account.userId) + amount < 0) throw refuse('积分不足,不能兑换!')
    const exchange = { businessCode: 'exchange', businessId: '1', businessName: '积分兑换' }
    const id = book(account, user, { ...exchange, integralNum: amount, integralExplain })
    const left = balanceOf(account.userId)
    const text = `您用${-amount}积分兑换了“${integralExplain}”，剩余${left}积分`
    tell(server, account.userId, '社区积分', text, 'views/civora/myPoints/index')
    return id
  })
  // `businessCode` stands after the spread query, so a query cannot widen the list beyond
  // exchanges.
  server.get('civora/dxbaseintegralexchange/page', ({ query, user }) =>
    pageOf(ledger.select({ ...query, businessCode: 'exchange' }, user), query),
  )

  const signs = server.table<SignIn>('core/everydaysign', {
    see: 'owner',
    add: 'users',
    // `signsOf` is a constant declared after the table, so this function must not run while the
    // table is being set up.
    adding({ signTime }, { user }) {
      if (signTime !== today()) throw refuse('只能签到今天，请检查手机的日期')
      if (signsOf(user).some((one) => one.signTime === signTime)) throw refuse('您今天已签到')
    },
    rows: [1, 2, 5].map((daysAgo) => ({
      signContent: '签到',
      signTime: daysFrom(-daysAgo).slice(0, 10),
      createUserId: userOf('resident'),
    })),
  })
  const signsOf = ({ userId }: Account) => signs.having('createUserId', userId)
  server.get('core/everydaysign/myList', ({ user }) => signsOf(user))
  server.get('core/everydaysign/getYearMonthList', ({ query, user }) =>
    signsOf(user).filter(({ signTime }) => signTime.startsWith(query.yearMonth ?? '')),
  )
  server.post(`${base}/saveDxBaseIntegralDetailedCurrency`, ({ body, user }) => {
    const { businessCode, businessId } = body<PointsEntry>()
    // Also of a day that ended between the two calls.
    const isNew = ({ createTime = '' }: SignIn) => createTime > daysFrom(-1)
    // Ids are compared as text, since a body may bring a number or a string. A sign without
    // `createTime` counts as an empty string, which sorts before any date, and earns nothing.
    const sign = signsOf(user).find((one) => String(one.id) === String(businessId) && isNew(one))
    if (businessCode !== 'signin' || !sign) throw refuse('没有找到今天的签到，未能积分')
    const credit = { businessCode, businessId: String(sign.id) }
    // Two phones of one person may both ask for it.
    const own = ledger.having('ascriptionUserId', user.userId)
    const booked = own.find((one) => one.businessCode === businessCode && one.businessId === credit.businessId)
    // Asking again answers the id of the first booking, so a repeated call succeeds without a
    // second point.
    if (booked) return booked.id
    return book(user, user, { ...credit, integralNum: 1, integralExplain: '每日签到积分+1' })
  })
}
