/*
 * Enters residents and the special groups they belong to, then asks the server what it has kept. A
 * wizard leads through personal data, addresses and the questions of the group, while the later
 * kind pages change one part of a person who is already known. Messages on the page show whether a
 * step was refused or stored, and direct calls to the server show the stored codes, which the
 * forms display as words. The table of groups runs one scenario with different questions.
 */
import type { Page } from '@playwright/test'
import { idNumber } from '../server/city/people.ts'
import { cards, fill, nextYear, press, pressTwice, search } from './support/form.ts'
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
  // The sex is worked out from the number, so seeing it also shows that the lookup is done.
  // Filling in earlier could clash with its answer.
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
  // The rows move up after each removal, so the first one is removed until none is left. With an
  // empty list of people this clears the field.
  while (await sheet.getByRole('button', { name: '移除' }).count())
    await sheet.getByRole('button', { name: '移除' }).first().tap()
  for (const [index, [name, phone]] of people.entries()) {
    await sheet.getByRole('button', { name: '添加' }).tap()
    // The labels count from 1, so the person at index 0 goes into 1姓名.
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
  // Makes the server refuse this one request with the given message. The next press of the same
  // button succeeds, so the refusal holds for a single try.
  const refusal = { path: 'citydata/dxhvxidurenyuan', method: 'POST', msg: '该人员正在核查' }
  await page.request.post(`${address}/api/test/disturb`, { data: refusal })
  await press(page, '提交')
  await expect(told(page)).toHaveText(refusal.msg)
  // A refused save must leave the entries in the form, because the second press sends them without
  // any new input.
  await expect(field(page, '管控情况')).toHaveText('社区戒毒')
  await press(page, '提交')
  await expect(told(page)).toHaveText('操作成功')

  await search(page, '钟小刚')
  await expect(cards(page)).toHaveCount(1)
  await expect(cards(page)).toContainText('钟*刚')
  // Several helpers are kept in one text, joined by commas, with names and phone numbers in the
  // same order.
  expect(await read()).toMatchObject({ helperName: '曹丽娜,邓志强', helperTel: '13800000021,13800000022' })
  await press(page, '修改')
  // The list masks the name, but the form for changing the entry shows the full identity number.
  await expect(page.getByText(number)).toBeVisible()
  await press(page, '下一步')
  await press(page, '下一步')
  await enterContacts(page, '帮扶人信息', [])
  // A colleague has taken him out of the group meanwhile.
  const leaving = { baseInfo: { payLoad: { idcard: number } }, xdry: { payLoad: '', check: false, isall: '已完善' } }
  // Done by another account while the form is still open, so the save that follows meets a person
  // who is no longer in the group.
  await callAs(page, address, 'director', 'POST', 'citydata/dxbasefamily/addPhoneFamilyMemebr', leaving)
  await press(page, '提交')
  await expect(page.getByText('钟小刚已被移出吸毒人员，确认重新登记？')).toBeVisible()
  await press(page, '确认')
  await expect(told(page)).toHaveText('操作成功')
  // Removing all helpers has to store empty texts. If the fields were left out instead, the old
  // names could stay.
  expect(await read()).toMatchObject({ helperName: '', helperTel: '', controlWay: '1', dataStatus: '已完善' })
})

/** What a special group asks first, what is answered with "是" so that more can be said, and what is kept. */
interface Group {
  group: string
  table: string
  /**
   * The message that must appear when the last step is submitted with nothing entered.
   */
  first: string
  yes: string[]
  /**
   * Labels of date fields that are opened and confirmed with the day the picker offers.
   */
  days?: string[]
  /** Days after those. */
  ends?: string[]
  /**
   * A plain text is typed in, a list holds what is chosen from options.
   */
  given: Record<string, string | string[]>
  /**
   * Compared as a part of the stored record, so further fields don't matter. Codes don't follow
   * from the words: 2级 is kept as 3.
   */
  stored: Record<string, unknown>
}
const groups: Group[] = [
  {
    group: 'xdry',
    table: 'dxhvxidurenyuan',
    first: '请填写初次发现日期',
    yes: ['有无犯罪史'],
    days: ['初次发现日期'],
    given: { 管控情况: ['社区戒毒'], 犯罪情况: '盗窃' },
    stored: { controlWay: '1', isCrimeHistory: '1', crimeInfo: '盗窃' },
  },
  {
    group: 'aizibry',
    table: 'dxhvaizibingrenyuan',
    first: '请填写感染途径',
    yes: ['是否违法犯罪史'],
    given: { 感染途径: ['不详'], 关注类型: ['一般关注'], 犯罪情况: '盗窃' },
    stored: { infectType: '4', keyType: '2', crimeInfo: '盗窃' },
  },
  {
    group: 'zdqsnry',
    table: 'dxhvqingshaonian',
    first: '请填写人员类型',
    yes: ['是否违法犯罪'],
    given: {
      人员类型: ['流浪乞讨'],
      家庭情况: ['单亲'],
      犯罪情况: '盗窃',
      监护人公民身份号码: idNumber('1955-02-14', 460, '女'),
      监护人关系: ['父亲'],
      帮扶手段: ['技能培训'],
    },
    stored: { personType: '3', crimeInfo: '盗窃', helpWay: '3' },
  },
  {
    group: 'jsbhzry',
    table: 'dxhvyanzhongjingshenbing',
    first: '请填写监护人姓名',
    yes: ['有无肇事肇祸史'],
    days: ['上次肇事肇祸日期'],
    given: {
      监护人姓名: '薛建',
      监护人联系方式: '13900000461',
      目前诊断类型: ['精神分裂症'],
      目前危险性评估等级: ['2级'],
      治疗情况: ['住院治疗'],
    },
    stored: { guardianName: '薛建', isMakeTrouble: '1', dangerLevel: '3', isBasicLivingAllowance: '0' },
  },
  {
    group: 'xmsfry',
    table: 'dxhvxingmanshifangrenyuan',
    first: '请填写原罪名',
    yes: ['是否重新犯罪'],
    days: ['释放日期', '衔接日期', '安置日期'],
    given: {
      原罪名: ['诈骗'],
      原判刑期: '有期徒刑一年',
      服刑场所: '澜川监狱',
      危险性评估类型: ['低风险'],
      衔接情况: ['已衔接'],
      安置情况: ['自主就业'],
      重新犯罪罪名: '盗窃',
    },
    stored: { isRecidivism: '0', originalSentence: '有期徒刑一年', crimeChargeAgain: '盗窃' },
  },
  {
    group: 'sqjzry',
    table: 'dxhvjiaozhengrenyuan',
    first: '请填写矫正人员编号',
    yes: ['是否累犯', '是否有漏管'],
    days: ['原判刑开始日期', '矫正开始日期'],
    ends: ['原判刑结束日期', '矫正结束日期'],
    given: {
      矫正人员编号: '1530',
      矫正类别: ['缓刑'],
      案件类别: ['治安案件'],
      具体罪名: '危险驾驶',
      原判刑期: '拘役四个月',
      接收方式: ['自行报到'],
      漏管原因: '搬家',
    },
    stored: { correctionPersonCode: '1530', isRecidivism: '1', isLackMe: '1', lackManageReason: '搬家' },
  },
]

for (const { group, table, first, yes, days = [], ends = [], given, stored } of groups)
  test(`${group}: what the group asks for is entered and kept`, async ({ page, open, signInAs, address }) => {
    // The groups share this one person, whom the city already knows, so the first two steps need
    // no entries beyond the number.
    const number = idNumber('1988-09-15', 403, '男')
    await signInAs('worker')
    await open(`${special}/${group}/${group}Add`)
    await fill(page, { 身份证号: number })
    await page.getByRole('button', { name: '系统查询' }).tap()
    await expect(field(page, '姓名')).toHaveValue('薛家乐')
    await press(page, '下一步')
    await press(page, '下一步')

    await press(page, '提交')
    await expect(told(page)).toHaveText(first)
    // Answered before the other fields are filled, since some of those can be used only after a
    // yes.
    for (const question of yes) {
      const row = page.locator('.form-item', { hasText: question })
      await row.getByRole('radio', { name: '是', exact: true }).tap()
    }
    for (const label of days) {
      await field(page, label).tap()
      await press(page, '确定')
    }
    // The start dates were taken as offered, so an end one year on surely lies after them.
    for (const label of ends) await nextYear(page, label)
    await fill(page, given)
    await press(page, '提交')
    await expect(told(page)).toHaveText('操作成功')
    const { data } = await callAs(page, address, 'worker', 'GET', `citydata/${table}/getByIdCard?idCard=${number}`)
    expect(data).toMatchObject(stored)
  })

test('a kind page asks for more than the wizard, and leaves the rest of the person alone', async ({
  page,
  open,
  signInAs,
  address,
}) => {
  const number = idNumber('1994-01-25', 472, '女')
  // The record lies two levels deep: the reply's data holds an object whose own data is the
  // person.
  const person = async () => {
    const reply = await callAs(page, address, 'worker', 'GET', `citydata/dxbasepeople/getByIdCard/${number}`)
    return (reply.data as { data: object }).data
  }
  await signInAs('worker')
  await open(`${special}/xdry/xdry?idcard=${number}`)
  await press(page, '保存')
  await expect(told(page)).toHaveText('请填写帮扶情况')
  // The details stay locked until the question about a criminal history is answered with yes. From
  // then on they are required, and a no lifts that again.
  await expect(field(page, '犯罪情况')).toBeDisabled()
  await page.getByRole('radio', { name: '是', exact: true }).tap()
  await fill(page, { 帮扶情况: '每月走访', 吸毒原因: ['好奇'], 吸毒后果: ['失业'] })
  await press(page, '保存')
  await expect(told(page)).toHaveText('请填写犯罪情况')
  await page.getByRole('radio', { name: '否', exact: true }).tap()
  // Whoever goes on writing after a lost reply loses nothing of it.
  const more = () => fill(page, { 备注: '已联系家属' })
  // The note is written between the two tries, so the second request carries more than the first
  // and can't be treated as a mere repeat.
  await pressTwice(page, /updateFamilyMembers/, () => press(page, '保存'), more)
  await expect(told(page)).toHaveText('操作成功')

  // Who has no criminal history is asked for no kind of case.
  await open(`${special}/aizibry/aizibry?idcard=${idNumber('1983-07-30', 473, '男')}`)
  await press(page, '保存')
  await expect(told(page)).toHaveText('操作成功')

  // Taken after the saves above, so that the comparison at the end sees nothing but the change
  // made on the register page.
  const before = await person()
  await open(`${register}/hjrk/hjrk?idcard=${number}`)
  await fill(page, { 户主姓名: '汪国庆', 与户主关系: ['女儿'] })
  await press(page, '保存')
  await expect(told(page)).toHaveText('操作成功')
  const changes = { householderName: '汪国庆', relationshipHouseholder: '04', hjCzStatus: '已完善' }
  // Compares the whole person, not a part: apart from the three changes and the time of the
  // update, a field that was altered, added or lost fails the test.
  expect(await person()).toEqual({ ...before, ...changes, updateTime: expect.any(String) })
})
