import { hasInjectionContext, inject, ref, shallowRef, watch } from 'vue'
import { onShow, pageKey } from '@/platform/pages'

/**
 * Asks whenever the question changes and holds the answer, for names, lists and trees that a control shows.
 * An answer to an older question is dropped; no question (absent or empty text) has none. One that was lost on the way is
 * asked for again when the page shows anew.
 */
export function useAnswer<Question, Answer>(
  question: () => Question | null | undefined | '',
  ask: (question: Question) => Promise<Answer>,
) {
  const answer = shallowRef<Answer>()
  const asking = ref(false)
  let latest = 0
  let isLost = false

  async function again() {
    const mine = ++latest
    const asked = question()
    answer.value = undefined
    isLost = false
    asking.value = asked != null && asked !== ''
    if (!asking.value) return
    // A failed call has been reported where it was made.
    const [found, failed] = await ask(asked as Question).then(
      (given) => [given, false] as const,
      () => [undefined, true] as const,
    )
    if (mine !== latest) return
    isLost = failed
    answer.value = found
    asking.value = false
  }
  watch(question, again, { immediate: true })
  if (hasInjectionContext() && inject(pageKey, undefined)) onShow(() => isLost && void again())

  return { answer, asking, again }
}
