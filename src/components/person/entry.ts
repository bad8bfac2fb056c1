import { type BasePerson, peopleApi } from '@/api/citydata/dxbasepeople'
import type { PersonEntry } from '@/api/citydata/peoplelabel'
import { type ApiResponse, succeeded } from '@/utils/request'
import { storedPerson } from './person'
import type { PersonKind } from './personKind'

/** Everything that is recorded of a person and of one kind. The person alone is there, too. */
export async function findEntry(
  { inPerson, find }: Pick<PersonKind, 'inPerson' | 'find'>,
  idCard: string,
): Promise<ApiResponse<PersonEntry | null>> {
  const [person, label] = await Promise.all([readPerson(idCard), inPerson ? undefined : find(idCard)])
  if (label && !succeeded(label)) return { ...label, data: null }
  return { ...person, data: person.data && { person: person.data, label: label?.data ?? {} } }
}

export async function findPerson(idCard: string): Promise<ApiResponse<BasePerson | null>> {
  const reply = await peopleApi.getByIdCard(idCard)
  return { ...reply, data: reply.data?.data ?? null }
}

/** The same as forms hold it. */
export async function readPerson(idCard = ''): Promise<ApiResponse<BasePerson | null>> {
  const reply = await findPerson(idCard)
  return { ...reply, data: reply.data && storedPerson(reply.data) }
}
