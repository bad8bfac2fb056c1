import { ref, type ShallowRef, shallowRef, watch } from 'vue'
import type { RequestFailure } from './request'
import { useRetry } from './useRetry'

/** What `whenLoaded` shows. */
export interface Asked<Answer> {
  answer: Readonly<ShallowRef<Answer | undefined>>
  asking: Readonly<ShallowRef<boolean>>
  /** Why there is no answer. */
  failure: Readonly<ShallowRef<RequestFailure | undefined>>
  again: () => Promise<void>
}

/**
 * Asks whenever the question changes and holds the answer: what a page shows in `whenLoaded`, or names, lists and trees
 * of a control.
 *
 *     const counts = useAnswer(() => month.value, async (time) => dataOf(await punchApi.getCounts({ time })))
 *
 *     <whenLoaded v-slot="{ answer }" :of="counts"> … </whenLoaded>
 *
 * An answer to an older question is dropped; no question (absent or empty text) has none. One that did not come
 * (`undefined`) is asked for again by itself. With `stays` the last answer shows until the next one is there.
 */
export function useAnswer<Question, Answer>(
  question: () => Question | null | undefined | '',
  ask: (question: Question) => Promise<Answer | undefined>,
  { stays = false } = {},
): Asked<Answer> & { answer: ShallowRef<Answer | undefined> } {
  const answer = shallowRef<Answer>()
  const asking = ref(false)
  const failure = shallowRef<RequestFailure>()
  let latest = 0

  async function again() {
    const mine = ++latest
    const asked = question()
    if (!stays) answer.value = undefined
    const before = answer.value
    failure.value = undefined
    asking.value = asked != null && asked !== ''
    if (!asking.value) return
    // A failed call has been reported where it was made.
    const [found, reason] = await ask(asked as Question).then(
      (given) => [given, {}] as const,
      (reason: RequestFailure) => [undefined, reason] as const,
    )
    if (mine !== latest) return
    asking.value = false
    // A tap was quicker, and what it has changed is newer.
    if (answer.value !== before) return
    if (found === undefined) failure.value = reason ?? {}
    answer.value = found
  }
  watch(question, again, { immediate: true })
  useRetry(() => failure.value && void again())

  return { answer, asking, failure, again }
}
