/*
 * Turns the coded fields of a mediator's profile into text and a picture. `positionOf` and
 * `portraitOf` need the profile alone, while `useMediators` asks for the dictionary and the
 * organisations in which its functions look up keys. As long as a list is undefined, a lookup in
 * it gives an empty text.
 */
import { mediationApi, type MediatorProfile } from '@/api/cityservice/legalservicedisputemediation'
import { useDictStore } from '@/store/dict'
import { readJson } from '@/utils/readJson'
import { dataOf } from '@/utils/request'
import { useAnswer } from '@/utils/useAnswer'

const positions: Record<string, string> = { 1: '调解主任', 2: '调解副主任', 3: '调解员' }
export const positionOf = ({ jobType }: MediatorProfile) => positions[jobType] ?? ''

/**
 * Without a photo, '0' and '2' get the female picture, and everything else, a missing sex too, the
 * male one.
 */
export const portraitOf = ({ headImage, sex }: MediatorProfile) =>
  headImage || `/static/images/legalservice/${['0', '2'].includes(String(sex)) ? 'female' : 'male'}.png`

/** What mediators name by keys: the organisations they work for and the kinds of dispute they know. */
export function useMediators() {
  const kinds = useAnswer(() => 'TiaoJieZhuanChang', useDictStore().getDict)
  const { answer: organizations } = useAnswer(
    () => 'all',
    async () => dataOf(await mediationApi.getAllOrganization()),
  )

  /** Keys that nobody knows any more are left out. */
  const named = <Entry extends { value: string | number }>(
    entries: Entry[] = [],
    field: keyof Entry,
    keys: (string | number)[],
  ) => keys.flatMap((key) => entries.find(({ value }) => String(value) === String(key))?.[field] || []).join(',')
  const of = (field: 'label' | 'address') => (mediator: MediatorProfile) =>
    named(organizations.value, field, String(mediator.organizationId ?? '').split(','))

  return {
    kinds,
    organizationsOf: of('label'),
    addressesOf: of('address'),
    // The JSON may hold one key or a list: "3" and ["3"] both become ["3"].
    specialitiesOf: ({ expertise }: MediatorProfile) =>
      named(kinds.answer.value, 'label', [readJson<string[]>(expertise) ?? []].flat()),
  }
}
