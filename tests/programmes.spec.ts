/*
 * Plays whole procedures between several accounts: a burning plan, a message to the community, a
 * claimed activity and an application for cheaper fuel. Each account works on its own page from
 * phoneOf, and the next person often enters through the text of a notice that the previous step
 * caused. The steps therefore can't be reordered: a notice must exist before follow can find it,
 * and reopen comes before a page is led somewhere new. Failing answers are armed through
 * api/test/disturb and hit one request, after which the same button works.
 */
import { readFile } from 'node:fs/promises'
import { attach, cards, fill, follow, go, killApp, press, reopen } from './support/form.ts'
import { callAs } from './support/session.ts'
import { expect, test } from './support/test.ts'
import { field, told } from './support/view.ts'

test('a village asks to burn straw, is refused, changes the plan, is allowed to and has it archived', async ({
  phoneOf,
  address,
}) => {
  const village = await phoneOf('worker')
  // Arms one failing answer for a path and method. The press that follows meets it, and repeating
  // the press goes through.
  const refuse = (refusal: object) => village.request.post(`${address}/api/test/disturb`, { data: refusal })
  await go(village, '更多应用', '烧除计划')
  await refuse({ path: 'cityservice/strawburnprohibitperiod', method: 'POST', msg: '' })
  await press(village, '新增')
  await expect(told(village)).toHaveText('明日处于禁烧期，不可以开展计划烧除工作！！')
  await press(village, '新增')
  // The labels are taken as patterns, which is why the brackets around 亩 are escaped. The comma in
  // 1,1 makes the area unreadable as a number, so the form refuses it before the plan counts.
  await fill(village, { '计划残茬烧除面积\\(亩\\)': '1,1', '计划岗地、洼地烧除面积\\(亩\\)': '2.2', 备注: '河滩地' })
  await press(village, '提交')
  await expect(told(village)).toHaveText(/^请用数字填写面积/)
  await fill(village, { '计划残茬烧除面积\\(亩\\)': '1.1' })
  const refusal = { path: 'cityservice/strawburnywmain', method: 'POST', msg: '本月计划已满' }
  await refuse(refusal)
  await press(village, '提交')
  await expect(told(village)).toHaveText(refusal.msg)
  // The entry survives the refusal and is shown with two decimals, 1.1 as 1.10.
  await expect(field(village, '计划残茬烧除面积')).toHaveValue('1.10')
  await press(village, '提交')
  // 1.1 and 2.2 add up to 3.3000000000000003 in floating point, so 3.3亩 on the card also shows
  // that the total is rounded.
  await expect(cards(village).first()).toContainText('计划烧除总量：3.3亩')

  const township = await phoneOf('official')
  await follow(township, '杨柳社区上报了3.3亩的烧除计划')
  // For the village, this deletion is the refusal: the notice that follows says the plan was not
  // approved, and opening it brings back the values that were reported.
  await press(township, '删除')
  await press(township, '确认')
  await expect(told(township)).toHaveText('上报信息删除成功')

  await reopen(village)
  await follow(village, '您上报的3.3亩烧除计划未通过审核')
  await expect(field(village, '计划残茬烧除面积')).toHaveValue('1.10')
  await expect(field(village, '备注')).toHaveValue('河滩地')
  // The other area stays at 1.1, which gives the total of 1.6 that identifies the plan from here
  // on.
  await fill(village, { '计划岗地、洼地烧除面积\\(亩\\)': '0.5' })
  await press(village, '提交')
  await expect(told(village)).toHaveText('保存成功!!')
  // The old refusal now leads to the plan that took its place.
  await reopen(village)
  await follow(village, '您上报的3.3亩烧除计划未通过审核')
  // The label is also present in hidden parts of the document, so the visible one is picked, and
  // its parent holds label and number together.
  await expect(village.getByText('计划烧除总量(亩)').filter({ visible: true }).locator('..')).toContainText('1.6')
  // A plan that has been reported again can be read through the old notice but offers no second
  // submission.
  await expect(village.getByRole('button', { name: '提交' }).filter({ visible: true })).toHaveCount(0)

  // Locators search anew at each use. Both can be declared before the page is reopened, and plan
  // finds the card in the list behind the board as well as in the review list.
  const plan = cards(township).filter({ hasText: '1.6亩' })
  const waiting = township.locator('.board-row:visible', { hasText: '湖滨区' }).locator('dd').first()
  await reopen(township)
  await go(township, '更多应用', '秸秆残茬处置看板')
  // The two waiting plans include this one, as the tap on the number shows. Once it is archived at
  // the end, the board must say 1.
  await expect(waiting).toHaveText('2')
  await waiting.tap()
  await expect(plan).toBeVisible()
  await reopen(township)
  await go(township, '更多应用', '烧除计划审核')
  await plan.tap()
  await press(township, '提交')
  // Some card has to be visible first. A list that is still loading has no cards either, and the
  // count of zero below would pass on it too early.
  await expect(cards(township).first()).toBeVisible()
  await expect(plan).toHaveCount(0)

  await reopen(village)
  await go(village, '更多应用', '完成情况')
  await expect(cards(village).first()).toContainText('1.6亩')
  await reopen(village)
  await follow(village, '您上报的1.6亩烧除计划已批复')
  await press(village, '确认完成，提交归档')
  // With no measured area entered the total is 0, which the page questions but doesn't forbid.
  // Cancelling leaves the form open for the real figure.
  await expect(village.getByText('实际烧除总量为0亩，确定提交吗？')).toBeVisible()
  await press(village, '取消')
  await fill(village, { '实际残茬烧除面积\\(亩\\)': '1.5' })
  await attach(village, true, '相册')
  // The colleague must have the same plan open and filled in before the village submits, otherwise
  // there would be no competing entry to turn away.
  const colleague = await phoneOf('director')
  await go(colleague, '更多应用', '完成情况')
  await cards(colleague).filter({ hasText: '1.6亩' }).tap()
  await fill(colleague, { '实际残茬烧除面积\\(亩\\)': '1.4' })
  await attach(colleague, true, '相册')
  await press(village, '确认完成，提交归档')
  await expect(told(village)).toHaveText('提交成功')
  // Whoever was slower can still read what was measured.
  await press(colleague, '确认完成，提交归档')
  const unsent = colleague.locator('.page-card', { hasText: '您填写的内容没有提交' })
  await expect(unsent).toContainText('实际残茬烧除面积(亩)：1.40')
  await expect(unsent.locator('.file-tile')).toHaveCount(1)

  // The notice names 1.5, the figure sent first; the colleague's 1.4 has not replaced it.
  await reopen(township)
  await follow(township, '杨柳社区已烧除1.5亩，请确认完成情况')
  await fill(township, { 完成情况审核说明: '属实' })
  await press(township, '确认完成，同意归档')
  await expect(told(township)).toHaveText('提交成功')
  await reopen(township)
  await go(township, '更多应用', '秸秆残茬处置看板')
  await expect(waiting).toHaveText('1')

  await reopen(village)
  await follow(village, '您填报的1.5亩烧除完成情况已确认')
  await expect(village.getByText('属实').filter({ visible: true })).toBeVisible()
})

test('a message of a resident is sent once, reaches the community, and its answer the sender', async ({ phoneOf }) => {
  const resident = await phoneOf('resident')
  await go(resident, '更多应用', '留言板')
  await press(resident, '新增')
  await fill(resident, { 留言类型: ['咨询'], 留言内容: '图书角几点关门？' })
  // Both clicks happen within one script call, so no answer from the server and no later redraw
  // can come between them. A form that disables its button too late would send twice.
  await resident.getByRole('button', { name: '保存' }).evaluate((button: HTMLElement) => {
    button.click()
    button.click()
  })
  // Two messages were there before, so a fourth card would reveal a double sending.
  await expect(cards(resident)).toHaveCount(3)
  await expect(cards(resident).first()).toContainText('未回复')

  const colleague = await phoneOf('worker')
  await follow(colleague, '林晓雯留言“图书角几点关门？”')
  // Typed but never sent. It stays on the colleague's page as a draft while the director answers
  // the same message.
  await fill(colleague, { 回复内容: '六点。' })

  const community = await phoneOf('director')
  await follow(community, '林晓雯留言“图书角几点关门？”')
  // The field is awaited so that the complaint about an empty reply comes from the loaded form.
  await field(community, '回复内容').waitFor()
  await press(community, '回复')
  await expect(told(community)).toHaveText('请填写回复信息！！')
  await fill(community, { 回复内容: '晚上八点。' })
  await press(community, '回复')
  await expect(told(community)).toHaveText('回复成功！！')
  // What was never sent doesn't stand in the place of the answer.
  await expect((await killApp(colleague)).getByText('晚上八点。')).toBeVisible()
  await reopen(community)
  await go(community, '更多应用', '留言管理')
  await expect(cards(community).first()).toContainText('已回复')
  await expect(cards(community).first().getByRole('button', { name: '回复' })).toHaveCount(0)

  await reopen(resident)
  await follow(resident, '您的留言“图书角几点关门？”已回复')
  await expect(resident.getByText('回复内容').locator('..')).toContainText('晚上八点。')
  await reopen(resident)
  await go(resident, '更多应用', '留言板')
  await cards(resident).first().getByRole('button', { name: '查看详情' }).tap()
  await expect(resident.getByText('晚上八点。').filter({ visible: true })).toBeVisible()
})

test('an activity is claimed for a volunteer team, and its publisher reads what came of it', async ({ phoneOf }) => {
  const team = await phoneOf('worker')
  await go(team, '更多应用', '活动认领')
  await cards(team).first().tap()
  await press(team, '认领活动')
  await expect(told(team)).toHaveText('请选择认领身份')
  await fill(team, { 身份选择: ['（志愿者队伍）湖滨区护河志愿队'] })
  await press(team, '认领活动')
  await press(team, '确认')
  await expect(cards(team).first()).toContainText('已认领团队数：1')
  await expect(cards(team).first().getByText('已认领', { exact: true })).toBeVisible()

  const publisher = await phoneOf('official')
  await follow(publisher, '湖滨区护河志愿队认领了“澜河两岸清洁行动”')
  await expect(publisher.getByText('沿澜河北岸清理')).toBeVisible()

  await reopen(team)
  await follow(team, '您已代表湖滨区护河志愿队认领“澜河两岸清洁行动”')
  await press(team, '活动纪实')
  await expect(team.getByText('列表为空')).toBeVisible()
  await press(team, '添加')
  await fill(team, { 纪实内容: '清理垃圾十二袋。' })
  await press(team, '提交纪实')
  // The text alone isn't enough; a record of an activity needs at least one picture.
  await expect(told(team)).toHaveText('请上传纪实图片!')
  await attach(team, true, '从手机相册选择')
  await press(team, '提交纪实')
  await press(team, '确认')
  // The check expects a single element, so it would also fail if the record had been stored as two
  // cards.
  await expect(cards(team)).toContainText('清理垃圾十二袋。')
  // An address under sys-file shows that the picture comes from the server and isn't a local
  // preview.
  await expect(cards(team).locator('img')).toHaveAttribute('src', /\/sys-file\//)

  await reopen(publisher)
  await follow(publisher, '陈建国填写了“澜河两岸清洁行动”的活动纪实')
  await expect(publisher.getByText('清理垃圾十二袋。').filter({ visible: true })).toBeVisible()
})

test('a refused application for cheaper fuel is made again with its papers', async ({ phoneOf, address }) => {
  const page = await phoneOf('neighbour')
  await go(page, '更多应用', '信易油')
  await expect(page.getByText('审批表没有加盖单位公章')).toBeVisible()
  await press(page, '重新申请')
  await expect(page.locator('.proof-picture img')).toHaveCount(4)
  // Each button asks the server something different first. The key is the button's name and the
  // value the request that is made to fail, so the message also tells which lookup was behind the
  // press.
  const lookUps = {
    提交: 'citydata/dxbasepeople/getInfoByIdCardAndFullNameAndDeptId',
    保存: 'xinyong/dxaction/getByUserId',
  }
  for (const [button, path] of Object.entries(lookUps)) {
    await page.request.post(`${address}/api/test/disturb`, {
      data: { path, method: 'GET', msg: `${button}前查询失败` },
    })
    await press(page, button)
    await expect(told(page)).toHaveText(`${button}前查询失败`)
  }
  // A name that doesn't fit the registered resident is turned down, and the form stays open for
  // the full name.
  await fill(page, { 申请人姓名: '孙玉' })
  await press(page, '提交')
  await expect(told(page)).toHaveText('人房关联(未通过),不能申请！')
  await fill(page, { 申请人姓名: '孙玉珍', 单位: '市第一中学/高中部' })
  await press(page, '取消')
  await expect(page.getByRole('dialog')).toContainText('填写的内容还没有保存')
  // The dialog has a button of the same name as the page. This one belongs to the dialog and keeps
  // the form with its unsaved entries, which the download then uses.
  await page.getByRole('dialog').getByRole('button', { name: '取消' }).tap()
  // The wait begins before the tap, since a quick download could otherwise start unnoticed.
  const downloading = page.waitForEvent('download')
  await page.getByRole('button', { name: '下载单位审批表' }).tap()
  const download = await downloading
  expect(download.suggestedFilename()).toBe('信易油单位审批表.docx')
  // The file is read as plain UTF-8, which works as long as the document's text stands in it
  // uncompressed. The slash in the workplace must arrive in the text unchanged.
  expect(await readFile(await download.path(), 'utf8')).toContain('单位：市第一中学/高中部')
  await press(page, '提交')
  await expect(told(page)).toHaveText('请先阅读并同意《履约践诺》后，再继续操作！')
  await page.getByRole('checkbox', { name: '已阅读并同意' }).tap()
  await press(page, '提交')
  await expect(page.getByText('您的资料正在审核中')).toBeVisible()

  const own = await callAs(page, address, 'neighbour', 'GET', 'xinyong/dxaction/getByUserId/4')
  const { id } = (own.data as { data: { id: number } }).data
  // The applicant may not approve the own application: the same request gives code 1 here and code
  // 0 from the administrator.
  expect((await callAs(page, address, 'neighbour', 'PUT', 'xinyong/dxaction', { id, auditStatus: 1 })).code).toBe(1)
  expect((await callAs(page, address, 'admin', 'PUT', 'xinyong/dxaction', { id, auditStatus: 1 })).code).toBe(0)
  await reopen(page)
  await follow(page, '您的信易油申请已通过审核')
  await expect(page.getByText('恭喜您通过')).toBeVisible()
})
