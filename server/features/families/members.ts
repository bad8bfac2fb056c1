import type { FamilyMember } from '../../../src/api/citydata/dxbasefamily'
import type { BasePerson } from '../../../src/api/citydata/dxbasepeople'
import type { PeopleLabelRecord } from '../../../src/api/citydata/peoplelabel'
import { refuse } from '../../core/refusal'
import type { Server } from '../../core/server'
import { pageOf } from '../../core/table'
import { labelsOf, nameOf, recorded } from '../persons/labels'
import { peopleOf } from '../persons/people'
import { join, linksOf, marksOf, membersOf } from './household'

/** What is sent of a person as one of a kind; `isall` is the state of the record that there was. */
interface Part {
  payLoad: PeopleLabelRecord | ''
  check?: boolean
  isall?: string
}

export default (server: Server) => {
  const links = linksOf(server)

  server.city.post('citydata/dxbasefamily/getMemberPage', ({ body }) => {
    const members = membersOf(server, body().familyId).map(({ link, person }) => ({
      refId: link.id,
      baseId: person.id,
      card: person.idcard,
      fullName: nameOf(server, person),
      sex: person.sex,
      tel: person.tel,
      familyRelations: link.familyRelations,
      relationshipHouseholder: link.familyRelations,
      familyType: link.familyType,
      residenceBookletId: person.residenceBookletId ?? null,
      labelType: JSON.stringify(marksOf(server, person.idcard)),
    }))
    return pageOf(members as FamilyMember[], body())
  })

  /** Takes a person out of a family; the person's record stays. */
  server.city.get('citydata/dxbasefamily/removeFamily', ({ query: { id, idCard, familyId } }) => {
    const link = links.rows.find((one) =>
      id ? String(one.id) === id : one.idcard === idCard && String(one.familyId) === familyId,
    )
    if (!link) throw refuse('该成员已不在家庭中')
    links.remove(link.id)
    return true
  })

  /** A person, the family that they join and the kinds of which they are one, all at once. */
  server.city.post('citydata/dxbasefamily/addPhoneFamilyMemebr', (call) => {
    const { baseInfo, family, familyRelations, familyType, ...others } = call.body<Record<string, Part>>()
    const given = baseInfo?.payLoad || {}
    const people = peopleOf(server)
    const sent = people.withDocument(given as Partial<BasePerson>, (others.jwry?.payLoad || {}).idcard)
    const { idcard } = sent
    people.save(call, sent)

    if (family?.payLoad) join(server, idcard, family.payLoad.id, familyRelations?.payLoad, familyType?.payLoad)

    // Of the other kinds, the person's own record tells.
    for (const kind of recorded) {
      const { payLoad, check, isall } = others[kind] ?? {}
      const labels = labelsOf(server, kind)
      // A record that is still to be completed never takes the place of one that is there.
      if (payLoad && (payLoad.dataStatus !== '待完善' || !labels.find(idcard))) labels.save(call, idcard, payLoad)
      else if (check === false && isall) labels.remove(call, idcard)
    }
    return true
  })
}
