import { isDeepStrictEqual } from 'node:util'
import type { SaveReply, SaveRequest, YwAttachfile } from '../../../src/api/core/workflowywmain'
import { merged } from '../../../src/utils/merged'
import { department } from '../../city/departments'
import type { Account } from '../../core/accounts'
import { refuse } from '../../core/refusal'
import type { Server } from '../../core/server'
import { hoursFrom, now } from '../../core/time'
import { idOf, type Workflow, workflowOf } from './definition'
import { held, openStep, settle } from './steps'
import {
  definitionOf,
  files,
  filesOf,
  givens,
  type KeptMain,
  type KeptStream,
  mains,
  readForm,
  streamsOf,
} from './store'

/** The time limit of an instance that began so many days ago. */
export function limitsOf({ limit }: Workflow, daysAgo = 0) {
  const at = (hours?: number) => (hours ? hoursFrom(hours - 24 * daysAgo) : null)
  return { ywDqTime: at(limit?.due), ywDqYellowTime: at(limit?.yellow), ywDqRedTime: at(limit?.red) }
}

/** The day on which it began, and its place. */
export const numberOf = ({ id, fqTime }: KeptMain) =>
  fqTime.slice(0, 10).replaceAll('-', '') + String(id).padStart(4, '0')

/** Of a designed form, whether a step leaves a field to others: it hides it, or shows it only to read. */
function isClosed({ forms, steps }: Workflow, taskId: string, field: string, isNew = false) {
  const { formMode, formConfig = [] } = steps[taskId]!
  const setting = formConfig.find(({ key }) => key === field)
  // What one begins with may come from where one began.
  const isRead = !isNew && (formMode === '查看' || setting?.disabled)
  return !forms && (isRead || setting?.display === false)
}

function start(server: Server, definition: Workflow, user: Account, form: object, taskId = '') {
  const starts = Object.keys(definition.steps).filter((id) => definition.steps[id]!.start)
  const step = starts.includes(taskId) ? taskId : starts[0]
  if (!step) throw refuse('暂时不能发起该流程，请联系管理员')
  if (definition.needs && !server.can(user, definition.needs)) throw refuse(`您没有权限发起${definition.name}`)
  definition.may?.(form, user)
  const own = Object.entries(form).filter(([field]) => !isClosed(definition, step, field, true))
  const dept = department(user.deptId)
  const main = mains(server).add({
    wfId: idOf(definition.code),
    wfCode: definition.code,
    wfName: definition.name,
    ywTitle: definition.title?.(form, user) ?? `${user.nickname}的${definition.name}`,
    ywState: '办理中',
    formData: JSON.stringify(Object.fromEntries(own)),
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
  main.ywMainCode = numberOf(main)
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

/** Of a text to which several add, everybody changes what stood there when they began, and leaves the rest. */
function joined(text: unknown = '', before: unknown = '', sent: unknown = '') {
  const own = String(before)
  if (own && String(text).includes(own)) return String(text).replace(own, () => String(sent))
  return [text, sent].filter(Boolean).join('\n')
}

/** Of records or files: a choice of two levels is a list, too, but one thing. */
const isOfRecords = (value: unknown): value is object[] =>
  Array.isArray(value) && value.every((one) => Object(one) === one)

/** Whoever was taken out of a list by others, such as that of the persons concerned, stays out. */
const listed = (now: unknown, before: unknown = [], sent: unknown) =>
  isOfRecords(now) && isOfRecords(before) && isOfRecords(sent) ? merged(before, sent, now) : sent

/** Keeps what was filled in; of what others have saved meanwhile nothing is lost. */
export function save(server: Server, user: Account, body: Partial<SaveRequest & KeptMain>): SaveReply {
  const sent = readForm(body.formData)
  const known = Number(body.streamId) ? held(server, body.streamId, user) : undefined
  const { main, stream } = known ?? start(server, workflowOf(server, { id: body.wfId }), user, sent, body.taskId)
  const given = givens(server).rows.find(({ id, ywId }) => id === body.givenId && ywId === main.id)
  const before = readForm(given?.form ?? main.formData)
  const form = readForm(main.formData)
  const definition = definitionOf(server, main)
  const { notes = [], title: titleOf } = definition
  // A page puts empty text where nothing was.
  for (const field of Object.keys({ ...before, ...sent })) {
    if (isDeepStrictEqual(sent[field] ?? '', before[field] ?? '')) continue
    if (isClosed(definition, stream.taskId, field)) continue
    const add = notes.includes(field) ? joined : listed
    // Empty rather than gone: features keep records of their own in step with it.
    form[field] = add(form[field], before[field], sent[field]) ?? ''
  }
  const title = titleOf?.(form, server.accounts.find(main.fqRyId)!)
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
  for (const { id, ...file } of sent) {
    if (id || !groups.has(file.groupName)) continue
    if (!server.files.isStored(file.fileUrl)) throw refuse('文件不存在，请重新上传')
    if (!file.upRyId || !file.upRyName || !file.upTime) throw refuse('附件缺少上传人或上传时间')
    files(server).add({ ...file, ...added })
  }
}
