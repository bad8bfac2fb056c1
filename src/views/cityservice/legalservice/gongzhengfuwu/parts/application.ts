/*
 * Holds what the pages for notary applications share: the states, the way to the right page, the
 * rows of the registration and the loading of data. `openNotice` asks for the present record and
 * leaves the choice of page to `openApplication`. `applicant` fills in a new form from the user's
 * data, and `load` reads a stored application and adds the office's reason. A failed request for
 * the member or the reason is caught, so it costs only those values.
 */
import { type NotaryApplication, notaryApi } from '@/api/cityservice/legalservicenotarization'
import { idCard, longText, text } from '@/components/form/rowKinds'
import type { FormLine } from '@/components/form/rows'
import { states } from '@/components/page/states'
import { navTo } from '@/core/navigation'
import { useUserStore } from '@/store/user'
import { type ApiResponse, replyTo, succeeded } from '@/utils/request'
import { dayText } from '@/utils/time'
import { waitFor } from '@/utils/waitFor'

export const folder = 'views/cityservice/legalservice/gongzhengfuwu'
type Application = NotaryApplication

const status = states('applyState', {
  1: ['登记待审核', 'warning'],
  2: ['登记不予受理', 'danger'],
  3: ['登记已受理', 'success'],
  4: ['预约待审核', 'warning'],
  5: ['退回补充', 'danger'],
  6: ['审核通过', 'success'],
  7: ['办结完成', 'success'],
  8: ['草稿'],
  9: ['逾期未来', 'danger'],
})
export const { at, choices } = status
export const isOnSite = (record: Partial<Application>) => at(3)(record) && Number(record.applyType) === 2
/**
 * The later `text` replaces that of the table: state 3 with `applyType` 2 reads "现场申请" but keeps
 * the type 'success'.
 */
export const state = (record: Application) => ({
  ...status.state(record),
  ...(isOnSite(record) && { text: '现场申请' }),
})

/** The page that suits an application's state. */
export function openApplication({ id, applyState }: Pick<Application, 'id' | 'applyState'>) {
  // State 8 goes on in the application's own page, states 1 to 3 go to the registration's, and
  // whatever is left, an unknown state too, to the last one.
  if (at(8)({ applyState })) navTo(`${folder}/yuyueshenqing`, { id, applyState })
  else
    navTo(at(1, 2, 3)({ applyState }) ? `${folder}/gongzhengfuwuxq` : `${folder}/gongzhengfuwuSubmitState`, {
      id,
      pagetype: 2,
    })
}

/** From a message, which may be older than the state that it tells of. */
export async function openNotice(told: Pick<Application, 'id' | 'applyState'>) {
  // Without a reply no page opens. A reply that failed or has no data falls back on the id and
  // state in the message.
  const reply = await waitFor(replyTo(notaryApi.getObj(told.id)))
  if (reply) openApplication((succeeded(reply) && reply.data) || told)
}

const about = '(对所申请的公证事项涉及情况需要详细说明)'
/**
 * Without `tgTime` the row shows today.
 */
export const registration: FormLine<Application & { tgTime?: string }>[] = [
  { heading: '基本信息' },
  { label: '申请时间', text: ({ tgTime }) => dayText(tgTime ?? new Date()) },
  text('申请姓名', 'name', {
    required: '请输入申请姓名',
    placeholder: '请输入申请姓名',
    note: '(此项为办理公证事项当事人姓名实名)',
  }),
  idCard('身份证号', 'idcard', {
    required: '请输入身份证号',
    placeholder: '请输入身份证号',
    note: '(此项对应上栏办理公证事项当事人姓名身份证信息)',
  }),
  text('联系电话', 'tel', {
    required: '请输入联系电话',
    placeholder: '请输入联系电话',
    rules: { type: 'inputTel', errorMessage: '联系电话格式不正确', passNull: true },
    note: '(必须填写当前申请人常用移动电话号码，预约成功后将推送短信提醒)',
  }),
  { heading: '申办公证事项' },
  longText('事项说明', 'reserveRegisterContent', {
    required: '请输入公证事项详细说明',
    placeholder: '表述尽可能清楚详细(字数1000字内)',
    maxlength: 1000,
    note: about,
  }),
]

/** Whoever applies is mostly the party too. */
export async function applicant(): Promise<Partial<Application>> {
  // A failed load counts as no member. Name and telephone then come from the user's info, while
  // the identity number stays empty.
  const user = useUserStore()
  const member = await user.loadMember().catch(() => undefined)
  return {
    name: member?.nickname ?? user.userInfo?.nickname ?? '',
    idcard: member?.idcard ?? '',
    tel: member?.phone ?? user.userInfo?.phone ?? '',
  }
}

export type Answered = Application & { reason?: string }

/** With the office's word on why it refused or returned the application, also while that is being put right. */
export async function load({ id = '' }: Record<string, string | undefined>): Promise<ApiResponse<Answered>> {
  // A failed or empty reply goes back unchanged, without a `reason`.
  const reply = await notaryApi.getObj(id)
  if (!succeeded(reply) || !reply.data) return reply
  const { getjujueyuanyin, getyuyuereason } = notaryApi
  // State 2 asks for the refusal, 5 and 8 for the return. Other states find no function, so
  // nothing is requested and the reason is empty. Of several reasons the first is taken.
  const ask = { 2: getjujueyuanyin, 5: getyuyuereason, 8: getyuyuereason }[Number(reply.data.applyState)]
  const reasons = await ask?.(id).catch(() => undefined)
  return { ...reply, data: { ...reply.data, reason: reasons?.[0] ?? '' } }
}
