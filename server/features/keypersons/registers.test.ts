// @vitest-environment node
import { expect, it } from 'vitest'
import type { KeyPerson } from '../../../src/api/citydata/dxwwkeypersonnel'
import { idNumber } from '../../city/people'
import { callsTo } from '../../core/callsTo'
import { buildServer } from '../../core/server'
import families from '../families'
import grids from '../grids'
import persons from '../persons'
import keypersons from '.'

const { fetch } = buildServer([keypersons, families, grids, persons])
const call = callsTo<unknown>(() => fetch, 'citydata/')
const offeredTo = async (username: string) =>
  (
    await call<{ records: KeyPerson[] }>(username, 'GET dxwwkeypersonnel/getImportPeoplePage?size=100')
  ).data.records.map(({ fullName }) => fullName)

it('whom a register names is looked after by those responsible there, as long as it does', async () => {
  // 莫志强 is known to the register of those with an addiction, in the community where staff21 works.
  const idcard = idNumber('1986-04-11', 470, '男')
  expect(await offeredTo('staff21')).toContain('莫志强')
  expect(await offeredTo('worker')).not.toContain('莫志强')
  expect(await offeredTo('mediator')).toEqual([])

  const gone = { baseInfo: { payLoad: { idcard } }, xdry: { payLoad: '', check: false, isall: '已完善' } }
  expect((await call('staff21', 'POST dxbasefamily/addPhoneFamilyMemebr', gone)).code).toBe(0)
  expect(await offeredTo('staff21')).not.toContain('莫志强')
})
