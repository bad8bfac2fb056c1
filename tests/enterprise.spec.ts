/*
 * Follows enterprises through the city's app: binding a firm, trading, appeals to a confidant,
 * legal questions and visits on the spot. Phones opened with `phoneOf` act for several people at
 * once, so what one does can be watched on another's screen. Approvals go through `callAs`, with a
 * record that `newest` has just read. The first test is one chain: approval, supply post, chat and
 * appeal follow each other and share the same firm. Figures of the board are compared with a
 * reading taken beforehand, not with fixed numbers.
 */
import type { Page } from '@playwright/test'
import { attach, cards, fill, follow, go, press, reopen, search } from './support/form.ts'
import { callAs } from './support/session.ts'
import { expect, test } from './support/test.ts'
import { told } from './support/view.ts'

test.use({ geolocation: { longitude: 121.003, latitude: 43.002 }, permissions: ['geolocation'] })

const firm = '杨柳果品有限公司'

/** The newest record of a resource, as the federation's office finds it, which has no page in the app. */
async function newest(page: Page, address: string, resource: string) {
  // Nothing sorts here: the first record counts as the newest, so the endpoint's order matters,
  // and the call has to follow the step that creates the record.
  const { data } = await callAs(page, address, 'official', 'GET', `cityservice/${resource}/page`)
  return (data as { records: { id: number }[] }).records[0]!
}

test(
  'a shop owner binds her firm and seeks boxes, a printer writes to her; the city counts what she asks of it',
  { tag: '@loose' },
  async ({ phoneOf, address }) => {
    test.slow()
    const owner = await phoneOf('resident')
    const portal = ['更多应用', '民企服务平台']
    await go(owner, ...portal)
    await expect(owner.getByText('当前还未绑定企业')).toBeVisible()
    await go(owner, '困难诉求')
    await expect(told(owner)).toHaveText('请先绑定企业信息')
    await press(owner, '绑定企业')
    await fill(owner, { 企业名称: firm, 企业联系方式: '13900000301', 企业地址: '杨柳社区8号' })
    await press(owner, '保存数据')
    await expect(told(owner)).toHaveText('保存成功')
    // What has to be shown comes before what has to be typed.
    for (const paper of ['营业执照', '法人身份证']) {
      // Submitting comes first in each pass, so the refusal has to name the paper that is still
      // missing: 营业执照 at first, 法人身份证 once the former is attached.
      await press(owner, '提交审核')
      await expect(told(owner)).toHaveText(`请填写${paper}。`)
      await attach(owner, true, '相册', paper)
    }
    await press(owner, '提交审核')
    await expect(told(owner)).toHaveText('请选择企业身份')
    await fill(owner, { 企业身份: ['法定代表人'], 联系方式: '13800000002' })
    await press(owner, '提交审核')
    await press(owner, '确认')
    await expect(told(owner)).toHaveText('绑定企业身份成功，请等待审核')
    await press(owner, '绑定企业')
    await expect(owner.getByText('审核中')).toBeVisible()
    await expect(owner.getByRole('button', { name: '提交审核' })).toBeHidden()

    const application = await newest(owner, address, 'gslenterpriseaudit')
    const adopt = 'cityservice/gslenterpriseaudit/getAdoptDwglEnterprise'
    // The resident tries it first, while the application is still open. The official's answer
    // isn't checked here; the notice that the owner follows next is the proof that it worked.
    expect((await callAs(owner, address, 'resident', 'POST', adopt, application)).msg).toBe('您没有权限进行此操作')
    await callAs(owner, address, 'official', 'POST', adopt, application)
    await reopen(owner)
    await follow(owner, `您绑定“${firm}”的申请已通过审核`)
    await expect(owner.getByText(`${firm}-法定代表人`)).toBeVisible()

    await reopen(owner)
    await go(owner, ...portal, '供需对接')
    await press(owner, '新增')
    await fill(owner, { 联系人: '林晓雯', 联系电话: '13800000002', 发布类型: ['需求'], 价格: '1.5', 在线沟通: ['是'] })
    await fill(owner, { 供需描述: '求购水果包装盒，每月两千只' })
    await owner.getByLabel('有效期限').tap()
    await press(owner, '确定')
    await press(owner, '发布')
    await expect(told(owner)).toHaveText('供需已发布，请等待审核!')
    const post = (page: Page) => cards(page).filter({ hasText: firm })
    await owner.getByRole('tab', { name: '我的发布' }).tap()
    await expect(post(owner)).toBeVisible()
    await owner.getByRole('tab', { name: '需求' }).tap()
    // Some card has to be visible first. Otherwise the check that the unapproved post is absent
    // would also pass on a list that is still loading.
    await expect(cards(owner).first()).toBeVisible()
    await expect(post(owner)).toBeHidden()
    const written = await newest(owner, address, 'gslsupplydemand')
    await callAs(owner, address, 'official', 'PUT', 'cityservice/gslsupplydemand', {
      ...written,
      examineSign: '已通过',
    })

    const printer = await phoneOf('refused')
    await go(printer, ...portal, '供需对接')
    await printer.getByRole('tab', { name: '需求' }).tap()
    await search(printer, '杨柳')
    await post(printer).tap()
    await expect(printer.getByText('1.5元')).toBeVisible()
    await press(printer, '在线咨询')
    await printer.getByRole('textbox').fill('我们能做，先寄样品？')
    await press(printer, '发送')
    await reopen(owner)
    await go(owner, '消息', '我们能做，先寄样品？')
    await owner.getByRole('textbox').fill('好的，寄到杨柳社区8号')
    await press(owner, '发送')
    // The printer's phone isn't reopened: the answer has to appear in the chat that is still on
    // the screen.
    await expect(printer.getByText('好的，寄到杨柳社区8号')).toBeVisible()
    await reopen(owner)
    // The notice quotes the description only up to its first comma: 求购水果包装盒 of 求购水果包装盒，每月两千只.
    await follow(owner, '您发布的需求“求购水果包装盒”已通过审核')
    await expect(owner.getByText('求购水果包装盒，每月两千只')).toBeVisible()
    await expect(owner.getByRole('button', { name: '在线咨询' })).toBeHidden()

    const official = await phoneOf('official')
    await go(official, '更多应用', '企业诉求看板')
    /** Reported by enterprises with a confidant, of them today, and solved. */
    const figures = async () => {
      // parseInt drops whatever follows the number. It is wrapped in an arrow function because map
      // also passes the index, which parseInt would take as the radix.
      const all = (await official.locator('.board-figures dd').allInnerTexts()).map((text) => parseInt(text))
      return [all[0], all[2], all[6]]
    }
    // Waits until the board has loaded its numbers, since a baseline read too early would make the
    // later sums wrong.
    await expect.poll(async () => (await figures())[0]).toBeGreaterThan(0)
    const [reported, today, solved] = (await figures()) as [number, number, number]
    await reopen(owner)
    await go(owner, '更多应用', '企业诉求')
    await press(owner, '上报')
    await expect(owner.getByRole('textbox', { name: '单位名称' })).toHaveValue(firm)
    await fill(owner, { 统一社会信用代码: '91153002MA0000099K', 所属市区: ['湖滨区'], 诉求类别: ['道路交通'] })
    await fill(owner, { 诉求内容: '货车进不了杨柳路，希望办通行证。' })
    await press(owner, '提交')
    await expect(owner.getByText('处理进度')).toBeVisible()
    await official.getByRole('button', { name: /刷新数据/ }).tap()
    // With a baseline of 5, 1 and 2, say, the board now has to show 6, 2 and 2: the appeal is
    // reported today but not solved. After 办结 the last one becomes 3.
    await expect.poll(figures).toEqual([reported + 1, today + 1, solved])

    const matter = `${firm}：货车进不了杨柳路`
    // One round of signing, used by both handlers. The radio named by `choice` is the next person
    // for 交办 (杨立新) and the outcome for 办结 (已解决). It waits for 提交成功 because the next notice depends
    // on the finished step.
    const handle = async (page: Page, button: string, choice: string, opinion: string) => {
      await follow(page, matter)
      await press(page, button)
      await page.getByRole('radio', { name: choice }).tap()
      await page.getByRole('textbox', { name: '签批意见' }).fill(opinion)
      await page.locator('.next-dialog-send').tap()
      await expect(told(page)).toHaveText('提交成功')
    }
    await reopen(official)
    await handle(official, '交办', '杨立新', '请尽快办理')
    await handle(await phoneOf('staff39'), '办结', '已解决', '通行证已办好')
    await reopen(owner)
    await follow(owner, `${matter}，已办结：【已解决】通行证已办好`)
    await expect(owner.getByText('已办结：【已解决】通行证已办好').filter({ visible: true })).toBeVisible()
    await reopen(official)
    await go(official, '更多应用', '企业诉求看板')
    await expect.poll(figures).toEqual([reported + 1, today + 1, solved + 1])
  },
)

test('an appeal from WeChat comes to its confidant alone, who takes it on once, also where it got stuck half-way', async ({
  phoneOf,
  address,
}) => {
  const confidant = await phoneOf('staff31')
  const appeal = { coName: '湖滨面馆', coProblems: '道路交通', coProblemOther: '门前修路', xsqBmName: '东岭区' }
  const named = { ...appeal, confidentName: '欧阳慧', confidentTel: '13800000031' }
  await callAs(confidant, address, 'admin', 'POST', 'cityservice/dxwechatquestionco', named)
  /** How many appeals of the district are being handled. */
  const handling = async () => {
    // The number is read from the chart's accessible label: from “东岭区 3” comes 3. getAttribute
    // waits until the chart is there.
    const chart = confidant.getByRole('img', { name: /^企业诉求办理情况统计：/ })
    return Number(/东岭区 (\d+)/.exec((await chart.getAttribute('aria-label')) ?? '')?.[1])
  }
  await go(confidant, '更多应用', '企业诉求看板')
  const before = await handling()

  await reopen(confidant)
  await follow(confidant, '湖滨面馆有新的诉求：门前修路，请受理')
  const refusal = { path: 'cityservice/dxwechatquestionco', method: 'PUT', msg: '数据库繁忙' }
  // Registered before 受理 is pressed, so that the acceptance meets the failing PUT. It still has to
  // lead to 处理进度, count once on the board and leave a single card under 我发起的.
  await confidant.request.post(`${address}/api/test/disturb`, { data: refusal })
  await press(confidant, '受理')
  await press(confidant, '确认')
  await expect(confidant.getByText('处理进度')).toBeVisible()
  await reopen(confidant)
  await go(confidant, '更多应用', '企业诉求看板')
  await expect.poll(handling).toBe(before + 1)
  await reopen(confidant)
  await go(confidant, '更多应用', '我发起的')
  await expect(cards(confidant).filter({ hasText: '湖滨面馆' })).toHaveCount(1)
  await reopen(confidant)
  await go(confidant, '更多应用', '诉求管理')
  await expect(cards(confidant).filter({ hasText: '湖滨面馆' })).toBeVisible()
  await expect(confidant.getByRole('button', { name: '受理' })).toHaveCount(0)

  const other = await phoneOf('official')
  await go(other, '更多应用', '诉求管理')
  // Another card with 受理 shows that the list has loaded, which gives the zero count of 湖滨面馆 its
  // meaning.
  await expect(other.getByRole('button', { name: '受理' }).first()).toBeVisible()
  await expect(cards(other).filter({ hasText: '湖滨面馆' })).toHaveCount(0)
  await reopen(other)
  await go(other, '更多应用', '知心人名片')
  await expect(other.getByText('荷塘人家餐饮有限公司')).toBeVisible()
  const worker = await phoneOf('worker')
  await go(worker, '更多应用')
  await expect(worker.getByText('企业诉求看板')).toBeVisible()
  await expect(worker.getByText(/诉求管理|知心人名片/)).toHaveCount(0)
})

test('a legal question is answered, to whoever has asked it alone', async ({
  page,
  open,
  signInAs,
  phoneOf,
  address,
}) => {
  const owner = await phoneOf('neighbour')
  await go(owner, '更多应用', '民企服务平台', '法律咨询')
  await press(owner, '咨询')
  await press(owner, '新增')
  await fill(owner, { 企业名称: '荷塘人家餐饮有限公司', 姓名: '孙玉珍', 电话: '13800000004', 咨询标题: '商标被抢注' })
  await press(owner, '保存')
  await expect(told(owner)).toHaveText('请填写咨询简介')
  await fill(owner, { 咨询简介: '用了十年的店名被别人注册了商标，还能继续用吗？' })
  await press(owner, '保存')
  await expect(told(owner)).toHaveText('保存成功!!')
  await expect(cards(owner).first()).toContainText('商标被抢注')

  const { id } = await newest(owner, address, 'gsllegaladvice')
  const reply = { adviceId: id, hfText: '可以在原有范围内继续使用。' }
  const answer = (who: string) => callAs(owner, address, who, 'POST', 'cityservice/gsladvicereply', reply)
  // The worker's refused reply comes first with the same content, so the notice to the owner can
  // stem only from the official's.
  expect((await answer('worker')).code).toBe(1)
  expect((await answer('official')).code).toBe(0)
  await reopen(owner)
  await follow(owner, '您咨询的“商标被抢注”有了回复')
  await expect(owner.getByText(reply.hfText)).toBeVisible()
  await signInAs('resident')
  // The id in the address doesn't help another resident: the page speaks of a missing record, not
  // of a forbidden one.
  await open(`views/cityservice/gsl/gsllegaladvice/see?id=${id}`)
  await expect(page.getByText('该记录不存在或已被删除')).toBeVisible()
})

test('a visit begins with the place and is completed later', async ({ phoneOf }) => {
  const worker = await phoneOf('worker')
  const sent: string[] = []
  // Collects from the start, since the check below has to prove that no enterprisesign call was
  // sent without a position. Other POSTs may occur, hence the filter there.
  worker.on('request', (request) => request.method() === 'POST' && sent.push(request.url()))
  await worker.context().clearPermissions()
  // Refused, not just without an answer.
  await worker.context().grantPermissions([])
  await go(worker, '更多应用', '走访打卡')
  await press(worker, '提交定位信息')
  await expect(worker.getByText('请打开定位服务功能')).toBeVisible()
  expect(sent.filter((url) => url.includes('enterprisesign'))).toEqual([])

  await worker.context().grantPermissions(['geolocation'])
  await reopen(worker)
  await go(worker, '更多应用', '走访打卡')
  await expect(worker.getByText(/^澜川市/)).toBeVisible()
  // Further on, where no address is known, the former one doesn't stay.
  await worker.context().setGeolocation({ longitude: 121.013, latitude: 43.002 })
  // Cut off before 重新定位 is tapped, so the second lookup finds a position without an address, and
  // the visit can still be submitted.
  await worker.route(/geocoder/, (route) => route.abort())
  await press(worker, '重新定位')
  await expect(worker.getByText('已定位')).toBeVisible()
  await press(worker, '提交定位信息')
  await expect(told(worker)).toHaveText('走访记录填写成功！')
  await go(worker, '企业走访')
  await cards(worker).first().getByRole('button', { name: '信息补充' }).tap()
  const talk = ['与企业负责人见面情况', '企业问题难题收集情况解决', '摸清企业采购品和产品', '帮助企业拓展思路提出建议']
  // Each field gets its own label in its answer, so the detail page would show it if answers
  // landed in the wrong field.
  await fill(worker, Object.fromEntries(talk.map((label) => [label, `${label}：良好`])))
  await press(worker, '提交打卡信息')
  await expect(told(worker)).toHaveText('请选择,企业名称！')
  await fill(worker, { 企业名称: ['书香苑图书有限公司'] })
  await attach(worker, true, '相册')
  await press(worker, '提交打卡信息')
  await expect(cards(worker).first()).toContainText('书香苑图书有限公司')
  await cards(worker).first().getByRole('button', { name: '走访详情' }).tap()
  await expect(worker.getByText('帮助企业拓展思路提出建议：良好')).toBeVisible()
})
