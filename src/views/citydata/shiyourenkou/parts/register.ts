import { familyApi } from '@/api/citydata/dxbasefamily'
import type { PersonEntry } from '@/api/citydata/peoplelabel'
import { sentPerson } from '@/components/person/entry'
import type { PersonKind } from '@/components/person/personKind'
import type { ApiResponse } from '@/utils/request'

interface Sending {
  /** What the record goes by when it is sent: with the person, and alone. */
  payload: string
  key: string
  /** What the server wants besides. */
  more: object
  add: (body: object) => Promise<ApiResponse>
  put: (body: object) => Promise<ApiResponse>
}

/** No point on the map. */
export const nowhere = { addressObj: JSON.stringify({ lng: '', lat: '', address: '' }) }

/** Stores a person and a record of their own together. */
export const storing =
  ({ payload, key, more, add, put }: Sending) =>
  ({ person, label }: PersonEntry) =>
    (label.id ? put : add)({
      basicInfo: JSON.stringify(sentPerson(person)),
      [payload]: JSON.stringify(label),
      ...more,
      type: key,
    })

/** Persons of whom more is recorded than of everybody. */
export const register = ({
  payload,
  key,
  more,
  add,
  put,
  ...kind
}: Sending & Omit<PersonKind, 'save' | 'complete'>): PersonKind => ({
  ...kind,
  save: storing({ payload, key, more, add, put }),
  complete: (label) => familyApi.updateFamilyMembers({ [key]: { payLoad: label } }),
})
