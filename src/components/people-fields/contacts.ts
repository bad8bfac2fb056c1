import { merged } from '@/utils/merged'

/** Somebody with a phone number, as `vContacts` lists them. */
export interface Contact {
  name: string
  phone: string
}

/** People are the same under the same name and number. */
const keyOf = ({ name, phone }: Contact) => `${name} ${phone}`

/** Whom a list has in place of somebody with one of the two corrected. */
function corrected<Person extends Contact>(person: Person, before: Person[], list: Person[]) {
  if (list.some((one) => keyOf(one) === keyOf(person))) return undefined
  const known = new Set(before.map(keyOf))
  return list.find((one) => !known.has(keyOf(one)) && (one.name === person.name || one.phone === person.phone))
}

export function mergedContacts<Person extends Contact>(before: Person[], wanted: Person[], now: Person[]) {
  let [own, others] = [wanted, now]
  for (const person of before) {
    const [mine, theirs] = [corrected(person, before, own), corrected(person, before, others)]
    if (!mine || !theirs) continue
    // One has corrected the name, say, the other the number: still a single person.
    const part = (name: keyof Contact) => (mine[name] === person[name] ? theirs : mine)[name]
    const both = { ...mine, name: part('name'), phone: part('phone') }
    own = own.map((one) => (one === mine ? both : one))
    others = others.map((one) => (one === theirs ? both : one))
  }
  return merged(before, own, others, keyOf)
}
