import type { DictItem } from '@/api/admin/dict'
import { useDictStore } from '@/store/dict'

const kinds: Record<number, string> = {
  230: '人民调解',
  231: '人民调解',
  232: '人民调解',
  233: '人民调解',
  241: '人民调解',
  242: '司法调解',
  243: '行政调解',
  244: '行业性专业性调解',
}

/** What somebody with these roles mediates: the first one that says so counts. */
export const mediationOf = (roles: number[]) => roles.map((role) => kinds[role]).find(Boolean) ?? ''

export const allSources = (): Promise<DictItem[]> => useDictStore().getDict('event_caseSource')

/** A source that names a kind of mediation before "_" is for that kind alone. */
const isFor =
  (mediation: string) =>
  ({ value }: DictItem) =>
    value.includes(mediation) || !value.includes('_')

/** Where the cases of a kind of mediation come from; one body of people's mediation has its own alone. */
export async function sourcesFor(mediation: string, body = '') {
  const sources = await allSources()
  const open = sources.filter(isFor(mediation))
  return body && open.length ? sources.filter(({ label }) => label === body) : open
}

export const mediationHint = '例如：xx时间，xx当事人因xx事项发生纠纷，经xx介入调解，双方达成调解协议或等待进一步调解'
