/*
 * Describes the form of a school as a list of rows and fetches the school that fills it.
 */
import { schoolApi, type School } from '@/api/halvet/dxhvxuexiao'
import { bare, count, department, dict, must, text, upTo } from '@/components/form/rowKinds'
import type { FormLine } from '@/components/form/rows'

/**
 * Shared by names and addresses, so a change here reaches them all.
 */
const short = upTo(20)
/**
 * Eleven characters hold a mobile number, but not a landline written with area code and hyphen.
 */
const tel = { ...upTo(11), inputType: 'tel' }

/**
 * The second entry in a row names the field of `School`; all rows are mandatory, and both counts
 * are given a `start` of 1.
 */
export const rows: FormLine<School>[] = [
  department('所属部门', 'deptId', must),
  text('学校名称', 'xuexiaoName', must, short),
  text('学校地址', 'xuexiaoAddress', must, short),
  dict('学校办学类型', 'xuexiaoBanxueType', 'zdxxbxlx', must),
  text('学校所属主管教育行政部门', 'jiaoyuxingzhengbumen', must, short),
  count('在校学生人数', 'xueshengRenshu', '人', must, { start: 1 }),
  text('校长姓名', 'xiaozhangName', must, short),
  text('校长联系方式', 'xiaozhangTel', must, tel),
  text('分管安全保卫责任人姓名', 'anbaoLeaderName', must, short),
  text('分管安全保卫责任人联系方式', 'anbaoLeaderTel', must, tel),
  text('安全保卫责任人姓名', 'anbaoManagerName', must, short),
  text('安全保卫责任人联系方式', 'anbaoManagerTel', must, tel),
  count('安全保卫人数', 'anbaoRenshu', '人', must, bare, { start: 1 }),
  text('治安责任人姓名', 'zhianManagerName', must, short),
  text('治安责任人联系方式', 'zhianManagerTel', must, tel),
  text('地址', 'address', must, short),
]

export const load = ({ id = '' }) => schoolApi.getEntityById(id)
