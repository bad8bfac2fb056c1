/*
 * Checks how the choice fields turn keys into names and picks back into keys, over fixed lists and
 * over a dictionary whose request is mocked. Each test mounts a field, taps through the document
 * as a user would, and compares the text shown with the events sent. The common thread is that a
 * key may be number, text or boolean, and that a key without an entry must survive an edit.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { createPinia, setActivePinia } from 'pinia'
import { beforeEach, expect, test, vi } from 'vitest'
import { dictApi } from '@/api/admin/dict'
import VCheckbox from './vCheckbox.vue'
import VSelect from './vSelect.vue'
import VSelectDictionary from './vSelectDictionary.vue'

const letters = [
  { value: 'a', label: 'Alpha' },
  { value: 'b', label: 'Beta' },
  { value: 'c', label: 'Gamma' },
]

// A fresh store, so that no test starts with what another one left in it.
beforeEach(() => setActivePinia(createPinia()))

const shown = (field: { find: (selector: string) => { text: () => string } }) => field.find('.form-item-text').text()
/**
 * Searched in the whole document, because the list need not lie within the field's own element.
 */
const options = () => [...document.querySelectorAll<HTMLElement>('[role=option]')]

test('a pick reports the key, then the entry; a key is found whether number or text', async () => {
  // All four handlers write into one list, so the expectation covers their order as well as their
  // values.
  const events: unknown[] = []
  const note = (name: string) => (value: unknown) => void events.push([name, value])
  const field = mount(VSelect, {
    attachTo: document.body,
    props: {
      optionsList: [
        { id: '0', name: '否' },
        { id: '2', name: '是' },
      ],
      id: 'id',
      names: 'name',
      value: 2,
      'onUpdate:value': note('value'),
      onChange: note('change'),
      onGetInfo: note('getInfo'),
      onGetName: note('getName'),
    },
  })
  expect(shown(field)).toBe('是')
  // 0 is a key like any other and must not be taken for an empty value.
  await field.setProps({ value: 0 })
  expect(shown(field)).toBe('否')
  await field.find('button').trigger('click')
  options()[1]!.click()
  expect(events).toEqual([
    ['value', '2'],
    ['change', '2'],
    ['getInfo', { id: '2', name: '是' }],
    ['getName', '是'],
  ])
})

test('a dictionary of several choices shows names, keeps keys, and loses nothing without its entries', async () => {
  const ask = vi.spyOn(dictApi, 'getDictType').mockRejectedValue(new Error('offline'))
  const field = mount(VSelectDictionary, {
    attachTo: document.body,
    props: { dictionary: 'letters', multiple: true, value: 'c,retired,a', required: true },
  })
  await flushPromises()
  expect(shown(field)).toBe('加载失败，点击重试')
  // Without a key there is no name to look up, so the failed request does not show here.
  const emptied = mount(VSelectDictionary, { props: { dictionary: 'letters', value: '' } })
  await flushPromises()
  expect(shown(emptied)).toBe('请选择')
  await field.find('button').trigger('click')
  await flushPromises()
  expect(document.body.textContent).toContain('没有加载到内容')
  document.querySelector<HTMLElement>('.form-popup-confirm')!.click()
  // Confirming a list that did not load must not wipe the keys, so no update is sent at all.
  expect(field.emitted('update:value')).toBeUndefined()

  ask.mockResolvedValue({ code: 0, data: letters })
  await field.find('button').trigger('click')
  await flushPromises()
  // Short names come first.
  expect(options().map((option) => [option.textContent, option.getAttribute('aria-selected')])).toEqual([
    ['Beta', 'false'],
    ['Alpha', 'true'],
    ['Gamma', 'true'],
  ])
  // The names follow the order of the list, not of the value, and "retired" has no entry to name
  // it.
  expect(shown(field)).toBe('Alpha,Gamma')
  options()[0]!.click()
  document.querySelector<HTMLElement>('.form-popup-confirm')!.click()
  // The keys already held keep their order, the unknown one included, and the new one goes to the
  // end.
  expect(field.emitted('update:value')).toEqual([['c,retired,a,b']])
})

// Each row taps the first box, key 0. Text stays text and a list stays a list. Known keys come in
// the order of the options, so "2" becomes "0,2", while "gone", which has no box, stays in front.
test.each([
  [null, '0'],
  ['2', '0,2'],
  [[2], [0, 2]],
  ['0', ''],
  ['gone,2', 'gone,0,2'],
])('check boxes over %j keep its form', async (value, kept) => {
  const optionsList = [0, 1, 2].map((id) => ({ id, name: `第${id}项` }))
  const field = mount(VCheckbox, { props: { optionsList, value } })
  await field.find('[role=checkbox]').trigger('click')
  expect(field.emitted('update:value')).toEqual([[kept]])
})

// False and 0 are the same key and find the second entry; only undefined, null and empty text
// count as no choice.
test.each([
  [undefined, '请选择'],
  [null, '请选择'],
  ['', '请选择'],
  [false, '不满足'],
  [0, '不满足'],
  [true, '满足'],
])('the value %j of a yes-or-no choice shows as %s', (value, text) => {
  const optionsList = [
    { value: true, label: '满足' },
    { value: false, label: '不满足' },
  ]
  // For undefined the prop is left out altogether, because Vue casts an absent boolean prop to
  // false, which would show as a choice.
  expect(shown(mount(VSelect, { props: { optionsList, ...(value !== undefined && { value }) } }))).toBe(text)
})
