import { request, type RequestOptions } from '@/utils/request'
import type { ItemCount, ItemKey } from './servicecomment'

const quiet: RequestOptions = { isPrompt: false, load: false }

export const servicePraiseApi = {
  getBySum: (item: ItemKey) => request.post<ItemCount | null>('core/servicepraise/getBySum', item, quiet),
  /** Likes the item, or takes the like back. */
  saveDzFn: (item: ItemKey) =>
    request.post<{ msg: string; data: ItemCount } | null>('core/servicepraise/toggle', item, quiet),
}
