/*
 * Splits the form for checking a person into two groups of rows: who they are, and where they are
 * now. The second is a function, as its caller decides whether the situation must be chosen.
 */
import type { PersonCheck } from '@/api/citydata/dxbasepeoplecheck'
import { choice, department, idCard, longText, must, named, options, phone, text } from '@/components/form/rowKinds'
import type { FormLine } from '@/components/form/rows'

const situations = options(['外地', '居家', '安置点', '医院', '亲朋家', '其他'])
const tel = { rules: { type: 'inputTel', errorMessage: '联系电话格式不正确', passNull: true } }

export const who: FormLine<PersonCheck>[] = [
  text('姓名', 'fullName', must),
  idCard('身份证号', 'idcard', must),
  phone('电话', 'tel', must, tel),
  text('家庭居住地址', 'address'),
]

export const whereabouts = (required: boolean): FormLine<PersonCheck>[] => [
  department('所属部门', 'deptId', must, named('deptName')),
  choice('人员情况', 'status', situations, { required }),
  longText('说明', 'info'),
  longText('备注', 'remark'),
]
