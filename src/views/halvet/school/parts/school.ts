import { schoolApi, type School } from '@/api/halvet/dxhvxuexiao'
import { bare, count, department, dict, must, text, upTo } from '@/components/form/rowKinds'
import type { FormLine } from '@/components/form/rows'

const short = { ...must, ...upTo(20) }
const tel = { ...must, ...upTo(11), inputType: 'tel' }

export const rows: FormLine<School>[] = [
  department('所属部门', 'deptId', must),
  text('学校名称', 'xuexiaoName', short),
  text('学校地址', 'xuexiaoAddress', short),
  dict('学校办学类型', 'xuexiaoBanxueType', 'zdxxbxlx', must),
  text('学校所属主管教育行政部门', 'jiaoyuxingzhengbumen', short),
  count('在校学生人数', 'xueshengRenshu', '人', must, { start: 1 }),
  text('校长姓名', 'xiaozhangName', short),
  text('校长联系方式', 'xiaozhangTel', tel),
  text('分管安全保卫责任人姓名', 'anbaoLeaderName', short),
  text('分管安全保卫责任人联系方式', 'anbaoLeaderTel', tel),
  text('安全保卫责任人姓名', 'anbaoManagerName', short),
  text('安全保卫责任人联系方式', 'anbaoManagerTel', tel),
  count('安全保卫人数', 'anbaoRenshu', '人', must, bare, { start: 1 }),
  text('治安责任人姓名', 'zhianManagerName', short),
  text('治安责任人联系方式', 'zhianManagerTel', tel),
  text('地址', 'address', short),
]

export const load = ({ id = '' }) => schoolApi.getEntityById(id)
