import type { BasePerson } from '@/api/citydata/dxbasepeople'
import type { PeopleLabelRecord, PersonEntry } from '@/api/citydata/peoplelabel'
import { type ApiResponse, once, succeeded } from '@/utils/request'
import { findEntry } from './entry'
import { firstAnswers } from './flags'
import { mismatch, typedSince } from './person'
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

  /** Who was not looked up, or in vain, is asked for now: only what was typed takes the place of what is stored. */
  async function add({ person, label }: PersonEntry, before: PersonEntry): Promise<ApiResponse> {
    const send = (entry: PersonEntry) => once(() => kind.save(entry, before), known ?? before)
    const isKnown = kind.inPerson || label.idCard === person.idcard
    if (person.id && isKnown) return send({ person, label })
    const reply = await findEntry(kind, person.idcard!)
    if (!succeeded(reply)) return reply
    const stored = reply.data
    if (!stored) return send({ person, label })
    const msg = person.id ? undefined : mismatch(stored.person, person)
    if (msg) return { code: 1, msg, data: null }
    return send({
      person: person.id ? person : { ...stored.person, ...typedSince(before.person, person) },
      label: isKnown || !stored.label.id ? label : withTyped(stored.label, typedSince(start, label)),
    })
  }

  return { take, add }
}
