import { merged } from '@/utils/merged'

/** Somebody with a phone number, as `vContacts` lists them. */
export interface Contact {
  name: string
  phone: string
}

/** People are the same under the same name and number. */
const keyOf = ({ name, phone }: Contact) => `${name} ${phone}`

const isAmong = (list: Contact[], person: Contact) => list.some((one) => keyOf(one) === keyOf(person))

/** Whom a list has in place of somebody with one of the two corrected. */
function corrected<Person extends Contact>(person: Person, before: Person[], list: Person[]) {
  if (isAmong(list, person)) return undefined
  const known = new Set(before.map(keyOf))
  return list.find((one) => !known.has(keyOf(one)) && (one.name === person.name || one.phone === person.phone))
}

/**
 * The list that is `wanted`, with what others have changed since `before`. What was `sent` may be stored, though no reply
 * came: whom the list has lost since is taken out, too.
 */
export function mergedContacts<Person extends Contact>(
  before: Person[],
  wanted: Person[],
  now: Person[],
  sent: Person[] = [],
) {
  let [own, others] = [wanted, now]
  const known = [...before, ...now.filter((one) => !isAmong(before, one) && isAmong(sent, one))]
  for (const person of known) {
    const [mine, theirs] = [corrected(person, known, own), corrected(person, known, others)]
    if (!theirs) continue
    if (!mine) {
      // Whom one takes out is gone, whatever another has corrected.
      if (!isAmong(own, person)) others = others.filter((one) => one !== theirs)
      continue
    }
    // One has corrected the name, say, the other the number: still a single person.
    const part = (name: keyof Contact) => (mine[name] === person[name] ? theirs : mine)[name]
    const both = { ...mine, name: part('name'), phone: part('phone') }
    own = own.map((one) => (one === mine ? both : one))
    others = others.map((one) => (one === theirs ? both : one))
  }
  return merged(known, own, others, keyOf)
}

/** The same where the list is being filled in: nobody moves under the finger, those of others come below. */
export function joinedContacts<Person extends Contact>(...lists: Parameters<typeof mergedContacts<Person>>) {
  const all = mergedContacts(...lists)
  const isShown = (one: Person) => isAmong(lists[1], one)
  return [...all.filter(isShown), ...all.filter((one) => !isShown(one))]
}
