/*
 * Mounts the list page over a stubbed `call` and checks what it requests and what its row buttons
 * do. `open` merges a test's settings over a default card, waits for the first load and returns a
 * tap helper that finds a button by text and row. Queries gather in `asked`, and the shared
 * `hooks` let a test play the return to the page.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { createPinia } from 'pinia'
import { beforeEach, expect, test, vi } from 'vitest'
import { shown } from '@/platform/feedback'
import { type OpenPage, pageKey } from '@/platform/pages'
import type { PageQuery } from '@/utils/request'
import type { RecordList } from './recordList'
import RecordListPage from './recordList.vue'

interface School {
  id: number
  name: string
}
/**
 * Ids are the array indexes, so the first school has the falsy id 0, on which the barred button
 * below relies.
 */
const schools = ['一小', '二小'].map((name, id) => ({ id, name }))
const asked: PageQuery[] = []
const call = async (query: PageQuery) => {
  asked.push(query)
  return { code: 0, data: { records: schools, total: 2, size: 10, current: 1, pages: 1 } }
}
const hooks = { back: new Set(), show: new Set<() => void>(), barButton: new Set() }
const page = { settings: { bar: 'own' }, title: '', hooks } as unknown as OpenPage

async function open(list: Partial<RecordList<School>>) {
  const opened = mount(RecordListPage<School>, {
    props: { list: { call, card: { title: 'name' }, ...list } },
    global: { plugins: [createPinia()], provide: { [pageKey as symbol]: page } },
  })
  await flushPromises()
  return async (text: string, row = 0) => {
    const found = opened.findAll('button').filter((button) => button.text() === text)
    await found[row]!.trigger('click')
    await flushPromises()
  }
}

beforeEach(() => {
  // Emptied in place, because `call` pushes into this same array.
  asked.length = 0
  shown.toast = undefined
  // The faked clock stands still, so a button that waited for a timeout before working again would
  // fail the second tap.
  vi.useFakeTimers({ toFake: ['setTimeout'] })
})

test('a filter whose choices did not arrive narrows the list all the same, and they are asked for again', async () => {
  const option = vi
    .fn()
    .mockRejectedValueOnce({ errMsg: '坏了' })
    .mockResolvedValue([{ name: '甲', value: 1 }])
  await open({ filters: [{ type: 'kind', name: '类型', searchType: 'select', option }], chosen: { kind: '1' } })
  expect(asked).toMatchObject([{ kind: '1' }])
  // Runs what the page registered for being shown, which loads the rows anew and retries the
  // rejected choices.
  for (const show of hooks.show) show()
  await flushPromises()
  expect(option).toHaveBeenCalledTimes(2)
  // The menu that comes at last marks what the rows were asked for already.
  expect(asked).toMatchObject([{ kind: '1' }, { kind: '1' }])
})

test('buttons of different rows work one after the other, at once; a barred one says why', async () => {
  const collect = vi.fn(async () => ({ code: 0, data: true }))
  const remove = vi.fn()
  const tap = await open({
    card: {
      title: 'name',
      buttons: [
        { text: '收藏', call: collect },
        { text: '删除', run: remove, barred: ({ id }) => (id ? undefined : '仅管理员可处理') },
      ],
    },
  })
  await tap('收藏')
  await tap('收藏', 1)
  expect(collect.mock.calls.map(([school]: unknown[]) => school)).toEqual(schools)
  // Row 0 has id 0, so `barred` returns its text and `run` is not reached.
  await tap('删除')
  expect([remove.mock.calls.length, shown.toast?.text]).toEqual([0, '仅管理员可处理'])
})
