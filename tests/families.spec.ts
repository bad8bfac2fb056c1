/*
 * Takes a community worker through families and their members: from a grid down to a house, into a
 * family's form and through the wizard that adds a person step by step. What the pages save is
 * often read back through `callAs`, which shows how the register's records, typed values and a
 * colleague's changes were merged. Answers are delayed or dropped on purpose through test/disturb
 * and page.route, set up before the action they are to hit. Many locators are limited to what is
 * visible, since pages that were left may remain in the document.
 */
import type { Page } from '@playwright/test'
import { cards, fill, press, pressTwice, reopen, search } from './support/form.ts'
import { idNumber, people } from '../server/city/people.ts'
import { callAs } from './support/session.ts'
import { expect, test } from './support/test.ts'
import { told } from './support/view.ts'

const houses = (page: Page) => page.locator('.floor-houses .page-card:visible')
/**
 * Taps a card; the fixture of the same name is therefore taken as `start` in the tests.
 */
const open = (page: Page, card: string) => cards(page).filter({ hasText: card }).first().tap()

test('from a grid down to an empty house, where a family moves in', async ({
  page,
  open: start,
  signInAs,
  address,
}) => {
  await signInAs('worker')
  await start('views/halvet/grid/gridList')
  await page.locator('.filter-row').getByText('所属部门').tap()
  for (const name of ['湖滨区', '柳荫街道', '杨柳社区']) await page.getByRole('option', { name }).last().tap()
  await expect(cards(page)).toHaveCount(1)
  await open(page, '杨柳社区网格')
  await page.getByText('特殊家庭').tap()
  const kind = (name: string) => page.locator('.grid-figures button:visible').filter({ hasText: name })
  // The number stands at the start of the button's text, so ^ keeps a 2 elsewhere from matching.
  await expect(kind('低保家庭')).toHaveText(/^\s*2/)
  await expect(kind('残疾家庭')).toHaveText(/^\s*1/)
  await open(page, '柳荫花园')
  await open(page, '2号楼')
  await expect(houses(page).first()).toContainText('1-101')

  // The houses of a floor that was left again come late.
  await page.getByText('2单元').tap()
  const late = { path: 'citydata/dxbaseentitymain/getHouseListData', delay: 800 }
  await page.request.post(`${address}/api/test/disturb`, { data: late })
  let plans = 0
  // Counts the answers, not the requests: only when both floors have been answered is it certain
  // that the slow one had its chance.
  page.on('response', (reply) => void (plans += Number(reply.url().includes(late.path))))
  await page.getByText('5层').tap()
  await page.getByText('3层').tap()
  await expect(houses(page)).toHaveText([/2-301/, /2-302/, /2-303/])
  await expect.poll(() => plans).toBe(2)
  // The same check again after both answers: the houses of 5层 must not have replaced those of 3层.
  // The s flag lets the dot run over line breaks between number and name.
  await expect(houses(page)).toHaveText([/2-301.*林\*雯/s, /2-302.*暂无家庭/s, /2-303/])

  await houses(page).nth(1).getByRole('button', { name: '新增家庭' }).tap()
  await expect(page.getByText('柳荫花园->2号楼->2-302')).toBeVisible()
  await fill(page, { 房屋属性: ['租赁房屋'] })
  await page.getByRole('checkbox', { name: '低保家庭' }).tap()
  await press(page, '保存')
  await expect(told(page)).toHaveText('操作成功')
  // 租 stands for 租赁房屋 and 低 for 低保家庭, the two that were just chosen.
  await expect(houses(page).nth(1).getByRole('img')).toHaveText(['租', '低'])

  await houses(page).nth(1).getByRole('button', { name: '新增家庭' }).tap()
  await press(page, '保存')
  // The house now has one family, so adding a second asks first.
  await expect(page.getByText('该房屋已登记1户家庭，确认再新增一户？')).toBeVisible()
})

test('a family is added to a house, found by its kind, and loses a member whose record stays', async ({
  page,
  open: start,
  signInAs,
  address,
}) => {
  await signInAs('worker')
  await start('views/citydata/family/familyIndex?special=04')
  await expect(cards(page)).toHaveCount(1)
  await press(page, '新增')
  await press(page, '保存')
  await expect(told(page)).toHaveText('请选择家庭住址！！')
  await page.getByText('请选择家庭住址', { exact: true }).tap()
  for (const level of ['荷塘新村', '2号楼'])
    await cards(page).filter({ hasText: level }).first().getByRole('button', { name: '下一级' }).tap()
  await search(page, '荷塘新村2号楼1-203')
  await cards(page).filter({ hasText: '1-203' }).getByRole('button', { name: '确认' }).tap()
  await page.getByRole('checkbox', { name: '失独家庭' }).tap()
  await press(page, '保存')
  // One family had this kind at the start; the new one, ticked as 失独家庭, makes two.
  await expect(cards(page)).toHaveCount(2)
  await expect(cards(page).first()).toContainText('荷塘新村->2号楼->1-203')

  // Its kinds come late, and a colleague ticks another one meanwhile.
  const { data } = await callAs(page, address, 'worker', 'POST', 'citydata/dxbasefamily/page', { size: 1 })
  const { id } = (data as { records: { id: number }[] }).records[0]!
  const late = { path: 'admin/dict/type/special_family', msg: '字典暂时无法读取', times: 2 }
  await page.request.post(`${address}/api/test/disturb`, { data: late })
  await start(`views/citydata/family/familyEdit?id=${id}`)
  await press(page, '加载失败，点击重试')
  await page.getByRole('checkbox', { name: '残疾家庭' }).tap()
  // Comes between the tick and the save. The save must add to the colleague's list instead of
  // replacing it: from 04 the colleague makes 04,06, and with the tick made here 01,06,04 is
  // stored.
  await callAs(page, address, 'director', 'PUT', 'citydata/dxbasefamily', { id, special: '04,06' })
  await press(page, '保存')
  await expect(told(page)).toHaveText('操作成功')
  const stored = await callAs(page, address, 'worker', 'GET', `citydata/dxbasefamily/${id}`)
  expect(stored.data).toMatchObject({ special: '01,06,04' })

  await start('views/citydata/family/familyIndex')
  await search(page, '1-101')
  await cards(page).filter({ hasText: '丁一鸣' }).getByRole('button', { name: '修改' }).tap()
  // Typed but not sent. Removing a member takes effect at once and leaves this note unsent, so
  // going back further down has to ask.
  await fill(page, { 说明: '孩子随父亲迁出' })
  await page.getByText('成员信息').tap()
  const child = cards(page).filter({ hasText: '丁*' })
  await expect(child).toContainText('家庭关系：儿子')
  await child.getByRole('button', { name: '删除' }).tap()
  await press(page, '确认')
  await expect(told(page)).toHaveText('删除成功！！')
  await expect(child).toHaveCount(0)
  await page.goBack()
  await expect(page.getByText('填写的内容还没有提交，确定离开吗？')).toBeVisible()
  const person = 'citydata/dxbasepeople/getInfoByIdCardAndFullNameAndDeptId?fullName=丁一鸣'
  // Only the tie to the family is gone: the person is still found in the register exactly once.
  expect((await callAs(page, address, 'worker', 'GET', person)).data).toHaveLength(1)
})

test('a new member is one of two kinds; completing one leaves what else was ticked', async ({
  page,
  open: start,
  signInAs,
}) => {
  await signInAs('worker')
  await start('views/citydata/family/familyEdit?id=2')
  await press(page, '添加成员')
  await press(page, '境内人员')
  await page.getByLabel(/^身份证号/).fill(idNumber('1999-09-09', 321, '女'))
  await page.getByRole('button', { name: '系统查询' }).tap()
  await expect(told(page)).toHaveText('系统中没有此人，请继续填写')
  await fill(page, { 姓名: '池小雨', 联系方式: '13900000777', 请选择家庭关系: ['兄弟姐妹'] })
  await press(page, '下一步')
  await expect(told(page)).toHaveText('请选择人员类型')
  await fill(page, { 请选择人员类型: ['家庭成员'] })
  await press(page, '下一步')
  await expect(page.getByText('杨柳社区')).toBeVisible()
  // The phone restarts: the app begins where it ended, with all that was typed.
  await reopen(page)
  await expect(page.getByText('杨柳社区')).toBeVisible()
  await press(page, '下一步')
  await press(page, '下一步')
  // The same words as on the first step, but here they ask for at least one of the tiles.
  await expect(told(page)).toHaveText('请选择人员类型')
  const tile = (name: string) => page.getByRole('checkbox', { name, exact: true }).filter({ visible: true })
  await tile('留守人员').tap()
  await tile('吸毒人员').tap()
  await press(page, '下一步')
  const record = (name: string) => page.locator('.kind-record:visible').filter({ hasText: name })
  // The details of a kind can be entered only once the form is submitted, so the member is stored
  // and opened again before they are completed.
  await record('吸毒人员').tap()
  await expect(told(page)).toHaveText('请先提交当前表单再完善')
  await press(page, '提交')

  await page.getByText('成员信息').tap()
  // The list masks phone and name: 13900000777 becomes 139****0777 and 池小雨 becomes 池*雨.
  const member = cards(page).filter({ hasText: '139****0777' })
  await expect(member).toContainText('池*雨')
  await member.getByRole('button', { name: '编辑' }).tap()
  await press(page, '下一步')
  await press(page, '下一步')
  await expect(tile('吸毒人员')).toBeChecked()
  await tile('重点青少年').tap()
  await press(page, '下一步')
  await expect(record('吸毒人员')).toContainText('待完善')
  await record('吸毒人员').tap()
  await fill(page, { 吸毒类型: ['传统毒品'], 管控情况: ['社区戒毒'], 帮扶情况: '每月谈话' })
  await fill(page, { 吸毒原因: ['好奇'], 吸毒后果: ['身体损害'] })
  await press(page, '保存')
  await expect(record('吸毒人员')).toContainText('已完善')
  await expect(record('重点青少年')).toContainText('待完善')

  // A tile is easily hit: what was recorded stays once it is ticked again, and doesn't go without a question.
  await press(page, '上一步')
  await tile('吸毒人员').tap()
  await tile('吸毒人员').tap()
  await press(page, '下一步')
  await expect(record('吸毒人员')).toContainText('已完善')
  await press(page, '上一步')
  // Unticked for good this time: the finished record would be lost, so the submit asks first.
  await tile('吸毒人员').tap()
  await press(page, '下一步')
  await press(page, '提交')
  await expect(page.getByText('池小雨的吸毒人员资料将被删除，确认提交？')).toBeVisible()
})

test('a family of five is entered on a bad network, and the registers say what the worker saw', async ({
  page,
  open: start,
  signInAs,
  address,
}) => {
  test.slow()
  const ask = async (path: string) => (await callAs(page, address, 'worker', 'GET', `citydata/${path}`)).data
  // The endpoint wraps the record in a second `data`; `ask` has removed only the first.
  const recorded = async (idcard: string) =>
    ((await ask(`dxbasepeople/getByIdCard/${idcard}`)) as { data: object }).data
  const tile = (name: string) => page.getByRole('checkbox', { name, exact: true }).filter({ visible: true })
  const line = (label: string) => page.locator('.form-item:visible', { hasText: label })
  const lookUp = page.getByRole('button', { name: '系统查询' })
  const belongs = { 请选择家庭关系: ['兄弟姐妹'], 请选择人员类型: ['家庭成员'] }
  async function add(origin: string, values: Parameters<typeof fill>[1]) {
    await press(page, '添加成员')
    await press(page, origin)
    await fill(page, values)
  }
  const steps = async (way: '上一步' | '下一步', times: number) => {
    for (let step = 0; step < times; step++) await press(page, way)
  }
  // The wizard closes after a successful save, so its missing steps are taken as the sign of it.
  const isStored = () => expect(page.locator('.form-steps')).toHaveCount(0)
  await signInAs('worker')
  await start('views/citydata/family/familyEdit?id=3')
  // Left unsent all the time.
  await fill(page, { 说明: '五口之家' })

  // The register knows her. Its answer is slow, one about her kinds is lost, and so is the one to the save.
  const { idcard: known = '' } = people.find(({ username }) => username === 'neighbour')!
  // Read before the delay is set up, as `recorded` asks the same path, and before any change, to
  // serve as the baseline of the comparison below.
  const before = await recorded(known)
  await add('境内人员', { 身份证号: known, 姓名: '孙玉真' })
  const late = { path: 'citydata/dxbasepeople/getByIdCard', delay: 1500 }
  await page.request.post(`${address}/api/test/disturb`, { data: late })
  await lookUp.tap()
  // Filled in while the slow lookup is still under way; its answer must leave the choice alone,
  // which the summary confirms with 兄弟姐妹.
  await fill(page, belongs)
  await expect(told(page)).toHaveText('该身份证号登记的姓名是孙玉珍，请核对')
  await fill(page, { 姓名: '孙玉珍' })
  await page.route(/dxhvliushourenyuan.getByIdCard/, (route) => route.abort(), { times: 1 })
  await lookUp.tap()
  await expect(lookUp).toBeHidden()
  await press(page, '下一步')
  await fill(page, { 职业: '', 服务处所: '晨光饭店' })
  // What a colleague corrects meanwhile stays.
  const moved = { idcard: known, tel: '13900000778' }
  const correction = { basicInfo: JSON.stringify(moved) }
  // Changes the phone number after the wizard has looked her up. The summary lists only 职业 and
  // 服务处所 as changed, and the save must not bring the old number back.
  await callAs(page, address, 'director', 'POST', 'citydata/dxbasefamily/addMembers', correction)
  await reopen(page)
  await steps('下一步', 2)
  await expect(line('个人资料')).toContainText('修改职业、服务处所')
  await expect(line('家庭关系')).toContainText('兄弟姐妹')
  // The pattern has to keep the endpoint's spelling, Memebr. The confirmation belongs in the
  // callback because the question follows the submit.
  await pressTwice(page, /addPhoneFamilyMemebr/, async () => {
    await press(page, '提交')
    await expect(page.getByText('孙玉珍已登记在柳荫花园->1号楼->1-101，确认加入本家庭？')).toBeVisible()
    await press(page, '确认')
  })
  await isStored()
  const now = { updateTime: expect.any(String), residenceBookletId: expect.anything() }
  // Later spreads win: the old record, then the colleague's number, then the fields that the save
  // itself changes, and last what was typed.
  expect(await recorded(known)).toMatchObject({ ...before, ...moved, ...now, occupation: '', servicePlace: '晨光饭店' })

  // He is known under another number than the one that was entered first: what was ticked for him stays.
  const [wrong, right] = [495, 401].map((order) => idNumber('1951-11-20', order, '男')) as [string, string]
  const uncle = await recorded(right)
  await add('境内人员', { 身份证号: wrong, 姓名: '梁山', 联系方式: '13900000779', ...belongs })
  await press(page, '下一步')
  await tile('死亡').tap()
  await press(page, '下一步')
  await tile('吸毒人员').tap()
  // Goes back to the first step to change the number after the kinds were ticked. The ticks for 死亡
  // and 吸毒人员 have to pass to the person now found.
  await steps('上一步', 2)
  await fill(page, { 身份证号: right })
  await lookUp.tap()
  await expect(told(page)).toHaveText('该身份证号登记的姓名是梁文山，请核对')
  await fill(page, { 姓名: '梁文山' })
  await steps('下一步', 3)
  await expect(line('个人资料')).toContainText('修改联系方式、死亡（是）')
  // The first two come from the register, the last from the tick made under the wrong number.
  await expect(page.locator('.kind-record:visible')).toContainText(['户籍人口', '常住人口', '吸毒人员'])
  await press(page, '提交')
  await isStored()
  expect(await recorded(right)).toMatchObject({ ...uncle, ...now, tel: '13900000779', isDie: 1 })
  expect(await ask(`dxhvxidurenyuan/getByIdCard?idCard=${right}`)).toMatchObject({ dataStatus: '待完善' })

  // She died, and nobody looks her up.
  const aunt = idNumber('1940-01-01', 496, '女')
  await add('境内人员', { 身份证号: aunt, 姓名: '简素兰', 联系方式: '13900000780', ...belongs })
  await press(page, '下一步')
  await tile('死亡').tap()
  // A tile that was hit by mistake leaves nothing of what it had asked.
  await tile('医保').tap()
  // Entered and then unticked: the stored yiBaoId has to be empty, not YB1.
  await fill(page, { 医保号: 'YB1' })
  await tile('医保').tap()
  await press(page, '下一步')
  await tile('户籍人口').tap()
  await press(page, '下一步')
  await expect(line('个人资料')).toContainText('新登记，户籍（是）、死亡（是）')
  await press(page, '提交')
  await isStored()
  expect(await recorded(aunt)).toMatchObject({ isDie: 1, localOrNot: '1', isCz: '0', yiBaoId: '' })

  await add('境外人员', { 外文姓: 'JIAN', 外文名: 'Lily', 请选择性别: ['女'] })
  await page.getByLabel('出生日期').filter({ visible: true }).tap()
  await press(page, '1990年代')
  await press(page, '确定')
  await press(page, '下一步')
  await fill(page, { 证件类型: ['护照'], 证件号码: 'E1234567', 国籍: ['德国'], ...belongs })
  await page.getByLabel('证件有效日期').filter({ visible: true }).tap()
  await press(page, '确定')
  await press(page, '提交')
  await isStored()

  // A child without a number is not recorded, and the worker knows.
  await add('境内人员', { 姓名: '简小宝', 联系方式: '13900000781', ...belongs })
  await press(page, '下一步')
  await expect(told(page)).toHaveText('请填写身份证号')
  await page.goBack()
  await press(page, '确认')

  await page.getByText('成员信息').tap()
  // The last one entered comes first after 简*芬, who wasn't added here. 简小宝 is missing, as his
  // entry was left without a number.
  await expect(cards(page)).toHaveText([/简\*芬/, /J\*N/, /简\*兰/, /梁\*山/, /孙\*珍.*兄弟姐妹.*家庭成员/s])
})

test('a household that is completed from the wizard outlasts what the wizard stores', async ({
  page,
  open: start,
  signInAs,
  address,
}) => {
  const path = `citydata/dxbasepeople/getByIdCard/${idNumber('1986-04-11', 470, '男')}`
  await signInAs('worker')
  // The number is taken from the end of `path`, so the wizard and the check at the end speak of
  // the same person.
  const wizard = `views/citydata/family/familyMemberDetails?idCard=${path.split('/').at(-1)}`
  await start(wizard)
  await press(page, '下一步')
  await press(page, '下一步')
  await press(page, '下一步')
  await page.locator('.kind-record:visible').filter({ hasText: '户籍人口' }).tap()
  await fill(page, { 户主姓名: '莫老伯' })
  // What was completed there is no news, however late it comes.
  const late = { path: path.slice(0, path.lastIndexOf('/')), delay: 1000 }
  // The path is cut at its last slash, so the delay applies to getByIdCard whatever the number. 保存
  // and 提交 are then pressed without waiting for the slow answer.
  await page.request.post(`${address}/api/test/disturb`, { data: late })
  await press(page, '保存')
  await press(page, '提交')
  await expect(page.locator('.form-steps')).toHaveCount(0)
  const { data } = await callAs(page, address, 'worker', 'GET', path)
  expect(data).toMatchObject({ data: { householderName: '莫老伯', hjCzStatus: '已完善' } })

  // Completed there, nothing was typed here: one may leave.
  await start(wizard)
  for (let step = 0; step < 3; step++) await press(page, '下一步')
  await page.locator('.kind-record:visible').filter({ hasText: '户籍人口' }).tap()
  await fill(page, { 户主姓名: '莫老太' })
  await press(page, '保存')
  for (let step = 0; step < 3; step++) await press(page, '上一步')
  await page.goBack()
  // If leaving had raised a question, the steps would still be there.
  await expect(page.locator('.form-steps')).toHaveCount(0)
})
