import { computed, ref } from 'vue'
import { tellFull } from '@/platform/feedback'
import { storage } from '@/platform/storage'
import { useUserStore } from '@/store/user'
import { readJson } from './readJson'

const place = 'chatDrafts'
const read = () => readJson<Record<string, string> | null>(storage.get(place)) ?? {}
const drafts = ref(read())
// Another window writes, and sends, too.
addEventListener('storage', ({ key }) => key === place && (drafts.value = read()))

const own = () => Object.entries(read()).filter(([name]) => name.startsWith(`${useUserStore().userId} `))
export const hasDrafts = () => own().length > 0
export function dropDrafts() {
  drafts.value = {}
  storage.remove(place)
}

/**
 * What the user is writing: it waits until it is sent and the draft emptied, also while the app is closed. `about` tells
 * it from other texts: the conversation, say.
 */
export function useDraft(about: () => string) {
  const key = () => `${useUserStore().userId} ${about()}`
  return computed({
    get: () => drafts.value[key()] ?? '',
    set(text) {
      // Whoever uses the phone next leaves nothing of it.
      const { [key()]: _, ...others } = Object.fromEntries(own())
      drafts.value = text ? { ...others, [key()]: text } : others
      if (!storage.set(place, JSON.stringify(drafts.value)) && text) tellFull()
    },
  })
}
