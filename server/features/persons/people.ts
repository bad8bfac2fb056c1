import type { BasePerson } from '../../../src/api/citydata/dxbasepeople'
import { personKinds } from '../../../src/api/citydata/personKinds'
import { readDay } from '../../../src/components/form/parts/day'
import { blankFlags, together } from '../../../src/components/person/person'
import { situations } from '../../../src/components/person/situations'
import { department, departments, deptOf } from '../../city/departments'
import { divisions } from '../../city/divisions'
import { others, readIdNumber } from '../../city/people'
import type { Account } from '../../core/accounts'
import { refuse } from '../../core/refusal'
import type { Answer, Call } from '../../core/routes'
import type { Server } from '../../core/server'
import { pageOf } from '../../core/table'
import { now } from '../../core/time'

const communities = departments.filter(({ deptLevel }) => deptLevel === 5)

/** A record as complete as its form asks for. */
export function personOf(fullName: string, idcard: string, deptId: number, tel: string): Partial<BasePerson> {
  const { birthday, sex } = readIdNumber(idcard)
  const deptName = department(deptId)?.name
  // Nobody lives in an office.
  const { name: place } =
    communities.find((one) => one.deptId === deptId) ?? communities[Number(idcard.slice(14, 17)) % communities.length]!
  const home = {
    code: divisions.find(({ dmName }) => dmName === place)?.dmCode,
    door: `${place}${Number(idcard[16]) + 1}${place.endsWith('村') ? '组12号' : '号楼2单元'}`,
  }
  const [occupationType, occupation] =
    birthday < '1963' ? ['80', '退休'] : birthday < '2006' ? ['30', '职员'] : ['80', '学生']
  return {
    ...blankFlags,
    idcard,
    fullName,
    birthday: `${birthday} 00:00:00`,
    sex: sex === '男' ? '1' : '2',
    tel,
    nation: '01',
    nativePlaceCode: '153002000000',
    maritalStatus: birthday < '1998' ? '20' : '10',
    renovateAppearance: '13',
    degreeEducation: birthday < '2010' ? '60' : '80',
    occupationType,
    occupation,
    religiousBelief: '00',
    deptId,
    deptName,
    createDeptId: deptId,
    domicileCode: home.code,
    domicile: home.door,
    presentAddressCode: home.code,
    presentAddress: home.door,
    residentType: '1',
    householderName: fullName,
    householderIdcard: idcard,
    householderTel: tel,
    relationshipHouseholder: '01',
    residenceBookletId: `1530${idcard.slice(-6, -1)}`,
    localOrNot: '1',
    isCz: '1',
    isDie: null,
  }
}

export const isAlive = ({ isDie }: Partial<BasePerson> = {}) => String(isDie) !== '1'

/** Lists of persons are asked for a part of a name, or for the whole number of a card: they show it masked. */
export function soughtBy(text = '') {
  const sought = text.toUpperCase()
  return (idcard: unknown, ...names: unknown[]) =>
    !sought || idcard === sought || names.join(' ').toUpperCase().includes(sought)
}

/** Whom a colleague has taken out of a kind meanwhile doesn't come back unasked. */
export const takenOut = () => refuse('该记录已被删除，如仍需登记，请再次提交')

/** The people of the city: one record for each number, whoever enters it. */
export function peopleOf(server: Server) {
  const people = server.table<BasePerson>('citydata/dxbasepeople')
  const find = (idcard: unknown) => people.having('idcard', idcard).at(-1)

  /** Changes the person of that number as a call says, or adds one; `more` is set besides. */
  function save(call: Call, sent: Partial<BasePerson>, more?: Partial<BasePerson>) {
    // How somebody belongs to a family comes with the person, but is no part of them.
    const { id, birthdays, birthday, familyRelations, familyType, ...given } = sent
    const { idcard } = given
    if (!idcard || idcard.includes('*')) throw refuse('请填写身份证号')
    const born = readDay(birthdays ?? birthday)?.format('YYYY-MM-DD 00:00:00')
    const isCleared = birthday === null || birthday === ''
    const row = { ...given, ...((born || isCleared) && { birthday: born ?? null }), idcard }
    const known = find(idcard)
    const person = known
      ? people.merge(call, known, row)
      : people.add({ createDeptId: given.deptId, ...row, updateTime: now() })
    return Object.assign(person, more)
  }

  /** Somebody from abroad is known by a document, which their own record lacks at first. It is nobody else's. */
  function withDocument(person: Partial<BasePerson>, document: unknown) {
    if (person.idcard) return { ...person, idcard: person.idcard }
    const idcard = String(document ?? '')
    const holder = find(idcard)?.fullName
    if (holder && holder.toUpperCase() !== person.fullName?.toUpperCase())
      throw refuse(`该证件号码已登记在${holder}名下，请核对`)
    return { ...person, idcard }
  }
  return { all: () => people.rows, add: people.add.bind(people), find, save, withDocument }
}

export default (server: Server) => {
  const { options } = server.table<BasePerson>('citydata/dxbasepeople')
  options.persons = [
    ...together,
    // What tells more of a "yes" goes with it.
    ...situations.flatMap(({ flag, detail }) => (detail?.prop ? [[flag, detail.prop]] : [])),
  ]
  const people = peopleOf(server)
  for (const { nickname, idcard, deptId, phone, roles } of server.accounts.all) {
    const isVerified = roles.includes('ROLE_REALNAME') || !roles.includes('ROLE_PEOPLE')
    people.add({ ...personOf(nickname, idcard, deptId, phone), ...(isVerified && { checkStatus: '已核验' }) })
  }
  for (const { name, community, numbers } of others)
    people.add(personOf(name, numbers.idcard, deptOf(community), numbers.tel))

  /** Residents read their own record, once it is sure who they are. */
  const reads = (user: Account, idcard?: string) =>
    server.can(user, 'DXROLE_CITY') || (user.idcard === idcard && server.can(user, 'DXROLE_REALNAME'))

  server.get('citydata/dxbasepeople/getByIdCard/:idcard', ({ params, user }) => {
    if (!reads(user, params.idcard)) throw refuse('您没有权限查询他人信息')
    return { data: people.find(params.idcard) ?? null }
  })

  /** Whether there is such a person. */
  server.get('citydata/dxbasepeople/getInfoByIdCardAndFullNameAndDeptId', ({ query, user }) => {
    const { idCard = '', fullName = '', deptId = '' } = query
    if (!idCard && !fullName) return []
    return people
      .all()
      .filter(
        (person) =>
          reads(user, person.idcard) &&
          (!idCard || person.idcard === idCard) &&
          (!fullName || person.fullName === fullName) &&
          (!deptId || String(person.deptId) === deptId),
      )
  })

  const { city, staff } = server

  /** How many there are of each sex in five bands of age. */
  const bands = [12, 19, 36, 60, 200]
  staff.get('citydata/peoplestatistics/ageGroup', () => {
    const [year, day] = [Number(now().slice(0, 4)), now().slice(5, 10)]
    const ageOf = ({ birthday = '' }: BasePerson) =>
      year - Number(String(birthday).slice(0, 4)) - Number(String(birthday).slice(5, 10) > day)
    const known = ['1', '2']
    return [...known, '0'].map((sex) => {
      const ages = people
        .all()
        .filter(isAlive)
        .filter((person) => (known.includes(String(person.sex)) ? String(person.sex) : '0') === sex)
        .map(ageOf)
      const count = (band: number) => ages.filter((age) => age < bands[band]! && age >= (bands[band - 1] ?? 0)).length
      return { sex, age1: count(0), age2: count(1), age3: count(2), age4: count(3), age5: count(4) }
    })
  })

  // Residents, and those registered here, are told by a flag of the person.
  for (const { resource, list, flag } of [personKinds.czrk, personKinds.hjrk]) {
    const isOne = (person?: BasePerson) => String(person?.[flag]) === '1'
    const save: Answer<Account, string> = (call) => {
      const person = call.body<{ dxBasePeople: BasePerson }>().dxBasePeople
      people.save(call, { ...person }, { [flag]: '1', hjCzStatus: '已完善' })
      return true
    }
    city.post(`citydata/${resource}`, save)
    city.put(`citydata/${resource}`, (call) => {
      if (!isOne(people.find(call.body<{ dxBasePeople: BasePerson }>().dxBasePeople?.idcard))) throw takenOut()
      return save(call)
    })
    city.get(`citydata/${resource}/getByIdCard`, ({ query }) => {
      const person = people.find(query.idCard)
      return isOne(person) ? person : null
    })
    city.get(`citydata/dxbasepeople/${list}`, ({ query }) => {
      const isSought = soughtBy(query.fullName)
      return pageOf(
        people.all().filter((person) => isOne(person) && isSought(person.idcard, person.fullName)),
        query,
      )
    })
  }
}
