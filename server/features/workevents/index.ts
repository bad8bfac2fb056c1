/*
 * Serves the life of an event from a resident's report to its rating, next to events that staff
 * register themselves. A report starts at state 0 with one grid worker as receiver; `waiting` lets
 * one person answer it, who then refuses it (state 9) or accepts it. Acceptance sets `ywId` to 0
 * and starts a workflow, and `follow` finds the event by that mark, links it to the instance and
 * from then on copies the workflow's state to it. The routes, the timer and the workflow callbacks
 * all change the same rows of `events`, so the order of their writes matters.
 */
import type { Rating, Refusal, WorkEvent } from '../../../src/api/core/workeventinfo'
import type { YwMain } from '../../../src/api/core/workflowywmain'
import type { PageAddress } from '../../../src/config/pageTable'
import { isWithin } from '../../city/departments'
import type { Account } from '../../core/accounts'
import { period } from '../../core/period'
import { refuse } from '../../core/refusal'
import type { Server } from '../../core/server'
import { pageOf } from '../../core/table'
import { hoursFrom, now } from '../../core/time'
import { headline } from '../events/workflows'
import { workersOf } from '../grids'
import { tell } from '../messages/tell'
import type { Change, Instance } from '../workflow/definition'
import { colleagues, holderNow } from '../workflow/handlers'
import { isSent } from '../workflow/steps'
import { handles, mains, waitsFor } from '../workflow/store'
import { described, numberOf } from './describe'
import { sampleEvents } from './samples'
import types from './types'
import { beginHandling, eventWorkflow, type KeptEvent, last, notNamedIn, reads } from './workflow'

const registrars = { ROLE_GRID: 'DXROLE_SJWG', ROLE_EVENT: 'DXROLE_QZXDJSL', ROLE_COMMUNITY_DESK: 'DXROLE_SJSQDJSL' }

/**
 * Event states that come from a workflow. 0 and 9 are missing since a report has them without any
 * instance: `escalation` sets the first and `notescalation` the second.
 */
const states: Record<YwMain['ywState'], number> = { 办理中: 1, 挂起中: 2, 已办结: 8, 已撤销: 10 }

/** Events of the deployment whose residents report to the grid worker of the place. */
export default (server: Server) => {
  // Has to run first: `sampleEvents` at the end looks types up by name and would fail on an empty
  // table.
  types(server)
  const base = 'core/workeventinfo'
  const list = 'views/core/event/list'
  const here = { platformSub: 'norvik' }
  const report = 'views/core/event/page/qunzhongshangba/index-norvik'
  server.menu(
    '办事服务',
    [
      ['事件上报', 'event', 'orange', report, 'signedIn'],
      ['我的上报', 'document', 'gold', `${list}/themasses/index`, 'signedIn'],
    ],
    here,
  )
  server.menu('日常工作', [['事件处置', 'event', 'red', `${list}/eventlist/index`]], { staff: true, ...here })
  server.homeTiles('一键办理', [['事件上报', 'Report', 'event', 'Orange', report, 'signedIn']], undefined, here)
  server.homeTiles(
    '工作台',
    [['事件处置', 'Events', 'event', 'Red', `${list}/eventlist/index`, 'signedIn']],
    'ROLE_WORK',
    here,
  )
  server.dict('not_acceptance', { 1: '不属于本网格', 2: '重复上报', 3: '情况不属实', 4: '其他' })
  server.role({ roleId: 451, roleCode: 'ROLE_COMMUNITY_DESK', roleName: '社区事件登记员' }, ['director'])
  for (const [role, permission] of Object.entries(registrars)) server.grant(role, [permission])

  // A row shows to its reporter and its present receiver, to those whom `reads` admits once it has
  // a number, and to those who handle its instance.
  const events = server.table<KeptEvent>(base, {
    owner: 'eventUserId',
    // A registration that was saved and never sent has no number yet.
    see: (event, user) =>
      [event.eventUserId, event.eventReceiveUserId].includes(user.userId) ||
      (!!event.eventCode && reads(server, event, user)) ||
      handles(server, event.ywId, user),
    finds: { keywords: ['eventCode', 'fullName', 'eventOccurAddress', 'eventOccurDescribe', 'eventUserName'] },
    filters: { ...period('createTimeStart', 'createTimeEnd', 'createTime'), myType: isMine },
  })

  /** 1 waits for this user in its workflow, 2 was accepted by him, 3 waits for his answer. */
  function isMine(event: WorkEvent, type: string, user: Account | undefined, query: object) {
    // An accepted report whose instance is not linked yet has `ywId` 0, so `!!ywId` leaves it out
    // just like one without a workflow.
    const { ywId, eventState, eventReceiveUserId } = event
    if (type === '1') return !!ywId && waitsFor(server, ywId, user, query)
    // `answers` alone would also list reports for offices above the receiver's; comparing the
    // office keeps 3 to the user's own. Any type other than 1 and 3 is treated as 2.
    return type === '3'
      ? eventState === 0 && !!user && answers(event, user) && officeOf(event) === user.deptId
      : !!ywId && eventReceiveUserId === user?.userId
  }

  // `described` copies just the fields in `told`, so a state, source or reporter claimed in the
  // body is dropped. `more` and the user's id are spread after it and win.
  function add(form: Partial<WorkEvent>, user: Account, more: Partial<WorkEvent>) {
    const event = described(server, form)
    // An unknown type gives an empty `fullName`, so it is refused here in the same way as a
    // missing one.
    if (!event.fullName || !event.eventOccurDescribe) throw refuse('请填写事件类型和事件描述')
    if (!event.eventWgId) throw refuse('该位置不在任何网格内，请重新选择地点')
    const added = events.add({ ...event, ...more, eventUserId: user.userId, createTime: now() })
    // The number is made from the id, which exists once the row is added: id 42 becomes
    // SJ00000042.
    return Object.assign(added, { eventCode: numberOf(added) })
  }

  // The headline gets the lowest type name: of "环境卫生,河道保洁" it is given 河道保洁.
  const tellOf = ({ fullName, eventOccurAddress }: WorkEvent, userId: number, news: string, page: PageAddress) =>
    tell(server, userId, '事件上报', `${headline(eventOccurAddress, fullName.split(',').at(-1))}，${news}`, page)
  const tellAndShow = (event: WorkEvent, userId: number, news: string) =>
    tellOf(event, userId, news, `views/core/event/page/see/index-norvik?id=${event.id}`)
  const tellReporter = (event: WorkEvent, news: string) => tellAndShow(event, event.eventUserId, news)
  /** In the list, where alone it can be accepted, or rated by whoever has reported it. */
  const tellInList = (event: WorkEvent, userId: number, news: string, whose: 'eventlist' | 'themasses' = 'eventlist') =>
    tellOf(event, userId, news, `${list}/${whose}/index?keyWord=${event.eventCode}`)

  // Takes a resident's report. The receiver must work in the grid found from the coordinates and
  // must not be named in the text, with one exception for a worker who is named himself.
  server.post(`${base}/escalation`, ({ body, user }) => {
    const form = body<WorkEvent>()
    const { eventWgId } = described(server, form)
    const isChosen = ({ userId }: Account) => userId === Number(form.eventReceiveUserId)
    const able = workersOf(server, eventWgId, notNamedIn(form))
    // Whoever complains of the only grid worker of a place has nobody else to choose.
    const worker = able.find(isChosen) ?? (workersOf(server, eventWgId).some(isChosen) && able[0])
    // `worker` is empty here when the chosen person does not work in this grid, and also when the
    // grid has no one left whom the text does not name.
    if (!worker) throw refuse('请选择事发地点所在网格的网格员')
    const event = add(form, user, {
      eventSource: 1,
      eventEscalationChannel: 1,
      eventState: 0,
      eventNode: 1,
      eventReceiveUserId: worker.userId,
      eventReceiveUserName: worker.nickname,
    })
    // The link searches by `eventCode`, so this has to come after `add` has given the number.
    tellInList(event, worker.userId, '请受理')
    return event
  })

  // Throws instead of returning false, and returns nothing on success, so it cannot serve as a
  // condition.
  function mayRegister(user: Account) {
    if (!['DXROLE_ADMIN', ...Object.values(registrars)].some((one) => server.can(user, one)))
      throw refuse('您没有权限登记事件')
  }

  // Records what was already settled on the spot. It starts at state 8 and gets no instance, and
  // `evaluate` turns it away because its source is not 1.
  server.post(`${base}/realtime`, ({ body, user }) => {
    mayRegister(user)
    return add(body<WorkEvent>(), user, { eventSource: 8, eventState: 8, eventNode: 5 })
  })

  const alsoAsk = (event: KeptEvent, userId: unknown) => (event.asked = [...(event.asked ?? []), Number(userId)])
  // Changes the receiver and keeps the former one in `asked`. Giving an event to the person who
  // already has it adds nothing there.
  function give(event: KeptEvent, { userId, nickname }: Account) {
    const { eventReceiveUserId: former } = event
    if (former && former !== userId) alsoAsk(event, former)
    Object.assign(event, { eventReceiveUserId: userId, eventReceiveUserName: nickname })
  }
  const officeOf = ({ eventReceiveUserId }: WorkEvent) => server.accounts.find(eventReceiveUserId)?.deptId
  /** Who answers a report: the grid worker that it names, or when that one is away somebody of that office or above it. */
  const answers = (event: WorkEvent, user: Account) =>
    event.eventReceiveUserId === user.userId ||
    (server.can(user, 'DXROLE_CITY') && isWithin(officeOf(event), user.deptId) && notNamedIn(event)(user))

  /** A report that waits for an answer, which this user now gives. */
  function waiting(id: unknown, user: Account) {
    // Besides checking, this already hands the event to the user, so callers must finish their own
    // checks first.
    const event = events.seen(id, user)
    if (!answers(event, user)) throw refuse('该事件不由您受理')
    if (event.eventState !== 0) throw refuse('该事件已经处理，请返回后重新打开')
    // Read before `give` overwrites it. Whoever was asked hears that somebody else has dealt with
    // it; those who answer for themselves get no message.
    const asked = Number(event.eventReceiveUserId)
    if (asked !== user.userId) tellInList(event, asked, `已由${user.nickname}处理`)
    give(event, user)
    return event
  }
  server.accounts.whenClosed(
    ({ userId }) =>
      events.rows.filter(({ eventState, eventReceiveUserId }) => eventState === 0 && eventReceiveUserId === userId),
    (event) => {
      const [next] = workersOf(server, event.eventWgId, notNamedIn(event))
      // With nobody to take over, the report keeps its receiver and state 0, and the timer below
      // can still pick it up.
      if (!next) return
      give(event, next)
      tellInList(event, next.userId, '请受理')
    },
  )

  // Whoever is ill answers nothing: the nearest of those who may do it hear of it after three days.
  const waitsLong = ({ eventState, offered, createTime }: (typeof events.all)[number]) =>
    eventState === 0 && !offered && createTime < hoursFrom(-72)
  // Runs every 600 seconds, so a report is passed on up to ten minutes after its 72 hours are
  // over.
  server.every(
    600,
    () => events.all.filter(waitsLong),
    (event) => {
      // Set before anybody is looked for, so a report gets one such round even when no one is
      // found.
      event.offered = true
      const others = colleagues(server, Number(event.eventReceiveUserId))
      const [next] = server.accounts.orAdmins(others, (user) => answers(event, user))
      if (!next) return
      // The receiver stays the same here. It changes when the colleague really answers, in
      // `waiting`.
      alsoAsk(event, next.userId)
      tellInList(event, next.userId, `${event.eventReceiveUserName}一直没有受理，您可以受理`)
    },
  )

  server.get(`${base}/acceptance/:id`, ({ params, user }) => {
    const event = waiting(params.id, user)
    // `ywId` 0 must be in place before `beginHandling`: `accepts` takes it as leave to start the
    // workflow, and `follow` finds the report by it.
    Object.assign(event, { eventState: 1, ywId: 0 })
    beginHandling(server, event, user)
    tellReporter(event, `${user.nickname}已受理`)
  })
  server.post(`${base}/notescalation`, ({ body, user }) => {
    const { id, eventNotEscalation, eventNotEscalationRemark } = body<Refusal>()
    // Checked before `waiting`, which would otherwise change the receiver and send a message for a
    // refusal that then fails.
    if (!eventNotEscalation || !eventNotEscalationRemark) throw refuse('请填写不予受理类型和原因')
    const event = waiting(id, user)
    Object.assign(event, { eventState: 9, eventNotEscalation, eventNotEscalationRemark })
    tellReporter(event, `不予受理：${eventNotEscalationRemark}`)
  })

  server.post(`${base}/evaluate`, ({ body, user }) => {
    const { id, evaluateNum = 0, evaluateExplain = '' } = body<Rating>()
    const event = events.seen(id, user)
    if (event.eventUserId !== user.userId || event.eventSource !== 1) throw refuse('只能评价您上报的事件')
    if (event.eventState !== 8) throw refuse('事件办结后才能评价')
    // `evaluateTime` doubles as the mark that a rating was given, so a second one cannot replace
    // it.
    if (event.evaluateTime) throw refuse('您已经评价过了')
    // Turns away the default 0, fractions such as 2.5 and a number sent as text.
    if (![1, 2, 3, 4, 5].includes(evaluateNum)) throw refuse('请选择评价星级')
    Object.assign(event, { evaluateNum, evaluateExplain, evaluateTime: now(), eventNode: 6 })
    // Whoever has settled it hears that it did not help.
    const settler =
      evaluateNum < 3 && holderNow(server, mains(server).find(event.ywId)?.bjRyId, (one) => events.sees(event, one))
    // False from three stars up, so nobody is told then. One star without an explanation reads
    // 评价1星, with no colon after it.
    if (settler)
      tellAndShow(event, settler.userId, [`评价${evaluateNum}星`, evaluateExplain].filter(Boolean).join('：'))
  })

  server.get(`${base}/getWorkEventInfoPage`, ({ query, user }) => {
    const page = pageOf(events.select(query, user), query)
    // Worked out after paging, for the records of this page alone.
    return { ...page, records: page.records.map((event) => ({ ...event, mayAnswer: answers(event, user) })) }
  })
  server.get(`${base}/myescalation`, ({ query, user }) =>
    pageOf(
      events.select({ ...query, eventSource: 1 }, user, events.having('eventUserId', user.userId).toReversed()),
      query,
    ),
  )
  // Ids are compared as text because the route passes text. Without the test of `ywId`, an id of
  // "0" would match a report that is just being accepted.
  const byInstance = (id: unknown) => events.rows.find(({ ywId }) => ywId && String(ywId) === String(id))
  server.get(`${base}/ywid/:id`, ({ params, user }) => {
    const event = byInstance(params.id)
    // An event that is unknown and one that this user may not see both give null, not a refusal.
    return event && events.sees(event, user) ? event : null
  })

  /** A report that has just been accepted waits for its instance; any other instance is a registration. */
  function follow({ main, form }: Instance<WorkEvent>, { kind, step, text }: Change, eventNode: number) {
    const event =
      byInstance(main.id) ??
      events.rows.find(({ ywId }) => ywId === 0) ??
      events.add({ eventSource: 2, eventUserId: main.fqRyId })
    // Where it begins, also a report that was sent back there is set right.
    if (step !== last) {
      // Place and type are worked out anew from the form, so a corrected position also moves the
      // event to another grid.
      Object.assign(event, described(server, form))
      const able = workersOf(server, event.eventWgId, notNamedIn(event))
      const worker = able.find(({ userId }) => userId === Number(form.eventReceiveUserId))
      // A choice outside the grid, or one whom the text names, is passed over and the former
      // receiver stays.
      if (worker) give(event, worker)
    }
    // Until a registration is sent its number is empty, which keeps it from those who would see it
    // through `reads`.
    if (event.eventSource === 2)
      Object.assign(event, { createTime: main.fqTime, eventCode: isSent(server, main) ? numberOf(event) : '' })
    // Replaces the 0 set on acceptance. The next change of the same instance is then found by
    // `byInstance`, and the mark is free for another report.
    Object.assign(event, { ywId: main.id, eventState: states[main.ywState], eventNode })
    // Whoever reported it reads what was done, not the workflow.
    if (['finished', 'revoked'].includes(kind) && text) event.eventHandleInfo = JSON.stringify({ resultText: text })
  }
  // True between the mark set on acceptance and the id written by `follow`. It lets a grid worker
  // start the workflow without the right to register events.
  const accepts = ({ userId }: Account) =>
    events.rows.some(({ ywId, eventReceiveUserId }) => ywId === 0 && eventReceiveUserId === userId)
  const tellEnd = ({ main, streams }: Instance<WorkEvent>, outcome: string) => {
    const event = byInstance(main.id)
    // A reporter who took the last step himself needs no news of it.
    if (!event || event.eventUserId === streams.at(-1)!.blRyId) return
    if (event.eventSource === 1 && event.eventState === 8) tellInList(event, event.eventUserId, outcome, 'themasses')
    else tellReporter(event, outcome)
  }
  // `accepts` has to come first, since `mayRegister` throws for those without the permission.
  eventWorkflow(server, (user) => accepts(user) || mayRegister(user), follow, tellEnd)
  // Stays last: the samples run through the workflow and rely on `follow` to link their instances.
  sampleEvents(server, events)
}
