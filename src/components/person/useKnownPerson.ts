import type { BasePerson } from '@/api/citydata/dxbasepeople'
import type { PeopleLabelRecord, PersonEntry } from '@/api/citydata/peoplelabel'
import { once, succeeded } from '@/utils/request'
import { firstAnswers } from './flags'
import { typedSince } from './person'
import { type PersonEntering, rowsOf } from './personKind'

/** Who is added to a kind may be known: nothing that is recorded of them is lost. */
export function useKnownPerson(kind: PersonEntering) {
  const start = firstAnswers(rowsOf(kind, { adding: true }))
  /** What the server had when it was asked: what others change from then on stays. */
  let known: PersonEntry | undefined

  const withTyped = (stored: PeopleLabelRecord, typed: object): PeopleLabelRecord => ({
    ...(kind.opened?.(stored) ?? stored),
    ...typed,
    ...kind.found,
  })

  /** Puts the person who was found under a number in place of the one on the form, with what is recorded of them. */
  async function take(entry: PersonEntry, person: BasePerson, stored?: BasePerson | null) {
    entry.person = { ...person, ...(kind.inPerson && kind.found) }
    known = { person: stored ?? {}, label: {} }
    if (kind.inPerson) return
    const before = { ...entry.label }
    const reply = await kind.find(person.idcard).catch(() => undefined)
    if (!succeeded(reply) || entry.person.idcard !== person.idcard) return
    const label = reply!.data
    if (label) {
      known.label = label
      entry.label = withTyped(label, typedSince(before, entry.label))
    }
    // What belongs to somebody else doesn't stay.
    else if (entry.label.idCard) entry.label = { ...start }
  }

  /** Whose number was not looked up, or in vain, is asked for now: no first answer takes the place of a stored one. */
  async function add({ person, label }: PersonEntry, before: PersonEntry) {
    const send = (label: PeopleLabelRecord) => once(() => kind.save({ person, label }, before), known ?? before)
    if (kind.inPerson || label.idCard === person.idcard) return send(label)
    const reply = await kind.find(person.idcard!)
    if (!succeeded(reply)) return reply
    return send(reply.data ? withTyped(reply.data, typedSince(start, label)) : label)
  }

  return { take, add }
}
