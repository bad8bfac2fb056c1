import { computed, nextTick, type Ref } from 'vue'

/** The number as it is typed: a small x is the check character X, blanks come with pasted text. */
export function typedIdCard(value: Ref<string | number | null | undefined>, then?: (typed: string) => void) {
  const shown = () => (value.value === 'null' ? '' : String(value.value ?? ''))

  async function take(text: string) {
    const typed = text.normalize('NFKC').replaceAll(/\s/g, '').toUpperCase()
    if (typed === shown() && typed !== text) {
      // The input drops a blank only when it sees a change.
      value.value = text
      await nextTick()
    }
    value.value = typed
    then?.(typed)
  }
  return computed({ get: shown, set: (text) => void take(text) })
}
