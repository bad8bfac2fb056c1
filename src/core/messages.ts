import { type ImConversation, type ImDelivery, imMsgApi, type ImSession } from '@/api/core/immsg'
import { emit, on } from '@/platform/events'
import { setTabBadge } from '@/platform/pages'
import { createPlayer } from '@/platform/player'
import { useUserStore } from '@/store/user'
import { succeeded } from '@/utils/request'
import { sameConversation, withNewest } from './conversations'
import { openPushChannel, type PushMessage } from './pushChannel'

const messagesTab = 1

/** Follows what the server pushes to the signed-in user and counts the unread messages. Answers how to end it. */
export function followMessages() {
  let sessions: ImSession[] = []
  let openChat: ImConversation | undefined
  let latest = 0

  function show(list: ImSession[]) {
    sessions = list
    setTabBadge(
      messagesTab,
      sessions.reduce((sum, { msgNum }) => sum + Number(msgNum ?? 0), 0),
    )
  }

  async function load() {
    const mine = ++latest
    const reply = await imMsgApi.myMsgList().catch(() => undefined)
    if (mine === latest && succeeded(reply)) show(reply!.data ?? [])
  }

  function receive(info: ImDelivery) {
    const news = info.imMsgInfo
    if (openChat && sameConversation(news, openChat)) {
      if (news.msgNum > 0) imMsgApi.read(openChat).catch(() => undefined)
      news.msgNum = 0
    }
    const list = withNewest(sessions, news)
    emit('receiveChat', info)
    show(list)
  }

  function onMessage(message: PushMessage) {
    void createPlayer().play('/static/music/news.mp3')
    if (message.type === 'msg') {
      receive(message.info)
      emit('receiveMsg', message)
    } else if (message.type === 'smrz') {
      // From here on the gates know of the new state.
      useUserStore()
        .RefreshTokenByReal()
        .catch((error) => console.error('new rights could not be fetched', error))
    }
  }

  void load()
  const stops = [
    openPushChannel(onMessage, load),
    on('openChat', (conversation: ImConversation) => {
      openChat = conversation
      show(sessions.map((one) => (sameConversation(one, conversation) ? { ...one, msgNum: 0 } : one)))
    }),
    on('closeChat', () => {
      openChat = undefined
      void load()
    }),
    on('initSession', load),
  ]
  return () => {
    latest++
    for (const stop of stops) stop()
    setTabBadge(messagesTab, 0)
  }
}
