/*
 * Mounts the form inside a small parent that holds the record, and checks what it shows, what it
 * writes back and when it passes. `open` sets `record` and `page`, which the helpers rely on, so
 * it has to run before them. A test that opens several forms unmounts the earlier ones itself; the
 * hook takes away the last. The tables for `rulesOf` and `withOthers` call these functions
 * directly, without a page.
 */
import { flushPromises, mount, type VueWrapper } from '@vue/test-utils'
import { createPinia, setActivePinia } from 'pinia'
import { afterEach, beforeEach, describe, expect, test, vi } from 'vitest'
import { defineComponent, h, nextTick, ref } from 'vue'
import type { UserInfo } from '@/api/auth'
import type { MemberRecord } from '@/api/cityservice/memberinfo'
import { useUserStore } from '@/store/user'
import { request } from '@/utils/request'
import { readOption, type ServerFormColumn, type ServerFormOption, type ServerFormRecord, withOthers } from './option'
import { rulesOf } from './parts/rules'
import ServerForm from './serverForm.vue'

let page: VueWrapper
/** What the page holds. */
const record = ref<ServerFormRecord>({})
const form = () => page.getComponent(ServerForm).vm

// `useUserStore` needs an active Pinia, and a new one keeps the data of one test out of the next.
beforeEach(() => {
  setActivePinia(createPinia())
  const user = useUserStore()
  user.userInfo = { id: 5, nickname: '陈建国', phone: '13800000005', sysDept: { name: '杨柳社区' } } as UserInfo
  // This nickname comes before the one in `userInfo`, so `vUserName` gives 老陈. No phone is set, so
  // `vUserTel` falls back to the one above.
  user.member = { nickname: '老陈', idcard: '153002197203030040' } as MemberRecord
  user.loadMember = async () => user.member
})
afterEach(() => page?.unmount())

/**
 * The form writes into the very object given as `stored`; a test that compares with it later must
 * pass a copy.
 */
async function open(column: ServerFormColumn[], stored: ServerFormRecord = {}, option: ServerFormOption = {}) {
  record.value = stored
  // The render function reads `record.value`, so that a replaced record reaches the form as a new
  // `value`. `tap` searches the document, which is why the page is attached to it.
  page = mount(
    defineComponent(
      () => () =>
        h(ServerForm, {
          option: { column, ...option },
          value: record.value,
          'onUpdate:value': (value: ServerFormRecord) => (record.value = value),
        }),
    ),
    { attachTo: document.body },
  )
  // Controls are loaded when a form first needs them; before that there is nothing to find or tap.
  await vi.dynamicImportSettled()
  await flushPromises()
}

const texts = (selector: string) => page.findAll(selector).map((element) => element.text())
const shown = () => texts('.form-item-text')
const tap = async (text: string) => {
  // Searches the whole document and not only the page. The last match is taken when a text stands
  // there twice.
  const found = [...document.querySelectorAll<HTMLElement>('button, [role=option]')].filter(
    (element) => element.textContent!.trim() === text,
  )
  found.at(-1)!.click()
  await flushPromises()
}
const passes = () =>
  form()
    .validate()
    .catch((failure: Error) => failure.message)

describe("the user's own data", () => {
  const columns: ServerFormColumn[] = [
    { component: 'vUserName', prop: 'name', label: '姓名' },
    { component: 'vUserTel', prop: 'tel', label: '电话' },
    { component: 'vUserDept', prop: 'dept', label: '部门', disabled: true },
    { type: 'input', prop: 'idcard', label: '证件号', labelTip: '用户证件号', display: false },
  ]

  test('fills what is empty in a new record', async () => {
    await open(columns, { name: '林晓雯' })
    // The name was there already and stays. `dept` is disabled, so nothing is filled in; the
    // hidden `idcard` is filled all the same, because its source is found by `labelTip`.
    expect(record.value).toEqual({
      avueFrom: true,
      name: '林晓雯',
      tel: '13800000005',
      idcard: '153002197203030040',
    })
  })

  test("in somebody's record only names whoever handles a step that asks for it, also when that arrives late", async () => {
    // Its source is found by `component` and not by `labelTip`, so the hidden column stays empty
    // in spite of `own`.
    const hidden = { component: 'vUserName', prop: 'checker', label: '复核人', display: false, own: true }
    const handler = { component: 'vUserName', prop: 'handler', label: '经办人', own: true }
    const step = [...columns.map((column) => ({ ...column, readonly: true })), handler, hidden]
    // `avueFrom` marks a record that is no longer new: the empty `tel` has no `own` and stays
    // empty.
    const stored = { avueFrom: true, name: '林晓雯', tel: '' }
    const handled = { ...stored, handler: '老陈' }
    await open(step, { ...stored })
    expect(record.value).toEqual(handled)
    page.unmount()

    // Opens on an empty record first; the stored one arrives only afterwards and has to end up the
    // same.
    await open(step)
    record.value = { ...stored }
    await flushPromises()
    expect(record.value).toEqual(handled)
    page.unmount()

    await open(columns, {}, { detail: true })
    expect(record.value).toEqual({ avueFrom: true })
  })
})

/**
 * Two levels are read, so the entry 111 is dropped and 家政 can be chosen. 暂不就业 has nothing below it
 * and is a choice by itself.
 */
const trades = [
  { label: '服务业', value: 1, children: [{ label: '家政', value: 11, children: [{ value: 111 }] }] },
  { label: '暂不就业', value: 9 },
]
const column = (type: string, more?: ServerFormColumn): ServerFormColumn => ({ type, prop: type, label: type, ...more })

// [the column, what is stored, what a reader sees]
const kinds: [ServerFormColumn, unknown, string][] = [
  [column('input'), '三单元', '三单元'],
  [column('number'), 0, '0'],
  [column('radio', { dicData: trades }), '9', '暂不就业'],
  [
    column('checkbox', {
      dicData: [
        { label: '甲', value: 1 },
        { label: '乙', value: 2 },
      ],
    }),
    ['1', '2'],
    '甲\n乙',
  ],
  [column('select', { dicData: trades }), [1, 11], '家政'],
  [column('cascader', { dicData: trades }), 9, '暂不就业'],
  [column('date'), '2024-03-05 00:00:00', '2024-03-05'],
  [column('datetime'), '2024-03-05 14:30:15', '2024-03-05 14:30:15'],
  [
    column('switch', {
      dicData: [
        { label: '否', value: '0' },
        { label: '是', value: '1' },
      ],
    }),
    1,
    '是',
  ],
  [column('slider', { min: 1, max: 10 }), 4, '4'],
  [column('textarea'), 'a'.repeat(300), 'a'.repeat(300)],
]

test('a stored record shows to its reader, and opens for changing, without a change', async () => {
  const stored = Object.fromEntries([['avueFrom', true], ...kinds.map(([{ prop }, value]) => [prop, value])])
  const columns = kinds.map(([column]) => column)
  // The form gets a copy, so that `stored` can serve as the measure at the end.
  await open(columns, structuredClone(stored), { detail: true })
  expect(page.findAll('.form-item-text').map((element) => element.element.textContent)).toEqual(
    kinds.map(([, , text]) => text),
  )
  expect(page.findAll('input, button, textarea')).toEqual([])
  page.unmount()

  await open(columns, structuredClone(stored))
  // A control might write its value back in another form on blur, such as 4 as a text; the
  // comparison below would show it.
  for (const field of page.findAll('input, textarea')) {
    await field.trigger('focus')
    await field.trigger('blur')
  }
  expect(await passes()).toBe(true)
  expect(record.value).toEqual(stored)
})

describe('choices', () => {
  test('of two levels are a pair; an option with others below it is none', async () => {
    await open([column('cascader', { dicData: trades })])
    await page.get('.form-item-row').trigger('click')
    // An option with children only leads to the next level; nothing is stored yet.
    await tap('服务业')
    expect(record.value).toEqual({ avueFrom: true })
    await tap('家政')
    // The pair is kept whole, with both labels joined by a bar, while the row shows just the last
    // label.
    expect(record.value).toMatchObject({ cascader: [1, 11], $cascader: '服务业|家政' })
    expect(shown()).toEqual(['家政'])
    await page.get('.form-item-row').trigger('click')
    await tap('清空')
    expect(record.value).toMatchObject({ cascader: '', $cascader: '' })
  })

  test('of a tree with names of its own show on both levels', async () => {
    const children = [{ name: '杨柳社区', id: 71 }]
    vi.spyOn(request, 'get').mockResolvedValue({ code: 0, data: [{ name: '柳荫街道', id: 7, children }] })
    const dept = column('cascader', { dicUrl: 'admin/dept/tree', props: { label: 'name', value: 'id' } })
    await open([dept], { cascader: [7, 71] }, { detail: true })
    expect(shown()).toEqual(['杨柳社区'])
  })

  test('come from the server and bring along what the form takes from them', async () => {
    // The first request fails, so the options can only come from a later one.
    const ask = vi.spyOn(request, 'post').mockRejectedValueOnce(new Error('offline'))
    const projects = [
      { title: '临时救助', code: 7, office: '民政科' },
      { title: '助学金', code: 8, office: '教育科' },
    ]
    ask.mockResolvedValue({ code: '0', data: projects })
    await open([
      column('select', {
        dicUrl: '//core/projects',
        dicMethod: 'post',
        dicQuery: { open: 1 },
        props: { label: 'title', value: 'code' },
        change: '同步联动取值',
        labelTip: 'office',
      }),
      { type: 'input', prop: 'office', label: '科室', displayField: 'select', displayValue: 7 },
    ])
    await page.get('.form-item-row').trigger('click')
    await flushPromises()
    expect(ask).toHaveBeenLastCalledWith('core/projects', { open: 1 }, { isPrompt: false, load: false })
    // Picking 7, 8 and 7 again hides and shows the office field, whose text has to be that of the
    // last pick. The list is opened again after each pick, the last time for 清空.
    for (const title of ['临时救助', '助学金', '临时救助']) {
      await tap(title)
      await page.get('.form-item-row').trigger('click')
    }
    expect(record.value).toMatchObject({ select: 7, $select: '临时救助', office: '民政科' })
    await tap('清空')
    expect(record.value).toMatchObject({ select: '', office: '' })
  })
})

test('a read-only switch or slider begins with its first value in a new record only', async () => {
  const columns = [column('switch', { disabled: true, dicData: [{ value: 'no' }, { value: 'yes' }] }), column('slider')]
  await open(columns)
  expect(record.value).toEqual({ avueFrom: true, switch: 'no', slider: 0 })
  page.unmount()
  await open(columns, { avueFrom: true })
  // The slider can be moved and gets its start in a stored record too; the locked switch gets
  // none.
  expect(record.value).toEqual({ avueFrom: true, slider: 0 })
})

test('an empty definition is no fault, one that cannot be read is', async () => {
  const notes = []
  // '7' is valid JSON but no object, so it counts as broken like the text that stops halfway.
  for (const text of ['', '{}', 'null', '{"column":', '7']) {
    await open([], {}, readOption(text))
    notes.push(texts('.server-form-unknown').length)
    page.unmount()
  }
  expect(notes).toEqual([0, 0, 0, 1, 1])
})

test('page and form share one record; another one is taken over into it', async () => {
  await open([column('input'), column('textarea')], { input: 'a' })
  const shared = record.value
  await page.get('.form-input').setValue('b')
  expect(shared.input).toBe('b')
  shared.input = 'c'
  await nextTick()
  expect(page.get<HTMLTextAreaElement>('.form-input').element.value).toBe('c')
  record.value = { textarea: 'd' }
  await nextTick()
  // The new record is copied into the old object: `input` was not in it and stays 'c'.
  expect(record.value).toBe(shared)
  expect(shared).toEqual({ avueFrom: true, input: 'c', textarea: 'd' })
})

test('fields come and go between dividers that have no name', async () => {
  const divider = (html: string): ServerFormColumn => ({ component: 'el-divider', params: { html } })
  const only = (displayValue: number) => ({ displayField: 'input', displayValue })
  await open(
    [
      column('input'),
      column('number', only(1)),
      divider('甲'),
      column('textarea'),
      divider('乙'),
      column('date', only(2)),
    ],
    { input: 1 },
  )
  const rows = () => texts('.form-item-label, .v-divider')
  expect(rows()).toEqual(['input', 'number', '甲', 'textarea', '乙'])
  // 2 hides the number and shows the date. The dividers have no prop; a label made from their
  // place keeps them apart.
  record.value.input = 2
  await flushPromises()
  expect(rows()).toEqual(['input', '甲', 'textarea', '乙', 'date'])
})

const must = { required: true, rules: [{ required: true, message: '缺' }] }

test('required fields that are hidden or read-only do not block; the others say what is missing', async () => {
  await open([
    column('input', must),
    column('checkbox', { ...must, dicData: trades }),
    column('textarea', { ...must, displayField: 'input', displayValue: 2 }),
    column('number', { ...must, disabled: true }),
    column('date', { ...must, display: false }),
  ])
  // Only `input` and `checkbox` count: the others are hidden or locked.
  expect(await passes()).toBe('表单验证失败')
  await nextTick()
  expect(texts('.form-item-error')).toEqual(['缺', '缺'])
  form().clearValidate('checkbox')
  await nextTick()
  expect(texts('.form-item-error')).toEqual(['缺'])
  record.value.checkbox = [9]
  record.value.input = '1'
  await nextTick()
  expect(await passes()).toBe(true)
  // The text '2' equals the number 2 as a key, so the empty textarea appears and blocks.
  record.value.input = '2'
  await nextTick()
  expect(await passes()).toBe('表单验证失败')
})

// [rules as the server writes them, values that pass, values that don't]
test.each<[ServerFormColumn['rules'], unknown[], unknown[]]>([
  [undefined, ['a', 0, false, [1]], ['', null, undefined, []]],
  [[{ required: true, type: 'string', trigger: 'blur' }], [1, '1', ['1']], ['']],
  [[{ pattern: '^1\\d{10}$' }], ['13800000005', 13800000005], ['1380000000', '']],
  [[{ pattern: '/^[a-c]+$/gi' }], ['ABC', 'ABC'], ['d']],
  [[{ pattern: '([' }], ['a'], []],
  [[{ pattern: {} as string }], ['林晓雯', 1], ['']],
  [[{ whitespace: true }], ['a b'], ['  ']],
  [[{ type: 'email' }], ['a@b.cn'], ['a@b']],
  [[{ min: 2, max: 3 }], ['ab', 2, [1, 2]], ['a', 'abcd', 4]],
  [[{ len: 2 }], ['ab'], ['abc']],
  [[{ type: 'number', max: 60 }], ['7'], ['70']],
  [[{ enum: [1, 2] }], ['1'], ['3']],
])('%j', (rules, good, bad) => {
  // A required rule is added to the given ones, so an empty value fails even where no rules are
  // given. With `g` kept in its pattern, the second 'ABC' would fail, since matching would go on
  // from the end of the first.
  const tests = rulesOf({ required: true, rules })
  const fits = (value: unknown) => tests.every((rule) => rule.validate!(value))
  expect([good.filter(fits), bad.filter(fits)]).toEqual([good, []])
})

test('of a broken definition all shows that can be, and the rest is named', async () => {
  const wrong = [
    null,
    column('input', { rules: 'none' as never, required: true }),
    column('number', { required: true, rules: [{ max: null, len: null, message: null }] as never }),
    column('signature', { label: '签名', required: true }),
    column('select', { label: '类别', required: true }),
    { type: 'input', label: '无名' },
    { type: 'constructor', prop: 'x', display: false },
  ]
  await open(wrong as ServerFormColumn[], {}, { group: 'none' as never })
  expect(page.findAll('.form-input')).toHaveLength(2)
  // A kind without a control, a choice without options and a column without `prop` get no row and
  // are named here; the hidden `constructor` column is not.
  expect(texts('.server-form-unknown')).toEqual(['以下内容暂时不能在手机上显示：签名、类别、无名'])
  for (const field of page.findAll('.form-input')) await field.setValue('12')
  expect(await passes()).toBe(true)
})

test.each<[Partial<ServerFormColumn>, ...unknown[]]>([
  [{ type: 'upload' }, [], [{ value: '/1' }], [{ value: '/2' }], [{ value: '/2' }, { value: '/1' }]],
  [
    { component: 'v-avue-files' },
    [{ url: '/0' }],
    [{ url: '/0' }, { url: '/1' }],
    [{ url: '/2' }],
    [{ url: '/2' }, { url: '/1' }],
  ],
  [{ type: 'select', multiple: true }, ['a'], ['a', 'b'], ['a', 'c'], ['a', 'c', 'b']],
  [{ type: 'checkbox' }, 'a,b', 'a,b', 'a,b', 'a,b'],
  [{ type: 'cascader' }, ['S', '餐饮'], ['M', '装配'], ['S', '家政'], ['M', '装配']],
])('what two people add to $type$component stays', (kind, ...values) => {
  // In order: what was there at opening, what this user wants, what others have made of it since,
  // and what is to be stored.
  const [before, wanted, now, both] = values.map((some) => ({ some }))
  // Files /1 and /2 both survive, the other person's first. An untouched 'a,b' stays one text. A
  // cascader's pair is a single choice, so the user's own replaces the other.
  expect(withOthers({ column: [{ ...kind, prop: 'some' }] }, before!, wanted!, now!)).toEqual(both)
})
