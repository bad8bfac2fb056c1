import type { BasePerson } from '@/api/citydata/dxbasepeople'
import { flagOf, type KindKey, kindKeys, kindOf } from '@/api/citydata/personKinds'
import { peopleLabelApi, type PeopleLabelRecord } from '@/api/citydata/peoplelabel'
import { readPerson } from '@/components/person/entry'
import { type ApiResponse, succeeded } from '@/utils/request'

/** The kinds of which a member can be one. People from abroad have a wizard of their own. */
export const memberKinds = kindKeys.filter((key) => key !== 'jwry')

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

/** A person with the kinds of which they are one. */
export interface OfKinds {
  person: Partial<BasePerson>
  kinds: Memberships
}

const membership = (record?: unknown, state?: unknown): Membership => ({
  check: !!record,
  isall: String((record && state) ?? ''),
  payLoad: '',
  recorded: !!record,
})
export const noKinds = () => Object.fromEntries(memberKinds.map((key) => [key, membership()])) as Memberships

/** Of a kind without records the person's flag tells, whichever tile has set it. */
export function isOne({ person, kinds }: OfKinds, key: KindKey) {
  const flag = flagOf(key)
  return flag ? Number(person[flag]) === 1 : kinds[key].check
}

/** Such a record is never begun anew, also after a slip of the finger. */
const hasRecord = (key: KindKey, { recorded }: Membership) => recorded && !flagOf(key)

/** Somebody enters a kind, with a record that is completed later, or leaves it. Who only took a tick back chose nothing. */
export function choose(member: OfKinds, key: KindKey, check: boolean) {
  const flag = flagOf(key)
  const now = member.kinds[key]
  const known = { ...now, check, payLoad: '' as const, chosen: !check || undefined }
  const begun = { ...now, check, payLoad: { dataStatus: '待完善', isDel: '0' }, isall: '待完善', chosen: true }
  const entered = hasRecord(key, now) ? known : begun
  const left = now.recorded ? known : membership()
  member.kinds = { ...member.kinds, [key]: check ? entered : left }
  if (flag) member.person[flag] = check ? '1' : '0'
}

/** The names of the kinds whose records the member loses. */
export const lostKinds = (kinds: Memberships) =>
  memberKinds
    .filter((key) => hasRecord(key, kinds[key]) && !kinds[key].check)
    .map((key) => kindOf(key).name)
    .join('、')

/** What the server says now; what was chosen on the page otherwise stays. */
export const renewed = (kinds: Memberships, now: Memberships) =>
  Object.fromEntries(
    memberKinds.map((key) => {
      const { chosen, check } = kinds[key]
      const holds = chosen && !(check && hasRecord(key, now[key]))
      return [key, holds ? { ...kinds[key], recorded: now[key].recorded } : now[key]]
    }),
  ) as Memberships

/** As they are sent: a new record bears the number that the person has by then. */
export const sentKinds = (member: OfKinds) =>
  Object.fromEntries(
    memberKinds.map((key) => {
      const { payLoad, isall } = member.kinds[key]
      const { idcard } = member.person
      return [key, { check: isOne(member, key), payLoad: payLoad && { ...payLoad, idcard }, isall }]
    }),
  )

export interface Found {
  person: BasePerson | null
  kinds: Memberships
}

/** What the register knows of a number: the person, if any, and the kinds of which they are one. */
export async function findMember(idCard: string): Promise<ApiResponse<Found | null>> {
  const [person, ...records] = await Promise.all([
    readPerson(idCard),
    ...memberKinds.map((key) => (flagOf(key) ? undefined : peopleLabelApi[key].one(idCard))),
  ])
  const failed = [person, ...records].find((reply) => reply && !succeeded(reply))
  if (failed) return { ...failed, data: null }
  const known = person.data
  const kinds = memberKinds.map((key, index) => {
    const reply = records[index]
    return [key, reply ? membership(reply.data, reply.data?.dataStatus) : membership(known, known?.hjCzStatus)]
  })
  return {
    ...person,
    data: { person: known, kinds: Object.fromEntries(kinds) as Memberships },
  }
}
