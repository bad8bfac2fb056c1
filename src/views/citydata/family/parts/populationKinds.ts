import type { BasePerson } from '@/api/citydata/dxbasepeople'
import { peopleLabelApi, type PeopleLabelRecord } from '@/api/citydata/peoplelabel'
import { storedPerson } from '@/components/person/person'
import { findPerson } from '@/components/person/entry'
import type { PagePath } from '@/config/pageTable'
import { type ApiResponse, succeeded } from '@/utils/request'

interface PopulationKind {
  name: string
  /** Where the member's record of this kind is completed. */
  page: PagePath
  /** What that record is called there, where it has another name. */
  record?: string
  /** The record; two kinds are told by the person's own. */
  find?: (idCard: string) => Promise<ApiResponse<PeopleLabelRecord | null>>
}

const registers = 'views/citydata/shiyourenkou'
const groups = 'views/citydata/teshurenqun'

export const populationKinds = {
  hjrk: { name: '户籍人口', page: `${registers}/hjrk/hjrk` },
  czrk: { name: '常住人口', page: `${registers}/czrk/czrk` },
  ldrk: { name: '流动人口', page: `${registers}/ldrk/ldry`, find: peopleLabelApi.getLdrk },
  lsry: { name: '留守人员', page: `${registers}/lsry/lsry`, find: peopleLabelApi.getLsrk },
  xmsf: { name: '刑满释放人员', page: `${groups}/xmsfry/xmsfry`, find: peopleLabelApi.getXmsf },
  azbry: {
    name: '艾滋病人员',
    page: `${groups}/aizibry/aizibry`,
    record: '艾滋病危险人员',
    find: peopleLabelApi.getAzb,
  },
  sqjz: { name: '社区矫正人员', page: `${groups}/sqjzry/sqjzry`, find: peopleLabelApi.getJzry },
  jzbhz: {
    name: '精神障碍患者',
    page: `${groups}/jsbhzry/jsbhzry`,
    record: '精神病障碍患者',
    find: peopleLabelApi.getJsbhz,
  },
  xdry: { name: '吸毒人员', page: `${groups}/xdry/xdry`, find: peopleLabelApi.getXdry },
  zdqsn: { name: '重点青少年', page: `${groups}/zdqsnry/zdqsnry`, find: peopleLabelApi.getQsn },
} satisfies Record<string, PopulationKind>

export type KindKey = keyof typeof populationKinds
export const keys = Object.keys(populationKinds) as KindKey[]
export const kindOf = (key: KindKey): PopulationKind => populationKinds[key]

/** Whether a member is one of a kind. */
interface Membership {
  check: boolean
  /** The state of the record; none where there is no record. */
  isall: string
  /** Begins a record. */
  payLoad: PeopleLabelRecord | ''
  /** The server has a record, which is deleted when the member leaves the kind. */
  recorded: boolean
  /** Chosen on the page: what the server says no longer counts. */
  chosen?: boolean
}
export type Memberships = Record<KindKey, Membership>

const membership = (record?: unknown, state?: unknown): Membership => ({
  check: !!record,
  isall: String((record && state) ?? ''),
  payLoad: '',
  recorded: !!record,
})
export const noKinds = () => Object.fromEntries(keys.map((key) => [key, membership()])) as Memberships

/** Somebody enters a kind, with a record that is completed later, or leaves it. Who only took a tick back chose nothing. */
export function choose(kinds: Memberships, key: KindKey, check: boolean): Memberships {
  const now = kinds[key]
  const left = now.recorded ? { ...now, check, payLoad: '' as const, chosen: true } : membership()
  const entered = { ...now, check, payLoad: { dataStatus: '待完善', isDel: '0' }, isall: '待完善', chosen: true }
  return { ...kinds, [key]: check ? entered : left }
}

/** The names of the kinds whose records the member loses. */
export const lostKinds = (kinds: Memberships) =>
  keys
    .filter((key) => kindOf(key).find && kinds[key].recorded && !kinds[key].check)
    .map((key) => kindOf(key).name)
    .join('、')

/** What the server says now; what was chosen on the page stays. */
export const renewed = (kinds: Memberships, now: Memberships) =>
  Object.fromEntries(
    keys.map((key) => [key, kinds[key].chosen ? { ...kinds[key], recorded: now[key].recorded } : now[key]]),
  ) as Memberships

/** As they are sent: a new record bears the number that the person has by then. */
export const sentKinds = (kinds: Memberships, idcard: string) =>
  Object.fromEntries(
    keys.map((key) => {
      const { check, payLoad, isall } = kinds[key]
      return [key, { check, payLoad: payLoad && { ...payLoad, idcard }, isall }]
    }),
  )

/** What the register knows of a number: the person, if any, and the kinds of which they are one. */
export async function findMember(
  idCard: string,
): Promise<ApiResponse<{ person?: BasePerson; kinds: Memberships } | null>> {
  const [person, ...records] = await Promise.all([
    findPerson(idCard),
    ...keys.map((key) => kindOf(key).find?.(idCard) ?? undefined),
  ])
  const failed = [person, ...records].find((reply) => reply && !succeeded(reply))
  if (failed) return { ...failed, data: null }
  const known = person.data
  const kinds = keys.map((key, index) => {
    const reply = records[index]
    return [key, reply ? membership(reply.data, reply.data?.dataStatus) : membership(known, known?.hjCzStatus)]
  })
  return {
    ...person,
    data: { ...(known && { person: storedPerson(known) }), kinds: Object.fromEntries(kinds) as Memberships },
  }
}
