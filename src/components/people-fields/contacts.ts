/** Somebody with a phone number, as `vContacts` lists them. */
export interface Contact {
  name: string
  phone: string
}

/** Tells of somebody whether they are in a list, with the same number. */
const among = (people: readonly Contact[]) => {
  const known = new Set(people.map(({ name, phone }) => `${name} ${phone}`))
  return ({ name, phone }: Contact) => known.has(`${name} ${phone}`)
}

/** The list that is `wanted`, in which whoever colleagues have added or taken out since `before` stays so. */
export function merged<Person extends Contact>(before: Person[], wanted: Person[], now: Person[]) {
  const [wasThere, isWanted, isThere] = [among(before), among(wanted), among(now)]
  return [
    ...wanted.filter((person) => wasThere(person) && isThere(person)),
    ...now.filter((person) => !wasThere(person) && !isWanted(person)),
    ...wanted.filter((person) => !wasThere(person)),
  ]
}
