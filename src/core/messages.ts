import { ref, shallowRef, watch } from 'vue'
import { type ImConversation, type ImDelivery, imMsgApi, type ImSession } from '@/api/core/immsg'
import { emit } from '@/platform/events'
import { setTabBadge } from '@/platform/pages'
import { createPlayer } from '@/platform/player'
import { storage } from '@/platform/storage'
import { useUserStore } from '@/store/user'
import { succeeded } from '@/utils/request'
import { navTo } from './navigation'
import { sameConversation, withNewest } from './conversations'
import { renewIdentity } from './identity'
import { openPushChannel, type PushMessage } from './pushChannel'

const messagesTab = 1

/** Where the phone keeps what the user has written and the server has not confirmed. */
export const unsentPlace = 'chatUnsent'

/** The user's conversations in the order in which they show, for the tab's badge and the message centre alike. */
export const sessions = shallowRef<ImSession[]>([])
export const sessionsState = ref<'loading' | 'failed' | 'ready'>('loading')

/** The conversation that the user has before them: nothing in it is unread. */
let openChat: ImConversation | undefined
/** Ends with the last call that marks messages as read. A list asked for earlier would still count them. */
let reading: Promise<unknown> = Promise.resolve()
/** What was pushed while the list was on its way: the reply may not have it yet. */
let pushed: ImSession[] = []
let latest = 0

function show(list: ImSession[]) {
  sessions.value = list.map((one) => {
    if (!openChat || !Number(one.msgNum) || !sameConversation(one, openChat)) return one
    void marksRead(imMsgApi.read(openChat))
    return { ...one, msgNum: 0 }
  })
  setTabBadge(
    messagesTab,
    sessions.value.reduce((sum, { msgNum }) => sum + Number(msgNum ?? 0), 0),
  )
}

export async function loadSessions() {
  const mine = ++latest
  if (!sessions.value.length) sessionsState.value = 'loading'
  await reading
  if (mine !== latest) return
  pushed = []
  const reply = useUserStore().userId ? await imMsgApi.myMsgList().catch(() => undefined) : { code: 0, data: [] }
  if (mine !== latest) return
  if (succeeded(reply)) {
    show(pushed.reduce(withNewest, reply!.data ?? []))
    sessionsState.value = 'ready'
  } else if (sessionsState.value === 'loading') sessionsState.value = 'failed'
}

/** Puts a conversation that has news in its place. */
export function renewSession(session: ImSession) {
  pushed.push(session)
  show(withNewest(sessions.value, session))
}

/** For a call that marks messages as read: the list waits for it. */
export function marksRead<Reply>(call: Promise<Reply>) {
  reading = Promise.allSettled([reading, call])
  return call
}

export const openConversation = ({ receiveType, receiveCode, receiveName }: ImConversation) =>
  navTo('pages/msg/chat/index', { receiveType, receiveCode, receiveName })

export function enterChat(conversation: ImConversation) {
  openChat = conversation
  if (sessionsState.value !== 'ready') void marksRead(imMsgApi.read(conversation))
  show(sessions.value)
}

/** What comes into it now is unread, until it is entered again. */
export function lookAway() {
  openChat = undefined
}

export function leaveChat() {
  lookAway()
  return loadSessions()
}

const ring = () => void createPlayer().play('/static/music/news.mp3')

function receive(info: ImDelivery) {
  const isOwn = String(info.imMsgSend?.sendUserId) === String(useUserStore().userId)
  const isRecalled = String(info.imMsgReceive?.msgState) === '0'
  // Written on another phone of the same user, or taken back, it is no news.
  if (!isOwn && !isRecalled) ring()
  if (isRecalled) void loadSessions()
  else renewSession(info.imMsgInfo)
  emit('receiveChat', info)
}

function onMessage(message: PushMessage) {
  if (message.type === 'read') return void loadSessions()
  if (message.type === 'member') return void renewIdentity()
  if (message.type === 'msg') return receive(message.info)
  ring()
  if (message.type === 'smrz') void renewIdentity()
}

/**
 * Follows what the server pushes to the signed-in user and counts the unread messages, until the session ends. Answers
 * how to end it before. The start may have renewed the session just now.
 */
export function followMessages(isRenewed = false) {
  void loadSessions()
  const close = openPushChannel(onMessage, () => {
    void loadSessions()
    emit('missedChats')
    emit('connected')
    // What was written before the app closed goes out also if nobody opens its chat.
    if (storage.get(unsentPlace)) void import('./outgoing')
    // The verification may have been decided while nobody listened, or a number or home changed on another phone.
    if (!isRenewed) void renewIdentity()
    isRenewed = false
  })
  const end = () => {
    unwatch()
    close()
    latest++
    openChat = undefined
    show([])
    sessionsState.value = 'ready'
  }
  const unwatch = watch(() => useUserStore().userId, end)
  return end
}
