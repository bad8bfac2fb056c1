/*
 * Provides the rankings, satisfaction figures and complaints of the telephone hotline. The yearly
 * figures are fixed samples, but dissatisfied calls are counted from the complaints table, so the
 * boards and the list agree. rowsOf joins the two for one side, and all three routes build on it.
 * Two rights decide how much of the ranking a user sees, while the satisfaction list asks for
 * neither.
 */
import type { HotlineHandleRecord } from '../../../src/api/cityservice/livelihoodproblemhandle'
import type { HotlineRankRow, HotlineSatisfactionRow } from '../../../src/api/cityservice/livelihoodhotlinedata'
import type { HotlineDissatisfied } from '../../../src/api/cityservice/livelihoodhotlinedissatisfied'
import type { Account } from '../../core/accounts'
import { refuse } from '../../core/refusal'
import type { Server } from '../../core/server'
import { share } from '../../core/share'
import { daysFrom, now, secondsBetween } from '../../core/time'

/** Satisfied calls, orders in all, finished and accepted in time (percent), red cards, orders that came again. */
type Sample = [
  name: string,
  satisfied: number,
  orders: number,
  done: number,
  taken: number,
  late: number,
  again: number,
]
/**
 * The keys are the sides that the routes ask for. Their order and that of the rows also determine
 * the ids, so inserting a row shifts those after it.
 */
const samples: Record<string, Sample[]> = {
  区县: [
    ['湖滨区', 48, 486, 97.5, 99.1, 4, 12],
    ['东岭区', 37, 352, 95.2, 97.4, 6, 15],
    ['青禾县', 38, 274, 95.2, 98.6, 3, 9],
  ],
  市直: [
    ['澜川市城市管理局', 45, 398, 93.8, 96.7, 9, 21],
    ['澜川市公安局', 29, 167, 98.9, 100, 0, 4],
    ['澜川市司法局', 17, 64, 100, 100, 0, 0],
    ['澜川暖居供热有限公司', 26, 231, 88.4, 91.2, 14, 33],
  ],
}

/** What the telephone office has made of the orders of a year: since the first of January, and today. */
function callsOf(type: string, { deptName, ljgds, cqhps, bmysl }: HotlineRankRow): HotlineHandleRecord {
  // A hundredth of the year's orders stands for today: 486 gives 5.
  const today = Math.round(ljgds / 100)
  // The part of the year that has gone by, by which the yearly figures are scaled.
  const passed = secondsBetween(`${now().slice(0, 4)}-01-01`, now()) / (365 * 24 * 3600)
  // Early in the year the scaled number may be below that of today, which the total must include.
  // Halfway through, 486 orders give 243.
  const since = Math.max(today, Math.round(ljgds * passed))
  // Six in ten calls are passed on and the rest settled at once: of 243 calls 146 are passed on
  // and 97 remain.
  const [back, backToday] = [since, today].map((calls) => Math.round(calls * 0.6)) as [number, number]
  // Rounded down, so 4 in a year give 2 at the half. The minimum below keeps the finished ones
  // from falling under 0 when few calls were passed on.
  const late = Math.floor(cqhps * passed)
  return {
    name: deptName,
    type,
    zjzsljs: since,
    zjjsjd: since - back,
    zjhtblzs: back,
    zjbjfkjs: back - Math.min(back, 1 + late),
    zjhp: late,
    zjcq: late,
    zjbmy: Math.floor(bmysl * passed),
    dqzsljs: today,
    dqjsjd: today - backToday,
    dqhtblzs: backToday,
    dqbjfkjs: Math.max(backToday - 1, 0),
    dqhp: 0,
    dqcq: 0,
    dqbmy: 0,
  }
}

/**
 * One complaint a line: name, channel and text, parted by single spaces. The text itself must not
 * contain a space, or the part behind it is dropped, and the name must occur in the samples to be
 * counted.
 */
const complaints = `
湖滨区 电话 反映电梯困人，维修人员两小时后才到
湖滨区 网站 投诉工地夜间施工，回复说已整改，当晚仍在施工
东岭区 电话 站前路积水，只清理了一侧
东岭区 微信 申请低保，社区让等通知，没有期限
东岭区 电话 旧楼加装电梯征求意见会没有通知一楼住户
青禾县 电话 村里自来水发黄，答复为管道清洗，未见改善
青禾县 电话 秸秆打包机被占用，耽误农时
澜川市城市管理局 微信 路灯报修三次，每次都显示已办结
澜川市城市管理局 电话 早市占道，清理后第二天恢复原样
澜川市城市管理局 电话 公园健身器材损坏，回复没有配件
澜川市公安局 电话 夜间飙车噪音，没有收到处理结果
澜川暖居供热有限公司 电话 室温十六度，测温后一直没有处理
澜川暖居供热有限公司 微信 暖气漏水泡了地板，无人赔付`

export default (server: Server) => {
  const hotline = 'views/cityservice/livelihood/hotline/index' as const
  // Either right is enough to see every column.
  const seesAll = (user: Account) => ['DXROLE_ADMIN', 'DXROLE_YESSWNB'].some((right) => server.can(user, right))
  const seesFirst = (user: Account) => server.can(user, 'DXROLE_YESSWWB')
  server.menu(
    '数据看板',
    [['12345热线', 'phone', 'blue', `${hotline}?dataType=${encodeURIComponent('近一年')}`, 'signedIn']],
    { city: true, when: (user) => seesAll(user) || seesFirst(user) },
  )
  server.menu('数据看板', [['民生满意度', 'like', 'pink', 'views/cityservice/satisfaction/index', 'signedIn']], {
    city: true,
  })
  // Who sees all rankings, and who only the first of them.
  server.role({ roleId: 621, roleCode: 'ROLE_YESSWNB', roleName: '热线全部排名' }, ['official'])
  server.role({ roleId: 622, roleCode: 'ROLE_YESSWWB', roleName: '热线部分排名' }, ['director'])
  // The checks above ask for the right, not for the role, so the roles have an effect only through
  // these grants.
  server.grant('ROLE_YESSWNB', ['DXROLE_YESSWNB'])
  server.grant('ROLE_YESSWWB', ['DXROLE_YESSWWB'])

  // Both sides share one numbering: the districts get 1 to 3, the city's offices 4 to 7.
  const names = Object.values(samples).flatMap((rows) => rows.map(([name]) => name))
  // A name that is not in the samples gets 0, which belongs to no row.
  const idOf = (name: string) => names.indexOf(name) + 1
  const calls = server.table<HotlineDissatisfied>('cityservice/livelihoodhotlinedissatisfied', {
    see: 'city',
    rows: complaints
      .trim()
      .split('\n')
      .map((line, place) => {
        const [name = '', reportSource, reportContent] = line.split(' ')
        return {
          dataId: idOf(name),
          dataType: '不满意',
          reportTime: daysFrom(-place * 3 - 2),
          reportPhone: `139000045${String(place).padStart(2, '0')}`,
          reportSource: `12345${reportSource}`,
          reportContent,
        }
      }),
  })

  // The side comes from the request. Asking for own keys only keeps inherited names such as
  // "constructor" from being taken for a side; an unknown one gives an empty list.
  const rowsOf = (side = '') =>
    (Object.hasOwn(samples, side) ? samples[side]! : []).map(
      ([deptName, mysl, ljgds, asbjl, asjdl, cqhps, cfgds]): HotlineRankRow => {
        const id = idOf(deptName)
        // The first district has two complaints, so its 48 satisfied calls are set against 50 in
        // all.
        const bmysl = calls.rows.filter(({ dataId }) => dataId === id).length
        return { id, deptName, mysl, bmysl, myl: share(mysl, mysl + bmysl), ljgds, asbjl, asjdl, cqhps, cfgds }
      },
    )

  const base = 'cityservice/livelihoodhotlinedata'
  server.city.get(`${base}/getByDeptTypeList/:side`, ({ params, user }) => {
    if (seesAll(user)) return rowsOf(params.side)
    // Checked after the full right, so only users with neither right are refused.
    if (!seesFirst(user)) throw refuse('您没有权限查看该内容')
    // Takes out three columns and leaves the other rankings in place.
    return rowsOf(params.side).map(({ asjdl, cqhps, cfgds, ...row }) => row)
  })
  server.city.get(`${base}/list`, ({ query }) =>
    rowsOf(query.deptType).map(({ id, deptName, mysl, bmysl, myl, ljgds }): HotlineSatisfactionRow => ({
      id,
      deptName,
      satisfiedNum: mysl,
      dissatisfiedNum: bmysl,
      satisfactionRate: myl,
      totalWorkorders: ljgds,
    })),
  )
  // The records of both sides are put into one list, which travels as a JSON string in handle.
  server.city.get('cityservice/livelihoodproblemhandle/lastOneInfo', () => ({
    handle: JSON.stringify({
      data: Object.keys(samples).flatMap((side) => rowsOf(side).map((row) => callsOf(side, row))),
    }),
  }))
}
