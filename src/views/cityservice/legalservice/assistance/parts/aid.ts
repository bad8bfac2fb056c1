import {
  type LegalAidApplication,
  type LegalAidPoint,
  legalAssistanceApi,
} from '@/api/cityservice/legalserviceassistance'
import { choice, files, idCard, pick, text, yesNo } from '@/components/form/rowKinds'
import type { FormLine, FormRow } from '@/components/form/rows'
import type { RecordCard } from '@/components/page/recordList'
import { states } from '@/components/page/states'
import type { PageIn } from '@/config/pageTable'
import { navTo } from '@/core/navigation'
import { showToast } from '@/platform/feedback'
import { topPage, usePage } from '@/platform/pages'
import { useUserStore } from '@/store/user'
import { readJson } from '@/utils/readJson'
import { dataOf, succeeded } from '@/utils/request'
import { timeText } from '@/utils/time'
import { waitFor } from '@/utils/waitFor'

type Aid = LegalAidApplication
const folder = 'views/cityservice/legalservice/assistance/myassistance'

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

// ---- From page to page

const pages: Record<string, PageIn<`${typeof folder}/`>> = {
  '-1': 'detail',
  0: 'detail',
  1: 'finish',
  2: 'detail',
  3: 'thbc',
}
/** The page that shows an application in its state; for some there is none. */
const pageOf = (record: Aid) => (closed(record) ? 'completion' : pages[record.assistanceStatus])

/** Nobody reviews the own one. */
function openAid(record: Aid, forStaff = false, mode?: 'redirectTo') {
  const isWork = forStaff && record.createUserId !== useUserStore().userId
  const page = pageOf(record)
  const query = { data: JSON.stringify(record), ...(isWork && { isWork: 1 }) }
  if (page) navTo(`${folder}/${page}`, query, undefined, mode)
}

/** From a message, which may be older than the state that it tells of. */
export async function openNotice(id: string | number) {
  const reply = await waitFor(legalAssistanceApi.getById(id).catch(() => null))
  if (reply === undefined) return
  if (!reply) showToast('网络崩溃了，请稍后重试')
  else if (!succeeded(reply)) showToast(`系统错误！请联系管理员处理${reply.msg ?? ''}`)
  else if (!at(-1)(reply.data)) openAid(reply.data, true)
}

/**
 * Loads the application that a page was handed as it is now, for others decide on it while a list or the page stands
 * open. Once another page shows its state, that one takes the place.
 */
export function loadsHanded() {
  const page = usePage()
  const { id = '' } = readJson<Partial<Aid>>(page.query.data) ?? {}
  return async () => {
    const reply = await legalAssistanceApi.getObj(id)
    const next = succeeded(reply) && reply.data && pageOf(reply.data)
    if (next && page.path !== `${folder}/${next}` && topPage() === page) {
      page.done = true
      openAid(reply.data, page.query.isWork === '1', 'redirectTo')
    }
    return reply
  }
}

// ---- Rows

const subsidies = [
  { value: 1, label: '财政资金补助项目' },
  { value: 2, label: '彩票公益金补助项目' },
]

export const card = (isWork = false): RecordCard<Aid> => ({
  title: ({ subsidyType }) => subsidies[Number(subsidyType) === 1 ? 0 : 1]!.label,
  state,
  lines: [{ label: '创建时间:', value: 'createTime', dateformat: 'YYYY-MM-DD HH:mm:ss' }],
  open: (record) => openAid(record, isWork),
})

export const applied: FormRow<Aid> = { label: '申请时间', text: ({ createTime }) => timeText(createTime) }
export const person = [
  text<Aid>('当事人姓名', 'name', {
    required: '请输入姓名',
    note: '(此项为办理法律援助事项当事人真实姓名)',
  }),
  idCard<Aid>('身份证号', 'idcard', {
    required: '请输入身份证',
    rules: { type: 'idCard', errorMessage: '身份证号码不正确', passNull: true },
    note: '(此项对应上栏办理法律援助事项当事人身份证信息)',
  }),
  text<Aid>('联系电话', 'tel', {
    required: '请输入手机号',
    inputType: 'tel',
    rules: { type: 'fixedPhone', errorMessage: '手机号不正确', passNull: true },
    note: '(此项必须填写当前申请人常用移动电话号码，预约成功后将推送短信提醒)',
  }),
]
export const subsidy = choice<Aid>('补助类别', 'subsidyType', subsidies, { required: '请选择补助类别' })

export const isSpecial = ({ isSpecificapplicant }: Partial<Aid>) => Number(isSpecificapplicant) === 1
export const special = (label: string, more: Partial<FormRow<Aid>> = {}) =>
  yesNo<Aid>(label, 'isSpecificapplicant', { required: '请选择是否特殊人群' }, more)
/** Chosen on a page of its own, which begins with the category of this application. */
export const category = (label: string) =>
  pick<Aid, string>(
    label,
    'specificapplicantType',
    `${folder}/specificapplicant`,
    (record, chosen) => chosen && (record.specificapplicantType = chosen),
    {
      when: isSpecial,
      required: '请选择特定人员类别',
      inputs: ({ specificapplicantType }) => ({ query: { specificapplicantType, select: true, data: '{}' } }),
    },
  )

export const proof: FormLine<Aid>[] = [
  { heading: '上传材料' },
  files('附件', 'attachments', { required: '请上传资料' }),
]

/** The office that takes care of a case. */
export const point: FormRow<Aid>[] = [
  choice('单位名称', 'orgaId', async () => dataOf(await legalAssistanceApi.getAll()), {
    inputs: { id: 'id', names: 'name' },
    required: '请选择法律援助点',
    on: (record) => ({
      // An office without a phone must not keep the number of the one before.
      getInfo: ({ name: orgaName, phone = '', address = '' }: LegalAidPoint) =>
        Object.assign(record, { orgaName, phone, address }),
    }),
  }),
  text('联系电话', 'phone', { viewMode: true, when: ({ phone }) => phone }),
  text('地址', 'address', { viewMode: true, when: ({ address }) => address }),
]
