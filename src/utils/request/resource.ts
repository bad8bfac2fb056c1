import { path } from '../query'
import { bare, request } from './request'
import { found } from './succeeded'
import type { ApiResponse, PageQuery, PageResult, RequestOptions } from './types'

/**
 * The plain calls of a server resource; a module adds its own beside them.
 * Some resources take a changed record at an address that ends in "/": their name is given with it.
 */
export function resource<Row extends object>(name: string, options?: RequestOptions) {
  const base = name.replace(/\/$/, '')
  return {
    fetchList: (query: Partial<PageQuery>) => request.get<PageResult<Row>>(`${base}/page`, query, options),
    /** A page that was opened without the id of its record learns that there is none. */
    getObj: async (id: string | number): Promise<ApiResponse<Row>> => {
      const isNamed = id !== '' && id !== undefined
      const address = `${base}/${path`${id}`}`
      return found<Row>(isNamed ? await bare.get(address, undefined, options) : { code: 0, data: null as never })
    },
    addObj: (record: Partial<Row>) => request.post<Row>(base, record, options),
    putObj: (record: Partial<Row>) => request.put<Row>(name, record, options),
    delObj: (id: string | number) => request.delete<boolean>(`${base}/${path`${id}`}`, undefined, options),
  }
}
