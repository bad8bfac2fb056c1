import { isDeepStrictEqual } from 'node:util'
import type {
  BackRequest,
  Candidate,
  NextRequest,
  NextStep,
  SaveReply,
  SaveRequest,
  WorkflowInstance,
  YwAttachfile,
} from '../../../src/api/core/workflowywmain'
import { department } from '../../city/departments'
import type { Account } from '../../core/accounts'
import { refuse } from '../../core/refusal'
import type { Server } from '../../core/server'
import { hoursFrom, now } from '../../core/time'
import {
  type Change,
  configOf,
  following,
  idOf,
  type Instance,
  leadsTo,
  type Step,
  type Workflow,
  workflowOf,
} from './definition'
import {
  copies,
  definitionOf,
  files,
  filesOf,
  givens,
  instanceOf,
  type KeptMain,
  type KeptStream,
  mains,
  readForm,
  streams,
  streamsOf,
} from './store'

// ---- What everything below is made of

function openStep(server: Server, main: KeptMain, taskId: string, handler: Account, rest: Partial<KeptStream> = {}) {
  const own = department(handler.deptId)
  return streams(server).add({
    ywId: main.id,
    pid: 0,
    taskId,
    taskName: definitionOf(server, main).steps[taskId]!.name,
    blRyId: handler.userId,
    blRyName: handler.nickname,
    blRyNames: handler.nickname,
    blBmName: own?.name ?? '',
    blDwName: department(own?.parentId)?.name ?? '',
    ksTime: now(),
    jsTime: null,
    cyTime: null,
    dqTime: null,
    taskPz: null,
    taskFj: null,
    retreatInfo: null,
    ywTitle: main.ywTitle,
    ywMainCode: main.ywMainCode,
    wfName: main.wfName,
    wfCode: main.wfCode,
    ...rest,
  })
}

/** Nobody gets a second copy. */
function copy(server: Server, main: KeptMain, readers: Account[]) {
  const { id: ywId, ywTitle, ywMainCode, wfName, fqTime: ksTime } = main
  const has = new Set(copies(server).rows.flatMap((row) => (row.ywId === ywId ? row.jsRyId : [])))
  for (const { userId: jsRyId } of readers) {
    if (!has.has(jsRyId))
      copies(server).add({ ywId, ywTitle, ywMainCode, wfName, jsRyId, ksTime, jsTime: now(), cyTime: null })
    has.add(jsRyId)
  }
}

/** Brings what lists and features know of an instance in line with its steps. */
export function settle(server: Server, main: KeptMain, change: Change) {
  const open = streamsOf(server, main.id).filter(({ jsTime }) => !jsTime)
  main.blTaskNames = [...new Set(open.map(({ taskName }) => taskName))].join('，')
  main.blRyNames = open.map(({ blRyName }) => blRyName).join('，')
  const definition = definitionOf(server, main)
  // No page saves any more; whoever takes the instance up again begins with the last state.
  if (main.ywState !== '办理中')
    for (const { id, ywId } of givens(server).rows)
      if (ywId === main.id && id !== main.givenId) givens(server).remove(id)
  try {
    const instance = instanceOf(server, main)
    if (isSent(server, main)) copy(server, main, definition.copies?.(instance) ?? [])
    definition.changed?.(instance, change)
  } catch (error) {
    // The step is done, whatever became of the feature's own records.
    console.error(`${main.wfCode}: the records of instance ${main.id} did not follow`, error)
  }
}

/** The step that this user holds, and nobody else's. */
export function held(server: Server, id: unknown, user: Account) {
  const stream = streams(server).find(id)
  const main = stream && mains(server).find(stream.ywId)
  if (!stream || !main) throw refuse('该事项不存在或已被删除')
  if (stream.blRyId !== user.userId) throw refuse('该环节不由您办理')
  if (stream.jsTime || main.ywState !== '办理中') throw refuse('该环节已经办理，请刷新后再试')
  const definition = definitionOf(server, main)
  return { stream, main, definition, step: definition.steps[stream.taskId]! }
}

const close = (stream: KeptStream, rest: Partial<KeptStream>) =>
  Object.assign(stream, { jsTime: now(), cyTime: stream.cyTime ?? now() }, rest)

/** Ends a handling that nobody will do any more. */
const cancel = (stream: KeptStream, { nickname }: Account) =>
  Object.assign(stream, { jsTime: now(), endedBy: nickname })

/** What its starter has only saved so far is known to nobody else. */
const isSent = (server: Server, { id }: KeptMain) => streamsOf(server, id).some(({ jsTime }) => jsTime)

const othersOpen = (server: Server, stream: KeptStream) =>
  streamsOf(server, stream.ywId).filter(({ id, jsTime }) => id !== stream.id && !jsTime)

/** Whether both were asked to handle the same step together. */
const together = (one: KeptStream, other: KeptStream) => one.taskId === other.taskId && one.pid === other.pid

// ---- Beginning and saving

/** The time limit of an instance that began so many days ago. */
export function limitsOf({ limit }: Workflow, daysAgo = 0) {
  const at = (hours?: number) => (hours ? hoursFrom(hours - 24 * daysAgo) : null)
  return { ywDqTime: at(limit?.due), ywDqYellowTime: at(limit?.yellow), ywDqRedTime: at(limit?.red) }
}

function start(server: Server, definition: Workflow, user: Account, form: object, taskId = '') {
  const starts = Object.keys(definition.steps).filter((id) => definition.steps[id]!.start)
  const step = starts.includes(taskId) ? taskId : starts[0]
  if (!step) throw refuse('该流程没有可发起的环节')
  definition.may?.(form, user)
  const dept = department(user.deptId)
  const main = mains(server).add({
    wfId: idOf(definition.code),
    wfCode: definition.code,
    wfName: definition.name,
    ywTitle: definition.title?.(form, user) ?? `${user.nickname}的${definition.name}`,
    ywState: '办理中',
    formData: JSON.stringify(form),
    fqRyId: user.userId,
    fqRyName: user.nickname,
    fqBmId: user.deptId,
    fqBmName: dept?.name ?? '',
    fqDwId: dept?.parentId ?? 0,
    fqDwName: department(dept?.parentId)?.name ?? '',
    fqTime: now(),
    bjRyId: null,
    bjTime: null,
    cxTime: null,
    ...limitsOf(definition),
  })
  main.ywMainCode = now().slice(0, 10).replaceAll('-', '') + String(main.id).padStart(4, '0')
  return { main, stream: openStep(server, main, step, user, { cyTime: now() }) }
}

/** Remembers what a page is given, so that its next save can be told from what others have saved. */
const give = (server: Server, ywId: number, form: object) =>
  givens(server).add({ ywId, form: JSON.stringify(form), files: filesOf(server, ywId).map(({ id }) => id) }).id

/** Starts an instance with its first step in the hands of `user`. */
export function begin(server: Server, definition: Workflow, user: Account, form: object, taskId?: string) {
  const { main, stream } = start(server, definition, user, form, taskId)
  main.givenId = give(server, main.id, form)
  settle(server, main, { kind: 'started', step: stream.taskId, user })
  return { main, stream }
}

/** What this user has begun with the very same form and not sent: a page whose answer was lost saves once more. */
function unanswered(server: Server, { userId }: Account, wfId: unknown, form: object) {
  const main = mains(server).rows.find(
    (main) =>
      main.fqRyId === userId &&
      String(main.wfId) === String(wfId) &&
      main.ywState === '办理中' &&
      isDeepStrictEqual(readForm(main.formData), form) &&
      !isSent(server, main),
  )
  return main && { main, stream: streamsOf(server, main.id)[0]! }
}

/** Keeps what was filled in; of what others have saved meanwhile nothing is lost. */
export function save(server: Server, user: Account, body: Partial<SaveRequest & KeptMain>): SaveReply {
  const sent = readForm(body.formData)
  const known = Number(body.streamId) ? held(server, body.streamId, user) : unanswered(server, user, body.wfId, sent)
  const { main, stream } = known ?? start(server, workflowOf(server, { id: body.wfId }), user, sent, body.taskId)
  const given = givens(server).rows.find(({ id, ywId }) => id === body.givenId && ywId === main.id)
  const before = readForm(given?.form ?? main.formData)
  const form = readForm(main.formData)
  // A page puts empty text where nothing was.
  for (const field of Object.keys({ ...before, ...sent }))
    if (!isDeepStrictEqual(sent[field] ?? '', before[field] ?? '')) form[field] = sent[field]
  const title = definitionOf(server, main).title?.(form, server.accounts.find(main.fqRyId)!)
  Object.assign(main, {
    formData: JSON.stringify(form),
    ywTitle: title ?? main.ywTitle,
    sourceService: body.sourceService ?? main.sourceService,
    sourceId: body.sourceId ?? main.sourceId,
  })
  for (const one of streamsOf(server, main.id)) one.ywTitle = main.ywTitle
  keepFiles(server, stream, user, body.ywAttachfiles ?? [], given?.files)
  main.givenId = give(server, main.id, form)
  settle(server, main, { kind: known ? 'saved' : 'started', step: stream.taskId, user })
  const all = streamsOf(server, main.id)
  return {
    // The page goes on with its own form, not with what others have put into it.
    ywMain: { ...main, givenId: give(server, main.id, sent) } as KeptMain,
    ywStream: stream,
    ywStreams: all,
    ywStreamAll: all,
    ywAttachfiles: filesOf(server, main.id),
  }
}

/** A step may only change the files of its own groups. `known` are those that its page had before. */
function keepFiles(server: Server, stream: KeptStream, user: Account, sent: YwAttachfile[], known?: number[]) {
  const { attachFileConfig = [] } = definitionOf(server, mains(server).find(stream.ywId)!).steps[stream.taskId]!
  const groups = new Set(attachFileConfig.map(({ fjName }) => fjName))
  const left = new Set(sent.map(({ id }) => id))
  for (const { id, groupName } of filesOf(server, stream.ywId))
    if (groups.has(groupName) && !left.has(id) && (known?.includes(id) ?? true)) files(server).remove(id)
  const added = { ywId: stream.ywId, stId: stream.id, upRyId: user.userId, upRyName: user.nickname, upTime: now() }
  for (const { id, ...file } of sent) if (!id && groups.has(file.groupName)) files(server).add({ ...file, ...added })
}

// ---- Passing on

const isInUse = ({ lockFlag }: Account) => lockFlag !== '9'

const candidateOf = ({ userId, nickname, deptId, jobtitle }: Account): Candidate => {
  const dept = department(deptId)
  const unit = department(dept?.parentId)
  return {
    orgaId: unit?.deptId ?? 0,
    orgaName: unit?.name ?? '',
    deptId,
    deptName: dept?.name ?? '',
    userId,
    userName: nickname,
    jobtitle,
  }
}

/** Who may handle a step now. Where all of them have closed their accounts, administrators bring it to its end. */
function ableFor(server: Server, { who }: Step<Record<string, unknown>>, instance: Instance) {
  const able = (who?.(instance) ?? []).filter(isInUse)
  return able.length ? able : server.accounts.having('ROLE_ADMIN')
}

/** Where the buttons lead that this user has at a step; "" is the way of the step itself. */
function aimsOf(server: Server, { steps, buttons = {} }: Workflow, taskId: string, user: Account) {
  const { handleButton = '提交', buttonConfig = [] } = steps[taskId]!
  const own = server.accounts.rolesOf(user).map(({ roleId }) => roleId)
  const usable = [...buttonConfig, ...(buttons[taskId] ?? [])].filter(
    ({ buttonType, roles = [] }) =>
      buttonType === '传递' && (!roles.length || roles.some((role) => own.includes(role))),
  )
  return [...(handleButton ? [''] : []), ...usable.map(({ taskId: aim = '' }) => aim)]
}

const decisionOf = ({ handleResultType = [] }: Step<Record<string, unknown>>, result: unknown) =>
  handleResultType.find(({ value }) => String(value) === String(result))?.label

/**
 * Nothing follows while others still handle the same step: the last of them passes it on. In the same way the last
 * of several branches opens the step at which they meet.
 */
export function nextSteps(server: Server, user: Account, id: unknown, aim = '', result?: unknown): NextStep[] {
  const { stream, main, definition, step } = held(server, id, user)
  if (!aimsOf(server, definition, stream.taskId, user).includes(aim)) throw refuse('不能传递至该环节')
  const others = othersOpen(server, stream)
  if (others.some((other) => together(other, stream))) return []
  const instance = instanceOf(server, main)
  return (aim ? [aim] : following(definition, stream.taskId, instance.form, decisionOf(step, result)))
    .filter((TaskId) => !others.some(({ taskId }) => taskId === TaskId || leadsTo(definition, taskId, TaskId)))
    .map((TaskId) => {
      const next = definition.steps[TaskId]!
      const { assigned, hours = [] } = next
      return {
        TaskId,
        UserList: assigned ? [] : ableFor(server, next, instance).map(candidateOf),
        moreTimeLimit: hours.map((timeLimit) => ({ timeLimit, dqTime: hoursFrom(timeLimit) })),
      }
    })
}

export function passOn(server: Server, user: Account, body: Partial<NextRequest>) {
  const { stream, main, definition, step } = held(server, body.id, user)
  const result = decisionOf(step, body.handleResult)
  if (step.handleResult && !result) throw refuse('请选择办理结果')
  const chosen = nextSteps(server, user, body.id, body.nextTaskId, body.handleResult).map(
    ({ TaskId, UserList, moreTimeLimit }) => {
      const next = definition.steps[TaskId]!
      const { name, assigned, taskType = '普通' } = next
      const choice = body.nextInfo?.find(({ task }) => task?.taskId === TaskId)
      const ids = [choice?.selectUserList ?? []].flat().map((id) => id.split('-').at(-1))
      const allowed = new Set(UserList.map(({ userId }) => String(userId)))
      // Administrators try workflows out by taking a step themselves.
      if (server.can(user, 'DXROLE_ADMIN')) allowed.add(String(user.userId))
      const named = [...new Set(ids)].filter((id) => allowed.has(String(id))).map((id) => server.accounts.find(id)!)
      const able = assigned ? ableFor(server, next, instanceOf(server, main)) : named
      const handlers = assigned || taskType === '普通' ? able.slice(0, 1) : able
      if (!handlers.length)
        throw refuse(
          UserList.length ? `【${name}】环节的办理人员有变化，请重新选择` : `【${name}】环节没有可以办理的人员`,
        )
      // The same limits end a little later than when the sheet was opened.
      const limits = (moreTimeLimit ?? []).toSorted((one, other) => one.timeLimit - other.timeLimit)
      const limit = limits.find(({ dqTime }) => dqTime >= (choice?.dqTime ?? '')) ?? limits.at(-1)
      return { TaskId, handlers, dqTime: limit?.dqTime ?? null }
    },
  )
  // Whoever reads the progress learns the decision too.
  const opinion = [result && `【${result}】`, body.pzText].filter(Boolean).join('')
  close(stream, { taskPz: opinion, taskFj: body.pzFj ?? '[]', result })
  const opened = chosen.flatMap(({ TaskId, handlers, dqTime }) =>
    handlers.map((handler) => openStep(server, main, TaskId, handler, { pid: stream.id, dqTime })),
  )
  const over = streamsOf(server, main.id).every(({ jsTime }) => jsTime)
  if (over) Object.assign(main, { ywState: '已办结', bjRyId: user.userId, bjTime: stream.jsTime })
  settle(server, main, { kind: over ? 'finished' : 'passed', step: stream.taskId, user, text: body.pzText, result })
  return opened
}

// ---- Taking back

/** Hands an instance back to who has handled an earlier step; all that came after that is to be done again. */
export function sendBack(server: Server, user: Account, body: Partial<BackRequest>) {
  const { stream, main, step } = held(server, body.streamId, user)
  const all = streamsOf(server, main.id)
  const target = all.find(({ id, jsTime }) => id === Number(body.backId) && jsTime)
  if (!target || !step.backSwitch || !step.backList?.includes(target.taskId)) throw refuse('不能退回到该环节')
  const handler = server.accounts.find(target.blRyId)
  if (!handler || !isInUse(handler)) throw refuse(`${target.blRyName}的账号已停用，请退回到其他环节`)
  const text = body.backText ?? ''
  const parent = ({ pid }: KeptStream) => all.find(({ id }) => id === pid)
  const isLater = (one: KeptStream | undefined): boolean => !!one && (one.pid === target.id || isLater(parent(one)))
  for (const other of othersOpen(server, stream)) if (together(other, stream) || isLater(other)) cancel(other, user)
  close(stream, { taskPz: text })
  const opened = openStep(server, main, target.taskId, handler, { pid: stream.id, retreatInfo: `退回：${text}` })
  settle(server, main, { kind: 'returned', step: stream.taskId, user, text })
  return [opened]
}

export function revoke(server: Server, user: Account, id: unknown, reason: string) {
  const { stream, main, step } = held(server, id, user)
  if (!step.revokeSwitch) throw refuse('该环节不能撤销')
  end(server, main, stream, user, reason)
}

function end(server: Server, main: KeptMain, stream: KeptStream, user: Account, reason: string) {
  for (const other of othersOpen(server, stream)) cancel(other, user)
  close(stream, { taskPz: reason })
  Object.assign(main, { ywState: '已撤销', cxTime: now() })
  settle(server, main, { kind: 'revoked', step: stream.taskId, user, text: reason })
}

/**
 * Open steps of those who have closed their accounts go to somebody else who may handle them. What an applicant was
 * still to fill in is revoked.
 */
export function takeOver(server: Server) {
  const left = streams(server).rows.flatMap((stream) => {
    const holder = server.accounts.find(stream.blRyId)
    const main = mains(server).find(stream.ywId)!
    return !stream.jsTime && main.ywState === '办理中' && holder && !isInUse(holder) ? { stream, main, holder } : []
  })
  return left.flatMap(({ stream, main, holder }) => {
    // Revoked with another step of the same instance.
    if (stream.jsTime) return []
    const step = definitionOf(server, main).steps[stream.taskId]!
    if (step.start) {
      end(server, main, stream, holder, '申请人已注销账号')
      return []
    }
    const asked = streamsOf(server, main.id).filter((other) => together(other, stream))
    const able = ableFor(server, step, instanceOf(server, main))
    const next =
      able.find(({ userId }) => !asked.some(({ blRyId }) => blRyId === userId)) ??
      server.accounts.having('ROLE_ADMIN')[0]
    if (!next) return []
    cancel(stream, holder)
    const { pid, dqTime } = stream
    const opened = openStep(server, main, stream.taskId, next, { pid, dqTime, retreatInfo: '接办：原办理人已注销账号' })
    settle(server, main, { kind: 'passed', step: stream.taskId, user: holder })
    return [opened]
  })
}

/** Whoever has finished an instance gets the step back at which it ended. */
export function restart(server: Server, user: Account, id: unknown, reason: string) {
  const main = mains(server).find(id)
  const last =
    main && streamsOf(server, main.id).findLast((one) => one.blRyId === user.userId && one.jsTime === main.bjTime)
  if (!last || main.ywState !== '已办结' || main.bjRyId !== user.userId || !definitionOf(server, main).restartSwitch)
    throw refuse('该事项不能重启')
  Object.assign(main, { ywState: '办理中', bjRyId: null, bjTime: null })
  openStep(server, main, last.taskId, user, { pid: last.id, cyTime: now(), retreatInfo: `重启：${reason}` })
  settle(server, main, { kind: 'restarted', step: last.taskId, user, text: reason })
}

// ---- Reading

/** Whoever started or handled an instance or received a copy of it; most, once sent, all who work for the city. */
function sees(server: Server, main: KeptMain, user: Account) {
  return (
    main.fqRyId === user.userId ||
    (isSent(server, main) && !definitionOf(server, main).confidential && server.can(user, 'DXROLE_WORK')) ||
    streamsOf(server, main.id).some(({ blRyId }) => blRyId === user.userId) ||
    copies(server).rows.some(({ ywId, jsRyId }) => ywId === main.id && jsRyId === user.userId)
  )
}

export function read(server: Server, user: Account, id: unknown): WorkflowInstance {
  const main = mains(server).find(id)
  if (!main || !sees(server, main, user)) throw refuse('该事项不存在或已被删除')
  const all = streamsOf(server, main.id)
  return {
    ...configOf(server, definitionOf(server, main)),
    ywMain: main,
    ywStreams: all,
    ywStreamAll: all,
    ywAttachfiles: filesOf(server, main.id),
    copyInfoList: copies(server).rows.filter(({ ywId }) => ywId === main.id),
  }
}
