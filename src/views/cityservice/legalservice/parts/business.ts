import { computed } from 'vue'
import { useDictStore } from '@/store/dict'
import { readList } from '@/utils/readJson'
import { useAnswer } from '@/utils/useAnswer'

/** Fields of law. A group has a code of two characters, which begins the codes of its categories. */
export function useBusiness() {
  const fields = useAnswer(() => 'lawyer_business', useDictStore().getDict)
  const items = computed(() => fields.answer.value ?? [])

  const groups = computed(() =>
    items.value
      .filter(({ value }) => value.length === 2)
      .map((group) => ({
        ...group,
        categories: items.value.filter(({ value }) => value.length > 2 && value.startsWith(group.value)),
      })),
  )
  const labelOf = (code: string) => items.value.find(({ value }) => value === code)?.label

  /** Such as "民事-婚姻家庭". */
  const nameOf = (code = '') => [...new Set([code.slice(0, 2), code])].flatMap((part) => labelOf(part) ?? []).join('-')

  /** What a lawyer knows: pairs of a group and one of its categories, as JSON text. Retired codes show as they are. */
  function expertiseOf(text: string) {
    if (!items.value.length) return []
    const names = new Map<string, string[]>()
    for (const [group = '', category] of readList<string[]>(text))
      names.set(group, [...(names.get(group) ?? []), ...(category ? [labelOf(category) ?? category] : [])])
    return [...names].map(([group, categories]) => ({ name: labelOf(group) ?? group, categories }))
  }

  return { fields, groups, nameOf, expertiseOf }
}
