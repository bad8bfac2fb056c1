import { request, type RequestOptions } from '@/utils/request'

/** Names a conversation by its kind and its key within the kind. Keys may come as numbers. */
export interface ImConversation {
  receiveType: string
  receiveCode: string | number
  receiveName: string
}

/** One conversation as this user sees it. */
export interface ImSession extends ImConversation {
  id: number
  /** Kind, preview and time of the latest message. */
  msgType: string
  msgTitle: string
  sendTime: string
  /** Unread messages. */
  msgNum: number
  /** 0: not pinned. */
  msgIstop: number | string
}

/** One message as it reaches a user. */
export interface ImDelivery {
  /** The conversation after this message. */
  imMsgInfo: ImSession
  /** The user's own copy. */
  imMsgReceive: {
    id: number
    /** Shared by all copies. */
    msgId: number
    msgSource: string
    msgState: string
    receiveType: string
    receiveCode: string | number
    receiveState: string
    receiveUserId: number
  }
  imMsgSend: {
    msgType: string
    msgTitle: string
    msgContent: string
    msgParameter?: string | null
    sendTime: string
    sendUserId: number
    sendUserName: string
    businessId?: string | number | null
  }
}

const quiet: RequestOptions = { isPrompt: false, load: false }

export const imMsgApi = {
  /** In the order in which they show. */
  myMsgList: () => request.get<ImSession[]>('core/immsg/mymsglist', undefined, quiet),
  read: (conversation: ImConversation) => request.post('core/immsg/readmsg', conversation, quiet),
}
