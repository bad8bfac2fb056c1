import { computed, reactive } from 'vue'
import { storage } from '@/platform/storage'
import { useUserStore } from '@/store/user'
import { readJson } from './readJson'

const place = 'chatDrafts'
const drafts = reactive(readJson<Record<string, string> | null>(storage.get(place)) ?? {})

/**
 * What the user is writing: it waits until it is sent and the draft emptied, also while the app is closed. `about` tells
 * it from other texts: the conversation, say.
 */
export function useDraft(about: () => string) {
  const key = () => `${useUserStore().userId} ${about()}`
  return computed({
    get: () => drafts[key()] ?? '',
    set(text) {
      if (text) drafts[key()] = text
      else delete drafts[key()]
      storage.set(place, JSON.stringify(drafts))
    },
  })
}
