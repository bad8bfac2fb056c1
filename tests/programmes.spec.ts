import type { Page } from '@playwright/test'
import { attach, cards, fill, press } from './support/form.ts'
import { callAs } from './support/session.ts'
import { expect, test } from './support/test.ts'
import { field, told } from './support/view.ts'

/** Opens the newest message of a channel, as its reader does, and what it leads to. */
async function follow(page: Page, open: (path?: string) => Promise<void>, channel: string, text: string) {
  await open('pages/msg/index')
  await page.getByText(channel, { exact: true }).filter({ visible: true }).tap()
  const message = page.locator('.page:visible').getByText(text).last()
  await message.waitFor()
  await page.getByText('查看详情').filter({ visible: true }).last().tap()
}

test('a plan to burn straw survives a refusal, and tells whoever has to act next', async ({
  page,
  open,
  signInAs,
  address,
}) => {
  await signInAs('worker')
  await open('views/cityservice/strawburn/jhtb/tbPage')
  await fill(page, { '计划残茬烧除面积\\(亩\\)': '1,1', '计划岗地、洼地烧除面积\\(亩\\)': '2.2' })
  await press(page, '提交')
  await expect(told(page)).toHaveText(/^面积应为数字/)
  await fill(page, { '计划残茬烧除面积\\(亩\\)': '1.1' })
  const refusal = { path: 'cityservice/strawburnywmain', method: 'POST', msg: '本月计划已满' }
  await page.request.post(`${address}/api/test/disturb`, { data: refusal })
  await press(page, '提交')
  await expect(told(page)).toHaveText(refusal.msg)
  await expect(field(page, '计划残茬烧除面积')).toHaveValue('1.10')
  await press(page, '提交')
  await expect(told(page)).toHaveText('保存成功!!')

  await signInAs('official')
  await follow(page, open, '秸秆烧除', '杨柳社区上报了3.3亩的烧除计划')
  await press(page, '提交')
  await expect(told(page)).toHaveText('提交成功')
  await follow(page, open, '秸秆烧除', '杨柳社区上报了3.3亩的烧除计划')
  await expect(page.getByText('村级烧除')).toBeVisible()
  await expect(page.getByRole('button', { name: '提交' }).filter({ visible: true })).toHaveCount(0)

  await signInAs('worker')
  await follow(page, open, '秸秆烧除', '您上报的烧除计划已批复')
  await attach(page, true, '相册')
  await press(page, '确认完成，提交归档')
  await expect(told(page)).toHaveText('提交成功')
})

test('a message of a resident is answered once, and the answer reaches its sender', async ({
  page,
  open,
  signInAs,
}) => {
  const board = 'views/cityservice/messageboard'
  await signInAs('resident')
  await open(`${board}/dxmessageboard/index`)
  await press(page, '新增')
  await fill(page, { 留言类型: ['咨询'], 留言内容: '图书角几点关门？' })
  await press(page, '保存')
  await expect(cards(page)).toHaveCount(3)
  await expect(cards(page).first()).toContainText('未回复')

  await signInAs('director')
  await open(`${board}/dxmessagereply/index`)
  await cards(page).first().getByRole('button', { name: '回复' }).tap()
  await field(page, '回复内容').waitFor()
  await press(page, '回复')
  await expect(told(page)).toHaveText('请填写回复信息！！')
  await fill(page, { 回复内容: '晚上八点。' })
  await press(page, '回复')
  await expect(cards(page).first()).toContainText('已回复')
  await expect(cards(page).first().getByRole('button', { name: '回复' })).toHaveCount(0)

  await signInAs('resident')
  await follow(page, open, '留言板', '您的留言已回复')
  await expect(page.getByText('回复内容').locator('..')).toContainText('晚上八点。')
  await open(`${board}/dxmessageboard/index`)
  await cards(page).first().getByRole('button', { name: '查看详情' }).tap()
  await expect(page.getByText('晚上八点。').filter({ visible: true })).toBeVisible()
})

test('an activity is claimed for a volunteer team, and a record of it kept', async ({ page, open, signInAs }) => {
  const folder = 'views/cityservice/socialwork'
  await signInAs('worker')
  await open(`${folder}/activityclaim/index`)
  await cards(page).first().tap()
  await press(page, '认领活动')
  await expect(told(page)).toHaveText('请选择认领身份')
  await fill(page, { 身份选择: ['（志愿者队伍）湖滨区护河志愿队'] })
  await press(page, '认领活动')
  await press(page, '确认')
  await expect(cards(page).first()).toContainText('已认领团队数：1')
  await expect(cards(page).first().getByText('已认领', { exact: true })).toBeVisible()

  await open(`${folder}/activityrecords/index`)
  await cards(page).filter({ hasText: '澜河两岸清洁行动' }).tap()
  await press(page, '活动纪实')
  await expect(page.getByText('列表为空')).toBeVisible()
  await press(page, '添加')
  await fill(page, { 纪实内容: '清理垃圾十二袋。' })
  await press(page, '提交纪实')
  await expect(told(page)).toHaveText('请上传纪实图片!')
  await attach(page, true, '从手机相册选择')
  await press(page, '提交纪实')
  await press(page, '确认')
  await expect(cards(page)).toContainText('清理垃圾十二袋。')
})

test('a refused application for cheaper fuel is made again with its papers', async ({
  page,
  open,
  signInAs,
  address,
}) => {
  await signInAs('neighbour')
  await open('views/xinyong/index')
  await expect(page.getByText('审批表没有加盖单位公章')).toBeVisible()
  await press(page, '重新申请')
  await fill(page, { 申请人姓名: '孙玉' })
  await press(page, '提交')
  await expect(told(page)).toHaveText('人房关联(未通过),不能申请！')
  await fill(page, { 申请人姓名: '孙玉珍', 单位: '市第一中学/高中部' })
  await press(page, '取消')
  await expect(page.getByRole('dialog')).toContainText('填写的内容还没有保存')
  await page.getByRole('dialog').getByRole('button', { name: '取消' }).tap()
  const download = page.waitForEvent('download')
  await page.getByRole('button', { name: '下载单位审批表' }).tap()
  expect((await download).suggestedFilename()).toBe('信易油单位审批表.docx')
  await press(page, '提交')
  await expect(told(page)).toHaveText('请先阅读并同意《履约践诺》后，再继续操作！')
  await page.getByRole('checkbox', { name: '已阅读并同意' }).tap()
  await press(page, '提交')
  await expect(page.getByText('您的资料正在审核中')).toBeVisible()

  const own = await callAs(page, address, 'neighbour', 'GET', 'xinyong/dxaction/getByUserId/4')
  const { id, company } = (own.data as { data: { id: number; company: string } }).data
  expect(company).toBe('市第一中学/高中部')
  expect((await callAs(page, address, 'neighbour', 'PUT', 'xinyong/dxaction', { id, auditStatus: 1 })).code).toBe(1)
  expect((await callAs(page, address, 'admin', 'PUT', 'xinyong/dxaction', { id, auditStatus: 1 })).code).toBe(0)
  await follow(page, open, '信易油', '您的信易油申请已通过审核')
  await expect(page.getByText('恭喜您通过')).toBeVisible()
})
