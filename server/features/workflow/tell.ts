import type { Server } from '../../core/server'
import { tell } from '../messages/tell'
import { copies, definitionOf, instanceOf, type KeptStream, mains, streams } from './store'

/** Tells a user of an instance. */
export const tellOf = (server: Server, businessId: number | string, userId: number, msgType: string, text: string) =>
  tell(server, userId, '工作审批', text, { msgType, businessId })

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
  else if (main.fqRyId !== stream.blRyId)
    tellOf(server, main.id, main.fqRyId, '审批信息', `${main.ywTitle}，${outcome}`)
}
