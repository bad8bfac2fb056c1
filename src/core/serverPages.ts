/*
 * Offers the `router_code` dictionary as a list, empty while there is no answer; `find` asks again
 * only when it is empty.
 */
import { computed } from 'vue'
import { useDictStore } from '@/store/dict'
import { useAnswer } from '@/utils/useAnswer'

/** Pages that the server names by their labels. */
export function useServerPages() {
  const { answer, again } = useAnswer(() => 'router_code', useDictStore().getDict)
  const named = computed(() => answer.value ?? [])
  async function find() {
    if (!named.value.length) await again()
    return named.value
  }
  return { named, find }
}
