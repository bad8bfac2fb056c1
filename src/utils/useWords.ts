import { ref } from 'vue'
import { showModal } from '@/platform/feedback'
import { markSent, usePage, useTyped } from '@/platform/pages'

/**
 * Questions that are answered in words. What was typed is there again with its question until it is sent: the answer may
 * be refused, the question left, the app ended by the phone. `form` names the matter that they are about.
 */
export function useWords(form: () => string) {
  const page = usePage()
  const words = ref<Record<string, string>>({})
  useTyped(form, () => words.value, { apart: true })

  const ask = (prop: string, modal: Parameters<typeof showModal>[0]) =>
    showModal({
      ...modal,
      editable: true,
      prop,
      get content() {
        return words.value[prop]
      },
      set content(text) {
        words.value[prop] = text ?? ''
      },
    })
  function sent(prop: string) {
    markSent(page, words.value)
    delete words.value[prop]
  }
  return { ask, sent }
}
