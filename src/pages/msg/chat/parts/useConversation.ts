import { computed, ref, shallowRef } from 'vue'
import { type ImConversation, type ImDelivery, type ImMessage, imMsgApi } from '@/api/core/immsg'
import { compareIds, pageSize, sameConversation } from '@/core/conversations'
import { marksRead } from '@/core/messages'
import { useEvent } from '@/platform/events'
import { dataOf, succeeded } from '@/utils/request'
import { useAnswer } from '@/utils/useAnswer'
import { blocksOf, thinned, withoutOld, withStretch } from './history'

/** The conversation that shows: its messages as far as they are loaded, and what is pushed into it. */
export function useConversation() {
  const current = shallowRef<ImConversation>({ receiveType: '', receiveCode: '', receiveName: '' })
  const details = useAnswer(
    () => current.value.receiveType && current.value,
    async (asked) => dataOf(await imMsgApi.myMsgInfo(asked)),
  )
  const title = computed(() => details.answer.value?.receiveName || current.value.receiveName)
  const mayWrite = computed(() => !!details.answer.value?.showChat)
  const messages = shallowRef<ImMessage[]>([])
  const olderCount = ref(0)
  /** Whether older messages may exist. */
  const more = ref(true)
  const state = ref<'loading' | 'failed' | 'ready'>('loading')

  /** Up to the message of this id none is missing. */
  let complete: ImMessage['id'] | undefined
  /** What has come since the newest page was asked for, which may not have it. */
  let arrived: ImMessage[] | undefined
  let question = 0

  function open(conversation: ImConversation) {
    current.value = conversation
    messages.value = []
    more.value = true
    state.value = 'loading'
    complete = undefined
    return renew()
  }

  /** Loads the newest page: at first, and whenever something may have been missed. */
  async function renew() {
    const mine = ++question
    arrived = []
    if (details.failure.value) void details.again()
    const reply = await marksRead(imMsgApi.myMsgInfoList(current.value)).catch(() => undefined)
    if (mine !== question) return
    if (!succeeded(reply)) {
      if (state.value === 'loading') state.value = 'failed'
      return
    }
    const page = reply!.data ?? []
    const isFull = page.length >= pageSize
    // More was missed than one page holds: the rest comes by pulling down.
    const hasGap = complete && isFull && compareIds(page.at(-1)!.id, complete) > 0
    if (!complete || hasGap) {
      more.value = isFull
      olderCount.value = 0
      messages.value = []
    }
    const missed = page.filter(({ id }) => compareIds(id, complete ?? 0) > 0)
    messages.value = withStretch(missed.reduce(withoutOld, messages.value), thinned(page).toReversed())
    state.value = 'ready'
    complete = page[0]?.id
    arrived.forEach(put)
    arrived = undefined
  }

  async function loadOlder() {
    const asked = current.value
    const [oldest] = messages.value
    if (!oldest || !more.value) return
    const reply = await imMsgApi.myMsgInfoList(asked, oldest.id).catch(() => undefined)
    // Another conversation, or a list that began anew, has no place for them.
    if (asked !== current.value || oldest.id !== messages.value[0]?.id || !succeeded(reply)) return
    const page = reply!.data ?? []
    more.value = page.length >= pageSize
    olderCount.value += page.length
    messages.value = withStretch(messages.value, page.toReversed())
  }

  function put(message: ImMessage) {
    const [oldest] = messages.value
    const isAbove = oldest && compareIds(message.id, oldest.id) < 0
    // One that is recalled further up than the list reaches would leave a gap.
    if (isAbove && more.value && state.value === 'ready') return
    messages.value = withStretch(withoutOld(messages.value, message), [message])
  }

  /** Takes in a message that is new or has changed, unless another conversation shows by now. */
  function take(message: ImMessage) {
    if (!sameConversation(message, current.value)) return
    arrived?.push(message)
    put(message)
  }

  function drop({ id }: ImMessage) {
    messages.value = messages.value.filter((one) => one.id !== id)
  }

  const receive = ({ imMsgReceive, imMsgSend }: ImDelivery) => take({ ...imMsgSend, ...imMsgReceive })

  useEvent('receiveChat', (info: ImDelivery) => {
    receive(info)
    const { id, ...conversation } = info.imMsgReceive
    if (arrived || !complete || !sameConversation(conversation, current.value)) return
    if (compareIds(id, complete) > 0) complete = id
  })
  useEvent('sentChat', receive)
  useEvent('missedChats', renew)

  const blocks = computed(() => blocksOf(messages.value, olderCount.value))
  return {
    current,
    details,
    title,
    mayWrite,
    messages,
    blocks,
    olderCount,
    more,
    state,
    open,
    renew,
    loadOlder,
    take,
    drop,
  }
}

export type Conversation = ReturnType<typeof useConversation>
