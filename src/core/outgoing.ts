import { ref, watch } from 'vue'
import { type ImConversation, type ImMessage, imMsgApi, type NewMessage } from '@/api/core/immsg'
import { emit, on } from '@/platform/events'
import { showModal, showToast } from '@/platform/feedback'
import { dropKeptFile, findKeptFile, keepFile } from '@/platform/keptFiles'
import { compressPhoto } from '@/platform/photo'
import { storage } from '@/platform/storage'
import { useUserStore } from '@/store/user'
import { readJson } from '@/utils/readJson'
import { type RequestFailure, refusalOf, succeeded } from '@/utils/request'
import { newKey } from '@/utils/request/once'
import { fileAddress, uploadFile } from '@/utils/uploadFile'
import { compareIds, sameConversation } from './conversations'
import { renewSession, unsentPlace } from './messages'

type MessageId = ImMessage['id']

/** What the user has sent and the server has not confirmed yet. */
export interface Outgoing extends NewMessage {
  id: number
  userId: number | undefined
  /** Sent again, also by another window that found it here, it is still one message. */
  saveKey?: string
  /** Until the server has it. */
  picture?: File
  /** Where the phone keeps the picture; empty when it has no room for it. */
  kept?: string
  /** The phone has cleared the picture away: it has to be chosen anew. */
  lost?: boolean
  /** Shows the picture while it stands here. */
  preview?: string
  /** The newest message known when it was first sent. One like it that came later is this one: its reply was lost. */
  after?: MessageId
  failed: boolean
  /** The server would not have it: it is sent again only when the user says so. */
  refused?: boolean
  /** Sent again by itself, on whatever page: only its chat tells that it fails. */
  quiet?: boolean
}

/** Outlasts the page and the app: who comes back to the chat still finds what did not get through. */
const outgoing = ref(
  (readJson<Outgoing[] | null>(storage.get(unsentPlace)) ?? []).map((one) => ({ ...one, failed: true })),
)
watch(
  () => JSON.stringify(outgoing.value.map(({ picture, preview, ...message }) => message)),
  (unsent) => (unsent === '[]' ? storage.remove(unsentPlace) : storage.set(unsentPlace, unsent)),
)

let lastId = Math.max(0, ...outgoing.value.map(({ id }) => id))
/** Each message waits for those before it, the first for the pictures that the phone has kept. */
let last: Promise<unknown> = Promise.all(outgoing.value.filter(isPicture).map(findPicture))
let newest: MessageId | undefined

function isPicture({ msgType }: NewMessage) {
  return msgType === '图片'
}

async function findPicture(message: Outgoing) {
  if (message.msgContent) return (message.preview = fileAddress(message.msgContent))
  message.picture = message.kept ? await findKeptFile(message.kept).catch(() => undefined) : undefined
  message.lost = !message.picture
  if (message.picture) message.preview = URL.createObjectURL(message.picture)
}

/** Phones end an app in the background without a word: a picture is safe before it is sent. */
async function keepPicture(message: Outgoing) {
  const { name, type } = message.picture!
  const file = new File([message.picture!], `chat-${message.id}-${name}`, { type })
  message.kept = await keepFile(file).catch(() => '')
  if (message.kept && !outgoing.value.includes(message)) await dropKeptFile(message.kept)
}

const isOwn = ({ userId }: Outgoing) => userId === useUserStore().userId

export const outgoingTo = (conversation: ImConversation) =>
  outgoing.value.filter((message) => isOwn(message) && sameConversation(message, conversation))

export function drop({ id, preview, kept }: Outgoing) {
  outgoing.value = outgoing.value.filter((one) => one.id !== id)
  if (preview) URL.revokeObjectURL(preview)
  if (kept) void dropKeptFile(kept).catch(() => undefined)
}

export const hasOutgoing = () => outgoing.value.some(isOwn)
export const dropOutgoing = () => outgoing.value.filter(isOwn).forEach(drop)

const later = (one: MessageId = 0, other: MessageId) => (compareIds(one, other) > 0 ? one : other)
const isLike = (one: NewMessage, other: NewMessage) =>
  sameConversation(one, other) && one.msgType === other.msgType && one.msgContent === other.msgContent

/** The server has this one: no other with the same words that still stands here is it too. */
function count(message: NewMessage, id: MessageId) {
  newest = later(newest, id)
  for (const one of outgoing.value)
    if (one.after !== undefined && isLike(one, message)) one.after = later(one.after, id)
}

/** Takes away what the conversation, once loaded, shows by now: only the reply was lost. */
export function settle(shown: readonly ImMessage[]) {
  for (const message of outgoing.value.filter(isOwn)) {
    const { after } = message
    const isThis = (one: ImMessage) =>
      after !== undefined &&
      compareIds(one.id, after) > 0 &&
      String(one.sendUserId) === String(message.userId) &&
      isLike(one, message)
    const arrived = shown.find(isThis)
    if (!arrived) continue
    drop(message)
    count(message, arrived.id)
  }
  newest = later(newest, shown.at(-1)?.id ?? 0)
}

async function store(message: Outgoing) {
  try {
    const reply = await uploadFile(await compressPhoto(message.picture!))
    if (!succeeded(reply)) throw { errMsg: reply.msg } satisfies RequestFailure
    message.msgContent = reply.data.url
    message.msgParameter = JSON.stringify(reply.data)
  } catch (failure) {
    const content = (failure as RequestFailure).errMsg || '上传失败'
    if (!message.quiet) void showModal({ content, showCancel: false })
    throw failure
  }
}

/** Whether the server has it from an earlier try, which the conversation may not show yet. */
async function arrivedBefore(message: Outgoing) {
  if (message.after === undefined || !isOwn(message)) return false
  const reply = await imMsgApi.myMsgInfoList({ ...message, receiveName: '' })
  if (!succeeded(reply)) throw new Error(reply.msg)
  settle(reply.data.toReversed())
  if (outgoing.value.some(({ id }) => id === message.id)) return false
  emit('missedChats')
  return true
}

async function deliver(message: Outgoing) {
  if (message.lost) return void (message.failed = true)
  if (await arrivedBefore(message)) return
  if (isOwn(message) && isPicture(message) && !message.msgContent) await store(message)
  // Its turn has come after the session ended: it waits for its user.
  if (!isOwn(message)) return void (message.failed = true)
  const { receiveType, receiveCode, msgType, msgContent, msgParameter, saveKey, quiet } = message
  message.after ??= newest
  const reply = await imMsgApi.send({ receiveType, receiveCode, msgType, msgContent, msgParameter }, saveKey, quiet)
  if (!succeeded(reply)) {
    message.failed = message.refused = true
    return quiet || showToast(refusalOf(reply))
  }
  if (isOwn(message)) {
    renewSession(reply.data.imMsgInfo)
    emit('sentChat', reply.data)
  }
  drop(message)
  count(message, reply.data.imMsgReceive.id)
}

/** How often the server could be reached anew. */
let connections = 0

/** A call that was left on a dead line ends long after the phone has a new one: it is then made once more. */
async function deliverNow(message: Outgoing): Promise<void> {
  const line = connections
  try {
    await deliver(message)
  } catch (failure) {
    if (line === connections) throw failure
    await deliverNow(message)
  }
}

/** Sends one message after the other, so that they arrive in their order. One that fails stays, to be sent again. */
function send(message: Outgoing) {
  message.failed = message.refused = false
  last = last
    .then(() => deliverNow(message))
    .catch(() => {
      message.failed = true
      // It may have arrived all the same.
      if (message.after !== undefined) emit('missedChats')
    })
}

function add(
  { receiveType, receiveCode }: ImConversation,
  content: Pick<NewMessage, 'msgType' | 'msgContent'>,
  picture?: File,
) {
  const { userId } = useUserStore()
  const preview = picture && URL.createObjectURL(picture)
  const own = { id: ++lastId, userId, saveKey: newKey(), picture, preview, failed: false }
  const message = { receiveType, receiveCode, ...content, ...own }
  outgoing.value.push(message)
  const added = outgoing.value.at(-1)!
  if (picture) void keepPicture(added)
  send(added)
}

export const sendText = (to: ImConversation, msgContent: string) => add(to, { msgType: '文本', msgContent })
export const sendPicture = (to: ImConversation, picture: File) => add(to, { msgType: '图片', msgContent: '' }, picture)

/** Sends all that only the line has held up, in the order in which it was written. */
function sendWaiting(also?: Outgoing) {
  for (const message of outgoing.value)
    if (isOwn(message) && message.failed && !message.lost && (message === also || !message.refused)) {
      message.quiet = message !== also
      send(message)
    }
}
sendWaiting()
// The phone may be online long before the server can be reached.
on('connected', () => {
  connections++
  sendWaiting()
})

export function sendAgain(message: Outgoing) {
  if (message.lost) drop(message)
  else sendWaiting(message)
}
