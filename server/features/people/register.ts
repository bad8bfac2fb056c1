/*
 * Fills the table of people from the accounts and then from those without one, and answers two
 * lookups on it. Both sources go through one helper, which takes birthday and sex from the ID
 * number. Both routes read the same rows: whoever may do staff work sees everybody, others only
 * themselves.
 */
import type { BasePerson } from '../../../src/api/citydata/dxbasepeople'
import { refuse } from '../../core/refusal'
import type { Server } from '../../core/server'
import { department, deptOf } from '../../city/departments'
import { idNumber, readIdNumber } from '../../city/people'

/** Those who live here without an account. */
const others = [
  ['沈桂兰', '1946-03-08', '女', '杨柳社区', '13900000101'],
  ['梁文山', '1951-11-20', '男', '杨柳社区', '13900000102'],
  ['许可欣', '2012-06-01', '女', '荷塘社区', ''],
  ['薛家乐', '1988-09-15', '男', '晨光社区', '13900000104'],
  ['阿古拉', '1979-02-02', '男', '春晖社区', '13900000105'],
] as const

/** The people of the city, each known by the ID number. */
export default (server: Server) => {
  const people = server.table<BasePerson>('citydata/dxbasepeople')

  const add = (fullName: string, idcard: string, deptId: number, tel: string) => {
    const { birthday, sex } = readIdNumber(idcard)
    people.add({
      idcard,
      fullName,
      birthday: `${birthday} 00:00:00`,
      sex: sex === '男' ? '1' : '2',
      tel,
      nation: '01',
      deptId,
      deptName: department(deptId)?.name,
      localOrNot: '1',
      isCz: '1',
      isDie: null,
    })
  }
  for (const { nickname, idcard, deptId, phone } of server.accounts.all) add(nickname, idcard, deptId, phone)
  // The index makes the second argument differ from row to row: 400 for the first, 404 for the
  // fifth.
  for (const [index, [name, birthday, sex, dept, tel]] of others.entries())
    add(name, idNumber(birthday, 400 + index, sex), deptOf(dept), tel)

  server.get('citydata/dxbasepeople/getByIdCard/:idcard', ({ params, user }) => {
    // Refused before the lookup, so the answer doesn't give away whether somebody else's number is
    // known.
    if (!server.can(user, 'DXROLE_WORK') && user.idcard !== params.idcard) throw refuse('您没有权限查询他人信息')
    return { data: people.rows.find(({ idcard }) => idcard === params.idcard) ?? null }
  })

  /** Whether there is such a person. */
  server.get('citydata/dxbasepeople/getInfoByIdCardAndFullNameAndDeptId', ({ query, user }) => {
    const { idCard = '', fullName = '', deptId = '' } = query
    const isStaff = server.can(user, 'DXROLE_WORK')
    // An empty parameter narrows nothing: without any, staff get every row and others at most
    // their own. Nobody is refused here; rows of others are left out.
    return people.rows.filter(
      (person) =>
        (isStaff || person.idcard === user.idcard) &&
        (!idCard || person.idcard === idCard) &&
        (!fullName || person.fullName === fullName) &&
        (!deptId || String(person.deptId) === deptId),
    )
  })
}
