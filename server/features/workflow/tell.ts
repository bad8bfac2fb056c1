import { type Account, isNamedIn } from '../../core/accounts'
import type { Server } from '../../core/server'
import { tell } from '../messages/tell'
import { colleagues } from './handlers'
import {
  copies,
  definitionOf,
  instanceOf,
  isKeptFrom,
  type KeptMain,
  type KeptStream,
  mains,
  streams,
  streamsOf,
} from './store'

/** Tells a user of an instance. */
export const tellOf = (server: Server, businessId: number | string, userId: number, msgType: string, text: string) =>
  tell(server, userId, '工作审批', text, { msgType, businessId })

/** Who waits for its end: whoever began it, or for what an office has begun a colleague once that one has left. */
export function waitsForEnd(server: Server, main: KeptMain) {
  const { accounts } = server
  if (accounts.isInUse(main.fqRyId) || !definitionOf(server, main).binds) return main.fqRyId
  const may = (one: Account) => server.can(one, 'DXROLE_CITY') && !isNamedIn(main.formData, one)
  return accounts.orAdmins(colleagues(server, main.fqRyId), may)[0]?.userId ?? main.fqRyId
}

/** Tells them how it goes on, unless they have just done that themselves. */
export function tellStarter(server: Server, main: KeptMain, by: number, news: string) {
  const userId = waitsForEnd(server, main)
  if (userId !== by) tellOf(server, main.id, userId, '审批信息', `${main.ywTitle}，${news}`)
}

/** Tells whom a step has come to, and who got a copy. Only calls of the app do: samples are laid without a word. */
export function telling(server: Server, send: () => KeptStream[]) {
  const before = new Set(copies(server).rows)
  const opened = send()
  for (const { blRyId, ywTitle, retreatInfo, taskName, ywId } of opened) {
    const news = [ywTitle, retreatInfo?.replace(/[。，；.\s]+$/, ''), `请办理“${taskName}”`].filter(Boolean).join('，')
    tellOf(server, ywId, blRyId, '审批信息', news)
  }
  // Of two messages on one matter the later one would hide that there is something to do.
  const asked = new Set(opened.map(({ blRyId }) => blRyId))
  for (const copy of copies(server).rows)
    if (!before.has(copy) && !asked.has(copy.jsRyId))
      tellOf(server, copy.ywId, copy.jsRyId, '抄送信息', `${copy.ywTitle}，供您查阅`)
}

/** Tells what became of an instance, if the step that somebody has just handled was its last. */
export function tellEnd(server: Server, id: unknown) {
  const stream = streams(server).find(id)!
  const main = mains(server).find(stream.ywId)!
  if (main.ywState === '办理中') return
  const outcome = [main.ywState, stream.taskPz].filter(Boolean).join('：')
  const definition = definitionOf(server, main)
  if (definition.tellEnd) definition.tellEnd(instanceOf(server, main), outcome)
  else tellStarter(server, main, stream.blRyId, outcome)
  if (main.ywState !== '已撤销') return
  // Whoever has done a part of it, or was to, would go on as if it held.
  const others = new Set(streamsOf(server, main.id).map(({ blRyId }) => blRyId))
  for (const userId of [stream.blRyId, main.fqRyId, waitsForEnd(server, main)]) others.delete(userId)
  for (const userId of others)
    if (!isKeptFrom(server, main.id, server.accounts.find(userId)!))
      tellOf(server, main.id, userId, '审批信息', `${main.ywTitle}，${outcome}`)
}
