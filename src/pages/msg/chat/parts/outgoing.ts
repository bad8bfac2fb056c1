import { ref, watch } from 'vue'
import { type ImConversation, imMsgApi, type NewMessage } from '@/api/core/immsg'
import { sameConversation } from '@/core/conversations'
import { renewSession } from '@/core/messages'
import { emit } from '@/platform/events'
import { showModal, showToast } from '@/platform/feedback'
import { compressPhoto } from '@/platform/photo'
import { storage } from '@/platform/storage'
import { useUserStore } from '@/store/user'
import { readJson } from '@/utils/readJson'
import { type RequestFailure, succeeded } from '@/utils/request'
import { uploadFile } from '@/utils/uploadFile'

/** What the user has sent and the server has not confirmed yet. */
export interface Outgoing extends NewMessage {
  id: number
  userId: number | undefined
  picture?: File
  /** Shows the picture while the server doesn't have it. */
  preview?: string
  failed: boolean
}

const place = 'chatUnsent'
/** Outlasts the page, and what is no picture the app: who comes back to the chat still finds what could not be sent. */
const outgoing = ref(readJson<Outgoing[] | null>(storage.get(place)) ?? [])
watch(
  () => JSON.stringify(outgoing.value.filter(({ failed, picture }) => failed && !picture)),
  (unsent) => storage.set(place, unsent),
)
let lastId = Math.max(0, ...outgoing.value.map(({ id }) => id))
let last: Promise<void> = Promise.resolve()

const isOwn = ({ userId }: Outgoing) => userId === useUserStore().userId

export const outgoingTo = (conversation: ImConversation) =>
  outgoing.value.filter((message) => isOwn(message) && sameConversation(message, conversation))

export function drop({ id, preview }: Outgoing) {
  outgoing.value = outgoing.value.filter((one) => one.id !== id)
  if (preview) URL.revokeObjectURL(preview)
}

async function store(message: Outgoing) {
  try {
    const reply = await uploadFile(await compressPhoto(message.picture!))
    if (!succeeded(reply)) throw { errMsg: reply.msg } satisfies RequestFailure
    message.msgContent = reply.data.url
    message.msgParameter = JSON.stringify(reply.data)
  } catch (failure) {
    void showModal({ content: (failure as RequestFailure).errMsg || '上传失败', showCancel: false })
    throw failure
  }
}

async function deliver(message: Outgoing) {
  if (isOwn(message) && message.picture && !message.msgContent) await store(message)
  // Its turn has come after the user signed out.
  if (!isOwn(message)) return drop(message)
  const { receiveType, receiveCode, msgType, msgContent, msgParameter } = message
  const reply = await imMsgApi.send({ receiveType, receiveCode, msgType, msgContent, msgParameter })
  if (!succeeded(reply)) {
    message.failed = true
    return showToast(reply.msg)
  }
  if (isOwn(message)) {
    renewSession(reply.data.imMsgInfo)
    emit('sentChat', reply.data)
  }
  drop(message)
}

/** Sends one message after the other, so that they arrive in their order. One that fails stays, to be sent again. */
function send(message: Outgoing) {
  message.failed = false
  last = last
    .then(() => deliver(message))
    .catch(() => {
      message.failed = true
    })
}

function add(
  { receiveType, receiveCode }: ImConversation,
  content: Pick<NewMessage, 'msgType' | 'msgContent'>,
  picture?: File,
) {
  for (const message of outgoing.value) if (!isOwn(message)) drop(message)
  const { userId } = useUserStore()
  const preview = picture && URL.createObjectURL(picture)
  const message = { receiveType, receiveCode, ...content, id: ++lastId, userId, picture, preview, failed: false }
  outgoing.value.push(message)
  send(outgoing.value.at(-1)!)
}

export const sendText = (to: ImConversation, msgContent: string) => add(to, { msgType: '文本', msgContent })
export const sendPicture = (to: ImConversation, picture: File) => add(to, { msgType: '图片', msgContent: '' }, picture)
export const sendAgain = (message: Outgoing) => message.failed && send(message)
