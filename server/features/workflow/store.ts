import type { YwCopyInfo } from '../../../src/api/core/workflowywcopyinfo'
import type { Delay } from '../../../src/api/core/workflowywdelay'
import type { YwAttachfile, YwMain, YwStream } from '../../../src/api/core/workflowywmain'
import { readJson } from '../../../src/utils/readJson'
import { type Account, isNamedIn } from '../../core/accounts'
import { refuse } from '../../core/refusal'
import type { Server } from '../../core/server'
import { type Instance, names, workflowOf } from './definition'

/** An instance as it is kept, with what lists show of its open steps. */
export interface KeptMain extends YwMain {
  wfCode: string
  wfName: string
  blTaskNames: string
  blRyNames: string
  cxTime: string | null
  /** Names the `Given` that a page begins with; it comes back with what the page saves. */
  givenId?: number
}

/** A handling with what lists show of its instance. */
export interface KeptStream extends YwStream {
  ywTitle: string
  ywMainCode: string
  wfName: string
  wfCode: string
  blRyNames: string
  /** The name of what was decided. */
  result?: string
  /** Nobody had looked at it when it was late: those who were told that they may take it over. */
  offeredTo?: number[]
}

/** With the instance in which it is decided, if it is. */
export type KeptDelay = Delay & { createUserId: number; createTime: string; ywTitle: string; decisionId?: number }

export type KeptFile = YwAttachfile & { id: number; ywId: number }

/** What a page has of an instance. Only what differs from it was changed there: the rest others may have changed. */
interface Given {
  id: number
  ywId: number
  form: string
  files: number[]
}

export const mains = (server: Server) => server.table<KeptMain>('core/workflowywmain')
export const streams = (server: Server) => server.table<KeptStream>('core/workflowywstream')
export const copies = (server: Server) => server.table<YwCopyInfo & { ywMainCode: string }>('core/workflowywcopyinfo')
export const files = (server: Server) => server.table<KeptFile>('workflowFiles')
export const givens = (server: Server) => server.table<Given>('workflowGivens')

export const delaysAt = 'core/workflowywdelay'

export const definitionOf = (server: Server, { wfCode }: KeptMain) => workflowOf(server, { code: wfCode })

export const streamsOf = (server: Server, ywId: number) =>
  streams(server)
    .having('ywId', ywId)
    .toSorted((one, other) => one.id - other.id)

export const filesOf = (server: Server, ywId: number) => [...files(server).having('ywId', ywId)]

/** As pages read it, where null is missing: or whoever only reads a form would seem to have changed it. */
export function readForm(text: string | undefined) {
  const form = readJson<Record<string, unknown>>(text || '{}')
  if (!form) throw refuse('提交的内容无法识别')
  return form
}

/** What forms leave in their data for themselves is not for features. */
export function instanceOf(server: Server, main: KeptMain): Instance {
  const { ywAttachfile, avueFrom, ...form } = readForm(main.formData)
  return { main, form, streams: streamsOf(server, main.id), files: filesOf(server, main.id) }
}

const waiting = new WeakMap<object, Set<unknown>>()

/** Whether an instance waits for this user; looked up once for all that a `query` asks for. */
export function waitsFor(server: Server, ywId: unknown, user: Account | undefined, query: object) {
  const open = () =>
    streams(server)
      .having('blRyId', user?.userId)
      .filter(({ jsTime }) => !jsTime)
  const known = waiting.get(query) ?? new Set(open().map((stream) => stream.ywId))
  waiting.set(query, known)
  return known.has(ywId as number)
}

/** Whether this user still has a step of an instance, or once had, and may go on reading it. */
export const handles = (server: Server, ywId: unknown, user: Account) =>
  streams(server)
    .having('ywId', ywId)
    .some(({ blRyId }) => blRyId === user.userId) && !isKeptFrom(server, ywId, user)

/** A complaint is kept from whom it names, also from somebody who had it in his hands before it did. */
export function isKeptFrom(server: Server, ywId: unknown, user: Account) {
  const main = mains(server).find(ywId)
  if (!main || main.fqRyId === user.userId || !isNamedIn(main.formData, user)) return false
  const isHeld = streams(server)
    .having('ywId', ywId)
    .some(({ blRyId, jsTime }) => !jsTime && blRyId === user.userId)
  return !isHeld && names(definitionOf(server, main), readForm(main.formData), user)
}
