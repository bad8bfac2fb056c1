import { computed, reactive } from 'vue'
import type { ImConversation } from '@/api/core/immsg'
import { storage } from '@/platform/storage'
import { useUserStore } from '@/store/user'
import { readJson } from '@/utils/readJson'

const place = 'chatDrafts'
const drafts = reactive(readJson<Record<string, string> | null>(storage.get(place)) ?? {})

/** What the user is writing in a conversation: it waits there until it is sent, also while the app is closed. */
export function useDraft(conversation: () => ImConversation) {
  const key = () => {
    const { receiveType, receiveCode } = conversation()
    return [useUserStore().userId, receiveType, receiveCode].join(' ')
  }
  return computed({
    get: () => drafts[key()] ?? '',
    set(text) {
      if (text) drafts[key()] = text
      else delete drafts[key()]
      storage.set(place, JSON.stringify(drafts))
    },
  })
}
