import { path } from '../query'
import { request } from './index'
import type { PageQuery, PageResult, RequestOptions } from './types'

/** The plain calls of a server resource; a module adds its own beside them. */
export function resource<Row extends object>(base: string, options?: RequestOptions) {
  return {
    fetchList: (query: Partial<PageQuery>) => request.get<PageResult<Row>>(`${base}/page`, query, options),
    getObj: (id: string | number) => request.get<Row>(`${base}/${path`${id}`}`, undefined, options),
    addObj: (record: Partial<Row>) => request.post<Row>(base, record, options),
    putObj: (record: Partial<Row>) => request.put<Row>(base, record, options),
    delObj: (id: string | number) => request.delete<boolean>(`${base}/${path`${id}`}`, undefined, options),
  }
}
