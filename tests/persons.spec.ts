import type { Page } from '@playwright/test'
import { idNumber } from '../server/city/people.ts'
import { cards, fill, press, search } from './support/form.ts'
import { callAs } from './support/session.ts'
import { expect, test } from './support/test.ts'
import { field, told } from './support/view.ts'

const special = 'views/citydata/teshurenqun'
const register = 'views/citydata/shiyourenkou'
const home = ['内蒙古自治区', '澜川市', '湖滨区', '柳荫街道', '杨柳社区']

/** Fills in the first two steps of somebody whom the city does not know yet. */
async function enterPerson(page: Page, number: string, name: string) {
  await fill(page, { 身份证号: number })
  await page.getByRole('button', { name: '系统查询' }).tap()
  await expect(field(page, '请选择性别')).toHaveText('男')
  await fill(page, { 姓名: name, 联系方式: '13900000777', 请选择民族: ['汉族'], 籍贯: home })
  await fill(page, { 请选择婚姻状况: ['未婚'], 请选择学历: ['高中'] })
  // The political status has a star that nobody insists on.
  await press(page, '下一步')
  await expect(field(page, '所属部门')).toHaveText('杨柳社区')
  await fill(page, { 户籍地: home, '户籍门\\(楼\\)详址': '1号楼', 现住地: home, '现住门\\(楼\\)详址': '2号楼' })
  await press(page, '下一步')
}

/** Enters people in the sheet behind a field. */
async function enterContacts(page: Page, label: string, people: [name: string, phone: string][]) {
  await press(page, `查看${label}`)
  const sheet = page.getByRole('dialog', { name: label })
  while (await sheet.getByRole('button', { name: '移除' }).count())
    await sheet.getByRole('button', { name: '移除' }).first().tap()
  for (const [index, [name, phone]] of people.entries()) {
    await sheet.getByRole('button', { name: '添加' }).tap()
    await sheet.getByLabel(`${index + 1}姓名`).fill(name)
    await sheet.getByLabel(`${index + 1}联系方式`).fill(phone)
  }
  await sheet.getByRole('button', { name: '保存' }).tap()
  await expect(sheet).toBeHidden()
}

test('a drug user is added after a refusal; helpers come, and go for good', async ({
  page,
  open,
  signInAs,
  address,
}) => {
  const number = idNumber('1992-06-15', 498, '男')
  const read = async () =>
    (await callAs(page, address, 'worker', 'GET', `citydata/dxhvxidurenyuan/getByIdCard?idCard=${number}`)).data
  await signInAs('worker')
  await open(`${special}/xdry/xdryIndex`)
  await press(page, '新增')
  await press(page, '下一步')
  await expect(told(page)).toHaveText('请填写身份证号')
  await enterPerson(page, number, '钟小刚')

  await press(page, '提交')
  await expect(told(page)).toHaveText('请填写初次发现日期')
  await field(page, '初次发现日期').tap()
  await press(page, '确定')
  await fill(page, { 管控情况: ['社区戒毒'] })
  await enterContacts(page, '帮扶人信息', [
    ['曹丽娜', '13800000021'],
    ['邓志强', '13800000022'],
  ])
  const refusal = { path: 'citydata/dxhvxidurenyuan', method: 'POST', msg: '该人员正在核查' }
  await page.request.post(`${address}/api/test/disturb`, { data: refusal })
  await press(page, '提交')
  await expect(told(page)).toHaveText(refusal.msg)
  await expect(field(page, '管控情况')).toHaveText('社区戒毒')
  await press(page, '提交')
  await expect(told(page)).toHaveText('操作成功')

  await search(page, '钟小刚')
  await expect(cards(page)).toHaveCount(1)
  await expect(cards(page)).toContainText('钟*刚')
  expect(await read()).toMatchObject({ helperName: '曹丽娜,邓志强', helperTel: '13800000021,13800000022' })
  await press(page, '修改')
  await expect(page.getByText(number)).toBeVisible()
  await press(page, '下一步')
  await press(page, '下一步')
  await enterContacts(page, '帮扶人信息', [])
  await press(page, '提交')
  await expect(told(page)).toHaveText('操作成功')
  expect(await read()).toMatchObject({ helperName: '', helperTel: '', controlWay: '1', dataStatus: '已完善' })
})

test('a kind page asks for more than the wizard, and leaves the rest of the person alone', async ({
  page,
  open,
  signInAs,
  address,
}) => {
  const number = idNumber('1994-01-25', 472, '女')
  const person = async () => {
    const reply = await callAs(page, address, 'worker', 'GET', `citydata/dxbasepeople/getByIdCard/${number}`)
    return (reply.data as { data: object }).data
  }
  await signInAs('worker')
  await open(`${special}/xdry/xdry?idcard=${number}`)
  await press(page, '保存')
  await expect(told(page)).toHaveText('请填写帮扶情况')
  await expect(field(page, '犯罪情况')).toBeDisabled()
  await page.getByRole('radio', { name: '是', exact: true }).tap()
  await fill(page, { 帮扶情况: '每月走访', 吸毒原因: ['好奇'], 吸毒后果: ['失业'] })
  await press(page, '保存')
  await expect(told(page)).toHaveText('请填写犯罪情况')
  await page.getByRole('radio', { name: '否', exact: true }).tap()
  await press(page, '保存')
  await expect(told(page)).toHaveText('操作成功')

  const before = await person()
  await open(`${register}/hjrk/hjrk?idcard=${number}`)
  await fill(page, { 户主姓名: '汪国庆', 与户主关系: ['女'] })
  await press(page, '保存')
  await expect(told(page)).toHaveText('操作成功')
  const changes = { householderName: '汪国庆', relationshipHouseholder: '04', hjCzStatus: '已完善' }
  expect(await person()).toEqual({ ...before, ...changes, updateTime: expect.any(String) })
})
