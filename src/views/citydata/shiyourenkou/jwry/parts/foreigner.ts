import type { BasePerson } from '@/api/citydata/dxbasepeople'
import { type PeopleLabelRecord, peopleLabelApi, type PersonEntry } from '@/api/citydata/peoplelabel'
import { codes, date, dict, longText, must, spelled, text, yesNo } from '@/components/form/rowKinds'
import { type FormLine, only } from '@/components/form/rows'
import { findPerson } from '@/components/person/entry'
import { open } from '@/components/person/flags'
import { sentPerson, typedSince, withTyped } from '@/components/person/person'
import { addressRows, changed, personRows } from '@/components/person/personRows'
import { changedIn } from '@/components/person/review'
import { readList } from '@/utils/readJson'
import { type ApiResponse, refusalOf, succeeded } from '@/utils/request'
import { nowhere, storing } from '../../parts/register'

const unasked = { required: false }
const rows = changed([...personRows, ...addressRows], {
  deptId: unasked,
  domicileCode: unasked,
  domicile: unasked,
  presentAddressCode: unasked,
  presentAddress: unasked,
})
/** Nobody from abroad has an ID number, nor most of what goes with it. */
export const foreignerRows: FormLine<BasePerson>[] = [
  ...only(rows, 'photo'),
  text('外文姓', 'fullName', { required: '请填外文姓' }),
  text('外文名', 'otherName', { required: '请填外文名' }),
  text('联系方式', 'tel', { inputType: 'tel' }),
  ...only(rows, 'sex', 'birthday', 'deptId', 'religiousBelief', 'occupationType', 'occupation', 'servicePlace'),
  ...only(rows, 'domicileCode', 'domicile', 'presentAddressCode', 'presentAddress'),
]

/** A record is found by its document, which stays what it is. */
const fixed = { viewMode: ({ id }: Partial<PeopleLabelRecord>) => !!id || undefined }

/** Their document and their stay, and with `inFamily` how they belong to one. */
export const stayRows = (inFamily: boolean): FormLine<PeopleLabelRecord>[] => [
  text('中文姓名', 'nameChinese'),
  dict('证件类型', 'cardType', 'danweiinfo_type_certificate', fixed, {
    required: '请选择证件类型',
    placeholder: '请选择证件类型',
  }),
  text('证件号码', 'idcard', fixed, spelled('idcard'), { required: '请填写证件号' }),
  date('证件有效日期', 'expiryDate', { required: '请填写有效日期' }),
  date('抵达日期', 'arrivalDate'),
  date('预计离开日期', 'planLeaveDate'),
  dict('流入原因', 'flowReason', 'zdlryy', { placeholder: '请选择流入原因' }),
  codes('国籍', 'nationality', 'dmguoji', must, { placeholder: '请选择国籍' }),
  dict('来华原因', 'comeObjective', 'zdlryy', { placeholder: '请选择来华原因' }),
  yesNo('是否重点关注人员', 'isKeyPerson', open),
  ...(inFamily
    ? [
        dict<PeopleLabelRecord>('请选择家庭关系', 'familyRelations', 'zdyhzgx', { required: '请选择家庭关系' }),
        dict<PeopleLabelRecord>('请选择人员类型', 'familyType', 'zdrhqk', { required: '请选择人员类型' }),
      ]
    : []),
  longText('备注', 'remark'),
]

/** Under the document many servers know only the stay, not the person. */
export async function findForeigner(document: string): Promise<ApiResponse<PersonEntry | null>> {
  const [person, stay] = await Promise.all([findPerson(document), peopleLabelApi.jwry.one(document)])
  if (!succeeded(stay)) return { ...stay, data: null }
  const known = person.data ?? stay.data
  return { ...person, data: known && { person: person.data ?? {}, label: stay.data ?? {} } }
}

const upper = (name: unknown) => String(name ?? '').toUpperCase()

/** A document that the register knows brings its holder along: nothing is stored that the user hasn't seen. */
export async function checkForeigner(entry: PersonEntry & { of?: string }, before: PersonEntry) {
  const { person, label, of } = entry
  const now = JSON.stringify([person, label])
  // Nor is somebody new asked about again where only the reply to the save was lost and nothing was changed since.
  if (label.id || of === now) return undefined
  const reply = await findForeigner(String(label.idcard))
  if (!succeeded(reply)) return refusalOf(reply)
  const known = reply.data
  if (!known?.label.id) return void (entry.of = now)
  const names = ['fullName', 'otherName'].filter((name) => known.person[name])
  const isOther = (one: Partial<BasePerson> = {}) =>
    names.some((name) => upper(known.person[name]) !== upper(one[name]))
  // Where only the reply to the save was lost, a slip in the name can still be corrected.
  const [sent, sentLabel] = readList<PersonEntry['person'] & PersonEntry['label']>(of)
  const isOwn = sentLabel?.idcard === label.idcard && !isOther(sent)
  if (!isOwn && isOther(person)) return `该证件号码登记的是${names.map((name) => known.person[name]).join(' ')}，请核对`
  const { cardType = label.cardType } = known.label
  const registered = isOwn ? {} : Object.fromEntries(names.map((name) => [name, known.person[name]]))
  const recorded = { ...before.person, ...known.person }
  entry.person = { ...withTyped(recorded, typedSince(before.person, person, known.person, sent)), ...registered }
  entry.label = { ...known.label, ...typedSince(before.label, label, known.label, sentLabel), cardType }
  Object.assign(before, known)
  const changes = [
    ...changedIn(foreignerRows, sentPerson(entry.person), sentPerson(known.person)),
    ...changedIn(stayRows(false), entry.label, known.label),
  ].join('、')
  return `已补充系统中的资料${changes && `，将修改${changes}`}，请核对后再提交`
}

export const saveForeigner = storing('jwry', nowhere)
