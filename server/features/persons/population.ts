/*
 * Registers two calls on the city part of the server: one searches the recorded persons and
 * answers a page of references, the other changes a person. The search filters whole persons
 * first, cuts out the page, and only then turns its records into references. The change runs in
 * order: save the person, open labels for the group kinds named in the body, then perhaps join a
 * family. The later steps use the idcard that the save gave back.
 */
import type { Family, FamilyMemberReference } from '../../../src/api/citydata/dxbasefamily'
import type { BasePerson } from '../../../src/api/citydata/dxbasepeople'
import { groupKeys, personKinds } from '../../../src/api/citydata/personKinds'
import { readSave } from '../../../src/utils/readJson'
import { refuse } from '../../core/refusal'
import type { Server } from '../../core/server'
import { pageOf } from '../../core/table'
import { join } from '../families/household'
import { kindsOf, labelsOf, nameOf } from './labels'
import { peopleOf, soughtBy } from './people'

/** Everybody who is recorded in the city, of whatever kind. */
export default (server: Server) => {
  const people = peopleOf(server)

  // A person without a status counts as 待核验, both in the answer and when the search filters by
  // checkStatus.
  const statusOf = ({ checkStatus }: BasePerson) => String(checkStatus ?? '待核验')
  const referenceOf = (person: BasePerson): FamilyMemberReference => {
    const { id, idcard, sex = '', tel = '', deptName = '', birthday } = person
    // `labelType` is JSON text such as {"xdry":true}, with one key for each kind of the person, or
    // null when there is none.
    const known = kindsOf(server, idcard).map((key) => [key, true])
    const labelType = known.length ? JSON.stringify(Object.fromEntries(known)) : null
    const shown = { baseId: id!, card: idcard, fullName: nameOf(server, person), sex, tel, deptName, labelType }
    return { ...shown, birthday: String(birthday ?? ''), checkStatus: statusOf(person) }
  }

  server.city.post('citydata/dxbasefamily/getFamilyMemberReferencePage', ({ body }) => {
    const { fullName: sought, checkStatus, sex, ...paging } = body<Record<string, string>>()
    const isSought = soughtBy(sought)
    const found = people
      .all()
      .filter((person) => (!checkStatus || statusOf(person) === checkStatus) && (!sex || person.sex === sex))
      .filter((person) => {
        const { idcard, fullName, otherName } = person
        return isSought(idcard, fullName, otherName, otherName && nameOf(server, person))
      })
    const page = pageOf(found, paging)
    return { ...page, records: page.records.map(referenceOf) }
  })

  /** Changes a person, who with `control` joins a family. What is recorded of them as one of a kind stays as it is. */
  server.city.post('citydata/dxbasefamily/addMembers', (call) => {
    const { basicInfo, control, family, ...others } = call.body<Record<string, string>>()
    const person = readSave<BasePerson>(basicInfo)
    if (!person) throw refuse('提交的信息不完整')
    const { idcard } = people.save(call, person)
    for (const key of groupKeys) {
      const labels = labelsOf(server, key)
      // A label that exists is kept; a new one is opened only when the body has the group's key,
      // whatever its value.
      if (personKinds[key].group in others && !labels.find(idcard)) labels.save(call, idcard, { dataStatus: '待完善' })
    }
    if (control) join(server, idcard, readSave<Family>(family)?.id, person.familyRelations, person.familyType)
    return true
  })
}
