/*
 * Checks how the dictionary and department stores share, reshape and ask again for lists, and how
 * a department tree becomes a filter menu. Spies stand in for the API methods, so the queue of
 * answers in a test decides what each request gets. Every test begins with a new Pinia and so with
 * new stores.
 */
import { createPinia, setActivePinia } from 'pinia'
import { beforeEach, expect, it, vi } from 'vitest'
import { deptApi, type DeptRecord } from '@/api/admin/dept'
import { dictApi, type DictItem, type DmItem } from '@/api/admin/dict'
import { storage } from '@/platform/storage'
import { useDeptStore } from './dept'
import { useDictStore } from './dict'

beforeEach(() => {
  setActivePinia(createPinia())
  vi.restoreAllMocks()
})

it('asks for a list once, however many ask, but again after it was refused and lost, or after a restart', async () => {
  const ask = vi.spyOn(dictApi, 'getDictType').mockResolvedValueOnce({ code: 1, data: [] })
  // The first `getDict` uses up two answers, the refusal with code 1 and, in its own second try,
  // the lost request. Only then does it reject. The pair after it shares the third request, which
  // makes three calls.
  ask.mockRejectedValueOnce({ statusCode: 0 }).mockResolvedValue({ code: '0', data: [{ value: '1', label: '男' }] })
  const { getDict, $reset } = useDictStore()
  await expect(getDict('gender')).rejects.toBeDefined()
  const [one, other] = await Promise.all([getDict('gender'), getDict('gender')])
  // The very same array, not an equal one: whoever marks entries without copying changes them for
  // all.
  expect(one).toBe(other)
  expect(one).toHaveLength(1)
  expect(ask).toHaveBeenCalledTimes(3)
  $reset()
  await getDict('gender')
  expect(ask).toHaveBeenCalledTimes(4)
})

it('a code table becomes a tree from "0" down and stays as it is', async () => {
  const item = (dmCode: string, dmUplv: string): DmItem => ({ dmCode, dmName: `名${dmCode}`, dmUplv })
  // 91 names a parent that is not in the list, and 8 is its own parent. Neither can be reached
  // from "0", so the tree must leave both out without running in circles.
  const items = [item('1', '0'), item('11', '1'), item('2', '0'), item('91', '9'), item('8', '8')]
  vi.spyOn(dictApi, 'getCoreDmList').mockResolvedValue({ code: 0, data: items })
  const tree = await useDictStore().getDmToTree('dmx')
  expect(tree).toMatchObject([{ id: '1', label: '名1', children: [{ id: '11' }] }, { id: '2' }])
  expect(tree[1]).not.toHaveProperty('children')
  // The flat list has a key of its own and is asked for separately, but the spy hands out the same
  // `items`. Anything the tree building had changed in them would show here.
  expect(await useDictStore().getDm('dmx')).toEqual([
    item('1', '0'),
    item('11', '1'),
    item('2', '0'),
    item('91', '9'),
    item('8', '8'),
  ])
  // A name not used before, since `dmx` would be answered from what is already there.
  vi.mocked(dictApi.getCoreDmList).mockRejectedValue({ statusCode: 0 })
  await expect(useDictStore().getDm('other')).rejects.toBeDefined()
})

it.each([[null], [''], [undefined], [0]])(
  'a dictionary becomes a tree below its items whose parent is %j',
  async (pid) => {
    // The child comes before its parent on purpose. `x1` is a known id, so the only parent outside
    // the list is that of the top item; null and undefined count as an empty text there.
    const items = [
      { value: 'b', label: 'below', id: 'x2', pid: 'x1' },
      { value: 'a', label: 'top', id: 'x1', pid },
    ]
    vi.spyOn(dictApi, 'getDictType').mockResolvedValue({ code: 0, data: items as unknown as DictItem[] })
    expect(await useDictStore().getDictToTree('kind')).toMatchObject([{ label: 'top', children: [{ label: 'below' }] }])
  },
)

it('departments are a map with the end of their path, asked for again after a failure', async () => {
  const dept = { deptId: 7, name: '社区', fullName: '市->区->街道->社区' } as DeptRecord
  const all = vi.spyOn(deptApi, 'allDeptPathInfo').mockRejectedValueOnce({ statusCode: 0 })
  all.mockResolvedValue({ code: 0, data: [dept] })
  const below = vi.spyOn(deptApi, 'findAllByIsDel').mockResolvedValue({ code: 0, data: [] })
  const { getDept } = useDeptStore()
  await getDept()
  // Without a `userId` in the store the signed-out list is asked for, with no argument.
  expect(below).toHaveBeenLastCalledWith()
  storage.set('userId', '2')
  // Departments have no second try of their own, unlike dictionaries, so one lost request reaches
  // the caller.
  await expect(getDept()).rejects.toBeDefined()
  expect((await getDept())[7]?.fullsName).toBe('区->街道->社区')
  await getDept(7)
  expect(below).toHaveBeenLastCalledWith(7)
})

it('a filter menu of departments begins below the top one', async () => {
  const tree = [{ id: 1, name: '市', children: [{ id: 2, name: '区', children: [{ id: 3, name: '街道' }] }] }]
  vi.spyOn(deptApi, 'getQxDeptTree').mockResolvedValue({ code: '0', data: tree })
  // The single root 市 falls away and its children become the first level; `id` turns into `value`
  // and `children` into `submenu`.
  const { data } = await deptApi.getQxDeptFilter('x')
  expect(data).toEqual([{ value: 2, name: '区', submenu: [{ value: 3, name: '街道' }] }])
})
