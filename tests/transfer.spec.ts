/*
 * Takes groups of people through approval workflows, in which a step goes to one or more handlers
 * and may split the group among them. The long tests keep one phone per role open and move on by
 * messages: follow opens the step that a message tells of, pass sends it on and answers the names
 * offered for the next one. The others use one page, where handling signs in as the next person
 * and opens the to-do list. The order of the calls is that of the workflow, as each step is
 * reached once the one before it was sent.
 */
import type { Browser, Page, Route } from '@playwright/test'
import { smallPhone } from './support/browser'
import { attach, cards, fill, go, press } from './support/form'
import { callAs, signIn } from './support/session'
import { expect, test } from './support/test'
import { told } from './support/view.ts'

const toDo = 'views/core/workflow/workflowList/workflowDb'

const sheet = (page: Page) => page.locator('.next-dialog:visible')
const people = (page: Page) => page.locator('.people-form-person:visible h3')
/** Taps the button of a step; answers who may handle the next one and sends it to them. */
async function pass(page: Page, button: string) {
  await press(page, button)
  await expect(sheet(page)).toBeVisible()
  const offered = await sheet(page).locator('.next-dialog-users').allInnerTexts()
  await sheet(page).locator('.next-dialog-send').tap()
  await expect(sheet(page)).toHaveCount(0)
  // Takes each run of Chinese characters that stands right before 〖, so “王立群〖…” gives 王立群. The
  // commas put in by join keep neighbouring texts apart, and no match gives an empty list rather
  // than null.
  return offered.join().match(/[\u4e00-\u9fa5]+(?=〖)/g) ?? []
}

/**
 * Binds the fixtures once, so that a test names just the person and the matter. Waiting for the
 * first person's name makes sure that the form is there before anything is filled in.
 */
const handling = (page: Page, signInAs: (name: string) => Promise<void>, open: (path: string) => Promise<void>) =>
  async function (name: string, title: string) {
    await signInAs(name)
    await open(toDo)
    await cards(page).filter({ hasText: title }).tap()
    await expect(people(page).first()).toBeVisible()
  }

/** A phone that is open where its owner hears of approvals. */
async function phoneOf(browser: Browser, address: string, name: string) {
  // Each phone needs a context of its own: the session lies in localStorage, which pages of one
  // context share.
  const page = await (await browser.newContext(smallPhone)).newPage()
  await signIn(page, address, name)
  await page.goto(`${address}/#/`)
  await go(page, '消息')
  return page
}

/** Opens what a message tells of, as soon as it has come. */
async function follow(page: Page, news: string | RegExp) {
  // The phone may show the list of channels or a channel opened earlier, so either is awaited.
  // isVisible does not wait, and hence is asked after that.
  const channel = page.locator('.session:visible', { hasText: news })
  const message = page.getByRole('article').filter({ hasText: news, visible: true })
  await expect(channel.or(message)).toBeVisible()
  if (await channel.isVisible()) await channel.tap()
  await message.getByText('查阅办理').tap()
  await expect(people(page).first()).toBeVisible()
}
const back = (page: Page) => page.getByRole('button', { name: '返回' }).filter({ visible: true }).tap()

test(
  'three people come into isolation at night: reported, assessed, driven, received, cared for, released',
  { tag: '@loose' },
  async ({ browser, address }) => {
    test.slow()
    const phones = ['worker', 'director', 'official', 'police'].map((name) => phoneOf(browser, address, name))
    const [worker, director, official, keeper] = (await Promise.all(phones)) as [Page, Page, Page, Page]
    // handle reads this when it is called, so a new value turns the later steps to another matter.
    let matter = '沈桂兰等3人'
    /** Somebody handles a step of which a message told, and sees the persons that it is about. */
    async function handle(page: Page, step: string, persons: string[], button: string, enter?: () => Promise<unknown>) {
      await follow(page, new RegExp(`：${matter}，.*请办理“${step}”`))
      // The persons must match in number and order, and each page numbers its own: where the
      // director confirms 梁文山 alone, the list is “NO.1 梁文山”.
      await expect(people(page)).toHaveText(persons.map((name, place) => `NO.${place + 1} ${name}`))
      await enter?.()
      const next = await pass(page, button)
      await back(page)
      return next
    }
    // Uses the worker's page just for its requests: callAs gets a token for the official, and the
    // session in the worker's storage stays as it is.
    const office = (...ids: number[]) =>
      callAs(worker, address, 'official', 'POST', 'control/dxcontrolpersonnel/arrange', { ids })
    const all = ['沈桂兰', '梁文山', '薛明亮']

    await office(1, 2, 3)
    const choose = async () => {
      await press(worker, '提交申请')
      await expect(told(worker)).toHaveText('请选择转运模式')
      await fill(worker, { 转运模式: ['密接次密接转运'] })
    }
    expect(await handle(worker, '转运申请', all, '提交申请', choose)).toEqual(['王立群'])
    // Two handlers are offered because the list is split: 陈建国 confirms two people and 刘淑芬 one. The
    // assessment after that has all three again.
    expect(await handle(official, '名单审核', all, '审核通过')).toEqual(['陈建国', '刘淑芬'])
    await handle(director, '名单确认', ['梁文山'], '确认名单')
    await handle(worker, '名单确认', ['沈桂兰', '薛明亮'], '确认名单')

    await handle(official, '研判居家或隔离', all, '研判完成', async () => {
      // nth counts from 0, so this is 薛明亮, the one person sent to an isolation site. That is why
      // the two transports below carry different people.
      const third = official.locator('.people-form-person:visible').nth(2)
      await third.getByLabel('满足居家').tap()
      await official.getByRole('option', { name: '不满足居家条件' }).tap()
      await press(official, '研判完成')
      await expect(told(official)).toHaveText('请为所有不满足居家人员配置集中隔离点')
      await third.getByLabel('转入隔离点').tap()
      await official.getByRole('option', { name: '湖畔酒店隔离点' }).tap()
    })

    // Returns a function instead of acting at once, as handle runs it after checking the persons
    // and before tapping the button.
    const drive = (car: string, driver: string) => async () => {
      await press(official, '增加')
      await fill(official, { 车辆车牌: [car], 车辆司机: [driver], 随车医生: '苏敏' })
    }
    const seeCar = (page: Page, car: string) => () => expect(cards(page).filter({ hasText: car })).toContainText('苏敏')
    const driveFirst = async () => {
      // One of which nothing is told is none.
      await press(official, '增加')
      await press(official, '确认转运')
      await expect(told(official)).toHaveText('请配置转运车辆信息')
      await drive(first, '孟庆海')()
    }
    // driveFirst can name first although it stands above this line: its body runs when handle
    // calls it, and by then the value is set.
    const [first, second] = ['蒙G·A1206', '蒙G·A3318']
    expect(await handle(official, '居家转运', ['沈桂兰', '梁文山'], '确认转运', driveFirst)).toEqual([
      '陈建国',
      '刘淑芬',
    ])
    await handle(worker, '居家接收', ['沈桂兰'], '确认接收', seeCar(worker, first))
    await handle(director, '居家接收', ['梁文山'], '确认接收', seeCar(director, first))
    expect(await handle(official, '隔离转运', ['薛明亮'], '确认转运', drive(second, '乌力吉'))).toEqual(['高峰'])
    // The vehicles of the others stay as they are.
    await handle(keeper, '隔离点接收', ['薛明亮'], '确认接收', seeCar(keeper, first))
    await follow(worker, '人员转运：沈桂兰等3人，已办结')

    await back(worker)
    await back(worker)
    await go(worker, '首页', '更多应用', '重点人员统计')
    await worker
      .getByRole('row', { name: /^次密接/ })
      .getByRole('button')
      .tap()
    await cards(worker).filter({ hasText: '薛明亮' }).tap()
    await press(worker, '关爱服务')
    await fill(worker, { 服务内容: '送去药品和被褥' })
    // Closed while its photo is on the way, the sheet is not sent; it is there again.
    let arrive = () => {}
    // The executor runs at once, so arrive is the real resolver before the route is set. With
    // times: 1 just the first upload is held, until arrive lets it go on after the sheet was left.
    const arriving = new Promise<void>((resolve) => (arrive = resolve))
    await worker.route(/sys-file\/upload/, (route) => arriving.then(() => route.continue()), { times: 1 })
    await attach(worker, false, '相册')
    await press(worker, '提交')
    await worker.goBack()
    await expect(told(worker)).toHaveText('附件没有传完，内容还没有提交')
    arrive()
    await press(worker, '关爱服务')
    await press(worker, '提交')
    await go(worker, '关爱记录')
    await expect(worker.getByText('送去药品和被褥')).toBeVisible()
    await go(worker, '防控记录')
    await expect(worker.locator('.time-line h3')).toHaveText(['集中隔离', '转运中'])
    for (let pages = 0; pages < 4; pages++) await back(worker)
    await go(worker, '消息')

    matter = '薛明亮'
    await office(3)
    // With this mode the application goes straight to the assessment, without the review and
    // confirmation of a list.
    await handle(worker, '转运申请', ['薛明亮'], '提交申请', () => fill(worker, { 转运模式: ['隔离期满转运'] }))
    await handle(official, '研判居家或继续隔离', ['薛明亮'], '研判完成')
    await handle(official, '居家转运', ['薛明亮'], '确认转运', drive(first, '孟庆海'))
    await handle(worker, '居家接收', ['薛明亮'], '确认接收')

    matter = '沈桂兰等3人'
    // The same call as at the start now begins an identity change, after all three have been
    // received at home.
    await office(1, 2, 3)
    expect(await handle(official, '下达身份变更', all, '下达')).toEqual(['陈建国', '刘淑芬'])
    for (const page of [worker, director]) await handle(page, '社区落实', all, '已落实')
    await follow(official, '身份变更通知：沈桂兰等3人，已办结')
    await expect(official.getByText('人员身份：已解除管控人员')).toHaveCount(3)
  },
)

/** A workflow may have got a step that this version of the app doesn't know. */
async function renameStep(route: Route) {
  const response = await route.fetch()
  // \W+ spans the quotes and the colon between key and value, and $1 puts them back:
  // "taskCode":"研判方舱医院" becomes "taskCode":"出院研判". Without a g flag just the first hit changes.
  const body = (await response.text()).replace(/(taskCode\W+)研判方舱医院/, '$1出院研判')
  await route.fulfill({ response, body })
}

test('the ill go to two hospitals, each of which receives its own', async ({ browser, address }) => {
  test.slow()
  const phones = ['official', 'staff25', 'staff39', 'staff40'].map((name) => phoneOf(browser, address, name))
  const [official, street, ...hospitals] = (await Promise.all(phones)) as [Page, Page, Page, Page]
  const choices = official.getByRole('button', { name: /转入方舱/ })
  await go(official, '首页')
  await official.getByText(/待办\d+项/).tap()
  const transfer = cards(official).filter({ hasText: '人员转运：阿古拉、龙小梅' })
  // Holds for one reply: the first opening meets an unknown step, the second finds the form.
  await official.route(/getywconfig/, renameStep, { times: 1 })
  await transfer.tap()
  await expect(official.getByText(/当前版本没有.*的表单/)).toBeVisible()
  await expect(people(official)).toHaveCount(2)
  await back(official)
  await transfer.tap()
  await choices.first().tap()
  await official.getByRole('option', { name: '湖滨会展中心方舱' }).tap()
  await press(official, '退回')
  await official.getByPlaceholder('退回意见').fill('请核对转运模式')
  await sheet(official).locator('.next-dialog-send').tap()
  await expect(sheet(official)).toHaveCount(0)
  // Another way begins anew, also for whoever takes it back.
  await follow(street, '请核对转运模式')
  for (const mode of ['病例康复转运', '阳性病例转运']) await fill(street, { 转运模式: [mode] })
  await pass(street, '提交申请')
  for (let pages = 0; pages < 2; pages++) await back(street)

  await back(official)
  await transfer.tap()
  await expect(choices.first()).toContainText('请选择')
  await press(official, '研判完成')
  await expect(told(official)).toHaveText('请为所有人员配置方舱/医院')
  for (const [place, name] of ['澜川市第一医院', '湖滨会展中心方舱'].entries()) {
    await choices.nth(place).tap()
    await official.getByRole('option', { name }).tap()
  }
  await pass(official, '研判完成')

  // The official handles the next step too, so the page goes on without a message, and the choices
  // just made have to show in it.
  await expect(choices).toContainText(['澜川市第一医院', '湖滨会展中心方舱'])
  await press(official, '增加')
  await fill(official, { 车辆车牌: ['蒙G·A1206'], 备注: '负压车' })
  expect(await pass(official, '确认转运')).toEqual(['杨立新', '张晨曦'])
  for (const [place, name] of ['阿古拉', '龙小梅'].entries()) {
    // The places line up: staff39 receives 阿古拉 and staff40 receives 龙小梅, in the order in which the
    // hospitals were chosen.
    const hospital = hospitals[place]!
    await follow(hospital, '请办理“医院接收”')
    await expect(people(hospital)).toHaveText([`NO.1 ${name}`])
    await expect(hospital.getByText('备注：负压车')).toBeVisible()
    await pass(hospital, '确认接收')
  }
  await follow(street, '人员转运：阿古拉、龙小梅，已办结')
})

test('identities change with the last approval, and nobody is in two workflows at once', async ({
  page,
  signInAs,
  open,
}) => {
  test.slow()
  const handle = handling(page, signInAs, open)
  await handle('worker', '身份转变：段雨桐、毛建军')
  await press(page, '提交申请')
  await expect(told(page)).toHaveText('请选择人员转变身份信息')
  await fill(page, { 身份转变: ['治愈人员'] })
  await press(page, '提交申请')
  await expect(told(page)).toHaveText('请选择确认时间信息')
  await page.getByLabel('变更时间').tap()
  await press(page, '确定')
  // Removes 毛建军; the next tap meets the button of the one person left and is refused. Hence the
  // official looks for 段雨桐 alone below.
  await page.locator('.people-form-person').last().getByRole('button', { name: '移除' }).tap()
  await press(page, '移除')
  await expect(told(page)).toHaveText('至少保留一位人员的数据')
  await pass(page, '提交申请')

  await handle('official', '身份转变：段雨桐')
  await expect(page.getByLabel('身份转变')).toHaveCount(0)
  await pass(page, '审核通过')
  await expect(page.getByText('人员身份：治愈人员')).toBeVisible()
})

test('all go to one kind of place, never to one where nobody is in charge', async ({ page, signInAs, open }) => {
  test.slow()
  const handle = handling(page, signInAs, open)
  // Works twice because the return in between brings the matter back to the worker. The result
  // decides which places the official may choose: 方舱 for 阳性, 隔离点 for 阴性.
  const apply = async (result: string) => {
    await handle('worker', '隔离转运：蒋丽华、白志勇')
    await fill(page, { 核酸状态: [result] })
    await pass(page, '提交申请')
    await handle('official', '隔离转运：蒋丽华、白志勇')
  }
  // Whoever was meant for a hospital by mistake is asked about anew.
  await apply('阳性')
  await page
    .getByRole('button', { name: /转入方舱/ })
    .first()
    .tap()
  await page.getByRole('option', { name: '澜川市第一医院' }).tap()
  await press(page, '退回')
  await page.getByPlaceholder('退回意见').fill('结果应为阴性')
  await sheet(page).locator('.next-dialog-send').tap()
  await expect(sheet(page)).toHaveCount(0)

  await apply('阴性')
  const choices = page.getByRole('button', { name: /转入隔离点/ })
  await choices.first().tap()
  await page.getByRole('option', { name: '站前宾馆隔离点' }).tap()
  // The reception goes to whoever is in charge of the site, so a site without such a person is
  // turned down and another has to be chosen.
  await expect(told(page)).toContainText('站前宾馆隔离点没有设置负责人')
  await choices.first().tap()
  await page.getByRole('option', { name: '梅岭党校隔离点' }).tap()
  // Whoever is taken home is on record at no other place.
  for (const kind of ['居家', '集中隔离点']) await fill(page, { 转入地点: [kind] })
  await expect(choices.first()).toContainText('请选择')
  for (const [place, name] of ['湖畔酒店隔离点', '书香宾馆隔离点'].entries()) {
    await choices.nth(place).tap()
    await page.getByRole('option', { name }).tap()
  }
  await pass(page, '提交')

  await handle('official', '隔离转运：蒋丽华、白志勇')
  await press(page, '增加')
  await fill(page, { 车辆车牌: ['蒙G·A1206'], 车辆司机: '孟庆海' })
  // Each site has its own receiver, so 高峰 gets just 蒋丽华, who was put in the first one.
  expect(await pass(page, '确认转运')).toEqual(['高峰', '马小军'])
  await handle('police', '隔离转运：蒋丽华、白志勇')
  await expect(people(page)).toHaveText(['NO.1 蒋丽华'])
  await expect(page.getByText('车辆司机：孟庆海')).toBeVisible()
})
