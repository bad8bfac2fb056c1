/*
 * Sets up the application for relief: its menu entry, its form, its steps and two sample cases.
 * The applicant fills the asked columns, and the community worker who accepts the case adds the
 * checked ones. After the visit the amount decides whether the case goes through decide or
 * straight to pay. The code minzheng_lsjz ties the menu link, the workflow and the samples
 * together, so it has to be the same in all of them.
 */
import type { ServerFormColumn } from '../../../src/components/server-form/option'
import type { Server } from '../../core/server'
import { backTo, type Instance, workflow, yesOrNo } from '../workflow/definition'
import { sample } from '../workflow/sample'

/**
 * The names here are the prop values of the columns below and have to change together with them.
 */
interface Relief {
  name: string
  phone: string
  members: number
  amount: number
  reason: string
  income: number
  checkedBy: string
}

/**
 * Marks a column as required twice, as a flag and as a rule with its message; must('申请人') yields
 * the message 请填写申请人.
 */
const must = (label: string) => ({ label, required: true, rules: [{ required: true, message: `请填写${label}` }] })
const asked: ServerFormColumn[] = [
  { component: 'vUserName', prop: 'name', ...must('申请人') },
  { component: 'vUserTel', prop: 'phone', ...must('联系电话') },
  { type: 'number', prop: 'members', ...must('家庭人口') },
  { type: 'number', prop: 'amount', ...must('申请金额（元）') },
  { type: 'textarea', prop: 'reason', ...must('申请理由'), labelTip: '语音识别' },
]
/**
 * Findings of the community rather than of the applicant: hidden in the apply step and open for
 * entry in accept.
 */
const checked: ServerFormColumn[] = [
  { type: 'number', prop: 'income', ...must('核实的月收入（元）') },
  { component: 'vUserName', prop: 'checkedBy', ...must('核实人') },
]
/**
 * Gives each column of a list the same setting for one step, keyed by its prop. The columns passed
 * in must therefore have a prop, which the form type itself does not demand.
 */
const columns = (list: ServerFormColumn[], setting: object) => list.map(({ prop }) => ({ key: prop!, ...setting }))

/** Relief for a family in need: seen by two together, and by the district where it is a lot of money. */
export default (server: Server) => {
  const apply = 'views/core/workflow/workflowYwMain/workflowApply?type=create&code=minzheng_lsjz'
  server.menu('办事服务', [['临时救助', 'money', 'pink', apply, 'signedIn']])
  const { having, byName } = server.accounts
  /** Whoever works where the applicant lives comes first, and gets it from a resident. */
  const gridWorkers = ({ main }: Instance<Relief>) => {
    const home = server.accounts.find(main.fqRyId)?.deptId
    // Sorts those of the applicant's own department to the front and drops nobody. If only the
    // other one is at home the difference is 1 - 0 = 1, which puts it first; equals keep their
    // order.
    return having('ROLE_GRID').sort((one, other) => Number(other.deptId === home) - Number(one.deptId === home))
  }
  workflow<Relief>(server, {
    code: 'minzheng_lsjz',
    name: '临时救助申请',
    byOthers: true,
    form: { column: [...asked, ...checked] },
    // The name falls back to an empty text, so a draft without one still gets a title.
    title: ({ name = '' }) => `${name}的临时救助申请`,
    limit: { due: 240, yellow: 120, red: 192 },
    restartSwitch: true,
    // The exclamation mark relies on this account being among the server's accounts; the same
    // holds for the two in the visit step.
    copies: () => [byName('staff25')!],
    steps: {
      apply: {
        name: '提交申请',
        start: true,
        taskExplain: '请如实填写，并上传能说明家庭困难的照片，如病历、房屋损坏情况等。',
        formConfig: [...columns(asked, {}), ...columns(checked, { display: false })],
        attachFileConfig: [{ fjName: '困难情况照片', fjXz: '是' }],
        handleButton: '提交申请',
        TextSwitch: 'noShow',
        next: ['accept'],
      },
      accept: {
        name: '社区受理',
        who: gridWorkers,
        formConfig: [...columns(asked, { disabled: true }), ...columns(checked, {})],
        hours: [24, 48, 36],
        delay: true,
        saveSwitch: true,
        revokeSwitch: true,
        ...backTo('apply'),
        handleButton: '受理',
        next: ['visit'],
      },
      visit: {
        name: '入户核查',
        // Both are named outright, whatever the applicant's community. Afterwards an amount above
        // 3000 goes to decide; exactly 3000, or a missing amount, which counts as 0, goes to pay.
        who: () => [byName('director')!, byName('mediator')!],
        taskType: '会签',
        formMode: '查看',
        attachFileConfig: [{ fjName: '入户照片' }],
        TextSwitch: 'show',
        handleButton: '核查完成',
        next: [
          { to: 'decide', when: ({ amount = 0 }) => amount > 3000 },
          { to: 'pay', otherwise: true },
        ],
      },
      decide: {
        name: '区级审批',
        // Open to whoever has this role, without regard to where the applicant lives. The way on
        // to pay needs the result 同意.
        who: () => having('ROLE_EVENT'),
        formMode: '查看',
        handleButton: '审批',
        ...yesOrNo,
        next: [{ to: 'pay', when: (_, result) => result === '同意' }],
      },
      pay: {
        name: '发放救助金',
        who: gridWorkers,
        formMode: '查看',
        hours: [72],
        delay: true,
        delayMode: '流程',
        handleButton: '已发放',
      },
    },
  })

  // The samples differ in what the applicant states; the checked income and the checker are the
  // same for both.
  const family = (name: string, phone: string, members: number, amount: number, reason: string) => ({
    name,
    phone,
    members,
    amount,
    reason,
    income: 2100,
    checkedBy: '曹丽娜',
  })
  // With 5000 this one lies above the limit of 3000 and would need the district's decision.
  const flood = family('周大勇', '13800000011', 4, 5000, '老屋漏雨，屋顶需要大修')
  // With 2000 this one would go from the visit straight to payment.
  const illness = family('孙玉珍', '13800000004', 2, 2000, '丈夫住院，自付部分较多')
  sample(server, 'minzheng_lsjz', 'refused', flood, ['staff21', 'director'], 3)
  sample(server, 'minzheng_lsjz', 'neighbour', illness, ['staff21'], 1)
}
