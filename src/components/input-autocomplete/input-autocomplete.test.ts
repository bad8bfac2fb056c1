/*
 * Checks the search by pinyin on its own first, then the mounted field that uses it. The field is
 * typed into through its textarea, and its offers are read back as the texts of the list items.
 * Lists given as props and lists loaded with a delay are covered separately, the latter on fake
 * timers, which are put back after each test.
 */
import { mount } from '@vue/test-utils'
import { afterEach, expect, it, vi } from 'vitest'
import InputAutocomplete from './input-autocomplete.vue'
import { matches, toPinYin } from './pinyin'

afterEach(() => vi.useRealTimers())

it.each([
  ['张三', 'ZS', 'ZHANGSAN'],
  ['ab 公司', 'ab-GS', 'ab-GONGSI'],
  ['', '', ''],
])('reads %s as %s and %s', (text, ...read) => expect(toPinYin(text)).toEqual(read))

it('finds texts by their signs, initials and syllables', () => {
  const terms = ['zs', 'ZHANGS', 'angsa', '三', ' ', 'zx', '张 三']
  // "angsa" lies inside ZHANGSAN, so a term need not start at a syllable, and a blank term matches
  // everything. "张 三" fails because its space becomes a dash that the text lacks.
  expect(terms.filter((term) => matches('张三', term))).toEqual(['zs', 'ZHANGS', 'angsa', '三', ' '])
  // Both sides turn runs of spaces into one dash, so two typed spaces still meet ZHANG-SAN.
  expect(matches('张 三', 'zhang  san')).toBe(true)
  expect(matches('Café', 'cafe')).toBe(true)
})

const field = (props: object) => {
  const wrapper = mount(InputAutocomplete, { props })
  const input = wrapper.get('textarea')
  return { wrapper, type: input.setValue.bind(input), offered: () => wrapper.findAll('li').map((item) => item.text()) }
}

it('offers what matches and takes what is tapped', async () => {
  // As in a page, which keeps the text itself.
  const model = { value: '', 'onUpdate:value': () => {} }
  const { wrapper, type, offered } = field({ ...model, stringList: ['同意', { text: '不同意' }, '已核实'], min: 2 })
  await type('t')
  expect(offered()).toEqual([])
  // With `min` 2 the single "t" offers nothing; "ty" is TY in 同意 and part of BTY in 不同意, but not
  // in YHS.
  await type('ty')
  expect(offered()).toEqual(['同意', '不同意'])
  await wrapper.findAll('li')[1]!.trigger('click')
  expect([offered(), wrapper.emitted('update:value')!.at(-1)]).toEqual([[], ['不同意']])
  expect(wrapper.emitted('selectItem')).toEqual([[{ text: '不同意' }]])
})

it('asks once for the last text, and an older answer changes nothing', async () => {
  vi.useFakeTimers()
  const answers: Record<string, (list: string[]) => void> = {}
  const loadData = vi.fn((typed: string) => new Promise<string[]>((resolve) => (answers[typed] = resolve)))
  const { type, offered } = field({ loadData, debounce: 300 })
  // No time passes between these two, so the debounce drops the first and only "同意" is asked for.
  for (const text of ['同', '同意']) await type(text)
  await vi.advanceTimersByTimeAsync(300)
  await type('同意了')
  await vi.advanceTimersByTimeAsync(300)
  // The newer question is answered first; the late answer to "同意" must not replace its list.
  answers['同意了']!(['同意了'])
  answers['同意']!(['同意'])
  await vi.advanceTimersByTimeAsync(0)
  expect([loadData.mock.calls, offered()]).toEqual([[['同意'], ['同意了']], ['同意了']])
})
