/*
 * Registers one small workflow for each entry of `kinds`, all with the same three steps: a report,
 * its handling, and a rating by whoever reported it. A rating of 不满意 leads back to the handling,
 * and 满意 ends the instance. After that it fills the server with sample instances of these
 * workflows, which refer to them by their codes, and with copies sent for information.
 */
import type { Server } from '../../core/server'
import { hoursFrom } from '../../core/time'
import { backTo, type Step, workflow } from './definition'
import { colleagues } from './handlers'
import { sample } from './sample'
import { copies } from './store'

interface Matter {
  matter: string
  explain?: string
}

/** Everyday matters of the city, with the name of the step at which they are settled. */
const kinds: Record<string, [code: string, step: string]> = {
  市政设施报修: ['gzsp_szss', '现场处置'],
  消防隐患整改: ['gzsp_xfyh', '审核'],
  矛盾纠纷调解: ['gzsp_mdjf', '部门审核'],
  公共设施维修: ['gzsp_ggss', '核实情况'],
  环境问题处理: ['gzsp_hjwt', '现场处置'],
  活动审批: ['gzsp_hdsp', '部门审核'],
}

/**
 * Each `kind` has to be a key of `kinds`: the loop that reads these rows takes `[0]` of what it
 * finds and would throw on an unknown name.
 */
const waiting: [title: string, kind: string, by: string, hands: string[], daysAgo: number][] = [
  ['望湖公园步道积水', '市政设施报修', 'resident', ['worker'], 4],
  ['晨光社区夜间施工噪音扰民', '环境问题处理', 'newcomer', ['worker'], 3],
  ['社区广场健身器材损坏', '公共设施维修', 'neighbour', ['worker'], 2],
  ['楼上漏水，邻里协商未果', '矛盾纠纷调解', 'resident', ['worker'], 1],
  ['柳荫街道井盖松动，影响行人安全', '市政设施报修', 'neighbour', ['worker'], 1],
  ['荷塘社区楼道堆放杂物需要清理', '消防隐患整改', 'refused', ['worker'], 0],
  ['杨柳社区3号楼前路灯不亮', '市政设施报修', 'resident', ['worker'], 0],
  ['杨柳社区志愿服务活动方案', '活动审批', 'worker', ['director'], 1],
  ['小区门口路灯不亮', '市政设施报修', 'resident', ['worker', 'resident'], 2],
]

const matters = [
  ['路灯不亮', '市政设施报修'],
  ['楼道堆放杂物', '消防隐患整改'],
  ['井盖松动', '市政设施报修'],
  ['邻里噪音', '矛盾纠纷调解'],
  ['健身器材损坏', '公共设施维修'],
] as const
/**
 * Together with the five `matters` these give 25 different titles, one for each pass of the last
 * loop.
 */
const places = ['杨柳社区', '荷塘社区', '春晖社区', '晨光社区', '望湖社区']

/** Matters that fill the lists of what waits, was handled and was sent for information. */
export function approvals(server: Server) {
  const apply = `views/core/workflow/workflowYwMain/workflowApply?type=create&code=${kinds.活动审批![0]}` as const
  server.menu('日常工作', [['活动审批', 'calendar', 'gold', apply, 'signedIn']], { staff: true })

  // Conditions compare the label of the decision, not its value. With 满意 the only condition fails
  // and there is no `otherwise`, so `following` returns nothing and the instance ends.
  const rate: Step<Matter> = {
    name: '群众评价',
    // Whoever began the matter rates it. Setting `byOthers` on these workflows would strike him
    // out of this list and leave nobody to rate.
    who: ({ main }) => [server.accounts.find(main.fqRyId)!],
    formMode: '查看',
    handleButton: '评价',
    handleResult: true,
    handleResultType: [
      { label: '满意', value: 1 },
      { label: '不满意', value: 0 },
    ],
    handleResultDefault: '1',
    next: [{ to: 'handle', when: (_, result) => result === '不满意' }],
  }
  for (const [name, [code, step]] of Object.entries(kinds))
    workflow<Matter>(server, {
      code,
      name,
      form: {
        column: [
          { type: 'input', label: '事项', prop: 'matter', required: true, rules: [{ required: true }] },
          { type: 'textarea', label: '情况说明', prop: 'explain' },
        ],
      },
      // The name of the workflow stands in only while `matter` is undefined; an empty text stays
      // empty.
      title: ({ matter = name }) => matter,
      limit: { due: 240, yellow: 72, red: 168 },
      steps: {
        report: {
          name: '登记',
          start: true,
          attachFileConfig: [{ fjName: '有关材料' }],
          next: ['handle'],
        },
        handle: {
          name: step,
          who: ({ main }) => colleagues(server, main.fqRyId),
          hours: [72, 168],
          formMode: '查看',
          attachFileConfig: [{ fjName: '办理照片' }],
          handleButton: '办理完成',
          revokeSwitch: true,
          ...backTo('report'),
          next: ['rate'],
        },
        rate,
      },
    })

  for (const [matter, kind, by, hands, daysAgo] of waiting)
    sample(server, kinds[kind]![0], by, { matter }, hands, daysAgo)
  // Runs from the oldest to the newest, from 25 days ago down to 1. Index 24 takes place 4 and
  // matter 4, index 7 takes place 1 and matter 2.
  for (let index = 24; index >= 0; index--) {
    const [matter, kind] = matters[index % 5]!
    const title = `${places[Math.floor(index / 5)]}${matter}的办理`
    const main = sample(server, kinds[kind]![0], 'staff22', { matter: title }, ['staff21', 'staff22', ''], index + 1)
    // A copy counts as read one hour after it came, except where the index divides by 3: index 1
    // came 26 hours ago and was read 25 hours ago, index 3 is still unread.
    copies(server).add({
      ywId: main.id,
      ywTitle: title,
      wfName: kind,
      jsRyId: server.accounts.byName('worker')!.userId,
      ksTime: main.fqTime,
      jsTime: hoursFrom(-24 * index - 2),
      cyTime: index % 3 ? hoursFrom(-24 * index - 1) : null,
    })
  }
}
