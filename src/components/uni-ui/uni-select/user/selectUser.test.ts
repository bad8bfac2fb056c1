/*
 * Mounts the user selection page on a page stack of its own, with the user and department requests
 * replaced by spies, and works it by taps on visible text. What the page would hand back is read
 * from the mocked `backWith`. Covered are users offered by the page below, users chosen before,
 * and lists too long to show.
 */
import { flushPromises, mount, type VueWrapper } from '@vue/test-utils'
import { createPinia, setActivePinia } from 'pinia'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import type { UserInfo } from '@/api/auth'
import { deptApi, type DeptRecord } from '@/api/admin/dept'
import { type RoleUser, userApi } from '@/api/admin/user'
import { backWith, type ExposedPage, pageKey, pages } from '@/platform/pages'
import { create } from '@/platform/parts/openPage'
import { storage } from '@/platform/storage'
import { useUserStore } from '@/store/user'
import { toQuery } from '@/utils/query'
import SelectUser from './selectUser.vue'

// Only `backWith` is replaced: the page stack and the injection key must be the real ones, which
// the mounted page uses too.
vi.mock('@/platform/pages', async (load) => ({ ...(await load<object>()), backWith: vi.fn() }))

const user = (userId: number, nickname: string, deptId = 3, zm = 'A'): RoleUser => ({ userId, nickname, deptId, zm })
const ask = vi.spyOn(userApi, 'getUniAllUserByRoleCode')
let page: VueWrapper
const saved = vi.mocked(backWith)

/**
 * `below` is what the page underneath exposes; the tested page finds its own entry on top of the
 * stack through the injected key.
 */
async function open(query: Record<string, string>, below: ExposedPage = {}) {
  const own = create(`users?${toQuery(query)}`)
  pages.stack = [Object.assign(create(''), { exposed: below }), own]
  page = mount(SelectUser, { attachTo: document.body, global: { provide: { [pageKey as symbol]: own } } })
  await flushPromises()
}

beforeEach(() => {
  setActivePinia(createPinia())
  useUserStore().userInfo = { id: 1, deptId: 3 } as UserInfo
  storage.set('userId', '1')
  ask.mockReset()
  saved.mockReset()
  // The last part of the path serves as the name: '市->区->街道' gives 街道.
  const dept = (deptId: number, parentId: number, fullName: string) =>
    ({ deptId, parentId, fullName, name: fullName.split('->').at(-1) }) as DeptRecord
  vi.spyOn(deptApi, 'allDeptPathInfo').mockResolvedValue({
    code: 0,
    data: [dept(1, 0, '市'), dept(3, 1, '市->区'), dept(7, 3, '市->区->街道')],
  })
})
afterEach(() => page.unmount())

const rows = () => page.findAll('[role=option]').map((row) => row.text())
const button = (text: string) => page.findAll('button').find((one) => one.text() === text)!
/**
 * Rows go first and match by a part of their text; a button needs its exact text.
 */
const tap = async (text: string) => {
  await (page.findAll('[role=option]').find((row) => row.text().includes(text)) ?? button(text)).trigger('click')
  await flushPromises()
}
const savedIds = async () => {
  await tap('保存')
  return (saved.mock.lastCall?.[0] as RoleUser[] | undefined)?.map(({ userId }: RoleUser) => userId)
}

// The empty letter is shown as #, which sorts before C, and department 9 is not in the map, so no
// department name follows. In single choice the second tap replaces the first, hence only 6 is
// saved.
test('those whom the page below offers are there at once, whatever their letter, and nobody else is asked for', async () => {
  await open({ selectMode: '单选' }, { UserData: [user(5, '陈建国', 7, 'C'), user(6, '3号坐席', 9, '')] })
  expect(rows()).toEqual(['#3号坐席', 'C陈建国街道'])
  await tap('陈建国')
  await tap('坐席')
  expect(await savedIds()).toEqual([6])
  expect(ask).not.toHaveBeenCalled()
})

test('those chosen before are never lost: nothing is saved until they have arrived', async () => {
  ask.mockRejectedValueOnce({})
  await open({ selectMode: '多选', userListYX: '5,9' })
  expect(button('保存').attributes()).toHaveProperty('disabled')

  ask.mockResolvedValue({ code: 0, data: [user(5, '陈建国', 71), user(6, '王立群'), user(8, '何静', 71)] })
  // The tap on the notice asks again. As no reply has come yet, the ids 5 and 9 are sent once
  // more; after the reply, `userIds` is empty.
  await page.get('.van-notice-bar').trigger('click')
  await flushPromises()
  expect(ask.mock.lastCall?.[0]).toMatchObject({ deptId: 3, keyWord: '', userIds: '5,9' })
  await tap('街道')
  expect(ask.mock.lastCall?.[0]).toMatchObject({ deptId: 7, userIds: '' })
  await tap('区')
  // The three calls are the failed one, its repetition and the one for 街道. Going back to 区 repeats
  // a question already answered and sends nothing.
  expect(ask).toHaveBeenCalledTimes(3)
  expect(rows()).toEqual(['街道', '王立群'])
  // 全选 adds 6, the only user listed here. 5 stays chosen though its department is another, and 9
  // is dropped because the reply did not contain it.
  await tap('全选')
  expect(await savedIds()).toEqual([5, 6])
})

test('more than 500 are not listed until a name narrows them', async () => {
  // The numbers run from 0 to 500, so this is one user above the limit, and '员500' fits the last
  // alone.
  ask.mockResolvedValue({ code: 0, data: Array.from({ length: 501 }, (_, index) => user(index, `职员${index}`)) })
  await open({})
  await page.findAll('.van-tab')[1]!.trigger('click')
  expect(page.text()).toContain('用户数据太大,请输入姓名过滤')
  await page.get('input').setValue('员500')
  expect(rows()).toEqual(['A职员500区'])
})
