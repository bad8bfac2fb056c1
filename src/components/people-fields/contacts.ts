import { merged } from '@/utils/merged'

/** Somebody with a phone number, as `vContacts` lists them. */
export interface Contact {
  name: string
  phone: string
}

/** People are the same under the same name and number. */
export const mergedContacts = <Person extends Contact>(before: Person[], wanted: Person[], now: Person[]) =>
  merged(before, wanted, now, ({ name, phone }) => `${name} ${phone}`)
