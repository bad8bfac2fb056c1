/*
 * Opens the dropdown, taps buttons by their text and checks the one event that results, for single
 * and multiple choice.
 */
import { mount } from '@vue/test-utils'
import { expect, test } from 'vitest'
import VDropdown from './vDropdown.vue'

const optionsList = [
  { value: 1, label: '甲' },
  { value: 2, label: '乙', disabled: true },
  { value: 3, label: '丙' },
]
const taken = (value: number, label: string) => ({ value, label, disabled: false, select: true })

// 乙 is disabled, so tapping it changes nothing: the first row yields 3, the second only 甲 and 丙.
test.each([
  ['one', false, undefined, ['乙', '丙'], 3],
  ['several', true, undefined, ['甲', '乙', '丙', '确定'], [taken(1, '甲'), taken(3, '丙')]],
  ['one less than before', true, [taken(1, '甲'), taken(3, '丙')], ['甲', '确定'], [taken(3, '丙')]],
  ['nothing', true, [taken(1, '甲')], ['丙', '取消'], '点击取消'],
])('takes %s', async (_, multiple, value, taps, result) => {
  const field = mount(VDropdown, { attachTo: document.body, props: { multiple, optionsList, value, label: '种类' } })
  await field.find('button').trigger('click')
  for (const text of taps) {
    const buttons = [...document.querySelectorAll('.form-popup button')] as HTMLElement[]
    buttons.find((button) => button.textContent!.trim().startsWith(text))!.click()
    await field.vm.$nextTick()
  }
  // Joining both events proves that a confirmed choice sends no cancel, and the reverse.
  expect([...(field.emitted('update:value') ?? []), ...(field.emitted('dropdownCancel') ?? [])]).toEqual([[result]])
  // Buttons are searched in the whole document, so an open popup would disturb the next row.
  field.unmount()
})
