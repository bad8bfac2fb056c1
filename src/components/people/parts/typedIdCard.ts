import { computed, type Ref } from 'vue'

/** The number as it is typed: a small x is the check character X, blanks come with pasted text. */
export function typedIdCard(value: Ref<string | number | null | undefined>, then?: (typed: string) => void) {
  return computed({
    get: () => (value.value === 'null' ? '' : String(value.value ?? '')),
    set(text) {
      const typed = text.replaceAll(/\s/g, '').toUpperCase().slice(0, 18)
      value.value = typed
      then?.(typed)
    },
  })
}
