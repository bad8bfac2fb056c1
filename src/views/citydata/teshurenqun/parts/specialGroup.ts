import { familyApi } from '@/api/citydata/dxbasefamily'
import { type PeopleLabelRecord, peopleLabelApi } from '@/api/citydata/peoplelabel'
import { type GroupKey, personKinds } from '@/api/citydata/personKinds'
import type { FormRow } from '@/components/form/rows'
import { sentPerson } from '@/components/person/person'
import { answered } from '@/components/person/flags'
import { type PersonKind, rowsOf } from '@/components/person/personKind'

interface Contact {
  name: string
  phone: string
}
type Label = PeopleLabelRecord & { helpers?: Contact[]; controllers?: Contact[] }

/** Whoever completes a record leaves those who are recorded as they are. */
const contacts =
  (who: string, prop: 'helpers' | 'controllers') =>
  (completing?: boolean): FormRow<PeopleLabelRecord> => ({
    label: `${who}信息`,
    prop,
    control: 'vContacts',
    inputs: { who, lenient: completing },
  })
export const helpers = contacts('帮扶人', 'helpers')
export const controllers = contacts('管控人', 'controllers')

/** People are kept in two texts: their names and their phones, each joined by ",". */
function listed(names?: string | null, phones?: string | null): Contact[] {
  const [name, phone] = [names, phones].map((text) => (text ? text.split(',') : [])) as [string[], string[]]
  return Array.from({ length: Math.max(name.length, phone.length) }, (_, place) => ({
    name: name[place] ?? '',
    phone: phone[place] ?? '',
  }))
}
const joined = (people: Contact[], part: keyof Contact) =>
  people
    .map((person) => person[part])
    .join()
    .replace(/,+$/, '')

const withLists = (label: PeopleLabelRecord): Label => ({
  ...label,
  helpers: listed(label.helperName, label.helperTel),
  controllers: listed(label.controllerName, label.controllerTel),
})
const withTexts = ({ helpers, controllers, ...label }: Label): PeopleLabelRecord => ({
  ...label,
  ...(helpers && { helperName: joined(helpers, 'name'), helperTel: joined(helpers, 'phone') }),
  ...(controllers && { controllerName: joined(controllers, 'name'), controllerTel: joined(controllers, 'phone') }),
})

type SpecialGroup = Pick<PersonKind, 'title' | 'step' | 'changing' | 'asks' | 'rows'>

/** Somebody whom the city looks after or keeps an eye on. A record is added and changed by the same call. */
export function specialGroup(key: GroupKey, kind: SpecialGroup): PersonKind {
  const { page, payload } = personKinds[key]
  const { page: list, one, add } = peopleLabelApi[key]
  return {
    ...kind,
    page,
    list,
    async find(idCard) {
      const reply = await one(idCard)
      return { ...reply, data: reply.data && withLists(reply.data) }
    },
    opened: (label) => answered(rowsOf(kind, { adding: true }), label),
    found: { id: null },
    save: ({ person, label }) =>
      add({
        basicInfo: JSON.stringify(sentPerson(person)),
        title: label.id ? '修改' : '新增',
        [payload]: JSON.stringify(withTexts(label)),
      }),
    complete: (label) => familyApi.updateFamilyMembers({ [key]: { payLoad: withTexts(label) } }),
  }
}
