import { ref, shallowRef, watch } from 'vue'

/**
 * Asks whenever the question changes and holds the answer, for names, lists and trees that a control shows.
 * An answer to an older question is dropped; no question (absent or empty text) has none.
 */
export function useAnswer<Question, Answer>(
  question: () => Question | null | undefined | '',
  ask: (question: Question) => Promise<Answer>,
) {
  const answer = shallowRef<Answer>()
  const asking = ref(false)
  let latest = 0

  async function again() {
    const mine = ++latest
    const asked = question()
    answer.value = undefined
    asking.value = asked != null && asked !== ''
    if (!asking.value) return
    // A failed call has been reported where it was made.
    const found = await ask(asked as Question).catch(() => undefined)
    if (mine !== latest) return
    answer.value = found
    asking.value = false
  }
  watch(question, again, { immediate: true })

  return { answer, asking, again }
}
