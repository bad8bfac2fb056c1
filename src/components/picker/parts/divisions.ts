import { type DmItem, dictApi } from '@/api/admin/dict'
import { isEmpty } from '@/components/choice/parts/entries'
import { succeeded } from '@/utils/request'

/** Province, city, county, township, village: how many digits of a code name each. */
const lengths = [2, 4, 6, 9, 12]

/** From the province down to the division with this code, as far as their names can be had. */
export async function divisionsTo(code: unknown): Promise<DmItem[]> {
  if (isEmpty(code)) return []
  const codes = new Set(lengths.map((length) => String(code).slice(0, length).padEnd(12, '0')))
  const replies = await Promise.all([...codes].map((one) => dictApi.getdmName(one).catch(() => undefined)))
  return replies.flatMap((reply) => (succeeded(reply) ? (reply?.data ?? []) : []))
}
