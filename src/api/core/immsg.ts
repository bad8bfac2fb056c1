import { get } from '@/config'
import { toQuery } from '@/utils/query'
import { path, request, type RequestOptions } from '@/utils/request'

type Id = string | number

/** Names a conversation by its kind and its key within the kind. Keys may come as numbers. */
export interface ImConversation {
  receiveType: string
  receiveCode: Id
  receiveName: string
}

/** One conversation as this user sees it. */
export interface ImSession extends ImConversation {
  id: Id
  /** Kind, preview and time of the latest message. */
  msgType: string
  msgTitle: string
  sendTime: string
  /** Unread messages. */
  msgNum: number
  /** 0: not pinned. */
  msgIstop: number | string
}

/** The user's own copy of a message. */
interface ImCopy {
  /** Grows with every message of a conversation. */
  id: Id
  /** Shared by all copies. */
  msgId: Id
  /** "0": recalled. */
  msgState: string
  receiveType: string
  receiveCode: Id
}

interface ImContent {
  msgType: string
  /** What the list of conversations shows of it. */
  msgTitle: string
  msgContent: string
  msgParameter?: string | null
  sendTime: string
  /** Neither, when the system sends. */
  sendUserId?: Id | null
  sendUserName?: string | null
  businessId?: Id | null
}

export type ImMessage = ImCopy & ImContent

/** One message as it reaches a user: pushed, or in reply to the user's own sending. */
export interface ImDelivery {
  /** The conversation after this message. */
  imMsgInfo: ImSession
  imMsgReceive: ImCopy
  imMsgSend: ImContent
}

export interface NewMessage {
  receiveType: string
  receiveCode: Id
  msgType: string
  msgContent: string
  msgParameter?: string | null
}

const quiet: RequestOptions = { isPrompt: false, load: false }

export const imMsgApi = {
  /** In the order in which they show. */
  myMsgList: () => request.list<ImSession>('core/immsg/mymsglist', undefined, quiet),
  myMsgInfo: ({ receiveType, receiveCode }: ImConversation) =>
    request.get<{ receiveName: string; showChat: boolean }>(
      'core/immsg/mymsginfo',
      { receiveType, receiveCode },
      quiet,
    ),
  /** The newest first, before `maxId` if given. */
  myMsgInfoList: ({ receiveType, receiveCode }: ImConversation, maxId?: Id) =>
    request.list<ImMessage>('core/immsg/mymsginfolist', { receiveType, receiveCode, maxId }, quiet),
  /** Who says the same twice means it: what is sent again by itself has a key of its own. */
  send: (message: NewMessage, saveKey?: string, silent = false) =>
    request.post<ImDelivery>(`core/immsg/sendchat?${toQuery({ saveKey })}`, message, {
      once: !saveKey,
      silent,
      isPrompt: !silent,
    }),
  /** Each time of what has come since. */
  read: (conversation: ImConversation) => request.post('core/immsg/readmsg', conversation, { ...quiet, once: false }),
  /** Takes away the user's own copy. `pid`: the message that is the newest from then on, 0 without one; else -1. */
  remove: ({ id }: ImMessage, pid: Id) => request.post('core/immsg/delMsg', { msgId: id, type: '删除', pid }, quiet),
  /** Counts this phone among those in use. */
  heartbeatMonitor() {
    const { platformSub, terminal: wz } = get('platformSystem')
    const app = { type: 'app', platform: get('platform'), platformSub, wz, mc: get('name') }
    return request.get('core/heartbeatController/monitor', app, { ...quiet, silent: true })
  },
  collect: ({ msgId }: ImMessage) => request.get(`core/immsg/collectMsg/${path`${msgId}`}`, undefined, { once: true }),
  recall: ({ msgId }: ImMessage) => request.post('core/immsg/delMsg', { msgId, type: '撤回' }, quiet),
}
