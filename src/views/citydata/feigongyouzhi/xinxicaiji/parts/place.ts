/*
 * Builds the list and the form for places, which are social organisations of a given kind.
 * `places` makes a list for one `zuzhiType` and wires its buttons to the add, edit and detail
 * pages; `rows` makes the form those records are entered with. Both are functions because the
 * kinds differ in a few words only: the name's label and the question asked before deleting.
 */
import { infoCollectApi, type SocialOrg } from '@/api/citydata/dxjcfeigongyouzhish'
import {
  anyIdCard,
  bare,
  choice,
  count,
  department,
  longText,
  must,
  named,
  photos,
  text,
  upTo,
  yesNo,
} from '@/components/form/rowKinds'
import type { FormLine } from '@/components/form/rows'
import { deletes, opens } from '@/components/page/buttons'
import type { RecordCard, RecordList } from '@/components/page/recordList'
import { navTo } from '@/core/navigation'
import { associations } from '../../parts/associations'
import { attention, grids, idCardAlone } from '../../parts/choices'

const folder = 'views/citydata/feigongyouzhi/xinxicaiji'

/**
 * Kept without buttons, so it can be used on its own; `places` copies it and adds them to the
 * copy.
 */
export const card: RecordCard<SocialOrg> = {
  title: 'name',
  picture: 'photo',
  lines: [
    { label: '登记证号: ', value: 'code' },
    { label: '登记管理机关代码: ', value: 'guanlijiguanCode' },
  ],
}

/** The places of one kind. */
export const places = (zuzhiType: number, deleting = '确认删除该社会组织?'): RecordList<SocialOrg> => ({
  call: infoCollectApi.fgyPage,
  parameters: { zuzhiType },
  search: 'name',
  // The list filters by `zuzhiType`, but the add page gets the same number under the name `type`.
  // `places(2)` thus lists kind 2 and opens the form with `type: 2`.
  add: () => navTo(`${folder}/xxcjAdd`, { type: zuzhiType }),
  card: {
    ...card,
    buttons: [
      opens('修改', `${folder}/xxcjEdit`),
      deletes(infoCollectApi.deleteEntity, deleting, '删除成功！！'),
      opens('查看详情', `${folder}/xxcjSee`),
    ],
  },
})

const short = upTo(20)
const tel = { ...upTo(11), inputType: 'tel' }

/**
 * `detailAddress` has to stay required: the social organisation form takes a record that has one
 * for a place and then asks for less.
 */
export const rows = (nameLabel: string): FormLine<SocialOrg>[] => [
  photos('企业图片', 'photo'),
  department('所属部门', 'deptId', must, named('deptName')),
  choice('所属网格', 'gridId', grids),
  text('登记证号', 'code', must, short),
  text(nameLabel, 'name', must, short),
  text('登记管理机关代码', 'guanlijiguanCode', must, short),
  text('法定代表人姓名', 'farenName', must, short),
  text('法定代表人联系方式', 'farenTel', must, tel),
  text('住所', 'farenAddress', must, upTo(25)),
  text('统一社会信用代码', 'xinyongDaima', must, short),
  choice('负责人证件代码', 'managerCardtype', idCardAlone, { start: '0' }),
  anyIdCard('负责人证件号码', 'managerIdcard', must),
  text('负责人姓名', 'managerName', must, short),
  text('负责人联系方式', 'managerTel', must, tel),
  text('治保负责人姓名', 'qiyeZhibaoName', must, short),
  text('治保负责人联系方式', 'qiyeZhibaoTel', must, tel),
  text('企业地址', 'address', must, upTo(30)),
  choice('关注程度', 'guanzhu', attention),
  yesNo('是否有境外背景', 'isJingwai'),
  yesNo('是否具备建立中共党组织条件', 'isJubei'),
  yesNo('是否有中共党组织', 'isDangzu'),
  count('中共党员数量', 'dangyuanShuliang', '人', bare),
  ...associations,
  text('资金来源', 'laiyuan', must, short),
  longText('备注', 'remark', upTo(100)),
  text('所在地详址', 'detailAddress', must, upTo(50)),
]

export const load = ({ id = '' }) => infoCollectApi.getFgy(id)
