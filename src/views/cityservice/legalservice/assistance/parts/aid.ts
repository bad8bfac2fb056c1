import { type LegalAidApplication, legalAssistanceApi } from '@/api/cityservice/legalserviceassistance'
import { choice, dict, files, idCard, options, text, yesNo } from '@/components/form/rowKinds'
import type { FormLine } from '@/components/form/rows'
import type { RecordCard } from '@/components/page/recordList'
import { states } from '@/components/page/states'
import type { PageIn, PagePath } from '@/config/pageTable'
import { navTo } from '@/core/app'
import { usePage } from '@/platform/pages'
import { succeeded } from '@/utils/request'
import { timeText } from '@/utils/time'

type Aid = LegalAidApplication
const folder = 'views/cityservice/legalservice/assistance'

const status = states('assistanceStatus', {
  '-1': ['草稿'],
  0: ['预约中', 'warning'],
  1: ['审核通过', 'success'],
  2: ['拒绝', 'danger'],
  3: ['退回补充', 'danger'],
  4: ['取消预约'],
  5: ['调解成功'],
  6: ['调解不成功'],
  7: ['放弃调解'],
  // Only the filter of the lists asks for it.
  '-2': ['已办结'],
})
export const { at, choices } = status
export const closed = ({ isAssign }: Partial<Aid>) => Number(isAssign) === 1
export const state = (record: Aid) => ({ ...status.state(record), ...(closed(record) && { text: '已办结' }) })

const subsidies = options({ 1: '财政资金补助项目', 2: '彩票公益金补助项目' })

/** From page to page an application travels whole. */
const handOn = (page: PagePath, record: Partial<Aid>, more = {}) =>
  navTo(page, { data: JSON.stringify(record), ...more })
export const next = (page: PageIn<`${typeof folder}/acceptancerange/`>) => (record: Partial<Aid>) =>
  handOn(`${folder}/acceptancerange/${page}`, record)
export const handed = () => JSON.parse(usePage().query.data || '{}') as Aid

/** The page that shows an application in its state; for some there is none. */
export function openAid(record: Aid, isWork = false) {
  const pages: Record<string, PageIn<`${typeof folder}/myassistance/`>> = {
    '-1': 'detail',
    0: 'detail',
    1: 'finish',
    2: 'detail',
    3: 'thbc',
  }
  const page = closed(record) ? 'completion' : pages[record.assistanceStatus]
  if (page) handOn(`${folder}/myassistance/${page}`, record, isWork && { isWork: 1 })
}

/** From a message, which may be older than the state that it tells of. */
export async function openNotice(id: string | number) {
  const reply = await legalAssistanceApi.getById(id)
  if (succeeded(reply) && !at(-1)(reply.data)) openAid(reply.data)
}

export const card = (isWork = false): RecordCard<Aid> => ({
  title: ({ subsidyType }) => subsidies[Number(subsidyType) === 1 ? 0 : 1]!.label,
  state,
  lines: [{ label: '创建时间:', value: 'createTime', dateformat: 'YYYY-MM-DD HH:mm:ss' }],
  open: (record) => openAid(record, isWork),
})

/** What a draft says of the person is settled. */
const settled = { viewMode: (record: Partial<Aid>) => at(-1)(record) || undefined }

export const isSpecial = ({ isSpecificapplicant }: Partial<Aid>) => Number(isSpecificapplicant) === 1
export const category = dict<Aid>('申请人类别', 'specificapplicantType', 'lawyer_ziliao', {
  required: '请选择特定人员类别',
  when: isSpecial,
})
export const applicant: FormLine<Aid>[] = [
  { heading: '申请人' },
  { label: '申请时间', text: ({ createTime }) => timeText(createTime) },
  text('当事人姓名', 'name', { ...settled, required: '请输入姓名' }),
  idCard('身份证号', 'idcard', { ...settled, required: '请输入身份证' }),
  text('联系电话', 'tel', {
    ...settled,
    required: '请输入手机号',
    rules: { type: 'fixedPhone', errorMessage: '手机号不正确', passNull: true },
  }),
  choice('补助类别', 'subsidyType', subsidies, { required: '请选择补助类别' }),
  yesNo('特定人群', 'isSpecificapplicant', { ...settled, required: '请选择是否特殊人群' }),
]
export const proof: FormLine<Aid>[] = [
  { heading: '上传材料' },
  files('材料', 'attachments', { required: '请上传资料' }),
]
