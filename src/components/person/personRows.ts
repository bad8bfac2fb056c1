import type { BasePerson } from '@/api/citydata/dxbasepeople'
import {
  birthday,
  codes,
  department,
  dict,
  division,
  longText,
  maskedIdCard,
  mobile,
  must,
  named,
  photos,
  starred,
  text,
} from '@/components/form/rowKinds'
import { type FormLine, type FormRow, only } from '@/components/form/rows'

/** What is recorded of every person. */
export const personRows: FormLine<BasePerson>[] = [
  photos('头像', 'photo', { headMode: true, inputs: { type: 'image', isPeople: true } }),
  maskedIdCard('身份证号', 'idcard', must, { control: 'vIdCard', viewMode: ({ id }) => !!id || undefined }),
  text('姓名', 'fullName', must, { inputType: 'nameModel' }),
  dict('请选择性别', 'sex', 'gender', must, { placeholder: '性别' }),
  mobile('联系方式', 'tel', must),
  birthday('出生日期', 'birthday', must),
  codes('请选择民族', 'nation', 'dmminzu', must),
  division('籍贯', 'nativePlaceCode', must),
  codes('请选择婚姻状况', 'maritalStatus', 'dmhunyinzhuangtai', must),
  codes('请选择政治面貌', 'renovateAppearance', 'dmzhengzhimianmao', starred),
  codes('请选择学历', 'degreeEducation', 'dmxueli', must),
  codes('请选择宗教信仰', 'religiousBelief', 'dmzongjiaoxinyang'),
]

/** How a person belongs to a family; nobody joins one without. */
export const relationRows: FormLine<BasePerson>[] = [
  dict('请选择家庭关系', 'familyRelations', 'zdyhzgx', { required: '请选择家庭关系' }),
  dict('请选择人员类型', 'familyType', 'zdrhqk', { required: '请选择人员类型' }),
]

/** Where a person works and lives. */
export const addressRows: FormLine<BasePerson>[] = [
  department('所属部门', 'deptId', must, named('deptName')),
  codes('职业类别', 'occupationType', 'dmzhiyeleibie', { placeholder: '请选择职业类别' }),
  text('职业', 'occupation'),
  text('服务处所', 'servicePlace'),
  division('户籍地', 'domicileCode', must),
  longText('户籍门(楼)详址', 'domicile', must),
  division('现住地', 'presentAddressCode', must),
  longText('现住门(楼)详址', 'presentAddress', must),
]

/** The same rows with what some of them say otherwise, by their keys. */
export const changed = <Model extends object>(
  rows: readonly FormLine<Model>[],
  changes: { [prop: string]: Partial<FormRow<Model>> } = {},
) => rows.map((row) => ('prop' in row && row.prop ? { ...row, ...changes[row.prop] } : row))

const name = (label: string) => label.replace(/^请选择/, '')

/** Wizards say "请填写" of every missing field, whatever its control. */
export const asked = <Model extends object>(rows: readonly FormLine<Model>[]) =>
  rows.map((row) =>
    'label' in row && row.required === true && !row.unchecked ? { ...row, required: `请填写${name(row.label)}` } : row,
  )

/** Nobody is asked to choose where there is only something to read. */
export const told = <Model extends object>(rows: readonly FormLine<Model>[]) =>
  rows.map((row) => ('label' in row ? { ...row, label: name(row.label) } : row))

const whoItIs = only(personRows, 'photo', 'fullName', 'sex')
/** What is recorded of every person, as it is read. */
export const personTold = told([...whoItIs, ...personRows.filter((row) => !whoItIs.includes(row))])
