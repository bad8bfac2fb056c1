/*
 * Drives the population register in a browser and checks that people and family members are stored
 * once and completely, whichever list the entry starts from. A worker goes through forms of
 * several steps, and callAs reads the server's records wherever the page alone can't show the
 * result. Refusals are armed by posting a path and a message to api/test/disturb: the next
 * matching request shows that message and the same press repeated succeeds. Order matters inside a
 * test, because later steps look for what earlier ones stored.
 */
import { idNumber, people } from '../server/city/people.ts'
import { cards, fill, press, pressTwice, search } from './support/form.ts'
import { callAs } from './support/session.ts'
import { expect, test } from './support/test.ts'
import { field, told } from './support/view.ts'

const register = 'views/citydata/shiyourenkou'

test('who is found under a number is changed, not recorded twice; a refusal keeps all three steps', async ({
  page,
  open,
  signInAs,
  address,
}) => {
  const number = idNumber('1993-03-17', 488, '男')
  // Asks the server with the worker's account, apart from what the page shows, and hands on the
  // data part of the reply.
  const read = async (path: string) => (await callAs(page, address, 'worker', 'GET', `citydata/${path}`)).data
  // The record already exists under this number. Its id is compared again at the end, where an
  // insert in place of a change would show up as a different id.
  const label = (await read(`dxhvliudongrenkou/getByIdCard?idCard=${number}`)) as { id: number }
  async function lookUp() {
    await press(page, '新增')
    await fill(page, { 身份证号: number })
    await page.getByRole('button', { name: '系统查询' }).tap()
    await expect(field(page, '姓名')).toHaveValue('罗天宇')
    // Somebody who is known keeps the number.
    await expect(page.getByRole('button', { name: '系统查询' })).toBeHidden()
  }
  await signInAs('worker')

  await open(`${register}/czrk/czrkIndex`)
  await search(page, '罗天宇')
  // The name is missing from this list at first, so the single card after the submission shows
  // that the entry put the person there.
  await expect(page.getByText('列表为空')).toBeVisible()
  await lookUp()
  // The form reduces this to its eleven digits without country code and blanks, and that is what
  // the first step must show when the test comes back to it.
  await fill(page, { 联系方式: '+86 139 0000 0999' })
  await press(page, '下一步')
  await fill(page, { 服务处所: '晨光饭店' })
  await press(page, '下一步')
  await fill(page, { 户主联系方式: '139' })
  await press(page, '提交')
  await expect(told(page)).toHaveText('户主联系方式错误')
  await fill(page, { 户主联系方式: '13900000998' })
  const refusal = { path: 'citydata/dxBaseCzrkController', method: 'POST', msg: '该人员正在核查' }
  await page.request.post(`${address}/api/test/disturb`, { data: refusal })
  await press(page, '提交')
  await expect(told(page)).toHaveText(refusal.msg)
  await expect(field(page, '户主联系方式')).toHaveValue('13900000998')
  // After the refusal the test walks back one step at a time and looks at a value in each, then
  // goes forward and submits without filling in anything again. A form that lost a step would fail
  // here or be stopped by its own checks.
  await press(page, '上一步')
  await expect(field(page, '服务处所')).toHaveValue('晨光饭店')
  await press(page, '上一步')
  await expect(field(page, '联系方式')).toHaveValue('13900000999')
  await press(page, '下一步')
  await press(page, '下一步')
  await press(page, '提交')
  await expect(cards(page)).toHaveCount(1)

  await open(`${register}/ldrk/ldryIndex`)
  await lookUp()
  await press(page, '下一步')
  // This register has its own form, yet the workplace stored through the other one a moment ago is
  // already filled in, since the person is found by the same number.
  await expect(field(page, '服务处所')).toHaveValue('晨光饭店')
  await press(page, '下一步')
  await expect(field(page, '房东姓名')).toHaveValue('孙玉珍')
  await fill(page, { 房东身份证号: '1530' })
  await press(page, '提交')
  await expect(told(page)).toHaveText('房东身份证号错误')
  await fill(page, { 房东身份证号: idNumber('1962-05-05', 463, '女'), 备注: '合租' })
  await press(page, '提交')
  await expect(told(page)).toHaveText('操作成功')
  // Same id, new remark: the record was changed in place.
  expect(await read(`dxhvliudongrenkou/getByIdCard?idCard=${number}`)).toMatchObject({ id: label.id, remark: '合租' })
  // One person now belongs to three lists and must show exactly one card in each.
  for (const list of ['ldrk/ldryIndex', 'czrk/czrkIndex', 'syrk/syrkIndex']) {
    await open(`${register}/${list}`)
    await search(page, '罗天宇')
    await expect(cards(page)).toHaveCount(1)
  }
})

test('somebody from abroad is found by a document with a slash; further answers lose no record', async ({
  page,
  open,
  signInAs,
  address,
}) => {
  await signInAs('worker')
  await open(`${register}/syrk/syrkIndex`)
  await search(page, 'SMITH')
  await press(page, '修改')
  await fill(page, { 联系方式: '13900000888' })
  await press(page, '下一步')
  await expect(page.getByText('E5512/087')).toBeVisible()
  await press(page, '提交')
  await expect(told(page)).toHaveText('操作成功')
  await press(page, '查看详情')
  await expect(page.getByText('13900000888')).toBeVisible()
  // Many servers know only the stay by its document.
  await page.route(/dxbasepeople\/getByIdCard\/E5512/, (route) =>
    route.fulfill({ json: { code: 0, data: { data: null } } }),
  )
  // The slash travels in the query as %2F, so the page receives the whole document number. The
  // people lookup is answered with an empty record from here on, so the name shown must come from
  // another source.
  await open(`${register}/jwry/jwrySee?idcard=${encodeURIComponent('E5512/087')}`)
  await expect(page.getByText('史安娜')).toBeVisible()

  const number = idNumber('1991-10-02', 471, '男')
  const record = () => callAs(page, address, 'worker', 'GET', `citydata/dxhvxidurenyuan/getByIdCard?idCard=${number}`)
  // Taken before the edit and compared afterwards, so that answers about army relatives can't
  // silently alter this other record of the same person.
  const before = await record()
  await open(`${register}/syrk/syrkEdit?idCard=${number}`)
  await press(page, '下一步')
  await press(page, '下一步')
  const service = page.locator('.form-item', { hasText: '是否军属' })
  // Without exact, 是 would match any radio button whose name merely contains that character.
  await service.getByRole('radio', { name: '是', exact: true }).tap()
  await fill(page, { 军属内容: '弟弟服役' })
  // Whoever cannot be asked for their kinds is not stored without them.
  const failure = { path: 'citydata/dxhvqingshaonian/getByIdCard', msg: '查询超时' }
  await page.request.post(`${address}/api/test/disturb`, { data: failure })
  await press(page, '提交')
  await expect(told(page)).toHaveText(failure.msg)
  await press(page, '提交')
  await expect(told(page)).toHaveText('操作成功')
  expect(await record()).toEqual(before)
  await open(`${register}/syrk/syrkSee?idCard=${number}`)
  await expect(page.getByText('弟弟服役')).toBeVisible()
  // The question itself contains 否, so a plain search for it would succeed whatever was answered.
  // The anchor demands it at the very end, where the answer stands.
  await expect(page.locator('.form-item', { hasText: '是否死亡' })).toContainText(/否$/)
})

test('somebody from abroad joins a family; nobody joins one that is not there', async ({
  page,
  open,
  signInAs,
  address,
}) => {
  await signInAs('worker')
  await open('views/citydata/family/familyEdit?id=3')
  await press(page, '添加成员')
  await press(page, '境外人员')
  await fill(page, { 外文姓: 'MÜLLER', 外文名: 'Jean-Luc', 请选择性别: ['男'] })
  // The wheels begin with today, and few who are registered were born today.
  await field(page, '出生日期').tap()
  await press(page, '确定')
  await press(page, '重新选择')
  await press(page, '1980年代')
  await press(page, '确定')
  await press(page, '下一步')
  // Slash, blank, hash, question mark and ampersand all have a meaning in a web address or a
  // query. The details later show C/77#?&1, thus capitals, no blank, and nothing cut off at a
  // special character.
  await fill(page, { 证件类型: ['护照'], 证件号码: 'c/77 #?&1', 国籍: ['德国'] })
  await field(page, '证件有效日期').tap()
  await press(page, '确定')
  await press(page, '提交')
  await expect(told(page)).toHaveText('请选择家庭关系')
  await fill(page, { 请选择家庭关系: ['配偶'], 请选择人员类型: ['家庭成员'] })
  const refusal = { path: 'citydata/dxbasefamily/addPhoneFamilyMemebr', method: 'POST', msg: '该证件正在核查' }
  await page.request.post(`${address}/api/test/disturb`, { data: refusal })
  await press(page, '提交')
  await expect(told(page)).toHaveText(refusal.msg)
  await pressTwice(page, /addPhoneFamilyMemebr/, () => press(page, '提交'))
  await page.getByText('成员信息').tap()
  // The member list masks names, so the new member is looked for as M*R and not as MÜLLER.
  const member = cards(page).filter({ hasText: 'M*R' })
  await expect(member).toContainText('家庭关系：配偶')
  await member.getByRole('button', { name: '查看详情' }).tap()
  await expect(page.getByText('C/77#?&1')).toBeVisible()

  // Her passport is in the register, in capitals.
  await open(`${register}/jwry/jwryAdd`)
  await fill(page, { 外文姓: 'Smith ', 外文名: 'Anna', 请选择性别: ['女'] })
  await field(page, '出生日期').tap()
  await press(page, '1980年代')
  await press(page, '确定')
  await press(page, '下一步')
  // The blank in front and the small letter don't prevent the match with E5512/087.
  await fill(page, { 证件类型: ['护照'], 证件号码: ' e5512/087', 国籍: ['德国'] })
  await field(page, '证件有效日期').tap()
  await press(page, '确定')
  await press(page, '提交')
  // The first submission stops here: gaps such as the Chinese name are filled from the register,
  // while entered values that would overwrite stored ones are named for checking.
  await expect(told(page)).toHaveText('已补充系统中的资料，将修改出生日期、证件有效日期、国籍，请核对后再提交')
  await expect(field(page, '中文姓名')).toHaveValue('史安娜')

  await open(`${register}/syrk/syrkEdit?familyId=3`)
  await fill(page, { 身份证号: people.find(({ username }) => username === 'neighbour')!.idcard! })
  await page.getByRole('button', { name: '系统查询' }).tap()
  await expect(field(page, '姓名')).toHaveValue('孙玉珍')
  await press(page, '下一步')
  await press(page, '下一步')
  await fill(page, { 请选择家庭关系: ['女儿'], 请选择人员类型: ['家庭成员'] })
  // A family that can't be read is not said to be deleted.
  const busy = { path: 'citydata/dxbasefamily/3', method: 'GET', msg: '系统繁忙' }
  await page.request.post(`${address}/api/test/disturb`, { data: busy })
  await press(page, '提交')
  await expect(told(page)).toHaveText(busy.msg)
  await press(page, '提交')
  // Somebody who already belongs to a household is moved into this family after a confirmation
  // that names the present home.
  await expect(page.getByText('孙玉珍已登记在柳荫花园->1号楼->1-101，确认加入本家庭？')).toBeVisible()
  await press(page, '确认')
  await expect(told(page)).toHaveText('操作成功')
  const members = await callAs(page, address, 'worker', 'POST', 'citydata/dxbasefamily/getMemberPage', { familyId: 3 })
  // Searching the reply as text leaves open in which field of which entry the name stands.
  expect(JSON.stringify(members.data)).toContain('孙玉珍')
  await open(`${register}/syrk/syrkEdit?familyId=999`)
  await expect(page.getByText('该记录不存在或已被删除')).toBeVisible()
})
