import { succeeded } from './succeeded'
import type { ApiResponse, PageQuery, PageResult } from './types'

const size = 100

/** All records of a list, for whoever needs them at once; the reply of the first page that does not come. */
export async function everyPage<Row>(
  call: (query: PageQuery) => Promise<ApiResponse<PageResult<Row> | null>>,
  query: object,
): Promise<ApiResponse<Row[]>> {
  const all: Row[] = []
  for (let current = 1; ; current++) {
    const reply = await call({ ...query, current, size })
    if (!succeeded(reply)) return { ...reply, data: all }
    const records = reply.data?.records ?? []
    all.push(...records)
    if (!records.length || all.length >= Number(reply.data!.total)) return { ...reply, data: all }
  }
}
