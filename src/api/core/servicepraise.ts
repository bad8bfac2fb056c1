import { request, type RequestOptions } from '@/utils/request'
import type { ItemCount, ItemKey } from './servicecomment'

const quiet: RequestOptions = { isPrompt: false, load: false }

export const servicePraiseApi = {
  getBySum: (item: ItemKey) => request.post<ItemCount | null>('core/servicepraise/getBySum', item, quiet),
  /** Likes the item, or takes the like back. A try without an answer is repeated only by one that wants the same. */
  saveDzFn: (item: ItemKey, likes: boolean) =>
    request.post<{ msg: string; data: ItemCount } | null>('core/servicepraise/toggle', item, {
      ...quiet,
      once: JSON.stringify([item, likes]),
    }),
}
