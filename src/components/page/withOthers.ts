import { merged } from '@/utils/merged'
import { type ApiResponse, succeeded } from '@/utils/request'

/**
 * Saves texts that hold several things, such as ticks or photos: whatever others have added to one or taken out of it
 * since the record was opened stays so. `lists` names them, with what stands between their parts:
 *
 *     saves(withOthers(familyApi.updateFamiy, familyApi.getFamily, { special: ',' }))
 */
export const withOthers =
  <Row extends { id: string | number }>(
    save: (row: Row) => Promise<ApiResponse>,
    find: (id: Row['id']) => Promise<ApiResponse<Row>>,
    lists: Partial<Record<string & keyof Row, string>>,
  ) =>
  async (row: Row, before: Row) => {
    const textsOf = (name: string, ...rows: Row[]) => rows.map((one) => String(one[name as keyof Row] ?? ''))
    const changed = Object.entries<string>(lists as Record<string, string>).filter(([name]) => {
      const [now, then] = textsOf(name, row, before)
      // Pictures that came as JSON are one thing.
      return now !== then && !then!.startsWith('[')
    })
    if (!changed.length) return save(row)
    const newest = await find(row.id)
    if (!succeeded(newest)) return newest
    const both = changed.map(([name, between]) => {
      const [then, wanted, now] = textsOf(name, before, row, newest.data ?? before).map((text) => text.split(between))
      return [name, merged(then!, wanted!, now!).filter(Boolean).join(between)]
    })
    return save({ ...row, ...Object.fromEntries(both) })
  }
