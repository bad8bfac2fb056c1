import { entriesOf, isList, toList } from '@/utils/mediaPath'
import { merged } from '@/utils/merged'
import { readList } from '@/utils/readJson'
import { type ApiResponse, succeeded } from '@/utils/request'

const partsOf = (text: string, between: string) =>
  between ? entriesOf(text, between).filter(Boolean) : readList(text).map((part) => JSON.stringify(part))
/** Pictures come in two forms, and stay in theirs. */
function textOf(parts: string[], between: string, former: string) {
  if (!between) return `[${parts.join()}]`
  return isList(former) ? toList(parts) : parts.join(between)
}

/**
 * Saves texts that hold several things, such as ticks or photos: whatever others have added to one or taken out of it
 * since the record was opened stays so. `lists` names them, with what stands between their parts, or the empty text for
 * a JSON list:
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
      return now !== then
    })
    if (!changed.length) return save(row)
    const newest = await find(row.id)
    if (!succeeded(newest)) return newest
    const both = changed.map(([name, between]) => {
      const texts = textsOf(name, before, row, newest.data ?? before)
      const [then, wanted, now] = texts.map((text) => partsOf(text, between))
      return [name, textOf(merged(then!, wanted!, now!), between, texts[2] || texts[1]!)]
    })
    return save({ ...row, ...Object.fromEntries(both) })
  }
