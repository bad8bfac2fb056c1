/*
 * Checks that work outlasts a sudden end, of the server in the first test and of the app in the
 * others. The first starts a server on a file, kills it amid parallel writes, starts it again on
 * the same file and compares; its helpers call the server without a browser. The table of entries
 * then yields one test each: enter something, kill the app, find it again, send it, kill the app
 * once more and see that nothing is left. A last test makes sure that passwords are not among what
 * is kept.
 */
import { idNumber } from '../server/city/people'
import { clientCredentials, passwordKey, samplePassword, sampleSmsCode } from '../src/config/standIn'
import { encryption } from '../src/utils/encryption'
import type { Page } from '@playwright/test'
import { attach, cards, fill, go, killApp, party, press } from './support/form'
import { startServer } from './support/server'
import { expect, test } from './support/test'
import { field, told } from './support/view'

/**
 * Read at the moment of each call, so the helpers reach whichever server was started last. It must
 * be set again after every start.
 */
let address = ''

/**
 * Takes method and path as one text divided by a blank, so the path itself may not contain one.
 * Without a token it identifies the client instead of a person. An HTTP error or a reply with code
 * 1 becomes an exception carrying the server's message, which lets callers use the result straight
 * away and lets a test expect a refused sign-in.
 */
async function call(request: string, body?: object, token?: string) {
  const [method, path] = request.split(' ')
  const authorization = token ? `Bearer ${token}` : `Basic ${clientCredentials}`
  const response = await fetch(`${address}/api/${path}`, {
    method,
    headers: { Authorization: authorization },
    body: body instanceof FormData || body instanceof URLSearchParams || !body ? body : JSON.stringify(body),
  })
  const reply = await response.json()
  if (!response.ok || reply.code === 1) throw new Error(`${request}: ${reply.msg}`)
  return reply
}

/**
 * The password is encrypted before it is sent, and param names the field concerned. The token
 * stands at the top of this reply and not under data as in the other calls.
 */
async function signIn(username: string, password = samplePassword): Promise<string> {
  const sent = encryption({ data: { username, password }, key: passwordKey, param: ['password'] })
  const form = new URLSearchParams({ ...sent, code: '' })
  return (await call('POST auth/oauth/token?grant_type=password', form)).access_token
}

const phone = '13911112222'

/** Answers the token of a new account. */
async function register() {
  // The code for this phone is requested first, as in the app; the registration below then hands
  // one in.
  await call(`GET admin/mobile/register/${phone}`)
  const person = { phone, nickname: '钱多多', idcard: '153002199001010016', deptId: 74, sfzfj: '[]' }
  const secrets = { password: 'Neu#71heit', cpassword: 'Neu#71heit', smsCode: sampleSmsCode }
  await call('POST cityservice/memberinfo/newregister', { ...person, ...secrets })
  return signIn(phone, 'Neu#71heit')
}

/** Answers the address of the photo. */
async function report(token: string) {
  // Works in three dependent steps: the upload gives the photo's address, saving the matter with
  // that address gives a step, and the id of this step is needed to pass the matter on.
  const form = new FormData()
  form.append('file', new Blob(['a photo']), 'photo.png')
  const { data } = await call('POST admin/sys-file/upload', form, token)
  // The reply to the upload and the attachment of a matter use different names for the same
  // things, so they are renamed here.
  const { url: fileUrl, userId: upRyId, userName: upRyName, upTime } = data
  // The form is known by its code, but saving wants the numeric id of its configuration.
  const { config } = (await call('GET core/workflowywmain/getconfig?wfCode=event_mssx', undefined, token)).data
  const { ywStream } = (
    await call(
      'POST core/workflowywmain/ywsave',
      {
        wfId: config.id,
        formData: JSON.stringify({ description: '井盖破损' }),
        ywAttachfiles: [{ groupName: '现场照片', fileUrl, upRyId, upRyName, upTime }],
      },
      token,
    )
  ).data
  await call('POST core/workflowywmain/nextstream', { id: ywStream.id }, token)
  return fileUrl
}

/**
 * Both sides of the conversation use the same code, the resident for writing and the neighbour for
 * reading.
 */
const talk = { receiveType: '好友聊天', receiveCode: '2_4' }
const write = (token: string, msgContent: string) =>
  call('POST core/immsg/sendchat', { ...talk, msgType: '文本', msgContent }, token)
/**
 * Sorted, because parallel messages may be stored in another order than they were sent. The order
 * is that of text, with 第10条 before 第2条, which is enough for comparing two lists.
 */
async function readBy(token: string): Promise<string[]> {
  const { data } = await call(`GET core/immsg/mymsginfolist?${new URLSearchParams(talk)}`, undefined, token)
  return data.map(({ msgContent }: { msgContent: string }) => msgContent).sort()
}

test('what was answered is there after the server was killed in the middle of work', async () => {
  // Both starts get this one file, and it is all that the second server knows of the first.
  const file = test.info().outputPath('city.sqlite')
  let server = await startServer(file)
  address = server.address
  const newcomer = await register()
  const photo = await report(newcomer)
  const neighbour = await signIn('neighbour')
  // The new password is set before the kill, so the restart must neither forget it nor revive the
  // old one.
  const chosen = { password: samplePassword, newpassword1: 'Noch#8neuer', newpassword2: 'Noch#8neuer' }
  await call('PUT admin/user/editpass', chosen, neighbour)

  const resident = await signIn('resident')
  // Holds a text once its reply has arrived, so these are the messages the server has promised to
  // keep.
  const answered: string[] = []
  const texts = Array.from({ length: 20 }, (_, index) => `第${index + 1}条`)
  // The writes cut off by the kill are rejected. allSettled waits for all twenty regardless, where
  // Promise.all would end the test with the first failure.
  await Promise.allSettled(
    texts.map(async (text) => {
      await write(resident, text)
      answered.push(text)
      // Twenty writes are under way and the eighth answer triggers the kill. Since the list grows
      // by one each time, the length equals 8 just once. SIGKILL can't be caught, so the server
      // has no chance to finish or tidy up.
      if (answered.length === 8) server.stop('SIGKILL')
    }),
  )

  server = await startServer(file)
  address = server.address
  // The token was issued before the kill, so this call also shows that sessions survive it.
  const [event] = (await call('GET cityservice/eventinfo/page?wode=1', undefined, newcomer)).data.records
  expect(event).toMatchObject({ description: '井盖破损', taskGroup: '吹哨', createUserName: '钱多多' })
  const { data: instance } = await call(`GET core/workflowywmain/getywconfig/${event.mainId}`, undefined, newcomer)
  expect(instance.ywAttachfiles).toMatchObject([{ fileUrl: photo }])
  // The photo's bytes are fetched again too, as a record that points to a lost file would be of no
  // use.
  expect(await (await fetch(`${address}/api${photo}`)).text()).toBe('a photo')

  await expect(signIn('neighbour')).rejects.toThrow('用户名或密码错误')
  const again = await signIn('neighbour', 'Noch#8neuer')
  const { data: conversations } = await call('GET core/immsg/mymsglist', undefined, again)
  const kept = await readBy(again)
  // The count shown beside the conversation has to agree with the messages that were really
  // stored.
  expect(conversations).toContainEqual(expect.objectContaining({ ...talk, msgNum: kept.length }))
  // More may be kept than was answered, because a message can be stored just before the reply to
  // it is lost. Fewer would be a broken promise.
  expect(kept).toEqual(expect.arrayContaining(answered))
  expect(await readBy(resident)).toEqual(kept)
  server.stop()
})

/** Somebody enters something, and the phone ends the app in the middle of it, as it does while its camera is open. */
interface Entry {
  /**
   * Becomes the beginning of the test's title.
   */
  what: string
  as: string
  /**
   * Opened once before the entry. After the restart no path is given, and there begins wherever
   * the app comes up.
   */
  path: string
  enter: (page: Page) => Promise<unknown>
  /** All of it is there where it was entered. */
  there: (page: Page) => Promise<unknown>
  send: (page: Page) => Promise<unknown>
  /** What must be answered with success. */
  call: RegExp
  /** Another way to see that nothing is left than the home page, with which the app begins then. */
  gone?: (page: Page) => Promise<unknown>
}

/**
 * Ends in code= so that an entry only has to append the code of its form.
 */
const apply = 'views/core/workflow/workflowYwMain/workflowApply?type=create&code='
const legal = 'views/cityservice/legalservice'

/**
 * A label may belong to something besides the input, so the match is narrowed to text boxes, whose
 * value can be read.
 */
async function says(page: Page, values: Record<string, string>) {
  for (const [label, value] of Object.entries(values))
    await expect(field(page, label).and(page.getByRole('textbox'))).toHaveValue(value)
}
/**
 * The same answers, such as 是 and 否, occur under many questions, so the search starts from the
 * form item that holds the question.
 */
const answer = (page: Page, question: string, text: string) =>
  page.locator('.form-item', { hasText: question }).getByRole('radio', { name: text, exact: true })
async function chooseType(page: Page, type: string) {
  await field(page, '事件类别').tap()
  await page.getByText(type).filter({ visible: true }).first().tap()
}
const photos = (page: Page) => page.locator('.file-tile:visible')
async function choosePlace(page: Page, label: string) {
  await field(page, label).tap()
  // The map lives in a frame of its own, so its parts are found through the frame, while the
  // button that confirms the point belongs to the page around it.
  const map = page.frameLocator('iframe:visible')
  const address = map.locator('.address dd')
  // That of the point where the map begins may stand there.
  await address.evaluate((shown) => (shown.textContent = ''))
  await map.locator('.leaflet-container').tap()
  // With the old text emptied, this waits for the address that belongs to the tapped point.
  await expect(address).toHaveText(/澜川市/)
  await page.locator('.point-picker').getByRole('button', { name: '确定' }).tap()
}
/**
 * place counts from 0 among the add buttons visible at the moment.
 */
const add = (page: Page, place: number) =>
  page.getByRole('button', { name: '添加' }).filter({ visible: true }).nth(place).tap()

async function openHealth(page: Page) {
  await page.getByRole('tab', { name: '健康检测' }).tap()
  await press(page, '健康情况')
}
/**
 * Lets one call tap single and multiple choices alike; the exact name keeps 是 apart from longer
 * answers.
 */
const choice = (page: Page, name: string) =>
  page.getByRole('radio', { name, exact: true }).or(page.getByRole('checkbox', { name, exact: true }))

const entries: Entry[] = [
  {
    what: 'a report with its answers',
    as: 'resident',
    path: `${apply}event_xfsx`,
    async enter(page) {
      await chooseType(page, '劳动社保')
      await choosePlace(page, '地址')
      await fill(page, { 发生地点: '东门工地', 事件描述: '工资没有发' })
      await answer(page, '是否初访', '是').tap()
      await attach(page)
    },
    async there(page) {
      await says(page, { 发生地点: '东门工地', 事件描述: '工资没有发' })
      await expect(answer(page, '是否初访', '是')).toBeChecked()
      await expect(photos(page)).toHaveCount(1)
    },
    send: (page) => press(page, '提交'),
    call: /ywsave/,
  },
  {
    what: 'the photo of whoever handles a report',
    as: 'worker',
    path: 'views/core/workflow/workflowList/workflowDb',
    async enter(page) {
      await cards(page).filter({ hasText: '松岭路415号' }).tap()
      await attach(page)
    },
    there: (page) => expect(photos(page)).toHaveCount(1),
    send: (page) => press(page, '办结'),
    call: /ywsave/,
  },
  {
    what: 'what is decided on a matter',
    as: 'resident',
    path: 'views/core/workflow/workflowList/workflowDb',
    async enter(page) {
      await cards(page).filter({ hasText: '小区门口路灯不亮' }).tap()
      await press(page, '评价')
      await page.getByRole('radio', { name: '不满意' }).tap()
    },
    // The dialog is not open after the restart. Pressing the button again must bring back the
    // choice made in it.
    async there(page) {
      await press(page, '评价')
      await expect(page.getByRole('radio', { name: '不满意' })).toBeChecked()
    },
    send: (page) => page.locator('.next-dialog-send').tap(),
    call: /nextstream/,
  },
  {
    what: 'who gets a matter next',
    as: 'worker',
    path: 'views/core/workflow/workflowYwMain/workflowApply?type=create&code=gzsp_szss',
    async enter(page) {
      await fill(page, { 事项: '花坛护栏倒了' })
      // Submitting here opens the choice of the next person and doesn't finish the matter, so the
      // test waits for nextstream when it sends.
      await press(page, '提交')
      await page.getByRole('radio', { name: /韩冰/ }).tap()
    },
    async there(page) {
      await press(page, '提交')
      await expect(page.getByRole('radio', { name: /韩冰/ })).toBeChecked()
    },
    send: (page) => page.locator('.next-dialog-send').tap(),
    call: /nextstream/,
  },
  {
    what: 'an urgent report',
    as: 'newcomer',
    path: 'views/cityservice/event/eventurgent/eventurgent-form',
    async enter(page) {
      await choosePlace(page, '地址')
      await fill(page, { 情况描述: '路面塌陷' })
      await attach(page, true, '相册')
    },
    async there(page) {
      await says(page, { 情况描述: '路面塌陷' })
      await expect(photos(page)).toHaveCount(1)
    },
    send: (page) => press(page, '提交'),
    call: /eventurgent/,
  },
  {
    what: 'what two forms of a matter hold',
    as: 'worker',
    path: `${apply}lianhe_event_mssx`,
    async enter(page) {
      await chooseType(page, '市政设施')
      await choosePlace(page, '地址')
      await fill(page, { 发现地点: '后巷', 事件描述: '垃圾成堆' })
      await page.getByRole('tab', { name: '整治方案' }).tap()
      await fill(page, { 整治措施: '清运垃圾' })
    },
    // The two forms lie on separate tabs, so the second can be checked only after changing to it.
    async there(page) {
      await says(page, { 事件描述: '垃圾成堆' })
      await page.getByRole('tab', { name: '整治方案' }).tap()
      await says(page, { 整治措施: '清运垃圾' })
    },
    send: (page) => press(page, '提交'),
    call: /ywsave/,
  },
  {
    what: 'an application for legal aid',
    as: 'resident',
    path: `${legal}/assistance/acceptancerange/from`,
    async enter(page) {
      await press(page, '确定')
      await fill(page, { 当事人姓名: '林老伯', 补助类别: ['财政资金补助项目'] })
      await answer(page, '特定人群', '否').tap()
    },
    async there(page) {
      await says(page, { 当事人姓名: '林老伯' })
      await expect(answer(page, '特定人群', '否')).toBeChecked()
    },
    // The files belong to the second step and are added after the restart; the entry that had to
    // survive is the first page.
    async send(page) {
      await press(page, '下一步')
      await attach(page)
      await press(page, '下一步')
      await press(page, '提交')
    },
    call: /legalserviceassistance/,
  },
  {
    what: 'another party to a dispute, entered on a page of its own',
    as: 'worker',
    path: `${legal}/disputemediation/work/describe/describe`,
    async enter(page) {
      await fill(page, { 纠纷类型: ['邻里纠纷'], 纠纷描述: '晾衣绳占道', 证据名称: '录像' })
      await attach(page)
      await press(page, '下一步')
      // Adds two parties completely, at the first and the third button. The third party is filled
      // in but not confirmed, and this unfinished page is what must come back.
      for (const place of [0, 2]) {
        await add(page, place)
        await fill(page, party)
        await press(page, '确定')
      }
      await add(page, 2)
      await fill(page, party)
    },
    there: (page) => says(page, { 姓名: '林晓雯', 证件号码: 'E12345678' }),
    async send(page) {
      await press(page, '确定')
      // Two confirmed parties and the one restored: three cards show that neither the finished nor
      // the unfinished ones were lost.
      await expect(cards(page)).toHaveCount(3)
      await press(page, '下一步')
      await press(page, '提交')
      await press(page, '确认')
    },
    call: /legalservicedisputemediation/,
  },
  {
    what: 'somebody looked up for a family',
    as: 'worker',
    path: 'views/citydata/family/familyMemberDetails?familyId=3',
    async enter(page) {
      await fill(page, { 身份证号: idNumber('1986-04-11', 470, '男') })
      await page.getByRole('button', { name: '系统查询' }).tap()
      // The name comes from the lookup, so the test waits for it before typing on; a late reply
      // could otherwise fall into the entry.
      await says(page, { 姓名: '莫志强' })
      await fill(page, { 联系方式: '13900000888', 请选择家庭关系: ['兄弟姐妹'], 请选择人员类型: ['家庭成员'] })
    },
    there: (page) => says(page, { 姓名: '莫志强', 联系方式: '13900000888' }),
    async send(page) {
      // How many steps remain depends on where the form comes up again, so it goes on until the
      // submit button is visible.
      while (!(await page.getByRole('button', { name: '提交' }).isVisible())) await press(page, '下一步')
      await press(page, '提交')
      // The server's answer may be a question or the message of success. Whichever appears is
      // tapped, so the step works in both cases.
      await page.getByRole('button', { name: '确认' }).or(told(page).getByText('操作成功')).first().tap()
    },
    call: /addPhoneFamily/,
  },
  {
    what: 'a report sheet of a task',
    as: 'official',
    path: 'views/core/task/list',
    async enter(page) {
      await page.getByRole('button', { name: '查看详情' }).filter({ visible: true }).first().tap()
      await press(page, '任务催办')
      await fill(page, { 催办备注: '今天要下雪' })
    },
    async there(page) {
      await press(page, '任务催办')
      await says(page, { 催办备注: '今天要下雪' })
    },
    send: (page) => press(page, '确认催办'),
    call: /cuiban/,
  },
  {
    what: 'who was ticked for a task',
    as: 'official',
    path: 'views/core/task/add',
    async enter(page) {
      await fill(page, { 任务名称: '清雪', 任务类型: ['常规任务'], 任务分值: '5' })
      await field(page, '负责人').tap()
      await page.getByRole('option', { name: '张晨曦' }).tap()
    },
    there: (page) => expect(page.getByText('已选择：1')).toBeVisible(),
    // The tick is kept in the open list of people. Saving takes it into the form, and publishing
    // waits until the name stands there.
    async send(page) {
      await press(page, '保存')
      await expect(field(page, '负责人')).toContainText('张晨曦')
      await press(page, '发布任务')
    },
    call: /task/,
  },
  {
    what: 'a record of a register',
    as: 'worker',
    path: 'views/halvet/school/schoolIndex',
    async enter(page) {
      await press(page, '新增')
      await fill(page, { 学校名称: '湖滨二小', 学校地址: '学府路2号', 学校办学类型: ['小学'] })
    },
    there: (page) => says(page, { 学校名称: '湖滨二小', 学校地址: '学府路2号' }),
    // Fills in the remaining fields after the restart, since the entry was left half done and
    // couldn't be saved as it was.
    async send(page) {
      await fill(page, { 学校所属主管教育行政部门: '湖滨区教育局', 校长姓名: '江南', 校长联系方式: '13900000999' })
      for (const who of ['分管安全保卫责任人', '安全保卫责任人', '治安责任人'])
        await fill(page, { [`${who}姓名`]: '江南', [`${who}联系方式`]: '13900000999' })
      await fill(page, { 地址: '杨柳社区' })
      await press(page, '保存')
    },
    call: /dxhvxuexiao\?/,
  },
  {
    what: 'a designed form with a text in its editor',
    as: 'resident',
    path: 'views/core/demo/index?part=server',
    async enter(page) {
      await page.getByText('困难家庭帮扶申请').tap()
      await fill(page, { 门牌号: '3号楼', '月收入（元）': '1850', 项目: ['大病救助'], 申请理由: '手术费用' })
      await page.getByRole('radio', { name: '自有' }).tap()
      await page.getByRole('checkbox', { name: '资金' }).tap()
      await field(page, '困难开始日期').tap()
      await press(page, '确定')
      await attach(page, true, undefined, '证明材料')
      await field(page, '详细情况').tap()
      // The editor is no input field but an editable element, so it is reached by its attribute,
      // and its text is later compared in the form itself.
      await page.locator('[contenteditable=true]').fill('去年冬天开始住院')
    },
    async there(page) {
      await page.getByText('困难家庭帮扶申请').tap()
      await says(page, { 门牌号: '3号楼', 申请理由: '手术费用' })
      await expect(page.locator('.v-rich-text')).toHaveText('去年冬天开始住院')
    },
    send: (page) => press(page, '保存'),
    call: /serverformrecord\?/,
  },
  {
    what: 'what was taken out of a letter, the own name,',
    as: 'resident',
    path: 'views/core/data/info/index?code=qvtr_xcxx',
    async enter(page) {
      await press(page, '新增')
      // The page fills in the name of whoever is signed in. It has to be there before it is
      // cleared, or a later arrival would put it back.
      await says(page, { 姓名: '林晓雯' })
      await fill(page, { 反映事项: '收礼', 具体情况: '有人收礼', 姓名: '', 联系电话: '' })
    },
    // Empty must stay empty: filling in the name again after the restart would undo a deliberate
    // deletion.
    there: (page) => says(page, { 反映事项: '收礼', 姓名: '', 联系电话: '' }),
    send: (page) => press(page, '保存'),
    call: /dataappinfo\?/,
  },
  {
    what: 'what a slip to another answer has hidden',
    as: 'worker',
    path: 'views/halvet/peopleTransfer/index?id=6',
    async enter(page) {
      await openHealth(page)
      await fill(page, { 体温数值: '36.5' })
      // 是 opens further questions, 乏力 is ticked there, and 否 hides them again. Choosing 是 after
      // the restart must show the tick as it was.
      for (const name of ['是', '乏力', '否']) await choice(page, name).tap()
    },
    async there(page) {
      await openHealth(page)
      await choice(page, '是').tap()
      await expect(choice(page, '乏力')).toBeChecked()
    },
    send: (page) => press(page, '提交'),
    call: /monitor/,
  },
  {
    what: 'what is typed into a question',
    as: 'worker',
    path: 'views/core/meeting/index',
    async enter(page) {
      await cards(page).filter({ hasText: '研判会' }).getByRole('button', { name: '反馈' }).tap()
      await page.getByPlaceholder('不参会原因').fill('当天值班')
    },
    // The question has to be opened again, as the restart brings back the list of meetings.
    async there(page) {
      await cards(page).filter({ hasText: '研判会' }).getByRole('button', { name: '反馈' }).tap()
      await expect(page.getByPlaceholder('不参会原因')).toHaveValue('当天值班')
    },
    send: (page) => press(page, '不参会'),
    call: /meetingnotice/,
  },
  {
    what: 'a message in a chat',
    as: 'resident',
    path: 'pages/msg/index',
    async enter(page) {
      await go(page, '陈建国')
      await page.getByLabel('消息', { exact: true }).fill('路灯又坏了')
    },
    async there(page) {
      await go(page, '消息', '陈建国')
      await expect(page.getByLabel('消息', { exact: true })).toHaveValue('路灯又坏了')
    },
    send: (page) => press(page, '发送'),
    call: /sendchat/,
    // In a chat an empty input field is the sign that the sent draft is gone, so the conversation
    // is opened once more.
    async gone(page) {
      await go(page, '消息', '陈建国')
      await expect(page.getByLabel('消息', { exact: true })).toHaveValue('')
    },
  },
]

// A fixed position, granted in advance, spares the forms with a map any question about access and
// gives each run the same starting point.
test.use({ geolocation: { longitude: 120.976, latitude: 43.0215 }, permissions: ['geolocation'] })

// Inside this loop call is the pattern of the entry and hides the function of the same name above.
for (const { what, as, path, enter, there, send, call, gone } of entries)
  test(`${what} outlasts the end of the app, until it is sent`, async ({ page, open, signInAs }) => {
    await signInAs(as)
    await open(path)
    await enter(page)
    // killApp hands back the page of the restarted app. From here on next takes the place of page.
    const next = await killApp(page)
    await there(next)
    // Set up before sending, so that a fast reply isn't missed. GET is left out because pages also
    // read from addresses that match the pattern.
    const sent = next.waitForResponse((reply) => call.test(reply.url()) && reply.request().method() !== 'GET')
    await send(next)
    expect(await (await sent).json()).toMatchObject({ code: 0 })
    // The second kill shows whether the draft was dropped after sending; a draft left behind would
    // be offered again.
    const last = await killApp(next)
    // gone returns a promise when an entry has one, and the default check is then skipped.
    // Otherwise the call yields undefined and the greeting of the home page is awaited.
    await (gone?.(last) ?? expect(last.getByText(/^你好/)).toBeVisible())
  })

test('a form is kept without its passwords', async ({ page, open }) => {
  await open('views/cityservice/member/memberinfo/findPassword')
  await page.getByLabel(/^手机/).fill('13911113333')
  for (const secret of await page.locator('input[type=password]').all()) await secret.fill('Geheim2027x')
  // Leaving a field is imitated by an event on the window, which prompts the page to store the
  // form.
  await page.evaluate(() => dispatchEvent(new Event('focusout')))
  // Looks in both places at once, the state of the history entry and the whole local storage.
  const kept = await page.evaluate(() => JSON.stringify([history.state, { ...localStorage }]))
  // The phone number has to be found first. If nothing had been stored at all, the missing
  // password below would mean nothing.
  expect(kept).toContain('13911113333')
  expect(kept).not.toContain('Geheim2027x')
})
