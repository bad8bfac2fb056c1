import type { BasePerson } from '@/api/citydata/dxbasepeople'
import { peopleLabelApi } from '@/api/citydata/peoplelabel'
import { blankFlags, personOfNumber } from '@/components/person/person'
import { succeeded } from '@/utils/request'
import { isMissing } from '@/utils/validate'
import type { Member } from './memberSteps'
import { findMember, renewed } from './populationKinds'

const typed = (person: BasePerson) =>
  Object.fromEntries(
    Object.entries(person).filter(([name, value]) => !isMissing(value) && !(name in blankFlags && Number(value) === 0)),
  )

/**
 * The register may know a new member whom nobody looked up: what was typed counts, all else stays as it is recorded.
 * Answers why it cannot be the same person.
 */
export async function recognise(member: Member) {
  const { idcard, id, fullName } = member.person
  if (!id) {
    const reply = await findMember(idcard)
    if (!succeeded(reply)) return reply.msg || '没有加载成功，请检查网络'
    const { person, kinds } = reply.data!
    if (person && person.fullName !== fullName) return `该身份证号登记的姓名是${person.fullName}，请核对`
    member.person = { ...blankFlags, ...personOfNumber(idcard), ...person, ...typed(member.person) }
    member.kinds = renewed(member.kinds, kinds)
  }
  const homes = await peopleLabelApi.getFamilyInfoByIdCard(idcard)
  member.home = homes.data?.find(({ familyId }) => familyId != member.family.id)?.ywMcPath
}
