import { peopleLabelApi } from '@/api/citydata/peoplelabel'
import { blankFlags, mismatch, personOfNumber, typedSince } from '@/components/person/person'
import { succeeded } from '@/utils/request'
import type { Member } from './memberSteps'
import { findMember, renewed } from './populationKinds'

/**
 * The register may know a new member whom nobody looked up: what was typed counts, all else stays as it is recorded.
 * Answers why it cannot be the same person.
 */
export async function recognise(member: Member) {
  const { idcard, id } = member.person
  if (!id) {
    const reply = await findMember(idcard)
    if (!succeeded(reply)) return reply.msg || '加载失败，请检查网络'
    const { person, kinds } = reply.data!
    const reason = mismatch(person, member.person)
    if (reason) return reason
    const typed = typedSince(blankFlags, member.person)
    member.person = { ...blankFlags, ...personOfNumber(idcard), ...person, ...typed }
    member.kinds = renewed(member.kinds, kinds)
  }
  const homes = await peopleLabelApi.getFamilyInfoByIdCard(idcard)
  member.home = homes.data?.find(({ familyId }) => familyId != member.family.id)?.ywMcPath
}
