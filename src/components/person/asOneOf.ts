import type { PersonEntry } from '@/api/citydata/peoplelabel'
import { findEntry } from './entry'
import { firstAnswers } from './flags'
import { blankFlags, typedSince } from './person'
import { type PersonEntering, rowsOf } from './personKind'
import type { Entered, Ways } from './useKnownPerson'

export type KindEntry = PersonEntry & Entered

/** How somebody is entered as one of a kind: whoever is one already keeps what is recorded. `own` is set in a new one. */
export const asOneOf = (kind: PersonEntering, own: object) =>
  ({
    begin: () => ({ person: { ...blankFlags, ...own }, label: firstAnswers(rowsOf(kind, { adding: true })) }),
    async find(number) {
      const reply = await findEntry(kind, number)
      return { ...reply, data: reply.data ?? {} }
    },
    put(entry, before, { label }) {
      if (kind.inPerson || !label?.id) return
      const stored = kind.opened?.(label) ?? label
      entry.label = { ...stored, ...typedSince(before.label, entry.label), ...kind.found }
      before.label = stored
    },
    found: kind.inPerson ? kind.found : undefined,
  }) satisfies Ways<KindEntry, Partial<PersonEntry>>
