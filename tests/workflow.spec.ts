/*
 * Four phone scenarios take workflows through application, return, parallel review, rating and
 * revocation, and through broken definitions and forms with several tabs. The addresses are put
 * together once at the top, and small helpers act on the open dialog or read the progress list and
 * the diagram. Within a scenario the server's records carry over from one sign-in to the next, so
 * a role can act only after the one before has sent its step. Reloads and second pages in between
 * check that typed text survives.
 */
import type { Page } from '@playwright/test'
import { smallPhone } from './support/browser'
import { attach, cards, fill, press, pressTwice, search } from './support/form'
import { signIn } from './support/session'
import { expect, test } from './support/test'
import { told } from './support/view.ts'

/**
 * Builds an address inside the workflow views. Where a helper or test has a browser page of the
 * same name, this function is hidden, so the addresses are made here at the top.
 */
const page = (name: string) => `views/core/workflow/${name}`
const apply = page('workflowYwMain/workflowApply?type=create&code=')
const toDo = page('workflowList/workflowDb')
const started = page('workflowList/myStartList')

const sheet = (page: Page) => page.locator('.next-dialog:visible')
const send = (page: Page) => sheet(page).locator('.next-dialog-send').tap()
/**
 * The name is matched as a pattern anywhere in the label, so a person is found even when the label
 * says more. Regex characters in it would need escaping.
 */
const choose = (page: Page, name: string) =>
  sheet(page)
    .getByRole('radio', { name: new RegExp(name) })
    .tap()
const step = (page: Page, name: string) => page.locator('.workflow-progress li', { hasText: name })

/** The colours of the diagram's steps, from top to bottom. */
const colours = (page: Page) =>
  page.locator('.workflow-diagram img').evaluate((image: HTMLImageElement) => {
    // The picture is a base64 data address, of which the part after the comma is decoded. atob
    // gives one character per byte, so the bytes go through TextDecoder to keep Chinese text
    // whole.
    const text = new TextDecoder().decode(Uint8Array.from(atob(image.src.split(',')[1]!), (sign) => sign.charCodeAt(0)))
    const drawing = new DOMParser().parseFromString(text, 'image/svg+xml')
    // A style of "fill: #ff6633; stroke: none" gives #ff6633. A box without a fill throws here, so
    // the list cannot silently come out shorter than the drawing.
    return [...drawing.querySelectorAll('rect')].map((box) => /fill: ([^;]+)/.exec(box.getAttribute('style')!)![1])
  })

test(
  'an application is returned, sent again, reviewed by two, decided, paid and taken up again',
  { tag: '@loose' },
  async ({ browser, address, page: resident, signInAs, open }) => {
    test.slow()
    // A context of its own keeps the staff's session apart from the resident's, so both stay
    // signed in side by side.
    const staff = await (await browser.newContext(smallPhone)).newPage()
    const handle = async (name: string) => {
      await signIn(staff, address, name)
      // Going to an address that differs only after the # does not reload the page, and the app
      // would run on with what the previous user left in memory. The blank page forces a fresh
      // start.
      await staff.goto('about:blank')
      await staff.goto(`${address}/#/${toDo}`)
      await cards(staff).filter({ hasText: '林晓雯的临时救助申请', hasNotText: '延时申请' }).tap()
    }

    await signInAs('resident')
    await open(`${apply}minzheng_lsjz`)
    await fill(resident, { 家庭人口: '3', '申请金额（元）': '5000', 申请理由: '屋顶漏雨' })
    await press(resident, '提交申请')
    await expect(told(resident)).toContainText('困难情况照片验证失败')
    await attach(resident)
    // As after a phone has ended the app while its camera was open.
    await resident.reload()
    await expect(resident.getByLabel('申请理由')).toHaveValue('屋顶漏雨')
    const begin = () => resident.getByRole('button', { name: '提交申请' }).dblclick()
    await pressTwice(resident, /ywsave\?/, begin, () => resident.reload())
    await expect(sheet(resident)).toBeVisible()
    await resident.reload()
    await expect(resident.getByLabel('申请理由')).toHaveValue('屋顶漏雨')
    await press(resident, '提交申请')
    // The office decides who looks into it, and until when.
    await expect(sheet(resident).getByRole('radio')).toHaveCount(0)
    await send(resident)
    await expect(step(resident, '社区受理')).toContainText('陈建国')

    await handle('worker')
    await fill(staff, { '核实的月收入（元）': '2000' })
    await press(staff, '更多')
    await press(staff, '退回')
    await choose(staff, '【提交申请】林晓雯')
    // Typed before the template is copied, to show that copying appends to the text instead of
    // replacing it.
    await sheet(staff).getByPlaceholder('退回意见').fill('请重拍：')
    await press(staff, '模板')
    await search(staff, '照片不清晰')
    await expect(cards(staff)).toHaveCount(1)
    await press(staff, '复制')
    await staff.goBack()
    await expect(sheet(staff).getByPlaceholder('退回意见')).toHaveValue(/^请重拍：照片不清晰/)
    await send(staff)
    await expect(step(staff, '提交申请(退回)')).toBeVisible()

    await open(toDo)
    await cards(resident).filter({ hasText: '临时救助申请' }).tap()
    await expect(resident.getByText(/^退回：请重拍：照片不清晰/)).toBeInViewport()
    // The refused photo stays out, also where the phone ends the app for its camera.
    const refused = resident.getByRole('button', { name: '删除' }).filter({ visible: true })
    await refused.tap()
    await press(resident, '确定')
    await resident.reload()
    await expect(resident.getByLabel('申请理由')).toHaveValue('屋顶漏雨')
    await expect(refused).toHaveCount(0)
    await attach(resident)
    await press(resident, '提交申请')
    await send(resident)

    await handle('worker')
    await expect(staff.getByLabel('核实人')).toHaveValue('陈建国')
    await expect(staff.getByLabel('核实的月收入（元）')).toHaveValue('2000')
    // Differs from the saved 2000, so finding 2100 after the extension request proves that the
    // unsent entry was kept and the old value was not loaded over it.
    await fill(staff, { '核实的月收入（元）': '2100' })
    await press(staff, '更多')
    await press(staff, '延时')
    await staff.getByLabel('延时原因').fill('家中无人，约定周末上门')
    await press(staff, '保存')
    await expect(staff.getByText('延时申请待审核中')).toBeVisible()
    await expect(staff.getByLabel('核实的月收入（元）')).toHaveValue('2100')
    await press(staff, '受理')
    for (const name of ['刘淑芬', '吴国栋'])
      await expect(sheet(staff).getByRole('checkbox', { name: new RegExp(name) })).toBeChecked()
    await send(staff)

    for (const name of ['director', 'mediator']) {
      await handle(name)
      await press(staff, '核查完成')
      await sheet(staff).getByPlaceholder('签批意见').fill('情况属实')
      await send(staff)
      // Both reviewers have to finish: after the director the approval step is still missing,
      // after the mediator it appears once.
      await expect(step(staff, '区级审批')).toHaveCount(name === 'director' ? 0 : 1)
    }
    await handle('official')
    await press(staff, '审批')
    await choose(staff, '陈建国')
    await send(staff)
    await expect(step(staff, '发放救助金')).toBeVisible()

    await handle('worker')
    await press(staff, '已发放')
    await send(staff)
    await press(staff, '重启')
    await staff.getByPlaceholder(/请填写重启原因/).fill('银行退回')
    await press(staff, '确认')
    await expect(staff.getByText('重启说明：银行退回')).toBeVisible()

    await open(started)
    const own = cards(resident).filter({ hasText: '临时救助申请' })
    // One entry despite the double click and the repeated submits above: they all have to end in a
    // single application.
    await expect(own).toHaveCount(1)
    await expect(own).toContainText('发放救助金')
    await own.tap()
    await expect(step(resident, '发放救助金')).toHaveCount(2)
    // Polled because the helper reads the picture as it is at that moment, without waiting for it
    // to be redrawn. Five boxes are expected, the last in another colour.
    await expect.poll(() => colours(resident)).toEqual([...Array(4).fill('#75D7DA'), '#ff6633'])
  },
)

test('what waits to be sent is said so, what its applicant refuses comes back, and a matter can be revoked', async ({
  page,
  signInAs,
  open,
}) => {
  test.slow()
  const handle = async (name: string, list = toDo) => {
    await signInAs(name)
    await open(list)
    await cards(page).filter({ hasText: '花坛护栏倒了' }).tap()
  }

  await signInAs('director')
  await open(`${apply}gzsp_szss`)
  await page.getByLabel('事项').fill('花坛护栏倒了')
  await attach(page)
  await press(page, '提交')
  await sheet(page).getByPlaceholder('查找办理人员').fill('陈建国')
  await choose(page, '陈建国')
  await press(page, '取消')
  await expect(told(page)).toContainText('还没有提交')
  await expect(sheet(page)).toHaveCount(0)
  await press(page, '提交')
  await choose(page, '陈建国')
  await send(page)

  await handle('worker')
  await expect(step(page, '登记').getByText('下载')).toHaveCount(1)
  await press(page, '办理完成')
  await send(page)

  await handle('director')
  await press(page, '评价')
  // A next handler is asked for only after 不满意 is chosen; that rating sends the matter back to the
  // worker.
  await expect(sheet(page).getByText('传递至')).toHaveCount(0)
  await sheet(page).getByRole('radio', { name: '不满意' }).tap()
  await choose(page, '陈建国')
  await send(page)

  await handle('worker')
  await press(page, '撤销')
  await page.getByPlaceholder(/请填写原因/).fill('已由物业修好')
  await press(page, '确认')
  await expect(page.getByText('已撤销：已由物业修好')).toBeVisible()
  await handle('director', started)
  await expect(page.getByText('已撤销：已由物业修好')).toBeVisible()
})

test('half a definition, a form that the app lacks and a step that is over are told, and nothing typed is lost', async ({
  page,
  context,
  address,
  signInAs,
  open,
}) => {
  test.slow()
  await signInAs('staff21')
  // The route below calls whatever function this holds when a request comes, so each round of the
  // loop swaps in its own damage without routing again.
  let change = (release: Record<string, unknown>) => release
  await page.route('**/getconfig*', async (route) => {
    const answer = await (await route.fetch()).json()
    const { config, release } = answer.data
    // The definition is JSON text inside the JSON answer, so it is parsed, changed and written
    // back as text.
    const text = JSON.stringify(change(JSON.parse(release.wfConfig)))
    const wfWinConfig = text.includes('views/none') ? '组件' : config.wfWinConfig
    const data = { config: { ...config, wfWinConfig }, release: { ...release, wfConfig: text } }
    await route.fulfill({ json: { ...answer, data } })
  })
  for (const [broken, reason, refused] of [
    [{ wfConfigNode: '{"a":' }, '“市政设施报修”的流程设置有误'],
    [{ wfWinFormConfig: '{"column":' }, '表单设置有误，暂时无法显示，请联系管理员', '暂时不能提交'],
    [{ wfWinComponent: '[{"name":"申请表","component":"views/none"}]' }, '当前版本暂不支持“申请表”', '请更新后再试'],
  ] as const) {
    change = (release) => ({ ...release, ...broken })
    await open(`${apply}gzsp_szss`)
    await expect(page.getByText(reason)).toBeVisible()
    if (!refused) continue
    await press(page, '提交')
    await expect(told(page)).toContainText(refused)
  }

  // A page of the same context shares the session, so one user has the same task open twice.
  const elsewhere = await context.newPage()
  await elsewhere.goto(`${address}/#/${toDo}`)
  await open(toDo)
  for (const one of [page, elsewhere]) await cards(one).filter({ hasText: '孙玉珍的临时救助申请' }).tap()
  await page.getByLabel('核实人').fill('冯雪梅')
  await press(elsewhere, '更多')
  await press(elsewhere, '撤销')
  await elsewhere.getByPlaceholder(/请填写原因/).fill('重复申请')
  await press(elsewhere, '确认')
  await expect(elsewhere.getByText('已撤销：重复申请')).toBeVisible()
  // This page still offers the step that the other one has ended. The refusal must bring up the
  // new state and still show the typed name as unsent.
  await press(page, '受理')
  await expect(told(page)).toContainText('该环节已经办理')
  await expect(page.getByText('已撤销：重复申请')).toBeVisible()
  await expect(page.locator('.unsent-text')).toHaveText('核实人：冯雪梅')
})

test('of several forms one shows; the one that lacks something comes to the front', async ({
  page,
  context,
  signInAs,
  open,
}) => {
  await context.grantPermissions(['geolocation'])
  await signInAs('worker')
  await open(`${apply}lianhe_event_mssx`)
  const [reporter, measures] = [page.getByLabel(/^上报人/), page.getByLabel('整治措施')]
  await expect(reporter).toHaveValue('陈建国')
  await page.getByRole('tab', { name: '整治方案' }).tap()
  await measures.fill('清运垃圾')
  await expect(reporter).toBeHidden()
  // Sent from the second tab while the first form still lacks something, so the first has to come
  // forward without losing what was typed in the second.
  await press(page, '提交')
  await expect(reporter).toBeVisible()
  await expect(measures).toHaveValue('清运垃圾')
})
