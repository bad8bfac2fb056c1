import { computed, ref, shallowRef } from 'vue'

/** A choice that goes down level by level, wherever the levels come from. */
export function useCascade<Item>(top: () => readonly Item[]) {
  /** The level that shows, from 0. */
  const level = ref(0)
  /** The chosen item of each level so far. */
  const chosen = shallowRef<readonly Item[]>([])
  const below = shallowRef<readonly (readonly Item[])[]>([])
  const rows = computed(() => (level.value ? below.value[level.value - 1]! : top()))

  function choose(item: Item) {
    chosen.value = [...chosen.value.slice(0, level.value), item]
    below.value = below.value.slice(0, level.value)
  }

  function descend(items: readonly Item[]) {
    below.value = [...below.value.slice(0, level.value), items]
    level.value++
  }

  /** Shows an upper level again. Its choice stays marked, those below it are gone. */
  function returnTo(upper: number) {
    level.value = upper
    chosen.value = chosen.value.slice(0, upper + 1)
    below.value = below.value.slice(0, upper)
  }

  function restart() {
    returnTo(0)
    chosen.value = []
  }

  /** Notes where the choice stands; the answer leads back there. */
  function mark() {
    const before = [level.value, chosen.value, below.value] as const
    return () => {
      ;[level.value, chosen.value, below.value] = before
    }
  }

  return { level, chosen, rows, choose, descend, returnTo, restart, mark }
}
