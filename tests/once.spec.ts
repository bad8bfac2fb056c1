/*
 * Makes the app send a save again after its reply was lost, and checks that the result is there
 * once. One loop turns the rows of a table into tests: sign in, open the path, enter what is
 * needed, tap twice, then count what the row names. The tests after the loop cover a favourite
 * that catches up when the line returns, a request stripped of its query, and two people saving
 * the same record. All of them change data on one server, which is reset after each test.
 */
import type { Page } from '@playwright/test'
import { idNumber } from '../server/city/people.ts'
import { cards, fill, loseReply, press, pressTwice, reopen } from './support/form.ts'
import { callAs, signIn } from './support/session.ts'
import { expect, test } from './support/test.ts'
import { told } from './support/view.ts'

interface Save {
  what: string
  as: string
  path: string
  /** What is done before the tap that saves. */
  enter?: (page: Page) => Promise<unknown>
  /**
   * Has to match the request that the tap sends, as this is the one whose reply gets lost. The
   * test that cuts off the query uses it as a route pattern too.
   */
  call: RegExp
  tap: (page: Page) => Promise<void>
  /** The phone ends the app before the second try. */
  restarts?: true
  /** Another page on which it shows. */
  at?: string
  /** What there is one of afterwards. */
  one: (page: Page) => ReturnType<Page['locator']>
}

const article = 'views/core/news/newsRelease/newsRelease-view?id=1'
/**
 * The pressed state is part of the search, so a second request that took the like back would leave
 * 0 matches, not 1.
 */
const pressed = (name: string) => (page: Page) => page.getByRole('button', { name, pressed: true })
const row = (name: string) => (page: Page) => page.locator('.session:visible', { hasText: name })
const card = (text: string) => (page: Page) => cards(page).filter({ hasText: text })
/**
 * Accepting a report adds no entry but changes its state, so the same report is found under 未受理
 * before and under 办理中 afterwards.
 */
const report = (state: string) => (page: Page) =>
  page.locator('.work-event:visible', { hasText: '占用通道' }).filter({ hasText: state })

const saves: Save[] = [
  {
    what: 'a like',
    as: 'resident',
    path: article,
    call: /servicepraise\/toggle/,
    tap: (page) => press(page, '点赞'),
    one: pressed('点赞'),
  },
  {
    what: 'a favourite',
    as: 'resident',
    path: article,
    call: /savefavorites/,
    tap: (page) => press(page, '收藏'),
    one: pressed('收藏'),
  },
  {
    what: 'a friend',
    as: 'resident',
    path: 'pages/msg/friend',
    async enter(page) {
      await press(page, '添加')
      await page.getByLabel('请输入好友的手机号码').fill('13800000009')
    },
    call: /addFriend/,
    tap: (page) => press(page, '确定'),
    one: row('高峰'),
  },
  {
    what: 'a group',
    as: 'resident',
    path: 'pages/msg/group',
    async enter(page) {
      await press(page, '添加')
      await page.getByLabel('群组名称').fill('三号楼')
      await page.getByRole('option', { name: '陈建国' }).tap()
    },
    call: /addGroup/,
    tap: (page) => press(page, '确定'),
    one: row('三号楼'),
  },
  {
    what: 'a family',
    as: 'worker',
    path: `views/citydata/family/familyAdd?item=${encodeURIComponent('{"ywMc":"1-203"}')}`,
    call: /dxbasefamily\?/,
    // Nothing is typed here, because the item in the path already brings the address 1-203, by
    // which the card is found in the list.
    tap: (page) => press(page, '保存'),
    at: 'views/citydata/family/familyIndex',
    one: card('1-203'),
  },
  {
    what: 'feedback',
    as: 'resident',
    path: 'views/admin/about/feedback',
    async enter(page) {
      await page.getByRole('radio', { name: '服务建议' }).tap()
      await fill(page, { 补充信息: '字再大一点' })
    },
    call: /api\/core\/servicefeedback/,
    // The entries are made once, before the first tap. After the restart the second tap relies on
    // the app having kept them.
    tap: (page) => press(page, '提交'),
    restarts: true,
    at: 'views/admin/about/history',
    one: card('字再大一点'),
  },
  {
    what: 'a family member taken out',
    as: 'worker',
    path: 'views/citydata/family/familyEdit?id=1',
    enter: (page) => page.getByText('成员信息').tap(),
    call: /removeFamily/,
    async tap(page) {
      // The member is picked by masked phone number. If the repeated request took out the
      // remaining member as well, the count below would be 0.
      await card('139****0602')(page).getByRole('button', { name: '删除' }).tap()
      await press(page, '确认')
    },
    one: card('程*'),
  },
  {
    what: 'a report accepted',
    as: 'worker',
    path: 'views/core/event/list/eventlist/index',
    call: /workeventinfo\/acceptance/,
    async tap(page) {
      await report('未受理')(page).tap()
      await press(page, '事件受理')
      await press(page, '确认')
    },
    one: report('办理中'),
  },
]

test.afterEach(({ page, address }) => page.request.post(`${address}/api/test/reset`))

for (const { what, as, path, enter, call, tap, restarts, at, one } of saves)
  test(`${what}, sent again because the reply was lost, is there once`, async ({ page, open, signInAs }) => {
    await signInAs(as)
    await open(path)
    await enter?.(page)
    await pressTwice(
      page,
      call,
      () => tap(page),
      async () => restarts && reopen(page),
    )
    if (at) await open(at)
    // A count of 0 means that the save got lost, 2 that it was carried out twice.
    await expect(one(page)).toHaveCount(1)
  })

test('a favourite that shows once the line is back is taken back with one tap', async ({ page, open, signInAs }) => {
  await signInAs('resident')
  await open(article)
  const star = page.getByRole('button', { name: '收藏' })
  await loseReply(page, /savefavorites/)
  await star.tap()
  await expect(told(page)).toHaveText('连接不上服务器，请检查网络')
  // One reply was lost but the browser never went offline, so it would not fire this event by
  // itself.
  await page.evaluate(() => dispatchEvent(new Event('online')))
  // Must hold before the next tap: on a star that still looks empty, the tap would ask for a
  // favourite again instead of taking it back.
  await expect(star).toHaveAttribute('aria-pressed', 'true')
  await star.tap()
  await expect(told(page)).toHaveText('已取消收藏')
  await expect(star).toHaveAttribute('aria-pressed', 'false')
})

test('a server that knows nothing of keys works as before', async ({ page, open, signInAs }) => {
  const { as, path, call, tap, at, one } = saves.find(({ what }) => what === 'a family')!
  await signInAs(as)
  // Cuts the address at the question mark, so that nothing the app puts in the query reaches the
  // server.
  await page.route(call, (route) => route.continue({ url: route.request().url().split('?')[0] }))
  await open(path)
  await tap(page)
  await expect(told(page)).toHaveText('操作成功')
  await open(at)
  await expect(one(page)).toHaveCount(1)
})

test('two clerks change the same person at the same time, and both changes stay', async ({
  page,
  browser,
  address,
}) => {
  const number = idNumber('1986-04-11', 470, '男')
  const other = await (await browser.newContext()).newPage()
  for (const [clerk, name, query] of [
    [page, 'worker', `?idCard=${number}`],
    [other, 'official', ''],
  ] as const) {
    await signIn(clerk, address, name)
    await clerk.goto(`${address}/#/views/citydata/teshurenqun/xdry/xdryAdd${query}`)
  }
  // One of them adds the person anew.
  await fill(other, { 身份证号: number })
  await other.getByRole('button', { name: '系统查询' }).tap()
  // Both forms must hold the person before either is saved. Otherwise the second clerk would start
  // from the first one's result and nothing would collide.
  for (const clerk of [page, other]) await expect(clerk.getByLabel('姓名')).toHaveValue('莫志强')
  await fill(page, { 联系方式: '13900000888' })
  await press(other, '下一步')
  await fill(other, { '现住门\\(楼\\)详址': '9号楼' })
  for (const clerk of [page, other]) {
    // The second clerk is already one step further, so the loop goes on until the last step shows
    // instead of counting steps.
    while (!(await clerk.getByRole('button', { name: '提交' }).isVisible())) await press(clerk, '下一步')
    await press(clerk, '提交')
    await expect(told(clerk)).toHaveText('操作成功')
  }
  const { data } = await callAs(page, address, 'worker', 'GET', `citydata/dxbasepeople/getByIdCard/${number}`)
  expect(data).toMatchObject({ data: { tel: '13900000888', presentAddress: '9号楼' } })
})
