import { familyApi } from '@/api/citydata/dxbasefamily'
import { type PeopleLabelRecord, peopleLabelApi } from '@/api/citydata/peoplelabel'
import { type GroupKey, personKinds } from '@/api/citydata/personKinds'
import type { FormRow } from '@/components/form/rows'
import { type Contact, mergedContacts } from '@/components/people-fields/contacts'
import { sentPerson } from '@/components/person/person'
import { answered, settled } from '@/components/person/flags'
import { type PersonKind, type Place, rowsOf } from '@/components/person/personKind'
import { succeeded } from '@/utils/request'

type Label = PeopleLabelRecord & { helpers?: Contact[]; controllers?: Contact[] }

/** People are kept in two texts: their names and their phones, each joined by ",". */
const columns = { helpers: ['helperName', 'helperTel'], controllers: ['controllerName', 'controllerTel'] } as const
type Who = keyof typeof columns

const isThere = ({ name, phone }: Contact) => name || phone

function listed(label: PeopleLabelRecord | null, who: Who): Contact[] {
  // A single phone may come as a number.
  const [names = [], phones = []] = columns[who].map((column) => String(label?.[column] ?? '').split(','))
  const longer = names.length > phones.length ? names : phones
  return longer.map((_, place) => ({ name: names[place] ?? '', phone: phones[place] ?? '' })).filter(isThere)
}
const isAsRecorded = (label: Label, who: Who) =>
  !label[who] || JSON.stringify(label[who]) === JSON.stringify(listed(label, who))

/** Who is recorded may be incomplete, and holds up nobody who changes something else. */
const contacts =
  (label: string, prop: Who) =>
  (completing?: boolean): FormRow<PeopleLabelRecord> => ({
    label: `${label}信息`,
    prop,
    control: 'vContacts',
    inputs: (record) => ({ who: label, lenient: completing || isAsRecorded(record, prop) }),
  })
export const helpers = contacts('帮扶人', 'helpers')
export const controllers = contacts('管控人', 'controllers')

const textsOf = (people: Contact[], who: Who) => {
  const joined = (part: keyof Contact) => people.filter(isThere).map((person) => person[part].replaceAll(',', ''))
  return { [columns[who][0]]: joined('name').join(), [columns[who][1]]: joined('phone').join() }
}

const withLists = (label: PeopleLabelRecord): Label => ({
  ...label,
  helpers: listed(label, 'helpers'),
  controllers: listed(label, 'controllers'),
})

/** Whom a form, by what it was opened with, has named in its lists when it was sent last: the reply may be lost. */
const sent = new WeakMap<Label, Pick<Label, Who>>()

type SpecialGroup = Pick<PersonKind, 'title' | 'step' | 'changing' | 'asks' | 'rows' | 'check'>

/** Somebody whom the city looks after or keeps an eye on. A record is added and changed by the same call. */
export function specialGroup(key: GroupKey, kind: SpecialGroup): PersonKind {
  const { page, payload } = personKinds[key]
  const { page: list, one, add } = peopleLabelApi[key]
  const rows = rowsOf(kind, { adding: true })

  /** As it is sent. Whom colleagues have added to a list or taken out of it since it was opened stays so. */
  async function withTexts(entered: Label, before: Label, idCard: string, place: Place) {
    const { helpers, controllers, ...label } = entered
    const last = sent.get(before) ?? {}
    for (const who of Object.keys(columns) as Who[]) {
      const isSame = !last[who] || JSON.stringify(last[who]) === JSON.stringify(entered[who])
      if (isSame && isAsRecorded(entered, who)) continue
      const newest = await one(idCard)
      if (!succeeded(newest)) throw new Error(newest.msg || '人员名单加载失败，请稍后再试')
      const now = listed(newest.data ?? entered, who)
      Object.assign(label, textsOf(mergedContacts(before[who] ?? [], entered[who] ?? [], now, last[who]), who))
      // Names and phones change together: what is new in them is told by what the server has now.
      Object.assign(before, textsOf(now, who))
    }
    sent.set(before, { helpers, controllers })
    return settled(rowsOf(kind, place), label, before)
  }

  return {
    ...kind,
    page,
    list,
    async find(idCard) {
      const reply = await one(idCard)
      return { ...reply, data: reply.data && withLists(reply.data) }
    },
    opened: (label) => answered(rows, label),
    found: { id: null },
    save: async ({ person, label }, before) =>
      add({
        basicInfo: JSON.stringify(sentPerson(person)),
        title: label.id ? '修改' : '新增',
        [payload]: JSON.stringify(await withTexts(label, before.label, person.idcard!, { adding: true })),
      }),
    async complete(label, before) {
      const payLoad = await withTexts(label, before, label.idCard!, { completing: true })
      return familyApi.updateFamilyMembers({ [key]: { payLoad } })
    },
  }
}
