/*
 * Keeps requests for more time on a step and carries them out. A request is checked and stored as
 * a row; in the mode 直接 it extends the step at once, otherwise it begins a second workflow, whose
 * first step is passed straight on to the nearest leader. The row and that workflow's instance are
 * tied by `decisionId`, which `changed` sets, and `changed` also applies the decision when the
 * instance finishes. A recurring job asks for rows that have no decision yet and ends decisions
 * whose step is already over.
 */
import type { DelayRequest } from '../../../src/api/core/workflowywdelay'
import type { YwMain } from '../../../src/api/core/workflowywmain'
import { pathTo } from '../../city/departments'
import type { Account } from '../../core/accounts'
import { refuse } from '../../core/refusal'
import type { Server } from '../../core/server'
import { later, now, secondsBetween } from '../../core/time'
import { workflow, workflowOf, yesOrNo } from './definition'
import { end, nextSteps, passOn } from './passing'
import { begin } from './saving'
import { held } from './steps'
import { definitionOf, delaysAt as base, type KeptDelay, mains, readForm, streams, streamsOf } from './store'
import { tellOf, telling, tellStarter } from './tell'

/**
 * Instances find their definition by this code, so changing it would cut off the requests that are
 * still waiting.
 */
const decisions = 'workflow_delay'

/** More time for a step: at once, or once somebody else has agreed to it. */
export function delays(server: Server) {
  const table = server.table<KeptDelay>(base, { see: 'owner' })

  // Does nothing when the stream is gone, has no time limit or has already ended. The old limit is
  // kept in `before`, because the whole matter moves by the difference.
  function extend({ streamId, delayDuration }: KeptDelay) {
    const stream = streams(server).find(streamId)
    if (!stream?.dqTime || stream.jsTime) return
    const before = stream.dqTime
    // Whoever asks too late has that many days from now on.
    stream.dqTime = later(before < now() ? now() : before, delayDuration)
    // The whole may last as much longer.
    const main = mains(server).find(stream.ywId)!
    // The shift is the real difference, not the days asked for: a step one day late that gets 2
    // days moves by 72 hours, and so does each limit that is set. Limits that are empty stay
    // empty.
    for (const limit of ['ywDqTime', 'ywDqYellowTime', 'ywDqRedTime'] as const)
      if (main[limit]) main[limit] = later(main[limit], secondsBetween(before, stream.dqTime) / 3600)
    // Whoever began it waits longer.
    const news = `办理时限延长至${stream.dqTime.slice(0, 16)}`
    tellStarter(server, main, stream.blRyId, news)
  }

  /** Who leads the same office, then who leads those above it. */
  function deciders({ userId, deptId }: Account) {
    // The path ends with the user's own office, so a higher index is nearer, and -1 marks an
    // office that is not on it. The sort below therefore runs downwards.
    const offices = pathTo(deptId).map((office) => office.deptId)
    const nearness = (one: Account) => offices.indexOf(one.deptId)
    const leads = ({ jobtitle }: Account) => /(长|主任|书记)$/.test(jobtitle)
    return server.accounts
      .having('ROLE_WORK')
      .filter((one) => one.userId !== userId && nearness(one) >= 0 && leads(one))
      .toSorted((one, other) => nearness(other) - nearness(one))
  }

  /** Nobody is asked who decides: the request goes to the nearest colleague. */
  function askNearest(delay: KeptDelay, user: Account) {
    // Beginning the instance hands over the whole row, whose `id` lets `may` and `changed`
    // recognise the request. `changed` writes `decisionId` into this same row, and that is what is
    // returned at the end.
    const { id } = begin(server, workflowOf(server, { code: decisions }), user, delay).stream
    // Takes the first step and its first user, which is the nearest leader only because `deciders`
    // sorts them so.
    const [next] = nextSteps(server, user, id)
    const choice = { task: { taskId: next!.TaskId, taskName: '' }, selectUserList: String(next!.UserList?.[0]?.userId) }
    const nextInfo = [{ ...choice, UserList: [], moreTimeLimit: [], dqTime: '' }]
    telling(server, () => passOn(server, user, { id, nextInfo }))
    return delay.decisionId
  }

  /** A decision names its request until that knows it; some were kept before requests did. */
  const decidedIn = ({ id, fqRyId }: YwMain, form: Partial<KeptDelay>) =>
    table.rows.find(({ decisionId }) => decisionId === id) ??
    table.rows.find(
      (one) => one.id === form.id && one.createUserId === fqRyId && !one.decisionId && one.auditStatus !== '已审核',
    )

  server.get(`${base}/getInfo`, ({ query: { ywId, streamId }, user }) => table.select({ ywId, streamId }, user))
  server.post(base, ({ body, user }) => {
    const { streamId, day, delayReason } = body<DelayRequest>()
    const { stream, main, step } = held(server, streamId, user)
    // Looks at earlier requests for this stream by whoever made them. Decided ones do not stand in
    // the way, so a step can be delayed more than once.
    const earlier = table.rows.filter((row) => row.streamId === stream.id)
    if (!step.delay) throw refuse('该环节不能延时')
    if (earlier.some(({ auditStatus }) => auditStatus === '待审核')) throw refuse('延时申请待审核中')
    // Also refuses fractions, a missing value and numbers sent as text.
    if (!Number.isInteger(day) || day! < 1 || day! > 15) throw refuse('延时时长应为1至15天')
    if (!delayReason?.trim()) throw refuse('请输入延长原因')
    const delay = table.add({
      ywId: main.id,
      ywTitle: main.ywTitle,
      streamId: stream.id,
      day,
      delayDuration: day! * 24,
      delayReason: delayReason.slice(0, 2000),
      auditStatus: step.delayMode === '直接' ? '已审核' : '待审核',
      createUserId: user.userId,
      createTime: now(),
    })
    if (step.delayMode === '直接') {
      extend(delay)
      return null
    }
    const id = askNearest(delay, user)
    // Only 流程 gives the page the id of the decision; with the other modes it gets null although a
    // colleague has been asked.
    return step.delayMode === '流程' ? { id } : null
  })

  workflow<KeptDelay>(server, {
    code: decisions,
    name: '流程延时审批',
    // A missing request fails the first comparison too, so after it `delay` exists. One that
    // already has a decision cannot begin another.
    may({ id }, { userId }) {
      const delay = table.find(id)
      if (delay?.createUserId !== userId || delay.decisionId) throw refuse('请从需要延时的事项中申请')
    },
    title: ({ ywTitle }) => `延时申请：${ywTitle}`,
    // Nobody decides how long a complaint about himself may take.
    told({ ywId }) {
      // Passes on what the delayed matter complains of, so that `mayHandle` strikes whoever it
      // names from the deciders. If the matter is gone, nobody is struck out.
      const main = mains(server).find(ywId)
      return main && definitionOf(server, main).told?.(readForm(main.formData))
    },
    forms: [{ name: '延时申请', component: 'views/core/workflow/workflowForm/delay' }],
    steps: {
      ask: { name: '申请延时', start: true, formMode: '查看', next: ['decide'] },
      decide: {
        name: '延时审批',
        who: ({ main }) => deciders(server.accounts.find(main.fqRyId)!),
        formMode: '查看',
        handleButton: '审批',
        ...yesOrNo,
      },
    },
    // Runs at every change, not just at the end: the first one ties the row to the instance, and
    // each one writes the kept row back over the form. Only 同意 at the finish extends the step; any
    // other result, or none, becomes 不通过.
    changed({ main, form }, { kind, result }) {
      const delay = decidedIn(main, form)
      if (!delay) return
      delay.decisionId = main.id
      // What is decided is what was asked for, whatever a page has sent since.
      main.formData = JSON.stringify(delay)
      if (kind !== 'finished') return
      const agreed = result === '同意'
      if (agreed) extend(delay)
      delay.auditStatus = agreed ? '已审核' : '不通过'
    },
    // Goes to whoever asked and carries the id of the delayed matter, not that of the decision.
    tellEnd: ({ form: { createUserId, ywTitle, day, ywId } }, outcome) =>
      tellOf(server, ywId!, createUserId!, '延时办理', `${ywTitle}，延时${day}天的申请${outcome}`),
  })

  server.every(
    60,
    () => table.rows.filter(({ auditStatus }) => auditStatus !== '已审核' && auditStatus !== '不通过'),
    (delay) => {
      const { decisionId, streamId, auditStatus, createUserId } = delay
      const isOver = !!streams(server).find(streamId)?.jsTime
      // Kept before colleagues were asked.
      if (!decisionId && auditStatus === '待审核' && !isOver) askNearest(delay, server.accounts.find(createUserId)!)
      // Once the step is over, there is nothing left to decide.
      const main = decisionId && mains(server).find(decisionId)
      // A request that was only just sent on is passed over this time, since `decisionId` was read
      // before `askNearest` set it.
      const waiting = main && main.ywState === '办理中' && streamsOf(server, main.id).find(({ jsTime }) => !jsTime)
      if (!waiting || !isOver) return
      // Takes the request away from whoever was to decide, then tells him why it is gone.
      end(server, main, waiting, server.accounts.find(waiting.blRyId)!, '申请延时的环节已经办理')
      tellOf(server, main.id, waiting.blRyId, '审批信息', `${main.ywTitle}，该环节已经办理，不用再审批`)
    },
  )
}
