/*
 * Sets up the form and the steps by which an enterprise reports a demand, the federation accepts
 * it and a department settles it. The workflow instance is the source of truth: after each change
 * its data are copied into a list row for the enterprise and, once it has been sent, into the
 * city's table of appeals. Both copies are found again by the workflow id, so repeated changes
 * update one row each. A confidant chosen by enterprise, district and content gets a copy and is
 * named in the appeal.
 */
import type { EnterpriseDemand } from '../../../src/api/cityservice/gslcorporatedemands'
import type { ServerFormColumn } from '../../../src/components/server-form/option'
import { deptOf } from '../../city/departments'
import { places } from '../../city/places'
import { beginningOf } from '../../core/beginning'
import { period } from '../../core/period'
import type { Server } from '../../core/server'
import { ableFor, appealsOf, problemKinds, progressOf } from '../appeals/appeals'
import { confidantOf, isConfidant } from '../confidants/people'
import { backTo, type Change, type Instance, workflow } from '../workflow/definition'
import { solvedOrNot } from '../workflow/handled'
import { handlers } from '../workflow/handlers'
import { sample } from '../workflow/sample'
import { clerkRole } from './office'

interface Demand {
  enterpriseName: string
  socialCreditCode: string
  enterpriseDeptName: string
  enterpriseUser: string
  enterpriseTel: string
  problem: string
  content: string
}

/**
 * Spread into a column, it makes the field required and builds the message from verb and label:
 * must('所属市区', '请选择') complains with 请选择所属市区.
 */
const must = (label: string, verb = '请填写') => ({
  label,
  required: true,
  rules: [{ required: true, message: verb + label }],
})
/**
 * Label and value are the same, so the form stores readable names and not codes.
 */
const choicesOf = (names: string[]) => names.map((value) => ({ label: value, value }))
const column: ServerFormColumn[] = [
  { type: 'input', prop: 'enterpriseName', ...must('单位名称') },
  { type: 'input', prop: 'socialCreditCode', ...must('统一社会信用代码') },
  {
    type: 'select',
    prop: 'enterpriseDeptName',
    ...must('所属市区', '请选择'),
    dicData: choicesOf(Object.keys(places)),
  },
  { component: 'vUserName', prop: 'enterpriseUser', ...must('企业联系人') },
  { component: 'vUserTel', prop: 'enterpriseTel', ...must('企业联系方式') },
  { type: 'select', prop: 'problem', ...must('诉求类别', '请选择'), dicData: choicesOf(problemKinds) },
  { type: 'textarea', prop: 'content', ...must('诉求内容') },
]

/**
 * Finds the confidant for a demand, or undefined while no known district is chosen. The defaults
 * let it work on a half-filled form.
 */
function confidantFor(
  server: Server,
  { enterpriseName = '', enterpriseDeptName = '', content: coProblemOther }: Partial<Demand>,
) {
  if (!(enterpriseDeptName in places)) return undefined
  // The demand's text is passed under the name that appeals use for it, and of those found able
  // only confidants remain.
  const able = ableFor(server, { coProblemOther }).filter(isConfidant)
  return confidantOf(enterpriseName, deptOf(enterpriseDeptName), able)
}

/**
 * The city counts a demand among the appeals of enterprises, of which it is one that has its workflow already, unless
 * it was withdrawn.
 */
function countIn(server: Server, instance: Instance<Demand>, change: Change) {
  const { main, form, streams } = instance
  // What is only saved so far is nobody else's.
  if (streams.length < 2) return
  const appeals = appealsOf(server)
  const known = appeals.rows.find(({ workflowId }) => workflowId === main.id)
  // Withdrawing takes the appeal away again; if none was counted, nothing happens.
  if (change.kind === 'revoked') return known && appeals.remove(known.id)
  const confidant = confidantFor(server, form)
  // The starting state is given only to a new row; a known one is reused, or each step would count
  // the demand again.
  const row = known ?? appeals.add({ workflowId: main.id, coSolutionState: 0 })
  // Everything is written afresh from the form at each change, including the confidant, who may
  // differ once the content or district does.
  Object.assign(row, progressOf(instance, change), {
    coName: form.enterpriseName,
    coOrganizationCode: form.socialCreditCode,
    coContacts: form.enterpriseUser,
    coTel: form.enterpriseTel,
    xsqBmName: form.enterpriseDeptName,
    coProblems: form.problem ?? '其他',
    coProblemOther: form.content,
    createTime: main.fqTime,
    confidentName: confidant?.nickname ?? '',
    confidentTel: confidant?.phone ?? '',
    submittedState: '已受理',
    workflowCode: main.ywMainCode,
  })
}

/** Demands of enterprises: each follows the workflow instance that carries it. */
export function demands(server: Server) {
  const { accounts } = server
  const list = server.table<EnterpriseDemand>('cityservice/gslcorporatedemands', {
    see: 'owner',
    like: ['enterpriseName'],
    filters: period('sbTimeStart', 'sbTimeEnd', 'createTime'),
  })
  workflow<Demand>(server, {
    code: 'gsl_qysq',
    name: '企业诉求',
    form: { column },
    readers: (user) => server.can(user, 'DXROLE_CITY'),
    told: ({ content }) => content,
    // The content is shortened for the title: the sample about the road ends at 没有停车位, without the
    // clause after the comma.
    title: ({ enterpriseName = '', content }) => `${enterpriseName}：${beginningOf(content)}`,
    // Gives a list of one confidant, or an empty list when there is none.
    copies: ({ form }) => [confidantFor(server, form) ?? []].flat(),
    steps: {
      report: {
        name: '上报',
        start: true,
        TextSwitch: 'noShow',
        nextFastMode: true,
        attachFileConfig: [{ fjName: '有关材料' }],
        next: ['accept'],
      },
      accept: {
        name: '工商联受理',
        // A function, so that the clerks are looked up when asked for and not fixed at the start.
        who: () => accounts.having(clerkRole),
        assigned: true,
        formMode: '查看',
        handleButton: '交办',
        next: ['settle'],
      },
      settle: {
        name: '部门办理',
        who: () => handlers(server),
        formMode: '查看',
        attachFileConfig: [{ fjName: '办理结果' }],
        handleButton: '办结',
        ...backTo('accept'),
        ...solvedOrNot,
      },
    },
    changed(instance, change) {
      const { main, form, streams } = instance
      // The category is kept out of the list row; it reaches the appeal through the form instead.
      const { problem, ...known } = form
      const row = list.rows.find(({ workflowId }) => workflowId === main.id) ?? list.add({ workflowId: main.id })
      // The row's id is read before anything is assigned and put back last, so a form field called
      // id cannot replace it.
      Object.assign(row, known, {
        id: row.id,
        // Nobody waits for an answer to what was only saved, as the line broke.
        workflowState: main.ywState === '办理中' && streams.length < 2 ? '还没有提交' : main.ywState,
        createUserId: main.fqRyId,
        createTime: main.fqTime,
      })
      countIn(server, instance, change)
    },
  })

  const restaurant: Demand = {
    enterpriseName: '荷塘人家餐饮有限公司',
    socialCreditCode: '91153002MA0000078K',
    enterpriseDeptName: '湖滨区',
    enterpriseUser: '孙玉珍',
    enterpriseTel: '13900001007',
    problem: '道路交通',
    content: '门前道路改造后没有停车位，客人减少。',
  }
  const loan = { problem: '资金融资', content: '申请创业担保贷款两个月没有答复。' }
  sample(server, 'gsl_qysq', 'neighbour', restaurant, ['official', 'staff39'], 9.07)
  // The second demand differs in category and content only, as the later spread wins, and it
  // passes through one person fewer.
  sample(server, 'gsl_qysq', 'neighbour', { ...restaurant, ...loan }, ['official'], 1)
}
