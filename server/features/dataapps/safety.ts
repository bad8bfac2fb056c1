/*
 * Sets up the data apps for fire-fighting equipment, for its checks and for letters from
 * residents, with their menu entries, a role and sample records. Checks belong to a piece of
 * equipment through the id given as their third element, so the equipment is added first. As
 * everywhere, an app has to exist before `addRecords` is called with its code. The letters have a
 * role of their own, on which both the menu entry and the app depend.
 */
import { people, userOf } from '../../city/people'
import { type Area, communities, pointAt } from '../../city/plan'
import type { Server } from '../../core/server'
import { daysFrom } from '../../core/time'
import { textOf } from './points'
import { addRecords, choices, dataApp, field, must, pointsOf } from './setup'

/** Where the letters of residents are read. */
const letters = 'views/core/data/info/indexSee?code=qvtr_xcxx'

/** Fire-fighting equipment with its checks, and the mailbox for what residents notice. */
export function safety(server: Server) {
  const list = 'views/core/data/info/index?code=xfss_sb'
  // `kind` and `place` are the `prop` names of columns below; renaming a column means renaming it
  // here as well.
  const map = pointsOf('xfss_sb', { tapName: '消防设施', kind: '类型', place: '安放位置' })
  server.menu(
    '日常工作',
    [
      ['消防设施', 'fire', 'red', list, 'signedIn'],
      ['附近消防设施', 'location', 'red', map, 'signedIn'],
    ],
    { city: true },
  )
  dataApp(server, {
    code: 'xfss_sb',
    name: '消防设施',
    isDept: true,
    subApps: [{ code: 'xfss_xc', name: '检查记录' }],
    columns: [
      field('name', '设施名称', must),
      field('kind', '设施类型', must, choices('灭火器', '消火栓', '微型消防站', '应急照明')),
      field('place', '安放位置', must, { placeholder: '几号楼几层' }),
      field('dz', '地图位置', { type: 'addressMapForm' }),
      field('since', '启用日期', { type: 'date' }),
      field('keeper', '责任人', { value: '$store.getters.userInfo.nickname' }),
      field('tel', '责任人电话', { value: '$store.getters.userInfo.phone' }),
      field('photos', '照片', { type: 'upload', limit: 3 }),
    ],
    list: ['name', 'kind', 'place', { code: 'since', format: 'date' }, 'keeper'],
    search: { name: '关键字模糊查询', kind: '下拉选项' },
    shows: { dept: 1, createUser: 1, createTime: 1, modifyUser: 1, modifyTime: 1 },
  })
  // The parent names this app in its `subApps`, and this one names its `parent`: the two codes
  // have to agree.
  dataApp(server, {
    code: 'xfss_xc',
    name: '检查记录',
    parent: 'xfss_sb',
    columns: [
      field('day', '检查日期', must, { type: 'date' }),
      field('result', '检查结果', must, { ...choices('正常', '需维修', '需更换'), type: 'radio' }),
      field('fault', '问题说明', { type: 'textarea' }),
    ],
    list: [{ code: 'day', format: 'date' }, 'result', 'fault'],
    search: { result: '关键字模糊查询' },
    shows: { createUser: 1, createTime: 1 },
  })
  // The same part is used in both directions, so spots lie on the diagonal from the south-west
  // corner (0) to the north-east (1). 0.5 is the centre.
  const within = ({ west, east, south, north }: Area, part: number) =>
    pointAt({ column: west + (east - west) * part, row: south + (north - south) * part })
  // The phone is looked up by the keeper's nickname; without a match it is undefined and left out
  // of the stored JSON. The community has to match a name in the plan exactly, or `within` fails
  // on undefined. A different `part` keeps two things in one community from covering each other on
  // the map.
  const equipment = (name: string, kind: string, place: string, keeper: string, community: string, part = 0.5) => ({
    name,
    kind,
    place,
    keeper,
    since: daysFrom(-400, '00:00:00'),
    tel: people.find(({ nickname }) => nickname === keeper)?.phone,
    dz: textOf(
      within(
        communities.find((area) => area.name === community)!,
        part,
      ),
    ),
  })
  // Records come back in the order of the rows, so the first is the fire station to which the
  // checks below are attached.
  const [pump] = addRecords(server, 'xfss_sb', [
    ['杨柳社区', equipment('杨柳社区微型消防站', '微型消防站', '社区服务中心一楼', '陈建国', '杨柳社区')],
    ['杨柳社区', equipment('3号楼灭火器', '灭火器', '3号楼二单元一层', '陈建国', '杨柳社区', 0.3)],
    ['荷塘社区', equipment('荷塘小区消火栓', '消火栓', '南门西侧', '曹丽娜', '荷塘社区')],
    ['望湖社区', equipment('望湖路小学应急照明', '应急照明', '教学楼各层楼梯间', '李春生', '望湖社区', 0.75)],
  ])
  addRecords(server, 'xfss_xc', [
    ['杨柳社区', { day: daysFrom(-30, '00:00:00'), result: '正常' }, pump!.id],
    ['杨柳社区', { day: daysFrom(-2, '00:00:00'), result: '需维修', fault: '水泵启动缓慢' }, pump!.id],
  ])

  // Above the communities, of which the letters tell.
  const readers = 'ROLE_INSPECTOR'
  // The role, the condition of the menu entry and the `readers` of the app share one constant, so
  // that whoever sees the entry also has the role for which the letters are.
  server.role({ roleId: 640, roleCode: readers, roleName: '巡察员' }, ['official', 'staff40'])
  server.menu('日常工作', [['巡察来信', 'mail', 'orange', letters, 'signedIn']], {
    when: ({ roles }) => roles.includes(readers),
  })
  dataApp(server, {
    code: 'qvtr_xcxx',
    name: '巡察信箱',
    forAll: true,
    readers,
    columns: [
      field('title', '反映事项', must),
      field('content', '具体情况', must, { type: 'textarea', labelTip: '语音识别' }),
      { component: 'vUserName', prop: 'name', label: '姓名' },
      { component: 'vUserTel', prop: 'tel', label: '联系电话' },
      field('photos', '照片', { type: 'upload', limit: 9 }),
    ],
    list: ['title', 'content', 'name'],
    search: { title: '关键字模糊查询' },
    shows: { createUser: 1, createTime: 1 },
  })
  const [letter] = addRecords(server, 'qvtr_xcxx', [
    ['杨柳社区', { title: '公示栏长期没有更新', content: '已经三个月没有贴新的财务公示。', name: '孙玉珍' }],
  ])
  // `addRecords` gives every sample the same author's name, so the letter gets its real sender
  // afterwards, by id as well as by name.
  Object.assign(letter!, { createUserId: userOf('neighbour'), createUserName: '孙玉珍' })
}
