import { succeeded } from './succeeded'
import type { ApiResponse, PageQuery, PageResult } from './types'

/** For a list page: records that the server gives all at once. */
export const inOnePage =
  <Row>(call: (query: Record<string, unknown>) => Promise<ApiResponse<Row[] | null>>) =>
  async ({ current, size, ...query }: PageQuery): Promise<ApiResponse<PageResult<Row> | null>> => {
    const reply = current > 1 ? { code: 0, data: [] } : await call(query)
    if (!succeeded(reply)) return { ...reply, data: null }
    const records = reply.data ?? []
    return { ...reply, data: { records, total: records.length, current, size, pages: 1 } }
  }
