/*
 * Drives the ID number fields through typing, lookup and photo recognition. Before each test a
 * form is mounted around `vIdCard`, with `record` as its model; persons it hands over collect in
 * `given`. The register call is replaced by a promise that stays open until a test calls `answer`,
 * so a test can change the number between question and reply. A lookup therefore has to be started
 * before `answer` is used. The last test mounts the plain field alone.
 */
import { flushPromises, mount, type VueWrapper } from '@vue/test-utils'
import { createPinia, setActivePinia } from 'pinia'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { type Component, defineComponent, h, reactive } from 'vue'
import type { UserInfo } from '@/api/auth'
import { type BasePerson, peopleApi } from '@/api/citydata/dxbasepeople'
import { ocrApi } from '@/api/core/ocr'
import VForm from '@/components/form/vForm.vue'
import { blankFlags } from '@/components/person/person'
import { shown } from '@/platform/feedback'
import { useUserStore } from '@/store/user'
import { postFile } from '@/utils/postFile'
import VIdCard from './vIdCard.vue'
import VInputSfzh from './vInputSfzh.vue'

vi.mock('@/utils/postFile', () => ({ postFile: vi.fn() }))

let page: VueWrapper
let record: Partial<BasePerson>
let given: BasePerson[]
let answer: (person: BasePerson | null) => Promise<unknown>
const asked = vi.spyOn(peopleApi, 'getByIdCard')

beforeEach(() => {
  setActivePinia(createPinia())
  useUserStore().userInfo = { deptId: 71, sysDept: { name: '杨柳社区' } } as UserInfo
  asked.mockReset().mockImplementation(
    () =>
      new Promise((resolve) => {
        // Set anew by each lookup, so it settles the latest one; it returns the flush, and
        // awaiting it lets the component handle the reply.
        answer = (data) => (resolve({ code: 0, data: { data } }), flushPromises())
      }),
  )
  shown.toast = undefined
  record = reactive({})
  given = []
  // A function, so that each render reads the current `record.idcard` and the typed number flows
  // back into the field.
  const props = () => ({
    label: '身份证号',
    prop: 'idcard',
    required: true,
    value: record.idcard,
    'onUpdate:value': (value: string) => (record.idcard = value),
    onGetPerInfo: (person: BasePerson) => given.push(person),
  })
  page = mount(
    defineComponent(() => () => h(VForm, { model: record }, () => h(VIdCard as Component, props()))),
    { attachTo: document.body },
  )
})
afterEach(() => page.unmount())

const type = (text: string) => page.get('input').setValue(text)
const tap = async (text: string) => {
  const button = page.findAll('button').find((button) => button.text() === text)!
  await button.trigger('click')
  await flushPromises()
}

test('a known person comes as forms hold a person, with what the number tells', async () => {
  await type('153002199001010016')
  await tap('系统查询')
  const stored = { id: 9, idcard: '153002199001010016', birthday: '1990-01-01 00:00:00', tel: '138', history: '' }
  // Null and numeric flags come out as texts: `isDie` null becomes "0" and `isCz` 1 becomes "1",
  // while the address code turns from text into a number. Sex is missing in the record and follows
  // from the number, whose 17th digit, 1, is odd.
  await answer({ ...stored, photo: null, isDie: null, isCz: 1, localOrNot: 1, workAddressCode: '150000000000' })
  const flags = { ...blankFlags, isCz: '1', localOrNot: '1' }
  expect(given).toEqual([{ ...stored, photo: null, sex: '1', ...flags, workAddressCode: 150000000000 }])
})

test('a new person gets birthday, sex, department and flags', async () => {
  // The small x is stored as X. The 17th digit, 2, is even, which gives sex "2"; the department
  // comes from the signed-in user.
  await type('11010519491231002x')
  await tap('系统查询')
  await answer(null)
  expect(given[0]).toMatchObject({
    idcard: '11010519491231002X',
    birthday: Date.parse('1949-12-31'),
    sex: '2',
    deptId: 71,
    deptName: '杨柳社区',
    isDie: '0',
    localOrNot: '0',
  })
})

test('nobody is looked up under a masked number, nor taken for a number that has changed since', async () => {
  await type('1530************16')
  await tap('系统查询')
  expect(asked).not.toHaveBeenCalled()
  expect(shown.toast?.text).toBe('身份证号已隐藏，无法查询')

  await type('153002199001010016')
  await tap('系统查询')
  // Changing the number while the lookup is open makes its answer stale, so the reply below must
  // not reach `given`.
  await type('15300219900101')
  await answer({ idcard: '153002199001010016' })
  expect(given).toEqual([])
})

test('a photo fills in the number and its person; a photo not taken changes nothing', async () => {
  const read = vi.spyOn(ocrApi, 'getIdCardOCR').mockResolvedValue({
    code: '0',
    data: { idcard: '153002199001010016', name: '钱多多', birthday: '1990年1月1日', sex: '男' },
  })
  const choose = async (photos: File[]) => {
    window.velmoraPhone = { chooseMedia: async () => photos }
    await tap('ocr识别')
    const question = shown.questions[0]
    // Picking a photo may first raise a sheet asking for its source; the test answers it with the
    // second entry.
    if (question?.kind === 'sheet') question.answer(1)
    await flushPromises()
  }
  // An empty choice ends the reading before anything is uploaded, so neither the number nor the
  // register is touched.
  await choose([])
  expect([record.idcard, asked.mock.calls]).toEqual([undefined, []])

  // The upload replies with JSON text, whose bucket and file name are what the recognition call
  // receives.
  vi.mocked(postFile).mockResolvedValue({
    statusCode: 200,
    data: JSON.stringify({ code: 0, data: { url: '/x', bucketName: 'b', fileName: 'card.jpg' } }),
  })
  await choose([new File(['x'], 'card.jpg')])
  expect(read).toHaveBeenCalledWith('b', 'card.jpg')
  expect(record.idcard).toBe('153002199001010016')
  // The register knows nobody, so name, birthday and sex come from the card and the department
  // from the user.
  await answer(null)
  expect(given[0]).toMatchObject({
    idcard: '153002199001010016',
    fullName: '钱多多',
    birthday: Date.UTC(1990, 0, 1),
    sex: '1',
    deptId: 71,
    deptName: '杨柳社区',
  })
})

test('a full field takes nothing more, and a blank does not stay in it', async () => {
  await type('153002199001010016')
  // Without its blank this is the number already held, so the model would see no change and the
  // input would keep the blank. The field therefore writes the raw text first and the cleaned one
  // a tick later, which the flush waits for.
  await type('1530021990010100 16')
  await flushPromises()
  const { value, maxLength } = page.get('input').element
  expect([record.idcard, value, maxLength]).toEqual(['153002199001010016', '153002199001010016', 18])
})

test('the plain field tells birth and sex as soon as the number is right, under a label of its own', async () => {
  const field = mount(VInputSfzh, { props: { label: '证件' } })
  // With 17 characters the number is incomplete: the value is passed on, but no `info` follows.
  await field.get('input').setValue('11010519491231002')
  expect(field.emitted('info')).toBeUndefined()
  await field.get('input').setValue('11010519491231002X')
  expect(field.emitted('update:value')).toEqual([['11010519491231002'], ['11010519491231002X']])
  // Here the sex of this number is "0", whereas the lookup above gives "2" for the same one; the
  // two fields use different codes.
  expect(field.emitted('info')).toEqual([[{ birth: Date.parse('1949-12-31'), sex: '0' }]])
  expect(field.get('label').text()).toBe('身份证号')
})
