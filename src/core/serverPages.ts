import { shallowRef } from 'vue'
import type { DictItem } from '@/api/admin/dict'
import { onShow } from '@/platform/pages'
import { useDictStore } from '@/store/dict'

/** Pages that the server names by their labels. What did not arrive is asked for again when the page shows anew. */
export function useServerPages() {
  const named = shallowRef<DictItem[]>([])
  async function find() {
    if (!named.value.length) named.value = await useDictStore().getDict('router_code')
  }
  void find()
  onShow(find)
  return { named, find }
}
