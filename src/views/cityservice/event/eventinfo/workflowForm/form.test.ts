/*
 * Mounts the workflow form for one kind of event after another and checks what it refuses, which
 * texts it shows and what it hands over. `open` mounts the form and waits until it has loaded; the
 * `save` it returns runs the form's own check and collects the message, the row errors and the
 * event last emitted. The table `kinds` drives one storing test per workflow and one test per
 * fault, and the tests after it cover review, area, type and handler lookups. Every GET is
 * rejected from the start, so a test that needs an answer from the server puts its own spy in
 * place, mostly before it calls `open`.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { createPinia, setActivePinia } from 'pinia'
import { beforeEach, describe, expect, test, vi } from 'vitest'
import { gslEnterpriseAuditApi } from '@/api/cityservice/gslenterpriseaudit'
import type { SubFormProps } from '@/components/workflow/subForm'
import { pageKey } from '@/platform/pages'
import { create } from '@/platform/parts/openPage'
import { expiring } from '@/platform/storage'
import { useDeptStore } from '@/store/dept'
import { useDictStore } from '@/store/dict'
import { useUserStore } from '@/store/user'
import { request } from '@/utils/request'
import WorkflowForm from './form.vue'
import type { EventForm } from './parts/kind'

const handler = { id: 5, nickname: '陈建国', phone: '13800000005', deptId: 71 }
// The new Pinia has to be active before the user is set: `useUserStore()` binds to the active one,
// so the other order would write the handler into the store of the test before.
beforeEach(() => {
  setActivePinia(createPinia())
  useUserStore().SET_USER(JSON.stringify(handler))
  vi.spyOn(request, 'get').mockRejectedValue({ errMsg: '' })
})

/**
 * The text has no offset and is read in the local zone, while the storing test expects 08:30 at
 * +08:00. The two are the same instant only where the tests run at UTC+8.
 */
const opened = new Date('2026-05-01 08:30').getTime()
/**
 * `page` is spread last and replaces whole props: a test that gives `dqTask` loses the default
 * `formParameter` and has to bring its own.
 */
async function open(wfCode: string, formData: EventForm, page: Partial<SubFormProps> = {}) {
  const props = {
    config: { name: '' },
    mode: '建立',
    formData,
    wfConfig: { wfCode },
    ywMain: {},
    ywStream: [],
    ywStreamAll: [],
    ywAttachfile: [],
    dqTask: { formParameter: { type: 'init' } },
    dqYwStream: {},
    dqRyInfo: {},
    fqRyInfo: {},
    ...page,
  } as SubFormProps
  const form = mount(WorkflowForm, { props, global: { provide: { [pageKey]: create('x', opened) } } })
  // Settled promises may start dynamic imports, and what was imported may start promises again,
  // hence a flush on both sides of the wait. With fewer steps a test could look at a form that is
  // still half loaded.
  await flushPromises()
  await vi.dynamicImportSettled()
  await flushPromises()
  return {
    form,
    /** What the workflow page is told, and what the rows say. */
    async save() {
      // A check that passes becomes '', and one that fails becomes its message, so a test compares
      // plain texts and needs no catch.
      const told = await form.vm.dataCalidate().then(
        () => '',
        ({ message }: Error) => message,
      )
      // Only the last `change` counts. If none was emitted, `handed` and so `saved` stay
      // undefined, which is how the tests prove that a refused event was not handed over.
      const handed = form.emitted<[EventForm]>('change')?.at(-1)?.[0]
      const saved = handed && { ...formData, ...handed }
      return { told, rows: form.findAll('.form-item-error').map((error) => error.text()), saved }
    },
  }
}

/**
 * Complete enough to pass as it stands for `event_mssx`, with the identity number masked. It has
 * no `fsTime`, so the time expected later has to come from the form.
 */
const report: EventForm = {
  userName: '林晓雯',
  userTel: '13800000002',
  userIdcard: '15300219******0040',
  typeName: '噪音扰民',
  typeCode: '民生事项-噪音扰民',
  areaId: 71,
  areaName: '湖滨区/柳荫街道/杨柳社区',
  fsAddress: '人民路1号',
  description: '夜里施工',
  lon: 121,
  lat: 43,
}
const time = { fsTime: '2026-05-01 08:30:00', fsAddress: '人民路1号' }
const refused = '表单验证失败'

/**
 * `row` is given where the message is only the general `refused` and the row itself says more: an
 * empty `areaId` is told as 表单验证失败 while its row shows 请选择区域. Without it the row must show the
 * same text as `told`.
 */
type Fault = [given: EventForm, told: string, row?: string]
const enterprise = { enterpriseName: '鲜果店' }
/**
 * `jbdwName` joins system and unit with a slash and `jbdwValue` is the unit alone, the same shape
 * that the unit row in `jdjb` writes when a unit is chosen.
 */
const unit = { jbdw: [1, 1], jbdwName: '法院系统/湖滨区人民法院', jbdwValue: '湖滨区人民法院' } as EventForm
const complaint = { ...unit, jbry: '张三', jblx: '工作态度' }
const score = { pfdw: [0, 2], pfdwName: '公安系统/望湖派出所', pfdwValue: '望湖派出所', pf: 4 } as EventForm

/** By workflow: what its kind has beside the usual, what is said where something is wrong, and what `qtJson` keeps. */
const kinds: Record<string, [own: EventForm, faults: Fault[], kept: object]> = {
  event_mssx: [
    {},
    [
      [{ userName: '林1' }, '姓名填写不符合规范'],
      [{ userName: '林晓雯 ' }, '姓名填写不可以以空格开始或空格结束'],
      [{ userIdcard: '153002197203030041' }, '请输入正确身份证号码'],
      [{ userTel: '12345' }, '请输入正确联系方式'],
      [{ areaId: '' }, refused, '请选择区域'],
      [{ areaName: '' }, '请选择区域'],
      [{ typeName: '' }, '请选择事件类型'],
      [{ fsAddress: '', description: '', lon: '' }, '请输入发现地点'],
      [{ description: '', lon: '' }, '请输入事件描述'],
      [{ lon: '' }, '请选择地图坐标'],
    ],
    time,
  ],
  event_taskol_tongyong: [
    { wtly: '1', jjcd: '2' },
    [
      [{ wtly: '', jjcd: '' }, '请选择问题来源'],
      [{ jjcd: '' }, '请选择紧急程度'],
    ],
    { ...time, wtly: '1', jjcd: '2' },
  ],
  event_taskol_qzsb_tongyong: [{ zhiye: '1' }, [[{ zhiye: '' }, '请选择职业']], { ...time, zhiye: '1' }],
  event_jdbz_tongyong: [
    { qtJson: '{"eventType1":"基层监督"}', eventType: '监督保障-基层监督' },
    [],
    { ...time, eventType1: '基层监督' },
  ],
  event_shza: [
    { caseType: '1', typesOfKeyAreas: '2', problemOfKeyAreas: '3' },
    [
      [{ typeName: '' }, refused, '请选择事件类别'],
      [{ fsAddress: '', description: '' }, '请输入发生地点'],
      [{ description: '', lon: '' }, '请输入事件描述'],
      [{ lon: '' }, '请选择地图坐标'],
      [{ caseType: '' }, refused, '请选择案件类型'],
      [{ typesOfKeyAreas: '' }, refused, '请选择重点区域类型'],
      [{ problemOfKeyAreas: '' }, refused, '请选择问题类型'],
    ],
    time,
  ],
  event_xfsx: [{}, [[{ fsAddress: '', lon: '' }, '请输入发生地点']], time],
  event_yshj: [
    { ...enterprise, respondentName: '李四' },
    [
      [{ enterpriseName: '' }, refused, '请输入企业名称'],
      [{ respondentName: '' }, refused, '请输入被投诉人姓名'],
    ],
    time,
  ],
  event_gslknsq: [
    enterprise,
    [
      [{ enterpriseName: '', description: '' }, refused, '请输入企业名称'],
      [{ typeName: '' }, refused, '请选择困难诉求'],
      [{ description: '' }, '请输入诉求描述'],
    ],
    time,
  ],
  event_sftj: [
    { caseSource: '群众申请', description: '', lon: '' },
    [
      [{ userTel: '12345' }, '请输入正确联系方式'],
      [{ typeName: '' }, refused, '请选择事件类别'],
      [{ fsAddress: '', caseSource: '' }, '请输入发生地点'],
      [{ caseSource: '' }, '请选择案件来源'],
    ],
    { ...time, caseSource: '群众申请', eventType1: '人民调解' },
  ],
  event_renda: [
    { dbjb: '1' },
    [[{ fsAddress: '', lon: '' }, '请输入发现地点']],
    { ...time, dbjb: '1', dbtshr: '', shjg: '' },
  ],
  event_jdjb_jb: [
    { ...complaint, address: '柳荫街1号' },
    [
      [{ address: '', jbdw: undefined, jbry: '', jblx: '', description: '' }, '请输入现居住地址'],
      [{ jbdw: undefined }, '请选择举报单位'],
      [{ jbry: '' }, '请输入举报人员'],
      [{ jbry: ' 张三' }, '举报人员填写不可以以空格开始或空格结束'],
      [{ jblx: '' }, '请选择举报类型'],
      [{ description: '' }, '请输入举报内容'],
    ],
    { ...time, ...complaint },
  ],
  event_jdjb_zfgjpf: [
    score,
    [
      [{ pfdw: undefined, pf: undefined }, '请选择评分单位'],
      [{ pf: undefined }, '请选择评分'],
      [{ description: '' }, '请输入评分理由'],
    ],
    { ...time, ...score },
  ],
  event_jdjb_yjjy: [{}, [[{ description: '' }, '请输入意见建议']], time],
}

describe.each(Object.entries(kinds))('%s', (code, [own, faults, kept]) => {
  test('is stored whole', async () => {
    const { told, saved } = await (await open(code, { ...report, ...own })).save()
    expect(told).toBe('')
    // `qtJson` is taken out of both sides and compared apart, since the form rewrites it:
    // `event_jdbz_tongyong` is given `eventType1` alone and must get time and place added.
    const { qtJson, ...fields } = saved!
    const { qtJson: _, ...given } = own
    // The same moment is kept in two forms: milliseconds in the event itself, and the text
    // 2026-05-01 08:30:00 within `qtJson`.
    expect(fields).toMatchObject({ ...report, ...given, fsTime: Date.parse('2026-05-01T08:30+08:00') })
    // `toEqual` also fails on a key too many, so a field added to `extraFields` or to a kind's
    // `always` has to be added to the table as well.
    expect(JSON.parse(qtJson!)).toEqual(kept)
  })
  if (faults.length)
    test.each(faults)('%o: %s %s', async (given, told, row = told) => {
      const reply = await (await open(code, { ...report, ...own, ...given })).save()
      expect(reply).toMatchObject({ told, saved: undefined })
      expect(reply.rows).toContain(row)
    })
})

// Neither the report nor the user has a phone number here. As long as the lookup of the user
// fails, saving is put off with a loading message; once `loadMember` succeeds and the button in
// the alert is pressed, the empty number is refused in its own row.
test('a row that is required and has no check of its own is asked, once it is known who reports', async () => {
  useUserStore().SET_USER(JSON.stringify({ ...handler, phone: '' }))
  const { form, save } = await open('event_gslknsq', { ...report, ...enterprise, userTel: '' })
  expect(await save()).toMatchObject({ told: '表单还在加载，请稍候', saved: undefined })
  useUserStore().loadMember = async () => undefined
  await form.get('[role=alert] button').trigger('click')
  await flushPromises()
  expect(await save()).toEqual({ told: refused, rows: ['请填写联系方式'], saved: undefined })
})

/**
 * A step later than the first: `fqRyId` 2 differs from the handler's id 5, so the form is not
 * opened by the one who reported. `formMode` 查看 makes it read only, and the type `init` stands for
 * a report that came back to be changed.
 */
const held = (formMode: string, type: string): Partial<SubFormProps> => ({
  mode: '办理',
  ywMain: { id: 9, fqRyId: 2 },
  ywStream: [{ ksTime: '2026-05-01 09:00:00' }] as SubFormProps['ywStream'],
  dqTask: { formMode, formParameter: { type } },
})

test("a handler's name never takes the place of a reporter who left no number", async () => {
  const unnamed = { userName: '', userTel: '', userIdcard: '' }
  const { told, saved } = await (await open('event_gslknsq', { ...report, ...unnamed }, held('查看', ''))).save()
  expect(told).toBe('')
  expect(saved).toMatchObject(unnamed)
})

// The description is empty throughout, yet the reviewer's name is asked before it. Once both
// review fields are filled, the description is asked only where the event may be changed, and with
// 查看 the check passes.
test('a review asks for its own fields first, and for nothing that it only reads', async () => {
  const lacking = { ...report, description: '' }
  const told = async (event: EventForm, formMode: string) =>
    (await (await open('event_renda', event, held(formMode, 'edit'))).save()).told
  expect(await told(lacking, '')).toBe('请输入代表团审核人')
  expect(await told(lacking, '查看')).toBe('请输入代表团审核人')
  const reviewed = { ...lacking, dbtshr: '李代表', shjg: '建议采纳' }
  expect(await told(reviewed, '')).toBe('请输入事件描述')
  expect(await told(reviewed, '查看')).toBe('')
})

// The one case here where a refusal and a handed over event go together; elsewhere a refused event
// leaves `saved` undefined.
test('what a reviewer has begun is handed over all the same: the matter may be sent back with it', async () => {
  const form = await open('event_renda', report, held('查看', 'edit'))
  await form.form.find('textarea[placeholder^=表述]').setValue('请补充校名')
  expect(await form.save()).toMatchObject({ told: '请输入代表团审核人', saved: { shjg: '请补充校名' } })
})

// The report comes with the type 噪音扰民, and `typePCode` 1 has to replace both its name and its
// code.
test('a consultation is of its own type, whatever was chosen for a complaint', async () => {
  const { saved } = await (
    await open('event_yshj', { ...report, ...enterprise, typePCode: 1 }, held('', 'init'))
  ).save()
  expect(saved).toMatchObject({ typeName: '政策诚信', typeCode: '营商环境-政策诚信' })
})

/** West and east of a line. */
function twoCommunities() {
  // The answer names a department after the longitude, and that name matches one `fullName` below:
  // a point at 121 lies in 71, one at 122 in 74.
  const grid = async (_url: string, { lng }: { lng: number }) => ({ code: 0, data: { deptName: `城->${lng}` } })
  vi.spyOn(request, 'post').mockImplementation(grid as never)
  const departments = { 71: { deptId: 71, fullName: '城->121' }, 74: { deptId: 74, fullName: '城->122' } }
  vi.spyOn(useDeptStore(), 'getDept').mockResolvedValue(departments as never)
}

// Area 71 is the one that the point at 121 gives, so it counts as derived and goes to 74 and back
// with the point. Area 73 belongs to neither point, so it counts as chosen by hand and stays.
test.each([
  ['follows its point', 71, 74],
  ['stays as it was chosen', 73, 73],
])('of a returned report that is moved and moved back, the area %s', async (_, areaId, moved) => {
  twoCommunities()
  const { form } = await open('event_mssx', { ...report, areaId }, held('', 'init'))
  for (const [lng, kept] of [
    [122, moved],
    [121, areaId],
  ]) {
    form.findComponent({ name: 'vAddressMap' }).vm.$emit('change', { lng, lat: 43, address: '湖滨路' })
    await flushPromises()
    expect(form.findComponent({ name: 'pickerVillage' }).props('value')).toBe(kept)
  }
})

// Without a point at the start, the first one may replace area 73 with 71. Taking it back must
// restore 73 and not just clear the field, and the next point at 122 gives 74.
test('a point that was taken back leaves neither its address nor its area behind', async () => {
  twoCommunities()
  const { form } = await open('event_mssx', { ...report, areaId: 73, lon: '', address: '', fsAddress: '' })
  const place = async (lng: number | '', address: string) => {
    // `lng && 43` leaves the latitude empty together with the longitude, which is how a point is
    // taken back.
    form.findComponent({ name: 'vAddressMap' }).vm.$emit('change', { lng, lat: lng && 43, address })
    await flushPromises()
    const { value } = form.get<HTMLInputElement>('[placeholder="请输入发现地点"]').element
    return [value, form.findComponent({ name: 'pickerVillage' }).props('value')]
  }
  expect(await place(121, '湖滨路')).toEqual(['湖滨路', 71])
  expect(await place('', '')).toEqual(['', 73])
  expect(await place(122, '学府路')).toEqual(['学府路', 74])
})

test('the text that came with a type changes with it, also in a report that came back', async () => {
  const type = (typeName: string, remark: string) => ({ typeName, remark, typeCode: `民生事项-${typeName}` })
  // The remark of the first type equals the description of `report`, so that text counts as the
  // type's own and gives way to 垃圾堆放. The types must be stored before the form opens.
  const [noise, waste] = [type('噪音扰民', '夜里施工'), type('环境卫生', '垃圾堆放')]
  expiring.set('eventType', JSON.stringify({ 民生事项: [noise, waste] }), 60)
  const { form, save } = await open('event_mssx', report, held('', 'init'))
  const types = form.findComponent({ name: 'eventTypeSelection' })
  types.findComponent({ name: 'qzvPicker' }).vm.$emit('conceal', waste)
  expect((await save()).saved).toMatchObject({ typeName: '环境卫生', description: '垃圾堆放' })
})

test('a report whose area was changed just now goes to those who work there', async () => {
  const workers = async (url: string, { deptId }: { deptId: number }) => {
    // Other lists fail at once, and the one for workers takes 50 ms, longer than `flushPromises`
    // waits. So `save` starts while the answer for area 73 is still due and has to wait for it, or
    // the event would go out without those workers.
    if (!url.includes('getDeptByUserInfo')) throw { errMsg: '' }
    await new Promise((resolve) => setTimeout(resolve, 50))
    return { code: 0, data: [{ deptId }] }
  }
  vi.spyOn(request, 'list').mockImplementation(workers as never)
  const dqTask = { formParameter: { type: 'init', userType: '1' } } as unknown as SubFormProps['dqTask']
  const { form, save } = await open('event_mssx', report, { dqTask })
  form.findComponent({ name: 'pickerVillage' }).vm.$emit('update:value', 73)
  await flushPromises()
  expect((await save()).saved).toMatchObject({ areaId: 73, nextUserList: [{ deptId: 73 }] })
})

test('where the units of one system do not come, those of the others can be chosen', async () => {
  vi.spyOn(useDictStore(), 'getDict').mockImplementation(async (name) => {
    // Just the one dictionary fails, and its system must drop out without taking the other three
    // with it.
    if (name.includes('sfxt')) throw { errMsg: '' }
    return [{ value: '单位', label: '单位' }]
  })
  const { form } = await open('event_jdjb_jb', report)
  const systems = form.findComponent({ name: 'qzvPicker' }).props('provinceData')
  expect(systems).toMatchObject([{ label: '公安系统' }, { label: '法院系统' }, { label: '检察院系统' }])
})

// `report` names no enterprise, which is why the application is looked up at all; the reply must
// be there before the form opens.
test('an enterprise is known by the application of its own user', async () => {
  const audit = { code: '0', data: { entName: '鲜果店' } } as never
  vi.spyOn(gslEnterpriseAuditApi, 'getByUserIdInfo').mockResolvedValue(audit)
  const { saved } = await (await open('event_gslknsq', report)).save()
  expect(saved).toMatchObject(enterprise)
})
