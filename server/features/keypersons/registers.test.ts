// @vitest-environment node
import { expect, it } from 'vitest'
import type { AbnormalReport } from '../../../src/api/citydata/dxwwerrorreport'
import type { KeyPerson } from '../../../src/api/citydata/dxwwkeypersonnel'
import { deptOf } from '../../city/departments'
import { idNumber, userOf } from '../../city/people'
import { callsTo } from '../../core/callsTo'
import { buildServer } from '../../core/server'
import families from '../families'
import grids from '../grids'
import persons from '../persons'
import keypersons from '.'

/**
 * Both tests share this server, so what the first one changes is still there in the second.
 */
const { fetch, server } = buildServer([keypersons, families, grids, persons])
const call = callsTo<unknown>(() => fetch, 'citydata/')
/**
 * Asking for the list also follows the registers, so each call brings the people up to date. The
 * size of 100 is meant to fit them on one page.
 */
const offeredTo = async (username: string) =>
  (await call<{ records: KeyPerson[] }>(username, 'GET dxwwkeypersonnel/getImportPeoplePage?size=100')).data.records

it('whom a register names is looked after by those responsible there, as long as it does', async () => {
  // 莫志强 is known to the register of those with an addiction, in the community where staff21 works.
  const idcard = idNumber('1986-04-11', 470, '男')
  const save = (as: string, xdry: object, person = {}) =>
    call(as, 'POST dxbasefamily/addPhoneFamilyMemebr', { baseInfo: { payLoad: { idcard, ...person } }, xdry })
  const known = async (as: string) => (await offeredTo(as)).find(({ fullName }) => fullName === '莫志强')
  // The id is kept to show later that the same row comes back.
  const { id } = (await known('staff21'))!
  expect(await known('worker')).toBeUndefined()
  expect(await offeredTo('mediator')).toEqual([])
  const report = { peopleId: id, statusText: '失联', isLog: true }
  expect((await call('staff21', 'POST dxwwerrorreport', report)).code).toBe(0)

  // Still named, but with a new phone number: reading the single person has to pick that up
  // without the list being asked for.
  await save('staff21', { payLoad: '', check: true, isall: '已完善' }, { tel: '13900000788' })
  expect((await call('staff21', `GET dxwwkeypersonnel/${id}`)).data).toMatchObject({ tel: '13900000788' })

  await save('staff21', { payLoad: '', check: false, isall: '已完善' })
  expect(await known('staff21')).toBeUndefined()
  // The person is hidden by now, yet staff21 made the report and still sees it, with the name and
  // number filled in from the row that was kept.
  const reports = await call<{ records: object[] }>('staff21', 'GET dxwwerrorreport/page')
  expect(reports.data.records).toMatchObject([{ fullName: '莫志强', idcard }])

  // Named again, at another place by now.
  await save('worker', { payLoad: { dataStatus: '待完善' } }, { deptId: deptOf('杨柳社区'), tel: '13900000799' })
  // The row is found again by the id number and not added anew, so the id stays and the log with
  // it. Only the community has changed, and with it who sees the person.
  expect(await known('worker')).toMatchObject({ id, tel: '13900000799' })
  expect(await known('staff21')).toBeUndefined()
  const log = async () =>
    (await call<{ records: { remark: string }[] }>('worker', `GET dxwwlog/page?zdryId=${id}`)).data.records
  expect(await log()).toMatchObject([{ remark: '失联' }])
  const [{ id: reportId }] = reports.data.records as [{ id: number }]
  // One entry afterwards, not two: the log is rewritten to match the report, and it goes when the
  // report is deleted.
  await call('staff21', 'PUT dxwwerrorreport', { id: reportId, statusText: '已回家' })
  expect(await log()).toMatchObject([{ remark: '已回家' }])
  await call('staff21', `DELETE dxwwerrorreport/${reportId}`)
  expect(await log()).toEqual([])

  // The register is left as it is; death alone is enough for the person to drop out.
  await save('worker', {}, { isDie: '1' })
  expect(await known('worker')).toBeUndefined()
})

it('a report is judged by somebody else, once, and by those near the person whom it is about', async () => {
  const reports = callsTo<AbnormalReport & { step: number }>(() => fetch, 'citydata/dxwwerrorreport')
  const person = async (name: string) => (await offeredTo('admin')).find(({ fullName }) => fullName === name)!.id
  const [far, near] = [await person('牛铁军'), await person('魏长河')]
  const [admin, director] = ['admin', 'director'].map(userOf)
  const { id, psPerson } = (await reports('admin', 'POST ', { peopleId: far, statusText: '失联', isLog: true })).data
  // The admin made the report and is passed over, although admins are among those who can judge.
  expect(psPerson).not.toBe(admin)
  // No status is sent, so this is a correction and not a move. The other person has a nearer
  // reviewer, and the judge changes with the person.
  expect((await reports('admin', 'PUT ', { id, peopleId: near })).data.psPerson).toBe(director)
  const noted = async (zdryId: number) =>
    (await call<{ records: object[] }>('admin', `GET dxwwlog/page?zdryId=${zdryId}&remark=失联`)).data.records.length
  // The entry has moved from one log to the other instead of being copied.
  expect([await noted(far), await noted(near)]).toEqual([0, 1])

  // The second sample has been handled and may have waited too long for whoever did it.
  const handled = { id: 2, status: '已处理', psState: '待评审', clContent: '上门走访' }
  // A handled report can be handled again only by its `psPerson`, so the official is told that the
  // state has changed, while the director gets through.
  expect((await reports('official', 'PUT ', handled)).msg).toContain('状态已改变')
  expect((await reports('director', 'PUT ', handled)).data.clContent).toBe('上门走访')

  server.accounts.close(server.accounts.byName('official')!)
  // The director is the reporter and the official's account is closed, so nobody near is left and
  // the choice falls to the admin.
  expect((await reports('director', 'POST ', { peopleId: near, statusText: '失联' })).data.psPerson).toBe(admin)
})
