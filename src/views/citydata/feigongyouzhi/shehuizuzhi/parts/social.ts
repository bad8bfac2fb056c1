/*
 * Describes social organisations to the shared list and form components. `card` picks the fields
 * for the list, `rows` lays out the form, and `load` fetches one record by its id. The same record
 * type also holds places, which are entered through a form of their own, so a few rows decide from
 * the record itself whether they are required. The party organisations to choose from are
 * requested from the server, while the other choices are fixed codes or named dictionaries.
 */
import { type SocialOrg, socialOrgApi } from '@/api/citydata/dxjcfeigongyouzhish'
import {
  anyPhone,
  choice,
  count,
  date,
  department,
  dict,
  longText,
  maskedIdCard,
  mobile,
  must,
  named,
  picture,
  text,
  upTo,
  yesNo,
} from '@/components/form/rowKinds'
import type { FormLine } from '@/components/form/rows'
import type { RecordCard } from '@/components/page/recordList'
import { dataOf } from '@/utils/request'
import { attention, idCardAlone, partyKinds } from '../../parts/choices'

export const card: RecordCard<SocialOrg> = {
  title: 'name',
  picture: 'photo',
  lines: [
    { label: '登记证号：', value: 'code' },
    { label: '登记管理机关代码：', value: 'guanlijiguanCode' },
  ],
}

/**
 * Handed to its row as a function and not called here, so importing the module sends no request.
 */
const partyOrganisations = async () => dataOf(await socialOrgApi.getSelectDZZ({ ab: 1 }))

/** The list has places, too, of which this was never asked. */
const unlessPlace = { required: ({ detailAddress }: Partial<SocialOrg>) => !detailAddress }

/**
 * `unlessPlace` tells the two sorts of record apart by `detailAddress`, which the place form
 * requires. With '中心街6号' there, `required` gives false and the approval date, state and party
 * organisation type may stay open; without an address it gives true. Renaming or dropping that
 * field in the place form would change what is demanded here.
 */
export const rows: FormLine<SocialOrg>[] = [
  picture('图标', 'tuBiao'),
  picture('照片', 'photo'),
  dict('组织分类', 'zuzhiType', 'zdshzzlx', must),
  text('社会组织名称', 'name', must, upTo(100)),
  text('统一社会信用代码', 'xinyongDaima', must, upTo(18)),
  department('所属部门', 'deptId', must, named('deptName')),
  date('组织成立时间', 'chengliTime'),
  text('登记证号', 'code', must, upTo(32)),
  text('登记管理机关代码', 'guanlijiguanCode', must, upTo(32)),
  // May still be open when the organisation is first recorded.
  date('批准日期', 'pizhunTime', unlessPlace, { unchecked: ({ id }) => !id }),
  longText('办公地址', 'address', must, upTo(200)),
  text('状态', 'state', unlessPlace, upTo(20)),
  longText('组织简介', 'zhuzhiJianjie', upTo(1028)),
  count('员工人数', 'yuangongShu', ' 人', { start: '' }),
  count('办公室面积', 'area', ' ㎡', { start: '' }),
  choice('关注程度', 'guanzhu', attention, must),
  text('资金来源', 'laiyuan', upTo(100)),
  yesNo('是否具备建立中共党组织条件', 'isJubei', must),
  yesNo('是否有境外背景', 'isJingwai', must),
  yesNo('是否有中共党组织', 'isDangzu', must),
  choice('党组织名称', 'dangzuId', partyOrganisations),
  date('党组织成立时间', 'dangzuTime'),
  count('中共党员数量', 'dangyuanShuliang', ' 人', must),
  choice('党组织类型', 'dzzType', partyKinds, unlessPlace),
  yesNo('是否有工会', 'isGonghui', must),
  date('工会成立时间', 'gonghuiTime'),
  count('工会会员数量', 'gonghuiShuliang', ' 人', must),
  yesNo('是否有共青团组织', 'isGongqingtuan', must),
  date('共青团成立时间', 'tuanyuanTime'),
  count('共青团团员数量', 'tuanyuanShuliang', ' 人', must),
  yesNo('是否有妇联组织', 'isFulian', must),
  date('妇联成立时间', 'fulianTime'),
  count('妇女数量', 'funvShuliang', ' 人', must),
  longText('备注', 'remark'),
  text('法定代表人姓名', 'farenName', must, upTo(32)),
  text('法定代表人证件号码', 'farenIdcard', upTo(32)),
  anyPhone('法定代表人联系方式', 'farenTel', upTo(11)),
  text('法定代表人住址', 'farenAddress', upTo(100)),
  yesNo('是否为中共党员', 'isdangYuan'),
  yesNo('是否为“两代表一委员”', 'isdaiBiao'),
  text('负责人姓名', 'managerName', must, upTo(20)),
  choice('负责人证件代码', 'managerCardtype', idCardAlone, must, { start: '0' }),
  maskedIdCard('负责人证件号码', 'managerIdcard', must, upTo(18)),
  mobile('负责人联系方式', 'managerTel', must, upTo(11)),
  text('治保负责人姓名', 'qiyeZhibaoName', must, upTo(20)),
  mobile('治保负责人联系方式', 'qiyeZhibaoTel', must, upTo(11)),
]

/**
 * The id falls back to a string, so `getFgy` isn't handed undefined.
 */
export const load = ({ id = '' }) => socialOrgApi.getFgy(id)
