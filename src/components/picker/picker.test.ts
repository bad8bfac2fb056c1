/*
 * Drives the mounted pickers as a user would, by opening, searching, tapping and confirming, and
 * checks both the rows that show and the events that leave; villageTree alone is called directly.
 * Calls to the server are replaced by spies, and two tests hold the replies back to decide when
 * they arrive. The steps within a test build on each other, since a tap moves the picker that the
 * next expectation looks at. Pending promises are flushed in between, so that a reply has reached
 * the page before it is checked.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { createPinia, setActivePinia } from 'pinia'
import { beforeEach, expect, test, vi } from 'vitest'
import { deptApi, type DeptRecord } from '@/api/admin/dept'
import { type DmItem, dictApi } from '@/api/admin/dict'
import { hasConfig } from '@/core/hasConfig'
import { villageTree } from './parts/villages'
import QzvPicker from './qzvPicker.vue'
import QzvPickers from './qzvPickers.vue'
import UPickerNew from './uPickerNew.vue'
import VBuMen from './vBuMen.vue'

// A store of its own for each test, so that departments loaded in one don't carry over into the
// next.
beforeEach(() => setActivePinia(createPinia()))

/**
 * Searches the whole document, not one wrapper: rows of another picker that is still mounted would
 * be counted too.
 */
const rows = () => [...document.querySelectorAll<HTMLElement>('[role=option]')]
const texts = () => rows().map((row) => row.textContent)
/**
 * Takes the first row that contains the text, in document order. Without such a row the click
 * throws and the test fails there.
 */
async function tap(text: string) {
  rows()
    .find((row) => row.textContent?.includes(text))!
    .click()
  await flushPromises()
}

/**
 * The ids are numbers while a stored path is text such as "3,7", so finding it must not depend on
 * the type.
 */
const tree = [
  { id: 3, label: 'North', children: [{ id: 7, label: 'Hill', children: [{ id: 9, label: 'Top' }] }] },
  { id: 4, label: 'South', children: [] },
]

test('a tree shows where the stored path stands without an event, and reports what is tapped', async () => {
  const picker = mount(QzvPicker, { attachTo: document.body, props: { provinceData: tree, pickerIds: '3,7' } })
  picker.vm.open()
  await flushPromises()
  // The path ends at Hill, which has children, so the level below it shows.
  expect(texts()).toEqual(['Top'])
  expect(picker.emitted()).toEqual({})

  await tap('Top')
  // One event carries the whole path from the root down, the other just the last item.
  expect(picker.emitted('returnData')).toEqual([[[tree[0], tree[0]!.children[0], tree[0]!.children[0]!.children[0]]]])
  expect(picker.emitted('conceal')).toEqual([[{ id: 9, label: 'Top' }]])
  expect(picker.emitted('closePicker')).toBeUndefined()

  // A path that the tree does not have marks none of its ancestors.
  await picker.setProps({ pickerIds: '3,99' })
  // North (3) exists, but 99 doesn't: the path counts as a whole or not at all, so the top level
  // shows.
  expect(texts()).toEqual(['North', 'South'])
  expect(picker.findAll('[aria-selected=true]')).toEqual([])
  expect(picker.emitted('returnData')).toHaveLength(1)

  // Left by a tap beside it, it opens where it stood.
  picker.vm.open()
  await flushPromises()
  await tap('North')
  expect(texts()).toEqual(['Hill'])
  picker.findComponent({ name: 'cascadePopup' }).vm.$emit('update:show', false)
  picker.vm.open()
  await flushPromises()
  // North led down to Hill but was never confirmed, so reopening starts from the unmatched path
  // again.
  expect(texts()).toEqual(['North', 'South'])
  expect(picker.emitted('returnData')).toHaveLength(1)
})

test('where only leaves count, what lies above them leads on and is never reported', async () => {
  const props = { provinceData: tree, searchNames: true, leavesOnly: true }
  const picker = mount(QzvPicker, { attachTo: document.body, props })
  picker.vm.open()
  await flushPromises()
  await picker.find('input').setValue('Hill')
  await tap('Hill')
  expect(texts()).toEqual(['Top'])
  const confirm = picker.findAll('button').find((button) => button.text() === '确认')!
  // Hill is the last item tapped but has a child, so confirming neither reports it nor closes the
  // popup.
  await confirm.trigger('click')
  expect(picker.emitted()).toEqual({})
  expect(picker.findComponent({ name: 'cascadePopup' }).props('show')).toBe(true)
  await tap('Top')
  expect(picker.emitted('conceal')).toEqual([[{ id: 9, label: 'Top' }]])
})

test('a search by description finds leaves that have a code, and names their path', async () => {
  // The path is taken from before the comma, without its first name: "all-street-road" gives
  // street/road.
  const leaf = { id: 1, typeName: 'road', fullCode: 'all-street-road,x-y' }
  // Of these, 2 has no fullCode and 6 has a children list, though an empty one, so neither counts
  // as a described leaf. 8 is found by its remark.
  const provinceData = [
    { id: 5, children: [leaf, { id: 2, typeName: 'roadside' }] },
    { id: 6, typeName: 'road', fullCode: 'a-b', children: [] },
    { id: 8, remark: 'off-road', typeName: 'field', fullCode: 'plain' },
  ]
  const picker = mount(QzvPicker, { attachTo: document.body, props: { provinceData, showSearch: true } })
  picker.vm.open()
  await flushPromises()
  await picker.find('input').setValue('road')
  expect(texts()).toEqual(['roadstreet/road', 'fieldoff-road'])
  await tap('street/road')
  // The event has an empty object in place of the item above; the real one is back when the picker
  // opens again.
  expect(picker.emitted('returnData')).toEqual([[[{}, leaf]]])
  // It is marked now.
  picker.vm.open()
  await flushPromises()
  expect(picker.findComponent({ name: 'cascadePopup' }).props('chosen')).toEqual([provinceData[0], leaf])
})

test('divisions: only the reply to the last tap counts, and a failed one can be tapped again', async () => {
  const replies: Record<string, (reply: { code: number; msg?: string; data: DmItem[] }) => void> = {}
  // Each call stays pending until the test answers it by its code. Asking for the same code again
  // replaces the resolver, so a retry needs an answer of its own.
  vi.spyOn(dictApi, 'getLvData').mockImplementation((code) => new Promise((resolve) => (replies[code] = resolve)))
  const picker = mount(QzvPickers, { attachTo: document.body })
  picker.vm.open()
  await flushPromises()
  const city = { dmCode: '110100000000', dmName: 'City' }
  const paths = () => (picker.emitted('returnData') ?? []).map(([path]) => (path as DmItem[]).map((one) => one.dmName))

  await tap('天津市')
  await tap('北京市')
  // Beijing (11…) was tapped last but is answered first; the late reply for Tianjin (12…) must not
  // replace its cities.
  replies['110000000000']!({ code: 0, data: [city] })
  replies['120000000000']!({ code: 0, data: [{ dmCode: '120100000000', dmName: 'Other' }] })
  await flushPromises()
  expect(texts()).toEqual(['City'])

  await tap('City')
  replies[city.dmCode]!({ code: 1, msg: 'busy', data: [] })
  await flushPromises()
  expect(texts()).toEqual(['City'])
  await tap('City')
  replies[city.dmCode]!({ code: 0, data: [{ dmCode: '110101000000', dmName: 'District' }] })
  await flushPromises()
  expect(texts()).toEqual(['District'])
  // Going down a level is not yet a choice, so nothing has been reported.
  expect(paths()).toEqual([])

  // Off line, what was tapped last can still be taken.
  await tap('District')
  replies['110101000000']!({ code: 1, data: [] })
  await flushPromises()
  const confirm = picker.findAll('button').find((button) => button.text() === '确认')!
  await confirm.trigger('click')
  expect(paths()).toEqual([['北京市', 'City', 'District']])
})

test('a stored department keeps its id and shows its name, also where the tree leaves it out', async () => {
  const dept = (deptId: number, parentId: number, name: string, deptShowTree = 1) =>
    ({ deptId, parentId, name, deptShowTree, fullName: name }) as DeptRecord
  // Office is not meant for pickers and takes Desk below it out of the tree. Lane has Yard below
  // it, so tapping it leads on instead of choosing.
  const all = [
    dept(1, 0, 'City'),
    dept(2, 1, 'Street'),
    dept(3, 2, 'Office', 0),
    dept(4, 3, 'Desk'),
    dept(5, 1, 'Lane'),
    dept(6, 5, 'Yard'),
  ]
  let arrive = () => {}
  const slow = new Promise<void>((resolve) => (arrive = resolve))
  vi.spyOn(deptApi, 'findAllByIsDel').mockReturnValue(slow.then(() => ({ code: 0, data: all })))
  // Compared loosely, because the id may come as text: the field below is given '4'.
  vi.spyOn(deptApi, 'getDeptById').mockImplementation(async (id) => ({
    code: 0,
    data: all.find((one) => one.deptId == id)!,
  }))
  // City's parentId is 0, so this root puts City at the top of the tree.
  hasConfig.value = { ...hasConfig.value, deptPid: 0 }
  // What was only looked at isn't chosen: opened before there is anything to choose from, it stands where it stood.
  const early = mount(VBuMen, { attachTo: document.body, props: { value: 2 } })
  await early.find('button').trigger('click')
  arrive()
  await flushPromises()
  await tap('Lane')
  await early.find('.form-popup-bar button').trigger('click')
  expect(early.emitted('update:value')).toBeUndefined()
  await early.find('button').trigger('click')
  expect(early.find('[aria-selected=true]').text()).toBe('Street')
  // Otherwise its rows would remain in the document, where tap could hit them instead of those of
  // the next field.
  early.unmount()

  const field = mount(VBuMen, { attachTo: document.body, props: { value: '4' } })
  await flushPromises()
  // Desk isn't in the tree that is offered, so its name has to come from elsewhere.
  expect(field.find('.form-item-text').text()).toBe('Desk')
  await field.setProps({ value: 2 })
  await flushPromises()
  expect(field.find('.form-item-text').text()).toBe('Street')
  // Showing a name reports nothing, and '4' isn't turned into a number behind the form's back.
  expect(field.emitted()).toEqual({})

  await field.find('button').trigger('click')
  await flushPromises()
  await field.find('input').setValue('Cit')
  await tap('City')
  expect(field.emitted('update:value')).toEqual([[1]])
  expect(field.emitted('change')).toMatchObject([[{ id: 1, label: 'City' }]])
})

test('group members become a tree, each with the departments below it, in whatever order they come', () => {
  // District lists itself and, in one flat list, everything below it; names belong to ids by
  // position. C3 is also below S2, so it moves there and only C5 and S2 stay directly under
  // District.
  const members = [
    { name: 'District', deptId: 1, descendantIds: '5,1,2,3', descendantNames: 'C5,District,S2,C3' },
    { name: 'S2', deptId: 2, descendantIds: '2,3', descendantNames: 'S2,C3' },
    { name: 'S8', deptId: 8, descendantIds: '8,9', descendantNames: 'S8,C9' },
  ]
  const outline = (items: ReturnType<typeof villageTree>): unknown[] =>
    items.map((item) => (item.children ? [item.label, outline(item.children)] : item.label))
  expect(outline(villageTree(members))).toEqual([
    ['District', ['C5', ['S2', ['C3']]]],
    ['S8', ['C9']],
  ])
  expect(villageTree(members)[0]!.children![1]!.children).toEqual([
    { id: 3, label: 'C3', fullLabel: 'District/S2/C3', pickerIds: '1,2,3' },
  ])
})

test('wheels offer what begins with the search text and report the choice among it', async () => {
  const picker = mount(UPickerNew, {
    attachTo: document.body,
    props: { show: true, columns: [['bc', 'ab', 'ac']], searchFlag: true },
  })
  await flushPromises()
  await picker.find('input').setValue('a')
  await flushPromises()
  expect(picker.findAll('.van-picker-column__item').map((item) => item.text())).toEqual(['ab', 'ac'])
  await picker.find('.van-picker__confirm').trigger('click')
  // The index counts within the narrowed list: 'ab' is 0 here, though it is 1 in the full column.
  expect(picker.emitted('confirm')).toEqual([[{ indexs: [0], value: ['ab'], values: [['ab', 'ac']] }]])
  // Confirming ends the search, and the wheel has all three items again.
  expect(picker.findAll('.van-picker-column__item')).toHaveLength(3)
})
