/*
 * Checks the rules of the user centre as tables of input and result: which count a reply holds,
 * which entries a role sees, how identities are sorted, and how a configured check is filled with
 * the user's data and its answer read.
 */
import { describe, expect, it } from 'vitest'
import { checkOf, type Identity, saysYes, sortOut } from '@/components/identity/identities'
import { readJson } from '@/utils/readJson'
import { countIn, entriesFor } from './groups'

// Without a path, `num` counts first, then the first `value`, then the data itself. A `num` of 0
// falls through to the object around it, which is no count. `constructor` is inherited and
// `alert(1)` is merely a name that isn't found; neither is run.
it.each([
  [{ code: 0, data: { num: 4 } }, undefined, 4],
  [{ code: 0, data: [{ value: 2 }] }, undefined, 2],
  [{ code: '0', data: 9 }, undefined, 9],
  [{ code: 0, data: { num: 0 } }, undefined, undefined],
  [{ code: 1, data: 9 }, undefined, undefined],
  [{ code: 0, data: { records: [{ num: 3 }] } }, 'res.data.records.0.num', 3],
  [{ code: 0, data: { total: 5 } }, 'data.total', 5],
  [{ code: 0, data: {} }, 'res.data.constructor.name', undefined],
  [{ code: 0, data: 9 }, 'alert(1)', undefined],
])('the count in %j at %s is %s', (reply, path, count) => expect(countIn(reply, path)).toBe(count))

it('an entry shows to those who hold one of its roles, written as numbers or texts', () => {
  const group = { component: 'menuCard', menus: [{ name: 'all' }, { name: 'some', rolesIds: ['3', 7] }] }
  expect(entriesFor(group, [2, 7]).map(({ name }) => name)).toEqual(['all', 'some'])
  expect(entriesFor(group, [5]).map(({ name }) => name)).toEqual(['all'])
  // A default value replaces undefined but not null, so the empty list depends on `readJson` not
  // handing the null on.
  expect(entriesFor(readJson('{"component":"menuCard","menus":null}')!, [5])).toEqual([])
})

describe('identities', () => {
  it('are lit, grey, rejected and recommended', () => {
    const one = (name: string, status: Identity['status'], more = {}) =>
      ({ name, status, is_default: '0', field_format: '{"column":[]}', ...more }) as Identity
    // The default one is lit although it has no status. `checked` is expected in all three lists,
    // `closed`, whose format has no columns, in none.
    const sorted = sortOut([
      one('everybody', null, { is_default: '1' }),
      one('approved', '1'),
      one('waiting', 0),
      one('refused', 9),
      one('refused', null),
      one('checked', undefined, { isAuth: true }),
      one('closed', null, { field_format: '{}' }),
    ])
    const names = (list: Identity[]) => list.map(({ name }) => name).join()
    expect(names(sorted.lit)).toBe('everybody,approved,checked')
    expect(names(sorted.grey)).toBe('waiting,refused,refused,checked')
    expect(names(sorted.recommended)).toBe('waiting,checked')
  })

  // The slash in the nickname would split the path unless encoded; in `param` it stays as it is.
  // `userInfo.age` has no value here and remains as written.
  const user = { id: 7, idcard: '1530', nickname: '买买提 "A"/&' }
  it.each([
    ['people/userInfo.idcard', { api: 'people/1530', method: 'get' }],
    ['people/userInfo.nickname/userInfo.age', { api: `people/${encodeURIComponent(user.nickname)}/userInfo.age` }],
    ['{"api":"people","method":"post","param":{"name":"userInfo.nickname"}}', { param: { name: user.nickname } }],
  ])('the check %s takes the data of the user', (url, check) => expect(checkOf(url, user)).toMatchObject(check))

  it.each([
    [{ code: 0, data: '1' }, true],
    [{ code: 0, data: { records: [{}] } }, true],
    [{ code: 0, data: [] }, false],
    [{ code: 0, data: 0 }, false],
    [{ code: 1, data: 1 }, false],
  ])('the answer %j is %s', (reply, yes) => expect(saysYes(reply)).toBe(yes))
})
