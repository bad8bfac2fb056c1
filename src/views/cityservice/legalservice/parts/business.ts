import { computed, ref } from 'vue'
import type { DictItem } from '@/api/admin/dict'
import { onShow } from '@/platform/pages'
import { useDictStore } from '@/store/dict'
import { readList } from '@/utils/readJson'

/** Fields of law. A group has a code of two characters, which begins the codes of its categories. */
export function useBusiness() {
  const items = ref<DictItem[]>([])
  const asked = ref(false)
  // Once known, they are at hand; a call that failed is made anew.
  onShow(async () => {
    items.value = await useDictStore().getDict('lawyer_business')
    asked.value = true
  })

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

  return { asked, groups, nameOf, expertiseOf }
}
