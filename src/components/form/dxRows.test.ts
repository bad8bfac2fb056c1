/*
 * Mounts two controls on their own, without a form around them, and compares what a value makes
 * them show or emit. A missing text and the word "null" both count as empty.
 */
import { mount } from '@vue/test-utils'
import { expect, test } from 'vitest'
import DxSelect from '@/components/choice/dxSelect.vue'
import DxInput from './dxInput.vue'

test.each([
  ['法律咨询', '法律咨询'],
  [null, ''],
  ['null', ''],
])('the text %j shows as %j', (value, shown) => {
  expect(mount(DxInput, { props: { value } }).find('input').element.value).toBe(shown)
})

test('a row that leads elsewhere takes taps and no typing', async () => {
  const row = mount(DxInput, { props: { label: '选择律师', disabled: true, arrow: true } })
  await row.find('input').trigger('click')
  expect(row.find('input').element.readOnly).toBe(true)
  expect(row.emitted('inputClick')).toHaveLength(1)
})

// The lookup tells types apart: the text '2' finds no option with the key 2. A 0 counts as nothing
// chosen while the row can be edited, and as the key of 否 once it is disabled.
test.each([
  [2, false, '是'],
  ['2', false, ''],
  [0, false, '请选择'],
  [0, true, '否'],
  [undefined, true, ''],
])('of the key %j (disabled: %j) shows %j', (value, disabled, shown) => {
  const optionsList = [
    { key: 0, text: '否' },
    { key: 2, text: '是' },
  ]
  const row = mount(DxSelect, { props: { value, disabled, optionsList, id: 'key', names: 'text' } })
  expect(row.find('.form-item-text').text()).toBe(shown)
})
