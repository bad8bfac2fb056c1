/*
 * Mounts forms from descriptions of rows and a record, types, taps and leaves fields as a user
 * would, and compares the errors, the toast and the record with what is expected. The mounted page
 * and its form are shared variables that the helpers for finding errors, inputs and buttons read,
 * so a page has to be mounted before they are called. The tests go from checks to what controls
 * store, then to what one answer does to other values, to corrected numbers and to dates. After
 * each test the page is unmounted and the toast cleared.
 */
import { flushPromises, mount, type VueWrapper } from '@vue/test-utils'
import { afterEach, beforeEach, describe, expect, test, vi } from 'vitest'
import { type Component, defineComponent, h, nextTick, reactive, ref } from 'vue'
import { shown } from '@/platform/feedback'
import { create, pageKey } from '@/platform/parts/openPage'
import { keptOf, reach, unclaimed } from '@/platform/parts/typed'
import FormRows from './formRows.vue'
import { spelled } from './rowKinds'
import type { FormLine, FormRow } from './rows'
import VForm from './vForm.vue'
import VFormItem from './vFormItem.vue'

type Values = Record<string, unknown>
/**
 * Tests that mount a form of their own assign it here too, or the cleanup after the test would
 * miss it.
 */
let page: VueWrapper
let form: InstanceType<typeof VForm>

/** A form of these rows over this record, with the code of its controls loaded. */
async function open(record: Values, rows: readonly FormLine[], viewMode = false, on = create('')) {
  page = mount(
    defineComponent({
      setup: () => () => h(VForm, { model: record }, () => h(FormRows as Component, { rows, viewMode })),
    }),
    { attachTo: document.body, global: { provide: { [pageKey as symbol]: on } } },
  )
  form = page.getComponent(VForm).vm
  // The first wait is for imports under way, the second for the promises and renders that follow
  // them. A query made sooner could find rows that are not drawn yet.
  await vi.dynamicImportSettled()
  await flushPromises()
}
// The toast lives in a module and outlasts the page: one left behind would spoil the next test
// that expects none.
afterEach(() => {
  page?.unmount()
  shown.toast = undefined
})

const errors = () => page.findAll('.form-item-error').map((error) => error.text())
const input = (label: string) => {
  // A required row has its star within the label, so it is taken off before comparing. A label
  // that no row has, or a row without an input, makes the helper throw.
  const item = page.findAll('.form-item').find((item) => item.find('label').text().replace('*', '') === label)!
  return item.get<HTMLInputElement>('input, textarea')
}
const tap = async (text: string) => {
  await page
    .findAll('button')
    .find((button) => button.text() === text)!
    .trigger('click')
  await flushPromises()
}

describe('checks', () => {
  const name: FormRow = { label: '姓名', prop: 'name', required: true }
  const town: FormRow = { label: '乡镇', prop: 'town', required: true }

  test('two empty required fields both say so, and each falls silent as it is filled', async () => {
    await open(reactive<Values>({}), [name, town])
    expect(await form.validate()).toBe(false)
    // The verdict is there before the error texts are drawn; they need one more tick.
    await nextTick()
    expect(errors()).toEqual(['请填写姓名', '请填写乡镇'])
    await input('姓名').setValue('张三')
    expect(errors()).toEqual(['请填写乡镇'])
    // Emptied again, the first field complains without another call of validate().
    await input('姓名').setValue('')
    expect(errors()).toEqual(['请填写姓名', '请填写乡镇'])
    form.resetFields()
    await nextTick()
    expect(errors()).toEqual([])
  })

  test('a required row that is hidden, read-only or unchecked does not block', async () => {
    const record = reactive<Values>({ married: '1' })
    // The town is empty too but unchecked, so the first verdict of false can come from the name
    // alone. Once the name is hidden, nothing is left to fail.
    const rows = [
      { ...name, when: ({ married }: Values) => married === '1' },
      { ...town, unchecked: true },
    ]
    await open(record, rows)
    expect(await form.validate()).toBe(false)
    record.married = '0'
    await nextTick()
    expect(await form.validate()).toBe(true)
    // Opening a second form replaces the shared page, and the cleanup unmounts just the last one,
    // so the first has to go here.
    page.unmount()
    await open(reactive({}), [name], true)
    expect(await form.validate()).toBe(true)
  })

  test("the page's rules come before the required one; a loaded value takes its error away", async () => {
    // The missing value breaks both rules. useField puts the required rule last, so 号码有误 shows and
    // not 请填写电话.
    const record = reactive<Values>({})
    await open(record, [
      { label: '电话', prop: 'tel', required: true, rules: { type: 'fixedPhone', errorMessage: '号码有误' } },
    ])
    await form.validate()
    await nextTick()
    expect(errors()).toEqual(['号码有误'])
    // Set by code and not typed: the change in the model is enough to check the field again.
    record.tel = '13800138000'
    await nextTick()
    expect(errors()).toEqual([])
  })

  describe('while typing', () => {
    // Just the timeouts are faked. Promises stay real, so awaiting a tick still works.
    beforeEach(() => void vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] }))
    afterEach(() => void vi.useRealTimers())

    test('a number that is not whole yet is called wrong after a pause or on leaving', async () => {
      const record = reactive<Values>({})
      const rule = { type: 'fixedPhone', errorMessage: '号码有误' }
      // A bare item around a plain input, so that no control's own handling of the text
      // interferes. The handler is declared below but read only when the form renders, by which
      // time it exists.
      const view = () => h(VFormItem, { prop: 'tel', rules: rule }, () => h('input', { onInput: type }))
      const type = (event: Event) => (record.tel = (event.target as HTMLInputElement).value)
      page = mount(defineComponent({ setup: () => () => h(VForm, { model: record }, view) }))
      await page.get('input').setValue('138')
      expect(errors()).toEqual([])
      vi.advanceTimersByTime(1000)
      await nextTick()
      expect(errors()).toEqual(['号码有误'])
      // A whole number clears the error at once; only bad news waits for a pause.
      await page.get('input').setValue('13800138000')
      expect(errors()).toEqual([])
      // Ten digits, one short of the number before. Leaving the field brings the error within 200
      // ms, where a pause in typing was given 1000.
      await page.get('input').setValue('1380013800')
      await page.get('input').trigger('focusout')
      // Not under the finger that taps elsewhere.
      expect(errors()).toEqual([])
      vi.advanceTimersByTime(200)
      await nextTick()
      expect(errors()).toEqual(['号码有误'])
    })
  })

  test('bare items take the rules of the form; a verdict comes also without a model', async () => {
    const rules = { name: { type: 'require', errorMessage: '缺少姓名' } }
    const model = ref<object | undefined>({})
    page = mount(
      defineComponent({
        setup: () => () => h(VForm, { model: model.value, rules }, () => h(VFormItem, { prop: 'name' })),
      }),
    )
    form = page.getComponent(VForm).vm
    const verdict = vi.fn()
    form.validate(verdict)
    await nextTick()
    // One call with the single argument false, and one error, whose text comes from the form's
    // rules because the item has none of its own.
    expect([verdict.mock.calls, errors()]).toEqual([[[false]], ['缺少姓名']])
    const warn = vi.spyOn(console, 'warn').mockReturnValue()
    // With no model there is nothing to check against: the answer is true and the console gets one
    // warning.
    model.value = undefined
    await nextTick()
    expect(await form.validate()).toBe(true)
    expect(warn).toHaveBeenCalledOnce()
  })
})

/**
 * The order matters: the read-only test compares the shown texts by position.
 */
const all: FormRow[] = [
  { label: '文字', prop: 'text' },
  { label: '金额', prop: 'price', inputType: 'digit' },
  { label: '说明', prop: 'remark', control: 'vTextArea' },
  { label: '人数', prop: 'people', control: 'vNumberBox', returnVal: '人' },
  { label: '生日', prop: 'birthday', control: 'vDate' },
  { label: '时刻', prop: 'moment', control: 'vDateTime' },
  { label: '时间', prop: 'time', control: 'vTime' },
  { label: '期限', prop: 'until', control: 'vDateTimeStr' },
]

test.each<Values>([
  {},
  { text: null, price: null, remark: null, people: null, birthday: null, moment: null, time: null, until: null },
  { text: 7, price: 12, remark: 'a\r\nb', people: '3', birthday: -441849600000, moment: '1709596800000', time: '8:05' },
])('opening a form and walking through it changes nothing: %j', async (stored) => {
  // The form gets a copy, since a reactive object writes through to its source and the comparison
  // below would then hold whatever happened.
  const record = reactive({ ...stored })
  await open(record, all)
  // Leaving a field is when typed numbers are put into shape. An untouched one must be spared: the
  // price 12 may not turn into '12.00'.
  for (const field of page.findAll('input, textarea')) {
    await field.trigger('focus')
    await field.trigger('blur')
  }
  await form.validate()
  expect(record).toEqual(stored)
})

test('the same rows show the record read-only', async () => {
  // The birthday is midnight UTC and shows as that day. The moment is the same instant but has a
  // clock time, so it reads 08:00:00 in Shanghai.
  const record = { text: 'null', price: 0, people: 3, birthday: Date.UTC(2024, 2, 5), moment: '1709596800000' }
  await open(record, all, true)
  const texts = page.findAll('.form-item-text').map((text) => text.text())
  expect(texts).toEqual(['', '0', '', '3人', '2024-03-05', '2024/03/05 08:00:00', '', ''])
  expect(page.findAll('input, button')).toEqual([])
})

// [the row's inputs, what is typed, what is kept once the field is left]
test.each<[Partial<FormRow>, string, unknown]>([
  [{ inputType: 'digit' }, '1234567', '999999.00'],
  [{ inputType: 'digit' }, '-5', '0.00'],
  [{ inputType: 'digit' }, '3.14159', '3.14'],
  [{ inputType: 'digit', precision: 0 }, '7.9', 7],
  [{ inputType: 'digit' }, '', ''],
  [{ inputType: 'digit' }, '1,2６0', '1260.00'],
  [{ control: 'vNumber' }, '1,2６0', 1260],
  [{ inputType: 'nameModel' }, '张三', '张三'],
  [{ inputType: 'nameModel' }, '张三a', '张三'],
  [{ inputType: 'nameModel' }, '买买提·艾力', '买买提·艾力'],
  [{ rules: { type: 'chinese', errorMessage: '' } }, '买买提・艾力 ', '买买提·艾力'],
  [spelled('value'), '1530** 80１x', '1530801X'],
  [{ inputType: 'tel' }, '１３８ 0013 8000', '13800138000'],
  [{ control: 'vNumberBox' }, '2.346', 2.35],
  [{ control: 'vNumberBox', returnVal: '人' }, '2.5', 2],
  [{ control: 'vNumberBox' }, '1,2６0', 1260],
  [{ control: 'vNumberBox', max: 5 }, '9', 5],
  [{ control: 'vNumberBox' }, '', null],
])('%j: typed %j, kept %j', async (inputs, typed, kept) => {
  // The comparison is strict about types: a digit row keeps the text '1260.00' where the number
  // controls keep 1260. Surplus decimals are cut in a digit row without decimals, 7.9 to 7, while
  // the number box rounds 2.346 to 2.35.
  const record = reactive<Values>({})
  await open(record, [{ label: '值', prop: 'value', ...inputs }])
  await input('值').setValue(typed)
  await input('值').trigger('blur')
  await nextTick()
  expect(record.value).toBe(kept)
})

test.each([
  ['欧阳 娜 ', undefined],
  ['张a', '姓名只能填写汉字'],
])('whoever types the name %j is told %j', async (typed, told) => {
  // Spaces go without a word, as in 欧阳 娜; a Latin letter is worth a toast.
  await open(reactive<Values>({}), [{ label: '姓名', prop: 'name', inputType: 'nameModel' }])
  await input('姓名').setValue(typed)
  await flushPromises()
  expect(shown.toast?.text).toBe(told)
})

test.each(['vInput', 'vTextArea'] as const)('%s: a text that came too long can be corrected', async (control) => {
  const record = reactive<Values>({ value: '12345' })
  await open(record, [{ label: '值', prop: 'value', control, maxlength: 3 }])
  // The stored text has 5 characters, more than the limit of 3, so the limit becomes 5. It stays
  // there after the text is shortened or emptied, because useLimit never goes below its earlier
  // result.
  await input('值').setValue('1234')
  expect(input('值').attributes('maxlength')).toBe('5')
  record.value = ''
  await input('值').setValue('123456')
  expect(input('值').attributes('maxlength')).toBe('5')
})

test('a pasted text that does not fit is not cut without a word', async () => {
  await open(reactive<Values>({ value: '12' }), [{ label: '值', prop: 'value', maxlength: 5 }])
  // A dispatched event inserts nothing by itself, so both pastes are measured against the stored
  // '12': 2 and 3 characters fit into 5, 2 and 4 do not.
  const paste = (data: string) =>
    input('值').element.dispatchEvent(new InputEvent('beforeinput', { data, bubbles: true, cancelable: true }))
  paste('345')
  expect(shown.toast).toBeUndefined()
  paste('3456')
  expect(shown.toast?.text).toBe('最多5个字，超出部分没有粘贴')
})

test("what a change makes of the other values is the row's own", async () => {
  const record = reactive<Values>({ married: '1', spouse: '李四' })
  await open(record, [{ label: '婚姻', prop: 'married', changed: (person) => (person.spouse = '') }])
  await input('婚姻').setValue('0')
  expect(record).toEqual({ married: '0', spouse: '' })
})

test('what an answer takes away is not stored and comes back with it; what a right hides stays', async () => {
  const mayRead = ref(true)
  const record = reactive<Values>({ pupils: '1', boards: '1', beds: 3, photo: '', note: '旧' })
  let arrive = (_: string) => undefined as unknown
  // Stands in for an upload: it keeps the update listener, so the test can deliver a file after
  // the row has gone.
  const photo = defineComponent({
    inheritAttrs: false,
    setup(_, { attrs }) {
      arrive = attrs['onUpdate:value'] as typeof arrive
      return () => h('i')
    },
  })
  const yes = (prop: string) => (record: Values) => record[prop] === '1'
  await open(record, [
    { label: '有学生', prop: 'pupils' },
    { label: '寄宿', prop: 'boards', when: yes('pupils') },
    { label: '床位', prop: 'beds', start: null, when: yes('boards') },
    { label: '照片', prop: 'photo', control: photo, when: yes('pupils') },
    { label: '备注', prop: 'note', when: () => mayRead.value },
  ])
  // Hidden by a right and not by an answer, the note has to keep its text through all that
  // follows.
  mayRead.value = false
  // This hides the boarding row, whose emptied value hides the beds in turn. Each gets its start
  // value, '' for boards and null for beds, and what it held is put aside.
  await input('有学生').setValue('0')
  // The photo's row is hidden by now, so the late file is put aside as well and the record keeps
  // ''.
  arrive('late.jpg')
  expect(record).toEqual({ pupils: '0', boards: '', beds: null, photo: '', note: '旧' })
  // The same chain runs backwards: boards returns to '1', which shows the beds again and brings
  // back their 3.
  await input('有学生').setValue('1')
  expect(record).toEqual({ pupils: '1', boards: '1', beds: 3, photo: 'late.jpg', note: '旧' })
})

test('the number box steps from nothing, between its bounds', async () => {
  const record = reactive<Values>({})
  await open(record, [{ label: '值', prop: 'value', control: 'vNumberBox', step: 0.1, max: 0.3, required: true }])
  expect(await form.validate()).toBe(false)
  // Four steps of 0.1 would lead past the upper bound; the value has to stop at exactly 0.3.
  for (let press = 0; press < 4; press++) await page.get('[aria-label=增加]').trigger('click')
  expect(record.value).toBe(0.3)
  expect(await form.validate()).toBe(true)
})

test.each<[Partial<FormRow>, string, string, unknown]>([
  [{ control: 'vNumberBox', returnVal: '℃', max: 42 }, '365', '最大为42℃，已修改，请核对', 42],
  [{ control: 'vNumberBox' }, '37..5', '请输入数字', 36.5],
  [{ control: 'vNumberBox' }, '37,5', '请输入数字', 36.5],
  [{ inputType: 'digit', minNum: 400 }, '365', '最小为400，已修改，请核对', '400.00'],
])('%j: another number than "%s" is seen before it is sent', async (inputs, typed, told, kept) => {
  vi.useFakeTimers()
  const record = reactive<Values>({ value: 36.5 })
  await open(record, [{ label: '值', prop: 'value', ...inputs }])
  await input('值').setValue(typed)
  await input('值').trigger('blur')
  // The correction is already made, but the field fails for as long as its notice stands, so a tap
  // on the submit button cannot send a number nobody has seen. Input that is no number, such as
  // 37..5, gives way to the last good value, 36.5.
  expect([await form.validate(), shown.toast?.text]).toEqual([false, told])
  // useBounds drops its objection after 2000 ms, and the corrected value then passes.
  await vi.advanceTimersByTimeAsync(2000)
  expect([await form.validate(), record.value]).toEqual([true, kept])
  vi.useRealTimers()
})

test('so is one that was being typed when the phone ended the app', async () => {
  const rows: FormRow[] = [{ label: '体温', prop: 'value', control: 'vNumberBox', max: 42 }]
  const before = create('')
  await open(reactive<Values>({}), rows, false, before)
  reach(before.typed, 'value')
  // No blur follows, so the bound of 42 has not been applied when the page ends.
  await input('体温').setValue('365')
  const after = create('')
  // What was being typed is handed to the state of a new page, as after a restart. Mounting the
  // field there makes up for the missed leaving: 365 becomes 42, with the toast and the short
  // refusal.
  after.typed.push(...keptOf(before.typed, before.secrets).map(unclaimed))
  page.unmount()
  const record = reactive<Values>({})
  await open(record, rows, false, after)
  expect([record.value, shown.toast?.text, await form.validate()]).toEqual([42, '最大为42，已修改，请核对', false])
})

describe('dates', () => {
  // Just the date is frozen, at 14:30:15 in Shanghai; timers run on for the pickers.
  beforeEach(() => void vi.useFakeTimers({ toFake: ['Date'], now: new Date('2024-03-05T14:30:15+08:00') }))
  afterEach(() => {
    // One test below moves the time zone, which would otherwise carry over to the tests after it.
    process.env.TZ = 'Asia/Shanghai'
    vi.useRealTimers()
  })

  // [the row's inputs, the stored value, what a confirmed pick makes of it]
  test.each<[Partial<FormRow>, unknown, unknown]>([
    [{ control: 'vDate' }, undefined, '2024-03-05'],
    [{ control: 'vDate' }, '1931-12-31 00:00:00', '1931-12-31'],
    [{ control: 'vDate', valueFormat: 'timestamp' }, undefined, Date.UTC(2024, 2, 5)],
    [{ control: 'vDate', valueFormat: 'YYYY-MM-DD HH:mm:ss' }, undefined, '2024-03-05 08:00:00'],
    [{ control: 'vTime' }, undefined, '14:30'],
    [{ control: 'vTime' }, '08:05', '08:05'],
    [{ control: 'vDateTime' }, undefined, Date.parse('2024-03-05T14:30:15+08:00')],
    [{ control: 'vDateTime', dateType: 'date' }, undefined, Date.parse('2024-03-05T00:00:00+08:00')],
    [{ control: 'vDateTimeStr', dateformat: 'YYYY-MM-DD HH:mm:ss' }, undefined, '2024-03-05 14:30:15'],
    [{ control: 'vDateTimeStr', dateformat: 'YYYY-MM-DD HH:mm' }, '2024-01-09 08:05', '2024-01-09 08:05'],
    [{ control: 'vDateTime' }, '1704758700000', 1704758700000],
  ])('%j from %j gives %j', async (inputs, stored, picked) => {
    // Confirming an untouched picker gives back the stored value, or the present if there is none.
    // A day is stored as midnight UTC, which a format with a clock time spells as 08:00:00; a
    // vDateTime that takes only dates stores midnight in Shanghai.
    const record = reactive<Values>({ value: stored })
    await open(record, [{ label: '值', prop: 'value', required: true, ...inputs }])
    await page.get('.form-item-row').trigger('click')
    await flushPromises()
    await tap('确定')
    expect(record.value).toBe(picked)
  })

  test.each(['America/New_York', 'Pacific/Auckland'])('a day stays the same in %s', async (zone) => {
    process.env.TZ = zone
    // Midnight UTC is still 31 December 1949 in New York, so reading it by the phone's own zone
    // would show the wrong day there.
    const record = reactive<Values>({ value: Date.UTC(1950, 0, 1) })
    await open(record, [{ label: '值', prop: 'value', control: 'vDate', valueFormat: 'timestamp' }])
    expect(page.get('.form-item-text').text()).toBe('1950-01-01')
    await page.get('.form-item-row').trigger('click')
    await flushPromises()
    await tap('确定')
    expect(record.value).toBe(Date.UTC(1950, 0, 1))
  })
})
