/*
 * Supplies a lawyer's portrait and the rows in which an enterprise puts its question. `sex` is
 * compared as text, so 1 and '1' both give the man, and any other value, even a missing one, the
 * woman.
 */
import type { EnterpriseLegalAdvice, FederationLawyer } from '@/api/cityservice/gsllegaladvice'
import { longText, must, text } from '@/components/form/rowKinds'
import type { FormRow } from '@/components/form/rows'

/** Without a photo stands a drawn lawyer. */
export const portraitOf = ({ photo, sex }: FederationLawyer) =>
  photo || `/static/sysImg/lawyer-${String(sex) === '1' ? 'man' : 'woman'}.png`

export const question: FormRow<EnterpriseLegalAdvice>[] = [
  text('企业名称', 'qiyeName', must),
  text('姓名', 'zxrName', must),
  text('电话', 'zxrTel', must, { inputType: 'tel' }),
  text('咨询标题', 'zxTitle', must),
  longText('咨询简介', 'zxRemark', must, { maxlength: 2000 }),
]
