// @vitest-environment node
import { beforeEach, expect, it } from 'vitest'
import type { FamilyMember } from '../../../src/api/citydata/dxbasefamily'
import { idNumber, people } from '../../city/people'
import { callsTo } from '../../core/callsTo'
import { buildServer } from '../../core/server'
import grids from '../grids'
import persons from '../persons'
import families from '.'

let fetch: ReturnType<typeof buildServer>['fetch']
// A new server for each test keeps the families added in one out of the next. The helper below
// gets a function and not fetch itself, because fetch has no value yet when the helper is made.
beforeEach(() => ({ fetch } = buildServer([families, grids, persons])))
const call = callsTo<unknown>(() => fetch, 'citydata/')
const membersOf = async (familyId: unknown) =>
  (await call<{ records: FamilyMember[] }>('worker', 'POST dxbasefamily/getMemberPage', { familyId, size: 100 })).data
    .records
/**
 * Undefined means that there is no such record, as the answer then carries null.
 */
const statusOf = async (kind: string, idCard: string) =>
  (await call<{ dataStatus: string } | null>('worker', `GET ${kind}/getByIdCard?idCard=${idCard}`)).data?.dataStatus

it('who lives where is for those at work', async () => {
  for (const [request, body] of [
    ['POST dxbasefamily/page', {}],
    ['POST dxbasefamily/getMemberPage', { familyId: 1 }],
    ['GET dxbasefamily/getFamilyByEntityId/1', undefined],
    ['GET dxbasefamily/removeFamily?id=1', undefined],
    ['DELETE dxbasefamily/1', undefined],
  ] as const) {
    // The request is passed as the message, so a failure names the route that let the resident in.
    expect((await call('resident', request, body)).code, request).toBe(1)
  }
  // These come after the resident's attempts to remove family 1, so finding its three members also
  // shows that nothing was deleted.
  expect(await membersOf(1)).toHaveLength(3)
  // An empty id must find nobody, rather than act as no filter and list the members of all
  // families.
  expect(await membersOf('')).toEqual([])
})

it('residents learn where they live themselves once they are verified, and nobody else', async () => {
  const [resident, neighbour, newcomer] = ['resident', 'neighbour', 'newcomer'].map((name) =>
    people.find((one) => one.username === name)!,
  )
  // toMatchObject also compares the length of arrays, so this allows exactly one home.
  const homes = await call('resident', `GET dxbasepeople/getFamilyInfoByIdCard/${resident!.idcard}`)
  expect(homes.data).toMatchObject([{ familyId: 1, ywMcPath: '柳荫花园->2号楼->2-301', typeCode: 'entity_house' }])
  expect((await call('resident', `GET dxbasepeople/getFamilyInfoByIdCard/${neighbour!.idcard}`)).code).toBe(1)
  // The newcomer asks for his own number and is refused all the same: being the person isn't
  // enough without verification.
  for (const list of ['getFamilyInfoByIdCard', 'getByIdCard'])
    expect((await call('newcomer', `GET dxbasepeople/${list}/${newcomer!.idcard}`)).code).toBe(1)
  const home = { idCard: resident!.idcard, deptId: resident!.deptId }
  const estate = await call('resident', 'POST dxbaseentitymain/getEntityMainIdByIdCardAndDeptId', home)
  expect(estate.data).toMatchObject({ name: '柳荫花园', mapList: [{ name: '唐海燕' }] })
})

it('a member joins a family once; a kind begins a record, never wipes one, and ends with it', async () => {
  // One made-up person goes through all the steps below, each building on the state that the last
  // one left, so they can't be reordered.
  const idcard = idNumber('1990-01-01', 390, '男')
  const known = 'dxhvxidurenyuan'
  const stub = { check: true, isall: '待完善', payLoad: { idcard, dataStatus: '待完善', isDel: '0' } }
  // parts replace whole entries, as the spread is shallow: whoever passes baseInfo has to repeat
  // the idcard in it. The empty payLoad for family stands for joining none.
  const send = (parts: object) =>
    call('worker', 'POST dxbasefamily/addPhoneFamilyMemebr', {
      baseInfo: { payLoad: { idcard, fullName: '甲' } },
      family: { payLoad: '' },
      ...parts,
    })
  // An object without an id is a family that can't be found, and is refused, unlike the empty
  // text.
  expect((await send({ family: { payLoad: {} } })).code).toBe(1)
  const joining = { family: { payLoad: { id: 1 } }, familyRelations: { payLoad: '09' }, familyType: { payLoad: '2' } }
  await send({ ...joining, xdry: stub })
  const inGrid = { gridId: 771, queryType: 'village' }
  const people = () => call<{ residentNum: number }>('worker', 'POST dxbaseentitymain/getPageCountList', inGrid)
  // Counted after the first joining. Neither the same joining again nor a second family may raise
  // the number from here on.
  const { residentNum } = (await people()).data
  expect((await send({ ...joining, xdry: stub })).code).toBe(0)
  await send({ ...joining, family: { payLoad: { id: 2 } } })
  expect((await people()).data).toMatchObject({ residentNum })
  // Exactly one entry is expected, so a second link to the same family would fail here.
  const joined = (await membersOf(1)).filter(({ card }) => card === idcard)
  expect(joined).toMatchObject([{ fullName: '甲', familyRelations: '09', labelType: '{"xdry":true}' }])
  expect(await statusOf(known, idcard)).toBe('待完善')

  await call('worker', 'POST dxbasefamily/updateFamilyMembers', { xdry: { payLoad: { idCard: idcard } } })
  // The record has been completed just before; the same unfinished stub sent again must not set it
  // back to 待完善.
  await send({ xdry: stub })
  expect(await statusOf(known, idcard)).toBe('已完善')
  // Unchecked with an empty isall leaves the record alone; unchecked with the status it had, as in
  // the next call, ends it.
  await send({ xdry: { check: false, isall: '', payLoad: '' } })
  expect(await statusOf(known, idcard)).toBe('已完善')
  await send({ xdry: { check: false, isall: '已完善', payLoad: '' } })
  expect(await statusOf(known, idcard)).toBeUndefined()

  const isFloating = async () => {
    const { data } = await call<{ data: { isLd: string } }>('worker', `GET dxbasepeople/getByIdCard/${idcard}`)
    return data.data.isLd
  }
  await send({ ldrk: stub })
  expect(await isFloating()).toBe('1')
  await send({ ldrk: { check: false, isall: '待完善', payLoad: '' } })
  expect(await isFloating()).toBe('0')

  const residents = () => call<{ total: number }>('worker', 'GET dxbasepeople/pageCzrkList?fullName=%E7%94%B2')
  const without = { czrk: { check: false, isall: '', payLoad: '' } }
  await send({ baseInfo: { payLoad: { idcard, isCz: '1' } } })
  // Whoever hasn't heard of it yet doesn't take it back.
  await send(without)
  expect((await residents()).data.total).toBe(1)
  // The same unchecked czrk left him on the list a moment ago; together with isCz '0' it takes him
  // off.
  await send({ ...without, baseInfo: { payLoad: { idcard, isCz: '0' } } })
  expect((await residents()).data.total).toBe(0)
})
