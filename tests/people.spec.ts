/*
 * Tests the parts that deal with people on the demo page: looking somebody up by identity number,
 * picking staff, and uncovering masked data. Expected names and numbers belong to the server's own
 * list of people, from which one identity number is read directly. The small helpers find fields
 * by their exact label, because several parts share the page.
 */
import type { Page } from '@playwright/test'
import { people } from '../server/city/people'
import { expect, test } from './support/test'

const demo = 'views/core/demo/index?part=people'
/**
 * Fails at once if the user name is unknown, as find then gives undefined.
 */
const numberOf = (username: string) => people.find((person) => person.username === username)!.idcard!

const item = (page: Page, label: string) =>
  page.locator('.form-item').filter({ has: page.getByText(label, { exact: true }) })
const press = (page: Page, name: string) => page.getByRole('button', { name, exact: true }).tap()
const option = (page: Page, name: string | RegExp) => page.getByRole('option', { name })

test('an identity number brings the person along; a new one tells birthday and sex', async ({
  page,
  signInAs,
  open,
}) => {
  await signInAs('worker')
  await open(demo)
  const card = page.locator('.page-card').filter({ has: page.getByRole('heading', { name: '人员信息' }) })
  const value = (label: string) => card.getByLabel(label)

  await value('姓名').fill('沈桂兰')
  // Digits 7 to 14 give the birthday, 19491231, and an even 17th digit, here 2, means female. The
  // final x is lower case on purpose of the input and must be accepted.
  await value('身份证号').fill('11010519491231002x')
  await card.getByText('系统查询').tap()
  await expect(value('出生日期')).toHaveText('1949-12-31')
  await expect(value('性别')).toHaveText('女')
  await expect(card.getByText('杨柳社区')).toBeVisible()
  await expect(value('姓名')).toHaveValue('沈桂兰')

  await value('身份证号').fill(numberOf('police'))
  await card.getByText('系统查询').tap()
  // For a known number the stored name replaces the one typed before, while an unknown number left
  // it alone.
  await expect(value('姓名')).toHaveValue('高峰')
  await expect(value('联系方式')).toHaveValue('13800000009')
  await expect(card.getByText('柳荫派出所')).toBeVisible()
})

test('staff picked on two tabs reach the field that asked, and no other', async ({ page, signInAs, open }) => {
  await signInAs('official')
  await open(demo)
  const leader = item(page, '负责人*').getByRole('button')
  const members = item(page, '参与人').getByRole('button')
  await expect(members).toHaveText('陈建国,刘淑芬')

  // Left without a choice: the next answer is not for this field.
  await leader.tap()
  await option(page, '王立群').tap()
  // Going back drops the choice just made. It must not turn up in the field that opens the picker
  // next.
  await page.goBack()

  await members.tap()
  await option(page, '柳荫街道').tap()
  await option(page, '韩冰').tap()
  await page.getByRole('tab', { name: '按人员' }).tap()
  await page.getByPlaceholder('输入姓名', { exact: true }).fill('宋长')
  await option(page, /宋长河/).tap()
  // Two were there before, one was added on each tab, which makes four. Taking one out leaves
  // three.
  await page.getByText('已选择：4').tap()
  await page.locator('.van-cell').filter({ hasText: '刘淑芬' }).getByRole('button', { name: '移除' }).tap()
  // The first save closes the list of chosen people, the second hands the choice to the field.
  await press(page, '保存')
  await expect(page.getByText('已选择：3')).toBeVisible()
  await press(page, '保存')
  await expect(members).toHaveText('陈建国,韩冰,宋长河')
  await expect(leader).toHaveText('请填写')
})

test('personal data shows masked; only who has the right can uncover it', async ({ page, signInAs, open }) => {
  const phone = page.getByText('联系电话：138****0002')
  await signInAs('worker')
  await open(demo)
  await expect(phone).toBeVisible()
  await expect(page.getByRole('button', { name: '显示' })).toHaveCount(0)

  await signInAs('police')
  await open(demo)
  await phone.getByRole('button', { name: '显示' }).tap()
  await expect(page.getByText('联系电话：13800000002')).toBeVisible()
  // Uncovering the phone number must leave the name next to it masked.
  await expect(page.getByText('姓名：林*雯')).toBeVisible()
})
