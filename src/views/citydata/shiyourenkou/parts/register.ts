import { familyApi } from '@/api/citydata/dxbasefamily'
import { type PersonEntry, peopleLabelApi } from '@/api/citydata/peoplelabel'
import { personKinds } from '@/api/citydata/personKinds'
import { sentPerson } from '@/components/person/person'
import type { PersonKind } from '@/components/person/personKind'

/** No point on the map. */
export const nowhere = { addressObj: JSON.stringify({ lng: '', lat: '', address: '' }) }

/** Stores a person and a record of their own together; `more` is what the server wants besides. */
export const storing =
  (key: 'ldrk' | 'lsry' | 'jwry', more: object) =>
  ({ person, label }: PersonEntry) =>
    peopleLabelApi[key][label.id ? 'put' : 'add']({
      basicInfo: JSON.stringify(sentPerson(person)),
      [personKinds[key].payload]: JSON.stringify(label),
      ...more,
      type: key,
    })

/** Persons of whom more is recorded than of everybody. */
export const register = (
  key: 'ldrk' | 'lsry',
  { more, ...kind }: Pick<PersonKind, 'changing' | 'rows'> & { more: object },
): PersonKind => ({
  ...kind,
  title: personKinds[key].name,
  page: personKinds[key].page,
  list: peopleLabelApi[key].page,
  find: peopleLabelApi[key].one,
  save: storing(key, more),
  complete: (label) => familyApi.updateFamilyMembers({ [key]: { payLoad: label } }),
})
