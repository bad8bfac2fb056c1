/*
 * Describes economic organisations to the shared list and form components: which fields a card
 * shows, which rows a form has and how one record is fetched. `card` and `rows` are plain data
 * that name properties of `EconomicOrg`; `load` makes the request. Choices and the association
 * rows come from the folder shared with the social organisations, so a change there shows here
 * too.
 */
import { type EconomicOrg, economicOrgApi } from '@/api/citydata/dxjcfeigongyouzhijj'
import {
  anyIdCard,
  bare,
  choice,
  count,
  date,
  department,
  dict,
  longText,
  must,
  named,
  picture,
  text,
  upTo,
  yesNo,
} from '@/components/form/rowKinds'
import type { FormLine } from '@/components/form/rows'
import type { RecordCard } from '@/components/page/recordList'
import { associations } from '../../parts/associations'
import { attention, grids, idCardAlone, partyKinds } from '../../parts/choices'

export const card: RecordCard<EconomicOrg> = {
  title: 'qiyeName',
  picture: 'photo',
  lines: [
    { label: '法定代表人：', value: 'qiyeManagerName' },
    { label: '联系方式：', value: 'qiyeManagerTel' },
  ],
}

/**
 * Shared by the telephone rows, so the limit of 11 and the input type stay alike. Whether a number
 * is required is left to the row: `fuzhetel` takes this without `must`, `qiyeTel` with it.
 */
const tel = { ...upTo(11), inputType: 'tel' }

/**
 * `idCardAlone` offers the single key 0, and `start: 0` names that same key for the document type.
 */
export const rows: FormLine<EconomicOrg>[] = [
  picture('企业图片', 'photo'),
  department('所属部门', 'deptId', named('deptName')),
  choice('所属网格', 'gridId', grids),
  text('工商执照注册号', 'qiyeCode', must, upTo(18)),
  text('企业名称', 'qiyeName', must, upTo(50)),
  dict('企业类别', 'qiyeType', 'zdqylb', must),
  text('企业联系方式', 'qiyeTel', must, tel),
  date('成立日期', 'chenglitime'),
  text('企业负责人', 'fuzhename', upTo(50)),
  text('负责人联系方式', 'fuzhetel', tel),
  count('企业员工数', 'qiyeShuliang', '人', must, bare),
  text('企业地址', 'qiyeAddress', must, upTo(255)),
  count('办公室面积', 'workingarea', ' ㎡'),
  choice('法定代表人证件代码', 'qiyeManagerCardtype', idCardAlone, { start: 0 }),
  anyIdCard('法定代表人证件号码', 'qiyeManagerIdcard', must),
  text('法定代表人姓名', 'qiyeManagerName', must, upTo(20)),
  text('法定代表人联系方式', 'qiyeManagerTel', must, tel),
  yesNo('法人是否为中共党员', 'isfarendangyuan'),
  yesNo('是否为“两代表一委员”', 'isdaibiao'),
  text('治保负责人姓名', 'qiyeZhibaoName', must, upTo(20)),
  text('治保负责人联系方式', 'qiyeZhibaoTel', must, tel),
  yesNo('是否危化企业', 'isWeihua', must),
  dict('安全隐患类型', 'yinhuanType', 'zdyhlx', must),
  choice('关注程度', 'guanzhu', attention),
  yesNo('是否具备建立中共党组织条件', 'isJubei'),
  yesNo('是否有中共党组织', 'isDangzu'),
  count('中共党员数量', 'dangyuanShuliang', '人', must, bare),
  choice('党组织类型', 'dzzType', partyKinds, must),
  ...associations,
  longText('经营范围', 'jingyingFanwei'),
  longText('企业简介', 'qiyejianjie'),
  longText('所在地详址', 'address'),
  longText('备注', 'remark'),
]

export const load = ({ id = '' }) => economicOrgApi.getFgy(id)
