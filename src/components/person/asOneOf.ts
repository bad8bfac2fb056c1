import type { PersonEntry } from '@/api/citydata/peoplelabel'
import { joinedContacts } from '@/components/people-fields/contacts'
import { findEntry } from './entry'
import { firstAnswers, settled } from './flags'
import { blankFlags, typedSince, withTyped } from './person'
import { type PersonEntering, rowsOf } from './personKind'
import { type Entered, sentOf, type Ways } from './useKnownPerson'

export type KindEntry = PersonEntry & Entered

const listIn = (value: unknown) => (Array.isArray(value) ? value : [])

/** How somebody is entered as one of a kind: whoever is one already keeps what is recorded. `own` is set in a new one. */
export const asOneOf = (kind: PersonEntering, own: object, rows = rowsOf(kind, { adding: true })) =>
  ({
    begin: () => ({ person: { ...blankFlags, ...own }, label: firstAnswers(rows) }),
    async find(number) {
      const reply = await findEntry(kind, number)
      return { ...reply, data: reply.data ?? {} }
    },
    put(entry, before, { label }) {
      // With a corrected number goes what was recorded of the one before.
      if (kind.inPerson || !(label?.id || before.label.id)) return
      const stored = label?.id ? (kind.opened?.(label) ?? label) : firstAnswers(rows)
      const { label: sent = {} } = sentOf(entry)
      const entered = typedSince(before.label, entry.label, stored, sent)
      // Whoever was entered in a list joins those who are recorded.
      for (const [name, value] of Object.entries(entry.label))
        if (Array.isArray(value))
          entered[name] = joinedContacts(listIn(before.label[name]), value, listIn(stored[name]), listIn(sent[name]))
      const now = before.label.id ? { ...stored, ...entered } : { ...withTyped(stored, entered), ...kind.found }
      entry.label = settled(rows, now, stored)
      before.label = stored
    },
    isNew: ({ label }) => !kind.inPerson && !label?.id,
    found: kind.inPerson ? kind.found : undefined,
  }) satisfies Ways<KindEntry, Partial<PersonEntry>>
