import { path, type PageQuery, type PageResult, request, type RequestOptions } from '@/utils/request'
import type { ItemKey } from './servicecomment'

/** An item that a user wants to find again. */
export interface ServiceFavorite extends ItemKey {
  id: number
  title: string
  createTime: string
}

const base = 'core/servicefavorites'
const quiet: RequestOptions = { isPrompt: false, load: false }

export const serviceFavoritesApi = {
  fetchList: (query: Partial<PageQuery>) => request.get<PageResult<ServiceFavorite>>(`${base}/page`, query, quiet),
  getObj: (id: number | string) => request.get<ServiceFavorite>(path`core/servicefavorites/info/${id}`, {}, quiet),
  /** 1 while it is a favourite. */
  getFavoritesStatus: (item: ItemKey) => request.post<0 | 1>(`${base}/getfavoritesStatue`, item, quiet),
  /**
   * Turns it on, or off again; answers with a word for the user. A try without an answer is repeated only by one that wants
   * the same.
   */
  saveFavorites: (item: ItemKey & { title: string }, keeps: boolean) =>
    request.post<string>(`${base}/savefavorites`, item, { ...quiet, once: JSON.stringify([item, keeps]) }),
}
