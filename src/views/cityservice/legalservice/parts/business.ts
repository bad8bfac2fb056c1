import { ref } from 'vue'
import { useDictStore } from '@/store/dict'

/** Names the category of a question, such as "民事-婚姻家庭": its first two characters are those of the group. */
export function useCategories() {
  const names = ref<Record<string, string>>({})
  void useDictStore()
    .getDict('lawyer_business')
    .then((items) => (names.value = Object.fromEntries(items.map(({ value, label }) => [value, label]))))
  return (code = '') => [...new Set([code.slice(0, 2), code])].flatMap((part) => names.value[part] ?? []).join('-')
}
