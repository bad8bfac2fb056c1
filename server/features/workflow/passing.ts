import type { BackRequest, Candidate, NextRequest, NextStep } from '../../../src/api/core/workflowywmain'
import { readJson } from '../../../src/utils/readJson'
import { department } from '../../city/departments'
import { type Account, isNamedIn } from '../../core/accounts'
import type { SysFile } from '../../core/files'
import { refuse } from '../../core/refusal'
import type { Server } from '../../core/server'
import { hoursFrom, now } from '../../core/time'
import { following, type Instance, leadsTo, mayHandle, names, type Step, type Workflow } from './definition'
import { colleagues, holderNow } from './handlers'
import { limitsOf } from './saving'
import { cancel, close, held, openStep, othersOpen, settle, together } from './steps'
import {
  definitionOf,
  delaysAt,
  instanceOf,
  isKeptFrom,
  type KeptDelay,
  type KeptMain,
  type KeptStream,
  mains,
  streams,
  streamsOf,
} from './store'

export const candidateOf = ({ userId, nickname, deptId, jobtitle }: Account): Candidate => {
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

/** Administrators and colleagues bring to its end what nobody else is left for, but nothing confidential that names them. */
function standsIn(server: Server, { main, form }: Instance, user: Account) {
  const definition = definitionOf(server, main as KeptMain)
  const { readers } = definition
  return readers ? readers(user, form) || !isNamedIn(main.formData, user) : !names(definition, form, user)
}

/** Who may handle a step now; what comes back goes first to whoever knows it. */
function ableFor(server: Server, taskId: string, instance: Instance, handedOn = false) {
  const found = definitionOf(server, instance.main as KeptMain).steps[taskId]!.who?.(instance, handedOn) ?? []
  const had = ({ userId }: Account) =>
    handedOn ? 0 : instance.streams.findLastIndex((one) => one.taskId === taskId && one.blRyId === userId)
  return server.accounts
    .orAdmins(found, (user) => found.includes(user) || standsIn(server, instance, user))
    .toSorted((one, other) => had(other) - had(one))
}

/** Who goes on with a step whose handler has left: nobody with what an applicant was to fill in. */
function successors(server: Server, main: KeptMain, { taskId, blRyId }: KeptStream) {
  const { steps, binds } = definitionOf(server, main)
  const instance = instanceOf(server, main)
  if (!steps[taskId]!.start) return ableFor(server, taskId, instance)
  return binds ? colleagues(server, blRyId).filter((user) => standsIn(server, instance, user)) : []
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

/** Residents neither choose among the city's staff nor set them a time. */
const choosesNext = (server: Server, user: Account) => server.can(user, 'DXROLE_WORK')

/**
 * Nothing follows while others still handle the same step: the last of them passes it on. In the same way the last
 * of several branches opens the step at which they meet.
 */
export function nextSteps(server: Server, user: Account, id: unknown, aim = '', result?: unknown): NextStep[] {
  const { stream, main, definition, step } = held(server, id, user)
  if (!aimsOf(server, definition, stream.taskId, user).includes(aim)) throw refuse('不能提交到该环节')
  const others = othersOpen(server, stream)
  if (others.some((other) => together(other, stream))) return []
  const instance = instanceOf(server, main)
  step.check?.(instance.form)
  return (aim ? [aim] : following(definition, stream.taskId, instance.form, decisionOf(step, result)))
    .filter((TaskId) => !others.some(({ taskId }) => taskId === TaskId || leadsTo(definition, taskId, TaskId)))
    .map((TaskId) => {
      const next = definition.steps[TaskId]!
      const { assigned, hours = [] } = next
      return {
        TaskId,
        UserList: assigned ? [] : ableFor(server, TaskId, instance, !!aim).map(candidateOf),
        moreTimeLimit: hours.map((timeLimit) => ({ timeLimit, dqTime: hoursFrom(timeLimit) })),
      }
    })
}

/** What is asked of whoever passes a step on. */
export function offered(server: Server, user: Account, id: unknown, aim: string, result?: unknown): NextStep[] {
  const steps = nextSteps(server, user, id, aim, result)
  return choosesNext(server, user) ? steps : steps.map(({ TaskId }) => ({ TaskId, UserList: [], moreTimeLimit: [] }))
}

export function passOn(server: Server, user: Account, body: Partial<NextRequest>) {
  const { stream, main, definition, step } = held(server, body.id, user)
  const result = decisionOf(step, body.handleResult)
  if (step.handleResult && !result) throw refuse('请选择办理结果')
  if (result === '不同意' && step.TextSwitch !== 'noShow' && !body.pzText?.trim()) throw refuse('请说明不同意的原因')
  const annexes = [readJson<SysFile[]>(body.pzFj) ?? []].flat()
  if (!annexes.every(({ url }) => server.files.isStored(url))) throw refuse('文件不存在，请重新上传')
  const chosen = nextSteps(server, user, body.id, body.nextTaskId, body.handleResult).map(
    ({ TaskId, UserList, moreTimeLimit }) => {
      const next = definition.steps[TaskId]!
      const { name, assigned, taskType = '普通' } = next
      const choice = body.nextInfo?.find(({ task }) => task?.taskId === TaskId)
      const ids = [choice?.selectUserList || []].flat().map((id) => id.split('-').at(-1))
      const isChosen = !assigned && (ids.length > 0 || choosesNext(server, user))
      const allowed = new Set(UserList.map(({ userId }) => String(userId)))
      // Administrators try workflows out by taking a step themselves.
      if (server.can(user, 'DXROLE_ADMIN')) allowed.add(String(user.userId))
      const named = [...new Set(ids)].filter((id) => allowed.has(String(id))).map((id) => server.accounts.find(id)!)
      const able = isChosen ? named : ableFor(server, TaskId, instanceOf(server, main))
      const handlers = assigned || taskType === '普通' ? able.slice(0, 1) : able
      if (!handlers.length) {
        if (!UserList.length) throw refuse(`【${name}】环节没有可以办理的人员`)
        // The last of several who handle a step together had nothing to choose when he began.
        throw refuse(choice ? `【${name}】环节的办理人员有变化，请重新选择` : `请选择【${name}】环节的办理人员`)
      }
      // The same limits end a little later than when the sheet was opened.
      const limits = (moreTimeLimit ?? []).toSorted((one, other) => one.timeLimit - other.timeLimit)
      const limit = limits.find(({ dqTime }) => dqTime >= (choice?.dqTime ?? '')) ?? limits.at(-1)
      return { TaskId, handlers, dqTime: limit?.dqTime ?? null }
    },
  )
  // Whoever reads the progress learns the decision too.
  const opinion = [result && `【${result}】`, body.pzText].filter(Boolean).join('')
  close(stream, { taskPz: opinion, taskFj: JSON.stringify(annexes), result })
  // What somebody says who hands it on by a button of its own is for whoever gets it.
  const buttons = [...(step.buttonConfig ?? []), ...(definition.buttons?.[stream.taskId] ?? [])]
  const by = body.nextTaskId && body.pzText && buttons.find(({ taskId }) => taskId === body.nextTaskId)
  const retreatInfo = by ? `${by.buttonName}：${body.pzText}` : null
  const opened = chosen.flatMap(({ TaskId, handlers, dqTime }) =>
    handlers.map((handler) => openStep(server, main, TaskId, handler, { pid: stream.id, dqTime, retreatInfo })),
  )
  const over = streamsOf(server, main.id).every(({ jsTime }) => jsTime)
  if (over) Object.assign(main, { ywState: '已办结', bjRyId: user.userId, bjTime: stream.jsTime })
  settle(server, main, { kind: over ? 'finished' : 'passed', step: stream.taskId, user, text: body.pzText, result })
  return opened
}

/** A step that comes a second time, with the time for it that is offered first. */
function openAgain(server: Server, main: KeptMain, taskId: string, handler: Account, rest: Partial<KeptStream>) {
  const { hours: [hours] = [] } = definitionOf(server, main).steps[taskId]!
  return openStep(server, main, taskId, handler, { dqTime: hours ? hoursFrom(hours) : null, ...rest })
}

/** Hands an instance back to who has handled an earlier step; all that came after that is to be done again. */
export function sendBack(server: Server, user: Account, body: Partial<BackRequest>) {
  const { stream, main, step } = held(server, body.streamId, user)
  const all = streamsOf(server, main.id)
  const target = all.find(({ id, jsTime }) => id === Number(body.backId) && jsTime)
  if (!target || !step.backSwitch || !step.backList?.includes(target.taskId)) throw refuse('不能退回到该环节')
  const others = successors(server, main, target).toSorted(
    (one, other) => Number(one === user) - Number(other === user),
  )
  const handler = [server.accounts.find(target.blRyId)!, ...others].find(
    (one) => server.accounts.isInUse(one.userId) && !isKeptFrom(server, main.id, one),
  )
  if (!handler) throw refuse(`${target.blRyName}的账号已停用，请退回到其他环节`)
  const text = body.backText ?? ''
  const parent = ({ pid }: KeptStream) => all.find(({ id }) => id === pid)
  const isLater = (one: KeptStream | undefined): boolean => !!one && (one.pid === target.id || isLater(parent(one)))
  for (const other of othersOpen(server, stream)) if (together(other, stream) || isLater(other)) cancel(other, user)
  close(stream, { taskPz: text })
  const opened = openAgain(server, main, target.taskId, handler, { pid: stream.id, retreatInfo: `退回：${text}` })
  settle(server, main, { kind: 'returned', step: stream.taskId, user, text })
  return [opened]
}

export function revoke(server: Server, user: Account, id: unknown, reason: string) {
  const { stream, main, step } = held(server, id, user)
  if (!step.revokeSwitch) throw refuse('该环节不能撤销')
  end(server, main, stream, user, reason)
}

/** Ends an instance before its end, with all that is still open in it. */
export function end(server: Server, main: KeptMain, stream: KeptStream, user: Account, reason: string) {
  for (const other of othersOpen(server, stream)) cancel(other, user)
  close(stream, { taskPz: reason })
  Object.assign(main, { ywState: '已撤销', cxTime: now() })
  settle(server, main, { kind: 'revoked', step: stream.taskId, user, text: reason })
}

/** Open steps of somebody. */
export const openOf = (server: Server, { userId }: Account) =>
  streams(server).rows.filter(({ jsTime, blRyId }) => !jsTime && blRyId === userId)

/** When somebody has closed the account, they go to somebody else who may handle them. What an applicant was still to fill in is revoked. */
export function takeOver(server: Server, stream: KeptStream): KeptStream[] {
  const holder = server.accounts.find(stream.blRyId)!
  const main = mains(server).find(stream.ywId)!
  // Or revoked with another step of the same instance.
  if (stream.jsTime || main.ywState !== '办理中') return []
  const definition = definitionOf(server, main)
  const { steps, binds } = definition
  if (steps[stream.taskId]!.start && !binds) {
    end(server, main, stream, holder, '申请人已注销账号')
    return []
  }
  const instance = instanceOf(server, main)
  const may = (user: Account) => server.can(user, 'DXROLE_CITY') && mayHandle(definition, instance, user)
  const next =
    // Of several who handle a step each has a part of his own, for whoever follows him.
    (steps[stream.taskId]!.taskType === '会签' && holderNow(server, holder.userId, may)) ||
    successors(server, main, stream)[0] ||
    server.accounts.orAdmins([], (user) => standsIn(server, instance, user))[0]
  return next ? [giveTo(server, stream, next, '接办：原办理人已注销账号')] : []
}

/** An open step goes from whoever holds it to somebody else, as it is; who was asked beside him does both parts. */
export function giveTo(server: Server, stream: KeptStream, next: Account, retreatInfo: string) {
  const holder = server.accounts.find(stream.blRyId)!
  const main = mains(server).find(stream.ywId)!
  const own = othersOpen(server, stream).find((other) => other.blRyId === next.userId && together(other, stream))
  cancel(stream, next)
  const { taskId, pid, dqTime, blRyId, standsFor = [] } = stream
  const rest = { retreatInfo, standsFor: [...(own?.standsFor ?? []), ...standsFor, blRyId] }
  const opened = own ? Object.assign(own, rest) : openStep(server, main, taskId, next, { pid, dqTime, ...rest })
  // More time that was asked for is for whoever has the step now.
  for (const delay of server.table<KeptDelay>(delaysAt).rows)
    if (delay.streamId === stream.id && delay.auditStatus === '待审核')
      Object.assign(delay, { streamId: opened.id, createUserId: next.userId })
  settle(server, main, { kind: 'passed', step: taskId, user: holder })
  return opened
}

/** Whoever has finished an instance gets the step back at which it ended. */
export function restart(server: Server, user: Account, id: unknown, reason: string) {
  const main = mains(server).find(id)
  const last =
    main && streamsOf(server, main.id).findLast((one) => one.blRyId === user.userId && one.jsTime === main.bjTime)
  if (!last || main.ywState !== '已办结' || main.bjRyId !== user.userId || !definitionOf(server, main).restartSwitch)
    throw refuse('该事项不能重启')
  // Else it would be late from the beginning.
  Object.assign(main, { ywState: '办理中', bjRyId: null, bjTime: null, ...limitsOf(definitionOf(server, main)) })
  openAgain(server, main, last.taskId, user, { pid: last.id, cyTime: now(), retreatInfo: `重启：${reason}` })
  settle(server, main, { kind: 'restarted', step: last.taskId, user, text: reason })
  return main
}
