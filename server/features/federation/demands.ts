import type { EnterpriseDemand } from '../../../src/api/cityservice/gslcorporatedemands'
import type { ServerFormColumn } from '../../../src/components/server-form/option'
import { places } from '../../city/places'
import type { Server } from '../../core/server'
import { workflow } from '../workflow/definition'
import { sample } from '../workflow/sample'
import { clerkRole, isClerk } from './office'

interface Demand {
  enterpriseName: string
  socialCreditCode: string
  enterpriseDeptName: string
  enterpriseUser: string
  enterpriseTel: string
  content: string
}

const must = (label: string) => ({ label, required: true, rules: [{ required: true, message: `请填写${label}` }] })
const column: ServerFormColumn[] = [
  { type: 'input', prop: 'enterpriseName', ...must('单位名称') },
  { type: 'input', prop: 'socialCreditCode', ...must('统一社会信用代码') },
  {
    type: 'select',
    prop: 'enterpriseDeptName',
    ...must('所属市区'),
    dicData: Object.keys(places).map((value) => ({ label: value, value })),
  },
  { component: 'vUserName', prop: 'enterpriseUser', ...must('企业联系人') },
  { component: 'vUserTel', prop: 'enterpriseTel', ...must('企业联系方式') },
  { type: 'textarea', prop: 'content', ...must('诉求内容') },
]

/** Demands of enterprises: each follows the workflow instance that carries it. */
export function demands(server: Server) {
  const { accounts } = server
  const list = server.table<EnterpriseDemand>('cityservice/gslcorporatedemands', {
    see: (row, user) => row.createUserId === user.userId || isClerk(user),
    add: 'nobody',
    change: 'nobody',
    like: ['enterpriseName'],
    filters: {
      sbTimeStart: ({ createTime }, from) => createTime >= from,
      sbTimeEnd: ({ createTime }, to) => createTime <= to,
    },
  })
  workflow<Demand>(server, {
    code: 'gsl_qysq',
    name: '企业诉求',
    form: { column },
    readers: isClerk,
    title: ({ enterpriseName = '' }) => `${enterpriseName}的诉求`,
    steps: {
      report: {
        name: '上报',
        start: true,
        TextSwitch: 'noShow',
        attachFileConfig: [{ fjName: '有关材料' }],
        next: ['accept'],
      },
      accept: {
        name: '工商联受理',
        who: () => accounts.having(clerkRole),
        assigned: true,
        formMode: '查看',
        handleButton: '交办',
        next: ['settle'],
      },
      settle: {
        name: '部门办理',
        who: () => accounts.having('ROLE_WORK'),
        formMode: '查看',
        attachFileConfig: [{ fjName: '办理结果' }],
        handleButton: '办结',
      },
    },
    changed({ main, form }) {
      const { content, ...known } = form
      const row = list.rows.find(({ workflowId }) => workflowId === main.id) ?? list.add({ workflowId: main.id })
      Object.assign(row, known, {
        id: row.id,
        workflowState: main.ywState,
        createUserId: main.fqRyId,
        createTime: main.fqTime,
      })
    },
  })

  const restaurant: Demand = {
    enterpriseName: '荷塘人家餐饮有限公司',
    socialCreditCode: '91153002MA0000078K',
    enterpriseDeptName: '湖滨区',
    enterpriseUser: '孙玉珍',
    enterpriseTel: '13800000004',
    content: '门前道路改造后没有停车位，客人明显减少，希望增设临时车位。',
  }
  const content = '申请创业担保贷款两个月没有答复。'
  sample(server, 'gsl_qysq', 'neighbour', restaurant, ['official', 'staff39'], 9)
  sample(server, 'gsl_qysq', 'neighbour', { ...restaurant, content }, ['official'], 1)
}
