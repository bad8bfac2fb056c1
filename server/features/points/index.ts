import { userOf } from '../../city/people'
import type { Server } from '../../core/server'
import { daysFrom } from '../../core/time'

/** An entry of a resident's points ledger; spending is negative. */
interface PointsEntry {
  businessCode: string
  integralNum: number
  integralExplain: string
  ascriptionUserId: number
  createTime: string
}

const entry = (
  daysAgo: number,
  businessCode: string,
  integralNum: number,
  integralExplain: string,
): Partial<PointsEntry> => ({
  businessCode,
  integralNum,
  integralExplain,
  ascriptionUserId: userOf('resident'),
  createTime: daysFrom(-daysAgo, '08:05:00'),
})

export default (server: Server) => {
  server.menu('社区生活', [['我的积分', 'points', 'gold', 'views/civora/myPoints/index', 'signedIn']])
  server.homeTiles('便民服务', [
    ['积分兑换', 'Points', 'points', 'Orange', 'views/civora/integralExchange/index', 'signedIn'],
  ])
  const ledger = server.table<PointsEntry>('civora/dxbaseintegraldetailed', {
    owner: 'ascriptionUserId',
    add: 'nobody',
    change: 'nobody',
    rows: [
      entry(1, 'signin', 1, '每日签到积分+1'),
      entry(2, 'signin', 1, '每日签到积分+1'),
      entry(3, 'exchange', -20, '兑换洗衣液一瓶'),
      entry(6, 'volunteer', 50, '参加社区志愿服务'),
    ],
  })

  // Asked for signed out, too.
  server.open.get('civora/dxbaseintegraldetailed/getMyPointsNum', ({ user }) =>
    ledger.rows
      .filter(({ ascriptionUserId }) => ascriptionUserId === user?.userId)
      .reduce((sum, { integralNum }) => sum + integralNum, 0),
  )
}
