/*
 * Checks that registers keep exactly what was entered: a school through its whole life, an
 * organisation edited by two people at once, and a person who may be recorded once. The worker
 * acts in the browser, while a colleague's changes go straight to the server through callAs,
 * between the opening of a form and its saving. Answers are made to fail or are lost on purpose,
 * and afterwards the tests count cards or compare records with a snapshot taken before. That
 * snapshot must therefore be read before the first change.
 */
import { idNumber } from '../server/city/people.ts'
import type { Page } from '@playwright/test'
import { cards, fill, press, pressTwice, reopen, search } from './support/form.ts'
import { callAs } from './support/session.ts'
import { expect, test } from './support/test.ts'
import { told } from './support/view.ts'

/**
 * getByLabel also matches a part of the label, and hidden fields of the same name are left out.
 */
const field = (page: Page, label: string) => page.getByLabel(label).filter({ visible: true })
const organisations = 'views/citydata/feigongyouzhi/jingjizuzhi'

test(
  'a school is added after a refusal, found, changed, read and deleted',
  { tag: '@loose' },
  async ({ page, open, signInAs, address }) => {
    await signInAs('worker')
    await open('views/halvet/school/schoolIndex')
    await press(page, '新增')
    await fill(page, { 学校名称: '湖滨新区小学', 学校地址: '柳荫街道学府路1号', 学校办学类型: ['小学'] })
    await fill(page, { 学校所属主管教育行政部门: '湖滨区教育局', 校长姓名: '江南', 校长联系方式: '13900000999' })
    await press(page, '保存')
    await expect(told(page)).toHaveText('请填写分管安全保卫责任人姓名')
    // The three roles need a name and a phone each, so every round fills two labels built from the
    // role.
    for (const who of ['分管安全保卫责任人', '安全保卫责任人', '治安责任人'])
      await fill(page, { [`${who}姓名`]: '江南', [`${who}联系方式`]: '13900000999' })
    await fill(page, { 地址: '杨柳社区' })

    const refusal = { path: 'halvet/dxhvxuexiao', method: 'POST', msg: '该学校正在审核' }
    await page.request.post(`${address}/api/test/disturb`, { data: refusal })
    await press(page, '保存')
    await expect(told(page)).toHaveText(refusal.msg)
    // The values are still in the form after the server's refusal, so saving again needs no new
    // entry.
    await expect(field(page, '治安责任人联系方式')).toHaveValue('13900000999')
    await pressTwice(
      page,
      /dxhvxuexiao\?/,
      () => press(page, '保存'),
      () => page.reload(),
    )
    await expect(told(page)).toHaveText('保存成功!!')

    // The save was repeated and the page reloaded, yet the search must find a single school.
    await search(page, '湖滨新区')
    await expect(cards(page)).toHaveCount(1)
    await press(page, '修改')
    await fill(page, { 学校名称: '湖滨新区实验小学' })
    await press(page, '保存')
    await expect(cards(page)).toContainText('湖滨新区实验小学')
    await press(page, '查看详情')
    await expect(page.getByText('学校办学类型').locator('..')).toContainText('小学')
    await page.locator('.page-footer:visible').getByRole('button', { name: '返回' }).tap()
    await press(page, '删除')
    await press(page, '确认')
    await expect(page.getByText('列表为空')).toBeVisible()
  },
)

test('an organisation keeps its people and all other fields when one is changed', async ({
  page,
  open,
  signInAs,
  address,
}) => {
  await signInAs('worker')
  // The token is taken from the page's storage, so the sign-in has to come first.
  const token = await page.evaluate(() => localStorage.getItem('AccessToken'))
  const read = async (path: string) => {
    const reply = await page.request.get(`${address}/api/citydata/${path}`, {
      headers: { Authorization: `Bearer ${token}` },
    })
    return (await reply.json()).data
  }
  // The full record before any change, against which the result is compared field by field.
  const before = await read('dxjcfeigongyouzhijj/1')
  await open(`${organisations}/jingJiIndex`)
  const first = cards(page).filter({ hasText: before.qiyeName })
  await first.getByRole('button', { name: '人员' }).tap()

  await press(page, '查看党建指导员')
  const sheet = page.getByRole('dialog')
  await sheet.getByRole('button', { name: '移除' }).tap()
  await sheet.getByRole('button', { name: '添加党建指导员' }).tap()
  // Rows are labelled with their number. The old instructor has been removed, so the new one is
  // row 1, and the same number appears in the message about the wrong phone.
  await sheet.getByLabel('1姓名').fill('何静')
  await sheet.getByLabel('1联系方式').fill('12800000007')
  await sheet.getByRole('button', { name: '保存' }).tap()
  await expect(told(page)).toHaveText('序号:1党建指导员联系方式错误')
  await sheet.getByLabel('1联系方式').fill('13800000007')
  await sheet.getByRole('button', { name: '保存' }).tap()
  await expect(sheet).toBeHidden()
  // A colleague has taken the others out meanwhile.
  const left = JSON.stringify([{ peopleType: 'djzdy', name: '刘淑芬', phone: '13800000010' }])
  // The colleague stores one instructor and empties the other two lists. The final check finds the
  // worker's new instructor alone, so an older copy held by the page must not bring the emptied
  // lists back.
  const lists = { pid: '1', type: 'jingji', zilian: '[]', djzdy: left, hlzy: '[]' }
  await callAs(page, address, 'director', 'POST', 'citydata/dxjcfeigongyoupeople', lists)
  // So it is for whoever goes on later.
  await reopen(page)
  // The sheet was closed but nothing sent yet; this save, after the reopening, is what stores the
  // new instructor.
  await press(page, '保存')
  await expect(told(page)).toHaveText('保存成功!!')

  await first.getByRole('button', { name: '修改' }).tap()
  const own = { qiyeAddress: '站前社区兴业路8号', fuzhetel: '13800000098' }
  await fill(page, { 企业地址: own.qiyeAddress, 负责人联系方式: own.fuzhetel })
  // A colleague has the same organisation open, and names somebody else beside that phone.
  const theirs = { fuzhename: '刘淑芬', qiyeZhibaoTel: '13800000099' }
  // The change names just the record and two fields, one of which belongs with the phone that the
  // worker has edited in the open form.
  await callAs(page, address, 'director', 'PUT', 'citydata/dxjcfeigongyouzhijj', { id: 1, ...theirs })
  await press(page, '保存')
  await expect(told(page)).toContainText('他人刚刚修改了与“13800000098”相关的内容（刘淑芬）')
  // The first save is stopped and the form takes over the colleague's name, so the worker sees
  // which person the new phone will be stored with. The second save goes through.
  await expect(page.getByLabel('企业负责人')).toHaveValue('刘淑芬')
  await press(page, '保存')
  await expect(told(page)).toHaveText('操作成功')
  // The time of the change is set by the server and has no counterpart in the snapshot, so it is
  // split off and merely has to be present.
  const { updateTime, ...after } = await read('dxjcfeigongyouzhijj/1')
  expect(updateTime).toBeTruthy()
  // The old record, then the colleague's two fields, then the worker's two. A save that sent the
  // form as it was first loaded would undo the colleague's part.
  expect(after).toEqual({ ...before, ...theirs, ...own })
  const people = await read('dxjcfeigongyoupeople/page?pid=1&type=jingji')
  expect(people.records.map(({ name }: { name: string }) => name)).toEqual(['何静'])

  // Whoever does not see the people cannot save an empty list over them.
  const failure = { path: 'citydata/dxjcfeigongyoupeople/page', msg: '名单暂时无法读取' }
  await page.request.post(`${address}/api/test/disturb`, { data: failure })
  await first.getByRole('button', { name: '人员' }).tap()
  await expect(page.getByText(failure.msg)).toBeVisible()
  await expect(page.getByRole('button', { name: '保存' })).toBeHidden()
})

test('nobody is recorded twice, and only by those who may', async ({ page, open, signInAs }) => {
  await signInAs('worker')
  await open('views/citydata/sljj/index')
  // Takes a number from a person already listed: seventeen digits and a last place that may be X.
  // The card has to show it unmasked, otherwise there is no match and the test ends here.
  const idcard = /\d{17}[\dX]/.exec(await cards(page).first().innerText())![0]
  await press(page, '新增')
  // The phone has ten digits, one too few, so its format is refused before the question of a
  // duplicate comes up.
  await fill(page, { 姓名: '沈桂兰', 身份证号: idcard, 电话: '1380000000', 人员情况: ['居家'] })
  await fill(page, { 所属部门: ['澜川市', '湖滨区', '柳荫街道', '杨柳社区'] })
  await press(page, '保存信息')
  await expect(told(page)).toHaveText('联系电话格式不正确')
  await fill(page, { 电话: '13800000000' })
  await press(page, '保存信息')
  await expect(told(page)).toHaveText('系统已存在该人员,无法录入')
  // Whom one has recorded oneself is no other, though the answer was lost.
  await fill(page, { 身份证号: idNumber('1990-03-07', 401, '女') })
  await pressTwice(page, /dxbasepeoplecheck\?/, async () => {
    // Saving asks for a confirmation, so both presses belong to the action that is repeated.
    await press(page, '保存信息')
    await press(page, '确认')
  })
  await expect(told(page)).toHaveText('确认成功!')

  await signInAs('director')
  await open('views/citydata/sljj/index')
  // A loaded list is awaited first, because a button also counts as hidden while the page is still
  // empty.
  await expect(cards(page).first()).toBeVisible()
  await expect(page.getByRole('button', { name: '新增' })).toBeHidden()
})
