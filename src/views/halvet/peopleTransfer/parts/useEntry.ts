import { ref, watch } from 'vue'
import type { ControlPerson } from '@/api/control/dxcontrolpersonnel'
import { readJson } from '@/utils/readJson'
import { useDraft } from '@/utils/useDraft'

/** What is being entered about somebody, of one kind: it waits until it is sent, also while the app is closed. */
export function useEntry<Entry extends object>(kind: string, person?: ControlPerson, start: Partial<Entry> = {}) {
  const draft = useDraft(() => `${kind} ${person?.id}`)
  const entry = ref<Partial<Entry>>({ ...start, ...readJson<Entry>(draft.value) })
  const keep = (entered: object) => {
    const text = JSON.stringify(entered)
    draft.value = text === JSON.stringify(start) ? '' : text
  }
  watch(entry, keep, { deep: true })

  /** It was sent: the next one begins anew. */
  function sent() {
    entry.value = { ...start }
  }
  /** It was sent, and what it says may hold for the next one, as long as the page is open. */
  const stays = () => void (draft.value = '')
  return { entry, sent, stays }
}
