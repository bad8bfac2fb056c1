/*
 * Fills the event table with examples at different stages, dated back from today. Each sample's
 * `head` is split into account, community, stage and days, and `reportOf` turns the rest into a
 * form. A registration goes through the workflow alone and `follow` adds its row; the others are
 * added here, and those handled or done are then linked to an instance through `ywId` 0, as on
 * acceptance.
 */
import type { WorkEvent } from '../../../src/api/core/workeventinfo'
import type { WorkEventType } from '../../../src/api/core/workeventtype'
import { deptOf } from '../../city/departments'
import { positionOf } from '../../city/plan'
import type { Server } from '../../core/server'
import type { Table } from '../../core/table'
import { daysFrom } from '../../core/time'
import { workersOf } from '../grids'
import { houseAt } from '../map/find'
import { sample } from '../workflow/sample'
import { described, numberOf } from './describe'

/** What is not a resident's report, by its source. */
const sources: Record<string, number> = { registered: 2, office: 3, spot: 8 }

/** How often it was passed on; without a number it has no workflow. */
const hands: Record<string, number> = { handled: 1, done: 2 }

/**
 * The same shape that `follow` writes when an instance ends with a text.
 */
const settled = (resultText: string) => ({ eventHandleInfo: JSON.stringify({ resultText }) })

/** Who, where, how far it has come and how many days ago it began. */
const samples: [head: string, type: string, text: string, more?: Partial<WorkEvent> & { photo?: string }][] = [
  ['resident 杨柳社区 waiting 0', '井盖缺失', '菜市场东门井盖松动，骑车经过差点摔倒', { photo: 'manhole' }],
  ['neighbour 杨柳社区 waiting 1', '占用通道', '6号楼消防通道长期停着一辆面包车', { eventUrgent: 1 }],
  ['resident 杨柳社区 handled 5', '垃圾清运', '小区北门的垃圾桶满了两天没有清运', { photo: 'litter' }],
  [
    'resident 荷塘社区 done 4',
    '照明故障',
    '健身广场的两盏路灯不亮，晚上跳舞看不清',
    { photo: 'lamp', ...settled('已联系路灯所，两盏灯都换了新灯泡') },
  ],
  [
    'resident 荷塘社区 done 12',
    '漏水纠纷',
    '楼上卫生间漏水，客厅墙皮脱落，找了几次都没有解决',
    {
      photo: 'leak',
      evaluateNum: 5,
      evaluateExplain: '网格员来了三次，终于修好了，谢谢！',
      eventDemo: 1,
      ...settled('楼上住户已重做防水，并赔偿墙面修补费用'),
    },
  ],
  [
    'resident 春晖社区 refused 7',
    '便民服务',
    '希望帮忙把旧沙发搬到楼下',
    { eventNotEscalation: '4', eventNotEscalationRemark: '大件垃圾可拨打物业电话预约清运，每周六上门' },
  ],
  ['newcomer 晨光社区 handled 3', '飞线充电', '二单元有人从三楼拉线给电动车充电', { eventFocus: 1 }],
  [
    'newcomer 晨光社区 done 9',
    '噪音扰民',
    '烧烤店营业到凌晨两点，影响孩子睡觉',
    settled('店主承诺晚上十点后不再在店外摆桌'),
  ],
  ['worker 杨柳社区 registered 1', '高空坠物', '巡查时发现7号楼外墙瓷砖松动，已拉警戒线', { eventAcceptanceSource: 2 }],
  [
    'worker 杨柳社区 spot 2',
    '占用通道',
    '3号楼楼道堆放纸箱',
    { eventAcceptanceSource: 2, ...settled('已与住户一起清理完毕') },
  ],
  ['official 望湖社区 office 6', '河道保洁', '水务部门转来：澜河望湖段岸边有漂浮垃圾', { eventLegacy: 1 }],
]

/** Events in every state, taken there by those who work in the grid. */
export function sampleEvents(server: Server, events: Table<WorkEvent>) {
  // Needs the type table to be filled already; a type name in `samples` that is not in it makes
  // `reportOf` throw.
  const types = server.table<WorkEventType>('core/workeventtype').rows

  function reportOf(by: string, community: string, type: string, text: string, days: number, photo?: string) {
    const { nickname, phone, idcard, deptId } = server.accounts.byName(by)!
    const { lon, lat } = positionOf(community)!
    // Spreads events around the middle of their community, the same way at each start. A text of 9
    // characters gives 9 % 7 - 3 = -1 and 9 % 5 - 2 = 2, so it moves by -1/1500 and 2/1500 of a
    // degree.
    const point = { lon: lon + ((text.length % 7) - 3) / 1500, lat: lat + ((text.length % 5) - 2) / 1500 }
    const address = houseAt(point)
    const url = `/admin/sys-file/sample/${photo}.jpg`
    return described(server, {
      eventUserName: nickname,
      eventUserIdcard: idcard,
      eventUserTel: phone,
      deptId,
      typeId: types.find(({ name }) => name === type)!.id,
      eventOccurTime: daysFrom(-days),
      eventOccurAddress: address,
      eventOccurMapAddress: address,
      eventOccurMapType: 2,
      eventOccurMapLon: point.lon,
      eventOccurMapLat: point.lat,
      eventOccurDescribe: text,
      eventHandleInfo: '{}',
      eventOccurAttachfile: JSON.stringify(photo ? [{ url, originName: `${photo}.jpg` }] : []),
      eventOccurFormData: '{}',
    })
  }

  // The last word of the head, so "resident 荷塘社区 done 12" gives 12.
  const daysOf = ([head]: (typeof samples)[number]) => Number(head.split(' ').at(-1))
  // The latest stands first in lists.
  for (const one of samples.toSorted((one, other) => daysOf(other) - daysOf(one))) {
    const [head, type, text, { photo, ...more } = {}] = one
    const [by, community, stage] = head.split(' ') as [string, string, string]
    const days = daysOf(one)
    // A grid's id is "7" followed by the id of its community. Each community used in `samples`
    // needs at least one worker.
    const worker = workersOf(server, `7${deptOf(community)}`)[0]!
    // `more` comes last, so a settled text replaces the empty "{}" from `reportOf`.
    const form = { ...reportOf(by, community, type, text, days, photo), ...more }
    // One entry for each step that the worker passes on: two for done, one for handled, none for
    // the other stages.
    const follows = Array(hands[stage] ?? 0).fill(worker.username)
    if (stage === 'registered') {
      sample(server, 'eventNewVersion', by, form, ['director'], days)
      continue
    }
    // State 8 is also given to handled and done at first; `follow` then sets the one that their
    // instance has.
    const event = events.add({
      ...form,
      eventUserId: server.accounts.byName(by)!.userId,
      eventSource: sources[stage] ?? 1,
      eventState: { waiting: 0, refused: 9 }[stage] ?? 8,
      eventNode: stage in sources ? 5 : 1,
      createTime: daysFrom(-days),
    })
    event.eventCode = numberOf(event)
    // Office and spot events end here, without a receiver or an instance.
    if (stage in sources) continue
    Object.assign(event, { eventReceiveUserId: worker.userId, eventReceiveUserName: worker.nickname })
    // Waiting and refused reports have a receiver, but no workflow was ever begun for them.
    if (!follows.length) continue
    // Must precede `sample`, or `follow` would find no report to link and add a second row as a
    // registration.
    event.ywId = 0
    sample(server, 'eventNewVersion', worker.username, { ...event }, follows, days)
    // `follow` can overwrite this text when the instance ends, so the sample's own is put back
    // afterwards.
    event.eventHandleInfo = form.eventHandleInfo!
    // Rated one day after it was reported: a sample of 12 days ago gets its rating 11 days ago.
    if (event.evaluateNum) Object.assign(event, { evaluateTime: daysFrom(1 - days), eventNode: 6 })
  }
}
