import type { Server } from '../../core/server'
import { deliver } from '../messages/deliver'
import { copies, type KeptStream } from './store'

export function tell(server: Server, userId: number, msgType: string, msgContent: string, businessId: number | string) {
  const conversation = { receiveType: '系统通知', receiveCode: '工作审批', receiveName: '工作审批' }
  deliver(server, userId, { ...conversation, msgType, msgContent, businessId })
}

/** Tells whom a step has come to, and who got a copy. Only calls of the app do: samples are laid without a word. */
export function telling(server: Server, send: () => KeptStream[]) {
  const before = new Set(copies(server).rows)
  for (const { blRyId, ywTitle, taskName, ywId } of send())
    tell(server, blRyId, '审批信息', `${ywTitle}，请办理“${taskName}”`, ywId)
  for (const copy of copies(server).rows)
    if (!before.has(copy)) tell(server, copy.jsRyId, '抄送信息', `${copy.ywTitle}，供您查阅`, copy.ywId)
}
