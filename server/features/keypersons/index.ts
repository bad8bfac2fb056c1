/*
 * Offers the key persons, the levels at which others look after them and the log about them, then
 * sets up the reports on top of these. People come from samples and from registers; the registers
 * are followed on reading, just before the answer is put together, so what is shown fits them at
 * that time. `reporting` needs both the people and the log, and its result is shared by `abnormal`
 * and `work`.
 */
import type { KeyPerson } from '../../../src/api/citydata/dxwwkeypersonnel'
import { isWithin } from '../../city/departments'
import type { Account } from '../../core/accounts'
import type { Server } from '../../core/server'
import { pageOf } from '../../core/table'
import { abnormal } from './abnormal'
import { followRegisters, type Registered } from './registers'
import { type Log, reporting, responsibleFor, reviewerRole } from './reporting'
import { entries, keyPersons, levels } from './samples'
import { work } from './work'

/**
 * Undefined for somebody who is not responsible for the person; `see` below relies on that.
 */
const levelOf = (person: KeyPerson, { userId }: Account) => {
  const own = responsibleFor(person).find(({ id }) => Number(id) === userId)
  return levels.find(({ id }) => id === Number(own?.level))
}

/** People whom others look after for the sake of public safety. */
export default (server: Server) => {
  const folder = 'views/citydata/socialSafetyCtrl'
  server.role({ roleId: 253, roleCode: reviewerRole, roleName: '重点人员评审员' }, ['director', 'official'])
  server.menu(
    '重点人员',
    [
      ['异常报告', 'complaint', 'red', `${folder}/errorReport/index`, 'signedIn'],
      ['工作报告', 'diary', 'blue', `${folder}/workReport/index`, 'signedIn'],
    ],
    { city: true },
  )

  // Only an explicit false hides a person. Those who were never taken from a register have no
  // `isRegistered` and stay visible. Beyond that, one must be responsible for the person or have
  // the city role and a department that the person's lies within.
  const people = server.table<Registered>('citydata/dxwwkeypersonnel', {
    see: (person, user) =>
      person.isRegistered !== false &&
      (!!levelOf(person, user) || (server.can(user, 'DXROLE_CITY') && isWithin(person.deptId, user.deptId))),
    like: ['fullName'],
    rows: keyPersons,
  })
  server.get('citydata/dxwwkeypersonnel/getImportPeoplePage', ({ query, user }) => {
    followRegisters(server, people)
    const offered = people.select(query, user).map((person) => {
      // Somebody who sees the person through the department alone has no level of their own and
      // gets the duties of the last one.
      const { workDetailId, workDetail, remarks } = levelOf(person, user) ?? levels.at(-1)!
      return { ...person, gzId: workDetailId, gzName: workDetail, gzRemarks: remarks }
    })
    return pageOf(offered, query)
  })

  server.get('citydata/dxwwkeypersonnel/:id', ({ params, user }) => {
    const person = people.find(params.id)
    // Follows this one person only, which spares going through all registers, and does so before
    // `seen` decides whether the person may still be shown.
    if (person) followRegisters(server, people, person)
    return people.seen(params.id, user)
  })

  server.table('citydata/dxwwbaobaodengji', { see: 'users', rows: levels })
  server.get('citydata/dxwwbaobao/getBaobaoRen', ({ query, user }) => {
    const person = people.find(query.keypersonlId)
    if (person) followRegisters(server, people, person)
    // Starts from what the user may see of the person. Responsible people whose account is not
    // found are dropped from the answer.
    return responsibleFor(people.seen(query.keypersonlId, user)).flatMap(({ id, level }) => {
      const { userId, nickname, deptId, phone } = server.accounts.find(id) ?? {}
      const levelName = levels.find((one) => one.id === Number(level))?.levelName
      return userId ? { userId, name: nickname, deptId, phone, levelName } : []
    })
  })

  const log = server.table<Log>('citydata/dxwwlog', {
    // An entry has no rule of its own: whoever sees the person sees the log.
    see: ({ zdryId }, user) => people.sees(people.find(zdryId)!, user),
    filters: { keypersonlId: ({ zdryId }, id) => String(zdryId) === id },
    rows: entries,
  })
  const shared = reporting(server, people, log)
  abnormal(server, shared)
  work(server, shared)
}
