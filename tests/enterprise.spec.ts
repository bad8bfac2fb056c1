import type { Page } from '@playwright/test'
import { attach, cards, fill, press, search } from './support/form.ts'
import { callAs } from './support/session.ts'
import { expect, test } from './support/test.ts'
import { openNotice, told } from './support/view.ts'

test.use({ geolocation: { longitude: 121.003, latitude: 43.002 }, permissions: ['geolocation'] })

const folder = 'views/cityservice/gsl'

/** The newest record of a resource, as the federation's office finds it, which has no page in the app. */
async function newest(page: Page, address: string, resource: string) {
  const { data } = await callAs(page, address, 'official', 'GET', `cityservice/${resource}/page`)
  return (data as { records: { id: number }[] }).records[0]!
}

test('a user is bound to an enterprise, offers something and is asked about it', async ({
  page,
  open,
  signInAs,
  address,
}) => {
  test.slow()
  await signInAs('resident')
  await open(`${folder}/index`)
  await expect(page.getByText('当前还未绑定企业')).toBeVisible()
  await page.getByRole('button', { name: '困难诉求' }).tap()
  await expect(told(page)).toHaveText('请先绑定企业信息')

  await press(page, '绑定企业')
  await fill(page, { 企业名称: '杨柳果品有限公司', 企业联系方式: '13900000301', 企业地址: '杨柳社区8号' })
  await press(page, '保存数据')
  await expect(told(page)).toHaveText('保存成功')
  await fill(page, { 企业身份: ['法定代表人'], 联系方式: '13800000002' })
  await press(page, '提交审核')
  await expect(told(page)).toHaveText('请填写营业执照。')
  await attach(page, true, '相册', '营业执照')
  await attach(page, true, '相册', '法人身份证')
  await press(page, '提交审核')
  await press(page, '确认')
  await expect(told(page)).toHaveText('绑定企业身份成功，请等待审核')
  await press(page, '绑定企业')
  await expect(page.getByText('审核中')).toBeVisible()
  await expect(page.getByRole('button', { name: '提交审核' })).toBeHidden()

  const application = await newest(page, address, 'gslenterpriseaudit')
  const adopt = 'cityservice/gslenterpriseaudit/getAdoptDwglEnterprise'
  expect((await callAs(page, address, 'resident', 'POST', adopt, application)).msg).toBe('您没有权限进行此操作')
  await callAs(page, address, 'official', 'POST', adopt, application)
  await open('pages/msg/index')
  await openNotice(page, '您的企业身份绑定已通过审核')
  await expect(page.getByText('杨柳果品有限公司-法定代表人')).toBeVisible()

  await open(`${folder}/index`)
  await expect(page.getByText('杨柳果品有限公司')).toBeVisible()
  await page.getByRole('button', { name: '供需对接' }).tap()
  await press(page, '新增')
  await fill(page, { 联系人: '林晓雯', 联系电话: '13800000002', 发布类型: ['供给'], 价格: '6.5', 在线沟通: ['是'] })
  await fill(page, { 供需描述: '本地苹果，整箱批发' })
  await page.getByLabel('有效期限').tap()
  await press(page, '确定')
  await press(page, '发布')
  await expect(told(page)).toHaveText('供需已发布，请等待审核!')
  const mine = cards(page).filter({ hasText: '杨柳果品有限公司' })
  await page.getByRole('tab', { name: '我的发布' }).tap()
  await expect(mine).toBeVisible()
  await page.getByRole('tab', { name: '供给' }).tap()
  await expect(cards(page).first()).toBeVisible()
  await expect(mine).toBeHidden()
  const post = await newest(page, address, 'gslsupplydemand')
  await callAs(page, address, 'official', 'PUT', 'cityservice/gslsupplydemand', { ...post, examineSign: '已通过' })

  await signInAs('neighbour')
  await open(`${folder}/gslsupplyanddemand/index`)
  await search(page, '杨柳')
  await mine.tap()
  await press(page, '在线咨询')
  await page.getByRole('textbox').fill('苹果还有吗？')
  await press(page, '发送')
  await signInAs('resident')
  await open('pages/msg/index')
  await expect(page.getByText('苹果还有吗？')).toBeVisible()
  await openNotice(page, '您发布的供需信息已通过审核')
  await expect(page.getByText('本地苹果，整箱批发')).toBeVisible()
  await expect(page.getByRole('button', { name: '在线咨询' })).toBeHidden()
})

test('a legal question is answered, to whoever has asked it alone', async ({ page, open, signInAs, address }) => {
  await signInAs('neighbour')
  await open(`${folder}/newgsl/index`)
  await page.getByRole('button', { name: '法律服务' }).tap()
  await page.getByText('法律咨询').tap()
  await press(page, '咨询')
  await press(page, '新增')
  await fill(page, { 企业名称: '荷塘人家餐饮有限公司', 姓名: '孙玉珍', 电话: '13800000004', 咨询标题: '商标被抢注' })
  await press(page, '保存')
  await expect(told(page)).toHaveText('请填写咨询简介')
  await fill(page, { 咨询简介: '用了十年的店名被别人注册了商标，还能继续用吗？' })
  await press(page, '保存')
  await expect(told(page)).toHaveText('保存成功!!')
  await expect(cards(page).first()).toContainText('商标被抢注')

  const { id } = await newest(page, address, 'gsllegaladvice')
  const reply = { adviceId: id, hfText: '可以在原有范围内继续使用。' }
  const answer = (who: string) => callAs(page, address, who, 'POST', 'cityservice/gsladvicereply', reply)
  expect((await answer('worker')).code).toBe(1)
  expect((await answer('official')).code).toBe(0)
  await open('pages/msg/index')
  await openNotice(page, '您咨询的“商标被抢注”有了回复')
  await expect(page.getByText(reply.hfText)).toBeVisible()
  await signInAs('resident')
  await open(`${folder}/gsllegaladvice/see?id=${id}`)
  await expect(page.getByText('该记录不存在或已被删除')).toBeVisible()
})

test('a visit begins with the place and is completed later', async ({ page, open, signInAs, context }) => {
  const visits = 'views/cityservice/enterprise'
  await signInAs('worker')
  await context.clearPermissions()
  await open(`${visits}/sign`)
  await press(page, '提交定位信息')
  await expect(page.getByText('请打开定位服务功能')).toBeVisible()

  await context.grantPermissions(['geolocation'])
  await open(`${visits}/sign`)
  await expect(page.getByText('澜川市')).toBeVisible()
  await press(page, '提交定位信息')
  await expect(told(page)).toHaveText('走访记录填写成功！')

  await open(`${visits}/index`)
  await cards(page).first().getByRole('button', { name: '信息补充' }).tap()
  const talk = ['与企业负责人见面情况', '企业问题难题收集情况解决', '摸清企业采购品和产品', '帮助企业拓展思路提出建议']
  await fill(page, Object.fromEntries(talk.map((label) => [label, `${label}：良好`])))
  await press(page, '提交打卡信息')
  await expect(told(page)).toHaveText('请选择,企业名称！')
  await fill(page, { 企业名称: ['书香苑图书有限公司'] })
  await press(page, '提交打卡信息')
  await expect(cards(page).first()).toContainText('书香苑图书有限公司')
  await cards(page).first().getByRole('button', { name: '走访详情' }).tap()
  await expect(page.getByText('帮助企业拓展思路提出建议：良好')).toBeVisible()
})
