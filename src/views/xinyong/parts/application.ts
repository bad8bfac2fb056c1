/*
 * Describes a user's application, finds the existing one and says what it still lacks. The rows
 * serve twice: the form draws them, and `faultOf` walks through the same list before sending, so
 * the star on a row also decides whether its field is demanded.
 */
import { type CreditFuelApplication, creditFuelApi } from '@/api/xinyong/dxaction'
import { date, dict, idCard, longText, text, upTo } from '@/components/form/rowKinds'
import type { FormLine, FormRow } from '@/components/form/rows'
import { get } from '@/config'
import { navTo } from '@/core/navigation'
import { reLaunch } from '@/platform/pages'
import { type ApiResponse, succeeded } from '@/utils/request'
import approvalForm from './approvalForm.vue'
import proofPicture from './proofPicture.vue'

/** `agreed`: the applicant has read the promise. */
export type Form = CreditFuelApplication & { agreed?: boolean }

export const goHome = () => reLaunch(get('indexUrl'))
/**
 * Goes by `redirectTo`, which replaces the current page, so going back doesn't lead into the form
 * again.
 */
export const showState = () => void navTo('views/xinyong/view', null, null, 'redirectTo')

/**
 * An application without a status counts as a draft, as does -1, be it number or text. A status of
 * 0 is kept by `??` and is none.
 */
export const isDraft = ({ auditStatus }: Partial<Form>) => String(auditStatus ?? '-1') === '-1'

/** The user's only application, if there is one. */
export async function ownApplication(userId: number | string): Promise<ApiResponse<CreditFuelApplication | null>> {
  // The answer carries another answer in its `data`.
  const reply = await creditFuelApi.getByUserId(userId)
  // The inner answer is handed on as it is. After a failure, or without an inner one, the outer
  // code and message stay and `data` becomes null, so callers can tell a failure from having no
  // application.
  return succeeded(reply) && reply.data ? reply.data : { ...reply, data: null }
}

// ---- Rows. A draft may lack anything, so they carry their star and are looked over when it is sent.

const starred = { required: true, unchecked: true }
/**
 * `more` is spread last and can override what stands before it; without `starred` the picture is
 * optional.
 */
const proof = (label: string, prop: string & keyof Form, sample: string, more?: object): FormRow<Form> => ({
  label,
  prop,
  control: proofPicture,
  inputs: { sample: `/static/xinyong/${sample}.png` },
  ...more,
})

/**
 * The order counts beyond the layout: `faultOf` names the first starred row that is empty.
 */
export const rows: FormLine<Form>[] = [
  // To be mended, after "重新申请".
  text('上次未通过的原因', 'auditExplain', { viewMode: true, when: ({ auditExplain }) => auditExplain }),
  { heading: '基本信息' },
  text('申请人姓名', 'name', starred),
  text('联系电话', 'tel', starred, { inputType: 'tel' }),
  idCard('身份证号', 'idcard', starred, { inputType: 'idcard' }),
  text('单位', 'company', starred),
  { heading: '荣誉信息' },
  dict('荣誉类别', 'honorTypeName', 'honorType', starred, { inputs: { id: 'label' }, placeholder: '荣誉类别' }),
  text('荣誉名称', 'honorName', starred),
  date('荣誉获得时间', 'honorTime', starred),
  longText('备注', 'remarks', upTo(200), { placeholder: '请输入备注(20-200字)' }),
  { label: '单位审批表', control: approvalForm, inputs: (application) => ({ application }) },
  { heading: '附件信息' },
  proof('审批表', 'sqbFile', 'sqb', starred),
  proof('荣誉证书上传', 'ryzsFile', 'ryzs', starred),
  proof('征信报告上传', 'zxbgFile', 'zxbg', starred),
  proof('驾驶证记分上传', 'jtxyFile', 'jtxy', starred),
  proof('其他材料上传', 'qtclFile', 'sqb'),
  { heading: '填报说明' },
  { label: '履约践诺', prop: 'agreed' },
]

/** What an application still lacks to be sent. */
export function faultOf(application: Partial<Form>) {
  // Headings have no `prop` and are passed over. Anything falsy counts as lacking.
  const row = rows.find((line) => 'prop' in line && line.required && !application[line.prop!]) as FormRow<Form>
  // The label may end in 上传 itself: 荣誉证书上传 becomes 请上传荣誉证书！ instead of saying it twice.
  if (row) return row.control === proofPicture ? `请上传${row.label.replace('上传', '')}！` : `${row.label}不能为空！`
  // The row of the promise has no star, so it is asked for last, once the fields are complete.
  return application.agreed ? undefined : '请先阅读并同意《履约践诺》后，再继续操作！'
}
