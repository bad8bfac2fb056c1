/*
 * Fills the event table with examples by running each one through its real workflow. Every entry
 * of samples is unpacked into a report form, sample carries it as far as its stage asks, and the
 * resulting steps receive their remarks and photos. City marks and ratings are written last,
 * straight onto the row that eventOf finds, so the workflow must have produced that row by then.
 * The entries are handled from oldest to newest.
 */
import type { EventInfo } from '../../../src/api/cityservice/eventinfo'
import type { EventType } from '../../../src/api/cityservice/eventtype'
import { deptOf, pathTo } from '../../city/departments'
import { communities, middleOf, pick, pointAt } from '../../city/plan'
import type { Server } from '../../core/server'
import { houseAt } from '../map/find'
import { sample } from '../workflow/sample'
import { files, streamsOf } from '../workflow/store'

/**
 * The named members are taken out and handled separately. Anything else an entry carries goes into
 * the form as it is, so its key must be the form's field name.
 */
interface More extends Record<string, unknown> {
  /** Names of sample pictures. */
  photos?: string[]
  /** What was done about it. */
  result?: string
  /** Stars and words of whoever reported it. */
  rating?: [stars: 1 | 2 | 3 | 4, words: string]
  /** What the city has marked it as. */
  marks?: Pick<EventInfo, 'eventSupervise' | 'isDemo' | 'eventLegacy'>
}

/** It lies with whoever accepts it, then with whoever settles it. */
const hands: Record<string, number> = { sent: 1, accepted: 2, done: 3 }

/** Who, by which workflow and where; how far it has come and how many days ago it began. */
const samples: [head: string, type: string, text: string, more?: More][] = [
  [
    'resident event_mssx 荷塘社区 done 6',
    '民生事项-市政设施',
    '荷塘社区3号楼前路灯不亮，晚上老人出门不方便',
    { photos: ['lamp'], result: '线路老化，已更换灯头和电缆，当晚恢复照明' },
  ],
  ['resident event_mssx 荷塘社区 sent 1', '民生事项-噪音扰民', '夜里十一点后仍有施工'],
  [
    'resident event_mdjf 春晖社区 accepted 3',
    '矛盾纠纷-邻里纠纷-漏水纠纷',
    '父母家楼上卫生间漏水，客厅天花板发霉，多次沟通没有结果',
    { photos: ['leak'] },
  ],
  [
    'resident event_mssx 杨柳社区 done 18',
    '民生事项-环境卫生',
    '菜市场后门的垃圾桶三天没有清运，气味很大',
    { photos: ['litter'], result: '已清运，并调整为每日两次', rating: [4, '当天下午就清理干净了，谢谢'] },
  ],
  [
    'neighbour event_shza 荷塘社区 sent 2',
    '社会治安-消防隐患',
    '楼道里给电动车充电',
    { caseType: '3', typesOfKeyAreas: '4', problemOfKeyAreas: '2' },
  ],
  ['neighbour event_mssx 春晖社区 accepted 2', '民生事项-供水供电', '5号楼晚上水压很低，六楼洗不了澡'],
  [
    'neighbour event_xfsx 杨柳社区 accepted 5',
    '信访事项-劳动社保',
    '丈夫在工地干了四个月，有两个月的工资没有发',
    { firstVisit: 1, lawRelated: 0, revisit: 0, gangsAndEvils: 0, marks: { eventSupervise: '2' } },
  ],
  [
    'neighbour event_mdjf 春晖社区 done 25',
    '矛盾纠纷-家庭纠纷-赡养纠纷',
    '兄弟三人对母亲的照料费用谈不拢，希望社区帮忙协调',
    { result: '经两次调解签订赡养协议', rating: [4, '调解员很耐心'], marks: { isDemo: '1' } },
  ],
  [
    'newcomer event_mssx 晨光社区 accepted 4',
    '民生事项-物业服务',
    '电梯时常停在两层楼之间，报修一周没有人来',
    { eventUrgent: 1, marks: { eventSupervise: '1' } },
  ],
  [
    'newcomer event_shza 晨光社区 done 9',
    '社会治安-可疑人员',
    '连续几晚有陌生人在楼下拉车门',
    { caseType: '2', typesOfKeyAreas: '4', problemOfKeyAreas: '1', result: '已加强夜间巡逻，抓获一名嫌疑人' },
  ],
  [
    'newcomer event_yqfk 晨光社区 done 12',
    '疫情防控-疫苗接种',
    '老人行动不便，想问能不能上门接种',
    { result: '社区医生已上门接种', rating: [3, '等了三天'] },
  ],
  [
    'refused event_yshj 荷塘社区 accepted 7',
    '营商环境-审批服务',
    '开小吃店办证跑了四趟，每次都说少一份材料',
    { enterpriseName: '老周小吃店', typePCode: 0, respondentName: '窗口工作人员' },
  ],
  [
    'refused event_mssx 杨柳社区 done 15',
    '民生事项-市政设施',
    '路口井盖松动，车一过就响，担心有人掉下去',
    { photos: ['manhole'], result: '井盖已更换', eventUrgent: 1 },
  ],
  [
    'staff23 event_sjlb 春晖社区 done 8',
    '事件类别-安全隐患',
    '巡查发现独居老人家中燃气软管老化',
    { channel: '02', result: '已更换软管并安装报警器' },
  ],
  [
    'staff23 event_mssx 春晖社区 sent 0',
    '民生事项-环境卫生',
    '河边绿化带有人倾倒装修垃圾',
    { channel: '02', photos: ['litter'] },
  ],
  ['staff28 event_mdjf 望湖社区 accepted 1', '矛盾纠纷-邻里纠纷-公共空间', '两户因楼道堆放杂物争吵', { channel: '03' }],
  [
    'staff28 event_shza 望湖社区 done 20',
    '社会治安-消防隐患',
    '沿街饭店堵塞消防通道',
    { caseType: '3', typesOfKeyAreas: '3', problemOfKeyAreas: '2', result: '已清理并责令整改', marks: { isDemo: '1' } },
  ],
  ['staff30 event_xcjf 书院社区 accepted 3', '现场接访-反映问题', '三位居民反映学校门口早晚拥堵', { visitors: 3 }],
  [
    'staff30 event_bxsm 书院社区 done 30',
    '矛盾纠纷-经济纠纷-借贷纠纷',
    '邻居之间借款两万元到期未还',
    { result: '双方同意分期归还', marks: { eventLegacy: '1' } },
  ],
  [
    'staff33 event_bmrx 梅岭社区 accepted 2',
    '便民热线-民生事项',
    '热线转来：小区供暖温度不到16度',
    { marks: { eventSupervise: '3' } },
  ],
  ['staff33 event_mssx 梅岭社区 sent 1', '民生事项-其他民生', '山脚下的流浪狗增多，孩子上学害怕'],
  [
    'mediator event_sftj 春晖社区 done 14',
    '矛盾纠纷-家庭纠纷-继承纠纷',
    '兄妹因老房拆迁补偿分配发生争执，经街道调解达成一致',
    { caseSource: '群众申请', result: '调解协议已履行' },
  ],
  [
    'official event_renda 书院社区 accepted 10',
    '人大代表建议-城乡建设',
    '建议在文昌小学门口增设人行天桥',
    { dbjb: '2', dwzw: '湖滨区代表', dbtshr: '李代表', shjg: '情况属实，建议采纳' },
  ],
]

/**
 * The position is the meaning: level n stands at n - 1, and the first entry is the one that sends
 * a message to whoever settled the event. Reordering would change what stored levels stand for.
 */
export const ratings = ['不满意', '基本满意', '满意', '非常满意']

/** Events of a small city in every state, taken through their workflows as people would. */
export function sampleEvents(server: Server, eventOf: (instance: number) => EventInfo) {
  const types = server.table<EventType>('cityservice/eventtype').rows

  // Builds the form as the reporter would have filled it in. The account, the type code and the
  // community must all exist: the assertions hide a missing one from the compiler, and startup
  // would fail on it.
  function reportOf(by: string, community: string, typeCode: string, description: string) {
    const { nickname: userName, phone: userTel, idcard: userIdcard } = server.accounts.byName(by)!
    const { typeName, fullCode: typeFullCode } = types.find((type) => type.typeCode === typeCode)!
    const areaId = deptOf(community)
    const names = pathTo(areaId).map(({ name }) => name)
    const { column, row } = middleOf(communities.find(({ name }) => name === community)!)
    // Moves the report off the middle of its community so that events do not all share one spot.
    // With pick giving 0 to 8, the shift runs from -1/3 to 1/3; seeds 1 and 2 let column and row
    // differ.
    const aside = (seed: number) => (pick(9, description.length, areaId, seed) - 4) / 12
    const point = pointAt({ column: column + aside(1), row: row + aside(2) })
    // Looked up from the shifted point, so the address agrees with the position on the map.
    const address = houseAt(point)
    return {
      userName,
      userTel,
      userIdcard,
      userInfo: JSON.stringify({ userName, userTel, userIdcard }),
      typeModel: typeCode.split('-')[0],
      typeCode,
      typeName,
      typeFullCode,
      description,
      areaId,
      areaName: names.slice(2).join('/'),
      ...point,
      mapType: '2',
      address,
      fsAddress: address,
      source: '02',
      channel: '10',
      eventUrgent: 0,
    }
  }

  // The age is the last word of the head: 'resident event_mssx 荷塘社区 done 6' gives 6.
  const days = ([head]: (typeof samples)[number]) => Number(head.split(' ').at(-1))
  // The latest stands first in lists.
  const inOrder = samples.toSorted((one, other) => days(other) - days(one))
  // The place in this order also sets the time of day. Of the 23 entries, the two aged 3 days
  // stand at 14 and 15 and begin about 3.051 and 3.045 days ago, so equal ages keep their order.
  // The added part is at most 0.13 of a day, and an age of 0 stays exactly 0.
  for (const [place, one] of inOrder.entries()) {
    const [head, type, text, { photos = [], result, rating, marks, ...fields } = {}] = one
    // The head is split at single spaces into exactly five words, so none of them may contain a
    // space.
    const [by, code, community, stage, age] = head.split(' ') as [string, string, string, string, string]
    // Each at a time of day of its own, in the same order.
    const daysAgo = Number(age) && Number(age) + 0.13 * (1 - place / inOrder.length)
    // The entry's own fields come last and replace the defaults, as channel '03' replaces '10' or
    // eventUrgent 1 replaces 0.
    const form = { ...reportOf(by, community, type, text), ...fields }
    // The stage decides how many empty remarks are passed: one for sent, two for accepted, three
    // for done. A stage missing from hands would give Array(undefined), a single remark, without
    // any error.
    const { id: ywId } = sample(server, code, by, form, Array(hands[stage]).fill(''), daysAgo)
    const streams = streamsOf(server, ywId)
    // Whoever reports has nothing to agree to.
    streams[0]!.taskPz = ''
    // Written on the last step, which for a finished event is where it was settled.
    if (result) streams.at(-1)!.taskPz = result
    // Photos belong to the first step, as they do for an urgent report, because the reporter
    // supplies them.
    for (const photo of photos)
      files(server).add({
        ywId,
        stId: streams[0]!.id,
        groupName: '现场照片',
        fileName: `${photo}.jpg`,
        fileUrl: `/admin/sys-file/sample/${photo}.jpg`,
      })
    // Marks cannot travel in the form, since reported strips them there; they go onto the row
    // itself. Entries without marks pass undefined, which Object.assign ignores.
    const event = Object.assign(eventOf(ywId), marks)
    if (!rating) continue
    const [evaluate, evaluateExplain] = rating
    // Sets by hand the fields that rating through the table would fill, except the time. [4,
    // '调解员很耐心'] becomes evaluate 4 with ratings[3], 非常满意, and the event moves to 评价.
    Object.assign(event, { evaluate, evaluateType: ratings[evaluate - 1], evaluateExplain, taskGroup: '评价' })
  }
}
