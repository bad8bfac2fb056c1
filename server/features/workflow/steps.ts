import type { YwMain } from '../../../src/api/core/workflowywmain'
import { department } from '../../city/departments'
import type { Account } from '../../core/accounts'
import { refuse } from '../../core/refusal'
import type { Server } from '../../core/server'
import { now } from '../../core/time'
import type { Change } from './definition'
import {
  copies,
  definitionOf,
  givens,
  instanceOf,
  type KeptMain,
  type KeptStream,
  mains,
  streams,
  streamsOf,
} from './store'

export function openStep(
  server: Server,
  main: KeptMain,
  taskId: string,
  handler: Account,
  rest: Partial<KeptStream> = {},
) {
  const own = department(handler.deptId)
  const { name: taskName, progress = main.ywProgress } = definitionOf(server, main).steps[taskId]!
  main.ywProgress = progress
  return streams(server).add({
    ywId: main.id,
    pid: 0,
    taskId,
    taskName,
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
  const has = new Set(
    copies(server)
      .having('ywId', ywId)
      .map(({ jsRyId }) => jsRyId),
  )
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
    for (const { id } of givens(server).having('ywId', main.id)) if (id !== main.givenId) givens(server).remove(id)
  try {
    const instance = instanceOf(server, main)
    if (change.kind !== 'saved' && isSent(server, main)) copy(server, main, definition.copies?.(instance) ?? [])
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
  const by = stream.endedBy ? `由${stream.endedBy}` : '经'
  if (stream.jsTime || main.ywState !== '办理中') throw refuse(`该环节已${by}办理，请返回后重新打开`)
  const definition = definitionOf(server, main)
  return { stream, main, definition, step: definition.steps[stream.taskId]! }
}

export const close = (stream: KeptStream, rest: Partial<KeptStream>) =>
  Object.assign(stream, { jsTime: now(), cyTime: stream.cyTime ?? now() }, rest)

/** Ends a handling that nobody will do any more. */
export const cancel = (stream: KeptStream, { nickname }: Account) =>
  Object.assign(stream, { jsTime: now(), endedBy: nickname })

/** What its starter has only saved so far, or thrown away then, is known to nobody else. */
export const isSent = (server: Server, { id, ywState }: YwMain) =>
  // A step that a colleague has taken over follows none.
  ywState === '已办结' || streamsOf(server, id).some(({ pid }) => pid)

export const othersOpen = (server: Server, stream: KeptStream) =>
  streamsOf(server, stream.ywId).filter(({ id, jsTime }) => id !== stream.id && !jsTime)

/** Whether both were asked to handle the same step together. */
export const together = (one: KeptStream, other: KeptStream) => one.taskId === other.taskId && one.pid === other.pid
