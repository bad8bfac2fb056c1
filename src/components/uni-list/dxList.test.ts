/*
 * Mounts the list with a fake list function that records each query and answers with no records,
 * then taps through filters, search and tabs as a user would. `open` returns the helpers for this:
 * `tap` finds a button by its text or label, and `last` gives the newest query to compare. The
 * number of recorded queries shows which taps ask the server and which merely change the menu. The
 * last test mounts the filter row alone and checks the event it emits.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { describe, expect, it, vi } from 'vitest'
import { reactive } from 'vue'
import { type OpenPage, pageKey } from '@/platform/pages'
import type { PageQuery } from '@/utils/request'
import dxList from './dxList.vue'
import type { FilterDef, FilterMenu } from './filters'
import QKFilterDropdown from './QKFilterDropdown.vue'

/**
 * Each value is the place in the array, so "草稿" is 0, which must not be mistaken for no choice.
 */
const states = ['草稿', '办理中', '已办结'].map((name, value) => ({ name, value }))
const select = (type: string, name: string): FilterDef => ({ type, name, searchType: 'select', option: states })

const hooks = { back: new Set(), show: new Set() }
const page = reactive({ settings: { bar: 'own' }, title: '', hooks }) as unknown as OpenPage
const global = { provide: { [pageKey as symbol]: page } }

/** A list as a page opens it: what it asked for, and how a user narrows it. */
async function open(props: object) {
  const asked: PageQuery[] = []
  const listApi = vi.fn(async (query: PageQuery) => {
    asked.push(query)
    return { code: 0, data: { records: [], total: 0, size: 10, current: 1, pages: 0 } }
  })
  const list = mount(dxList<object>, {
    props: { listApi, parameters: {}, ...props },
    global,
  })
  await flushPromises()
  /** The last request without its page. */
  const last = () => ({ ...asked.at(-1), current: undefined, size: undefined })
  async function tap(text: string) {
    vi.setSystemTime(Date.now() + 1000)
    const found = list
      .findAll('button')
      .filter((button) => button.text() === text || button.attributes('aria-label') === text)
    // The last match counts when several buttons read the same: with "更多筛选" open, both groups
    // offer "草稿" and the one of the last filter is tapped.
    await found.at(-1)!.trigger('click')
    await flushPromises()
  }
  return { list, asked, last, tap }
}

describe('filters', () => {
  it('sends what is chosen: 0 as well, and nothing for "全部"', async () => {
    // The page's own `state: 2` holds until the user chooses; then 0 replaces it, and "全部" removes
    // the parameter instead of bringing 2 back.
    const { last, tap } = await open({ search: [select('state', '业务状态')], parameters: { wfCode: 'a', state: 2 } })
    expect(last()).toEqual({ wfCode: 'a', state: 2 })
    await tap('业务状态')
    await tap('草稿')
    expect(last()).toEqual({ wfCode: 'a', state: 0 })
    // The menu's button now reads "草稿", so this tap opens the menu again.
    await tap('草稿')
    await tap('全部业务状态')
    expect(last()).toEqual({ wfCode: 'a' })
  })

  it('puts what has no room into "更多筛选", in effect with "确定"', async () => {
    // Five filters exceed the room for four menus: a, b and c keep their own, d and e share the
    // last.
    const search = ['a', 'b', 'c', 'd', 'e'].map((type) => select(type, `筛选${type}`))
    const { asked, last, tap, list } = await open({ search })
    expect(list.findAll('.filter-row > button').map((menu) => menu.text())).toEqual([
      '筛选a',
      '筛选b',
      '筛选c',
      '更多筛选',
    ])
    await tap('更多筛选')
    await tap('草稿')
    await tap('已办结')
    expect(asked).toHaveLength(1)
    await tap('确定')
    expect(last()).toEqual({ e: 2 })
    // The button's text now ends in 1, after one choice was confirmed.
    await tap('更多筛选1')
    await tap('重置')
    // Tapping the marked label a second time takes the mark away, so "确定" sends nothing for it.
    await tap('办理中')
    await tap('办理中')
    await tap('确定')
    expect(last()).toEqual({})
  })

  it('carries what is chosen from the start in the first request', async () => {
    const search = [select('a', '甲'), select('b', '乙'), select('c', '丙')]
    // The numbers are places in each menu, where "全部" takes place 0: 1 is "草稿" with value 0, and 9
    // leads to no entry and is left out.
    const { asked, last } = await open({ search, defaultSelected: [[], [1], [9]] })
    expect([asked.length, last()]).toEqual([1, { b: 0 }])
  })

  it('chooses in a tree at a leaf only; closing keeps the choice before', async () => {
    const option = [
      { name: '湖滨区', value: 1, submenu: [{ name: '柳荫街道', value: 11 }] },
      { name: '东岭区', value: 2, submenu: [{ name: '梅岭街道', value: 21 }] },
    ]
    const dept: FilterDef = { type: 'deptId', name: '所属部门', searchType: 'hierarchy-column', option }
    const { asked, last, tap } = await open({ search: [dept, select('state', '状态')] })
    await tap('所属部门')
    await tap('湖滨区')
    expect(asked).toHaveLength(1)
    await tap('柳荫街道')
    expect(last()).toEqual({ deptId: 11 })
    // Opens the tree again by the name of its chosen leaf. "东岭区" has children, so moving there
    // chooses nothing, and going on to the other menu leaves 11 in effect.
    await tap('柳荫街道')
    await tap('东岭区')
    await tap('状态')
    await tap('办理中')
    expect(last()).toEqual({ deptId: 11, state: 1 })
  })
})

// Clearing returns to the page's own parameter, as the empty `description` shows. In the last row
// the page's `keyWord` stays out of the request because the search goes by another field.
it.each([
  ['keyWord', {}, { keyWord: '路灯' }, {}],
  ['description', { description: '' }, { description: '路灯' }, { description: '' }],
  ['fullName', { keyWord: '街道' }, { fullName: '路灯' }, {}],
])('sends the keyword as %s once it is asked for', async (searchInputField, parameters, found, cleared) => {
  const { list, asked, last, tap } = await open({ searchInputField, parameters })
  await list.get('input').setValue('路灯')
  expect(asked).toHaveLength(1)
  await list.get('form').trigger('submit')
  expect(last()).toEqual(found)
  await tap('清除')
  expect(last()).toEqual(cleared)
})

it('sends the tapped tab', async () => {
  const { list, last } = await open({
    typeList: [
      { id: '', name: '全部' },
      { id: 0, name: '待办' },
    ],
    typeField: 'state',
  })
  expect(last()).toEqual({})
  // The id 0 is sent as a value, whereas the empty id of the first tab left the parameter out.
  await list.findAll('.van-tab')[1]!.trigger('click')
  expect(last()).toEqual({ state: 0 })
})

it('reports the way to the chosen department to pages with their own list', async () => {
  const submenu = [
    { name: '所有部门', value: 0, submenu: [{ name: '所有部门', value: '' }] },
    { name: '东岭区', value: 2 },
  ]
  const filterData: FilterMenu[] = [{ name: '所属部门', type: 'hierarchy-column', submenu }]
  const row = mount(QKFilterDropdown, { props: { filterData }, global })
  await row.get('.filter-row > button').trigger('click')
  await row.findAll('[role=option]')[0]!.trigger('click')
  expect(row.emitted('confirm')).toBeUndefined()
  // With the first entry open, its child comes after both top entries and so is option 2. The
  // event has one array for each menu, filled up with null to three levels.
  await row.findAll('[role=option]')[2]!.trigger('click')
  expect(row.emitted('confirm')).toEqual([[{ index: [[0, 0, null]], value: [[0, '', null]] }]])
})
