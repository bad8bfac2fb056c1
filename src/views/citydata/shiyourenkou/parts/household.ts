import type { BasePerson } from '@/api/citydata/dxbasepeople'
import { familyApi } from '@/api/citydata/dxbasefamily'
import { peopleLabelApi } from '@/api/citydata/peoplelabel'
import { personKinds } from '@/api/citydata/personKinds'
import { anyPhone, dict, idCardRules, maskedIdCard, mobileRule, must, text } from '@/components/form/rowKinds'
import { findPerson } from '@/components/person/entry'
import { birthdayText, sentPerson } from '@/components/person/person'
import type { PersonKind } from '@/components/person/personKind'

const rows: PersonKind['rows'] = ({ adding }) => [
  dict('人户一致标志', 'residentType', 'zdrhyz', adding ? { required: '请填写人户一致' } : must),
  text('户主姓名', 'householderName', adding && { inputType: 'nameModel' }),
  maskedIdCard('户主身份证号', 'householderIdcard', { rules: idCardRules('户主身份证号错误') }),
  anyPhone('户主联系方式', 'householderTel', adding && { rules: mobileRule('户主联系方式错误') }),
  dict('与户主关系', 'relationshipHouseholder', 'zdyhzgx', adding ? { required: '请填写户主关系' } : must),
  text('户号:', 'residenceBookletId', adding && { required: '请填写户号' }),
]

/**
 * Those who live here, or are registered here: what is kept of them is their household, in the person's own record,
 * which also marks them as one of the kind. `more` is what the server wants besides.
 */
export function household(key: 'czrk' | 'hjrk', changing: string, more?: object): PersonKind {
  const { page: list, add, put } = peopleLabelApi[key]
  const found = { [personKinds[key].flag]: 1 }
  const body = (person: Partial<BasePerson>) => ({ dxBasePeople: sentPerson({ ...person, ...found }), ...more })
  return {
    changing,
    found,
    title: personKinds[key].name,
    page: personKinds[key].page,
    list,
    inPerson: true,
    rows,
    find: findPerson,
    // Whoever is found under the number is added, and the server knows them.
    save: ({ person }, _, isNew) => (isNew ? add(body({ ...person, id: null })) : put(body(person))),
    complete: (person) =>
      familyApi.updateFamilyMembers({ baseInfo: { payLoad: { ...person, ...birthdayText('birthdays', person) } } }),
  }
}
