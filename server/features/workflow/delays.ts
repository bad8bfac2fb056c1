import type { Delay, DelayRequest } from '../../../src/api/core/workflowywdelay'
import type { Account } from '../../core/accounts'
import { refuse } from '../../core/refusal'
import type { Server } from '../../core/server'
import { later, now } from '../../core/time'
import { workflow, workflowOf, yesOrNo } from './definition'
import { begin } from './saving'
import { held } from './steps'
import { streams } from './store'
import { tell } from './tell'

type Kept = Delay & { createUserId: number; createTime: string; ywTitle: string }

const base = 'core/workflowywdelay'
const decisions = 'workflow_delay'

/** More time for a step: at once, after an approval, or as a workflow of its own decides. */
export function delays(server: Server) {
  function extend({ streamId, delayDuration }: Partial<Delay>) {
    const stream = streams(server).find(streamId)
    if (stream?.dqTime) stream.dqTime = later(stream.dqTime, delayDuration!)
  }

  const decides = (one: Account, asker: number) => one.userId !== asker && server.can(one, 'DXROLE_WORK')
  const by = ({ createUserId }: Kept, user: Account) => decides(user, createUserId)
  const table = server.table<Kept>(base, {
    states: {
      field: 'auditStatus',
      notify: ({ createUserId, ywId }, text) => tell(server, createUserId, '延时办理', text, ywId),
      moves: [
        { from: '待审核', to: '已审核', by, tell: '您的延时申请已通过' },
        { from: '待审核', to: '不通过', by, tell: '您的延时申请没有通过' },
      ],
    },
    changing: (row, before) => {
      if (row.auditStatus === '已审核' && before.auditStatus !== '已审核') extend(row)
    },
  })
  server.get(`${base}/getInfo`, ({ query: { ywId, streamId }, user }) => table.select({ ywId, streamId }, user))
  server.post(base, ({ body, user }) => {
    const { streamId, day, delayReason } = body<DelayRequest>()
    const { stream, main, step } = held(server, streamId, user)
    const earlier = table.rows.filter((row) => row.streamId === stream.id)
    if (!step.delay) throw refuse('该环节不能延时')
    if (earlier.some(({ auditStatus }) => auditStatus === '待审核')) throw refuse('延时申请待审核中')
    if (!Number.isInteger(day) || day! < 1 || day! > 15) throw refuse('延时时长为1至15天')
    if (!delayReason?.trim()) throw refuse('请输入延长原因')
    const delay = table.add({
      ywId: main.id,
      ywTitle: main.ywTitle,
      streamId: stream.id,
      day,
      delayDuration: day! * 24,
      delayReason: delayReason.slice(0, 2000),
      auditStatus: { 直接: '已审核', 流程: '不审核' }[step.delayMode ?? ''] ?? '待审核',
      createUserId: user.userId,
      createTime: now(),
    })
    if (step.delayMode === '直接') extend(delay)
    if (step.delayMode !== '流程') return null
    return { id: begin(server, workflowOf(server, { code: decisions }), user, delay).main.id }
  })

  workflow<Kept>(server, {
    code: decisions,
    name: '流程延时审批',
    title: ({ ywTitle }) => `延时申请：${ywTitle}`,
    form: {
      column: [
        { type: 'input', prop: 'ywTitle', label: '事项' },
        { type: 'input', prop: 'day', label: '延时时长(天)' },
        { type: 'textarea', prop: 'delayReason', label: '延时原因' },
      ],
    },
    steps: {
      ask: { name: '申请延时', start: true, formMode: '查看', next: ['decide'] },
      decide: {
        name: '延时审批',
        who: ({ main }) => server.accounts.all.filter((one) => decides(one, main.fqRyId)),
        formMode: '查看',
        handleButton: '审批',
        ...yesOrNo,
      },
    },
    changed: ({ form }, { kind, result }) => {
      if (kind === 'finished' && result === '同意') extend(form)
    },
  })
}
