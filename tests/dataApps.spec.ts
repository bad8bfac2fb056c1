/*
 * Checks the pages built on configured data apps: lists and forms, a workflow, the ledger, menus
 * and maps. A test usually drives one page and compares what it shows with the server's replies,
 * the city plan or another view of the same records. Other users act through callAs, which gives
 * concurrent changes and differing rights without a second phone. Failures and delays are set up
 * before the step that is to meet them, by a post to test/disturb or by page.route. Maps sit in an
 * iframe, so their points are reached through a frame locator, while tabs and search belong to the
 * page around it.
 */
import type { Page } from '@playwright/test'
import { positionOf, towns } from '../server/city/plan'
import { attach, cards, fill, press, search, speak } from './support/form'
import { callAs } from './support/session'
import { expect, test } from './support/test'
import { told } from './support/view.ts'

const list = 'views/core/data/info/index?code='
/**
 * More than one return button can be in the document, so hidden ones are passed over before the
 * first is tapped.
 */
const back = (page: Page) => page.getByRole('button', { name: '返回' }).filter({ visible: true }).first().tap()

test('an app that is configuration alone: its records are added, found, changed, checked and deleted', async ({
  page,
  open,
  signInAs,
  address,
}) => {
  await signInAs('worker')
  await open(`${list}xfss_sb`)
  await press(page, '新增')
  await press(page, '保存')
  await expect(told(page)).toHaveText('表单验证失败')
  await fill(page, { 设施名称: '5号楼灭火器', 设施类型: ['灭火器'], 安放位置: '一层大厅' })
  // Filled in from the signed-in worker, without anybody typing it. The director replaces this
  // name further down.
  await expect(page.getByLabel('责任人', { exact: true })).toHaveValue('陈建国')

  // Meets a single request: the first save shows this message, and the next press sends the same
  // form with success. In between, the input must still be there.
  const refusal = { path: 'core/dataappinfo', method: 'POST', msg: '该设施正在核查' }
  await page.request.post(`${address}/api/test/disturb`, { data: refusal })
  await press(page, '保存')
  await expect(told(page)).toHaveText(refusal.msg)
  await expect(page.getByLabel('安放位置')).toHaveValue('一层大厅')
  await press(page, '保存')

  await search(page, '5号楼')
  // One card also tells that the refused attempt left no record behind.
  await expect(cards(page)).toHaveCount(1)
  await expect(cards(page)).toContainText('所属部门：杨柳社区')
  // The form takes its values now, before the director's change, and is saved after it. It
  // therefore holds an old keeper and knows nothing of the other photo.
  await press(page, '修改')
  await fill(page, { 安放位置: '二层走廊' })
  await attach(page)
  // Somebody else changes another field meanwhile, and adds a photo, too.
  const asked = { appCode: 'xfss_sb', name: '5号楼' }
  const reply = await callAs(page, address, 'director', 'POST', 'core/dataappinfo/page', asked)
  const [record] = (reply.data as { records: { appInfo: string }[] }).records
  // The map asks like this; residents find nothing of it there.
  const onMap = async (who: string) => (await callAs(page, address, who, 'POST', 'core/dataappinfo/pagenm', asked)).data
  expect([await onMap('worker'), await onMap('resident')]).toMatchObject([{ total: 1 }, { total: 0 }])
  const photos = [{ label: '背面.png', value: '/admin/sys-file/sample/morning.jpg' }]
  // The fields of a record travel as one JSON text. It is unpacked, given the new keeper and
  // photos, and packed again, so that the other fields go back as they were.
  const appInfo = JSON.stringify({ ...JSON.parse(record!.appInfo), keeper: '刘淑芬', photos })
  await callAs(page, address, 'director', 'PUT', 'core/dataappinfo', { ...record, appInfo })
  // Many servers know nothing of what the app says of its changes.
  await page.route(/dataappinfo\?/, (route) =>
    route.continue({
      url: route
        .request()
        .url()
        .replaceAll(/(changed|seen)=/g, 'other='),
    }),
  )
  // Now the place was changed here, the keeper by the director, and the photos by both. The
  // renamed query parameters keep the server from using them, yet neither side's change may be
  // lost.
  await press(page, '保存')
  await expect(cards(page)).toContainText('安放位置：二层走廊')
  await expect(cards(page)).toContainText('责任人：刘淑芬')
  // Each photo's address contains sys-file once, so two matches mean that the photo attached here
  // and the director's are both kept.
  expect(JSON.stringify(await onMap('worker')).match(/sys-file/g)).toHaveLength(2)

  await press(page, '更多')
  await page.getByText('检查记录', { exact: true }).filter({ visible: true }).tap()
  await expect(page.getByText('列表为空').filter({ visible: true })).toBeVisible()
  await press(page, '新增')
  await page.getByLabel('检查日期').tap()
  await press(page, '确定')
  await page.getByRole('radio', { name: '正常' }).tap()
  await press(page, '保存')
  await expect(cards(page)).toContainText('检查结果：正常')
  // Called three times: for the record while it still has an inspection, for that inspection, and
  // for the record again. The first call must be refused and the last one succeed, so the order
  // matters.
  const remove = async () => {
    await press(page, '删除')
    await press(page, '确认')
  }
  await back(page)
  await remove()
  await expect(told(page)).toHaveText('请先删除该记录下的其他记录')
  await press(page, '更多')
  await page.getByText('检查记录', { exact: true }).filter({ visible: true }).tap()
  await expect(cards(page)).toContainText('检查结果：正常')
  await remove()
  await expect(page.getByText('列表为空').filter({ visible: true })).toBeVisible()
  await back(page)
  await remove()
  await expect(page.getByText('列表为空').filter({ visible: true })).toBeVisible()
})

test('an inspection that goes through its workflow is a record of its app, and residents see the place alone', async ({
  page,
  open,
  signInAs,
  address,
}) => {
  await signInAs('worker')
  await open(`${list}cvra_csxj`)
  const waiting = cards(page).filter({ hasText: '需整改' })
  await expect(waiting).toContainText('审核中')
  await waiting.getByRole('button', { name: '审核' }).tap()
  await expect(page.locator('.workflow-progress')).toContainText('督促整改')

  const asked = { appCode: 'cvra_csxj', bmxxCode: 'sqsp_bmxx', csxjCode: 'cvra_csxj', type: '其他 | 超市' }
  // Sent without a user name, unlike the calls through callAs. The merged list answers with the
  // places directly in data, whereas the paged one wraps them in records.
  const reply = await page.request.post(`${address}/api/core/dataappinfo/merge/page?size=100`, { data: asked })
  const visitor = (await reply.json()) as { data: unknown }
  const resident = await callAs(page, address, 'resident', 'POST', 'core/dataappinfo/page', asked)
  const [place] = (visitor as { data: { id: number }[] }).data
  const opened = await callAs(page, address, 'resident', 'GET', `core/dataappinfo/${place!.id}`)
  // The list without a user, the resident's list and the single record must agree. Requiring
  // placeName keeps an empty reply from passing as one that hides the inspection.
  for (const { data } of [visitor, resident, opened]) {
    expect(JSON.stringify(data)).toContain('placeName')
    expect(JSON.stringify(data)).not.toMatch(/灭火器|合格/)
  }
  // Nor is a place found by what is not told of it.
  const count = { type: 'count', appCode: 'cvra_csxj', condItionList: [{ name: 'result', value: '合格' }] }
  const counted = (username: string) =>
    callAs(page, address, username, 'POST', 'core/dataappinfo/getAppInfoData', count)
  // The worker's count proves that matching records exist, so the resident's 0 comes from rights.
  // Any higher number would give the hidden result away to somebody who tries out values.
  expect((await counted('worker')).data).toBeGreaterThan(0)
  expect((await counted('resident')).data).toBe(0)
})

test('the ledger counts the records that its list shows', async ({ page, open, signInAs }) => {
  await signInAs('admin')
  await open('views/core/pomrekAccount/index')
  await page.getByText('社会治安').tap()
  await expect(told(page)).toHaveText('功能开发中。。。')
  await expect(page.getByRole('button', { name: /安全生产/ })).toContainText(/[1-9]/)
  await page.getByText('安全生产').tap()
  await page.getByRole('tab', { name: '工贸重点监管企业' }).tap()
  const row = page.locator('.van-cell').filter({ hasText: '湖滨区', visible: true })
  // Waits for the number to load, since innerText below reads just once and doesn't retry.
  await expect(row).toHaveText(/[1-9]$/)
  // The digits at the end are the count: 湖滨区3 would give 3, and the list behind the row must then
  // have three cards.
  const count = Number(/\d+$/.exec(await row.innerText())![0])
  await row.tap()
  await expect(cards(page)).toHaveCount(count)
  await back(page)
  await page.getByRole('tab', { name: '危险化学品和烟花爆竹企业' }).tap()
  // The same locator now finds the row of the other tab. A district without records shows 0 and no
  // arrow.
  await expect(row).toHaveText('湖滨区0')
  await expect(row.locator('.van-icon-arrow')).toBeHidden()

  await open('views/core/dataMenu/listmenu?pid=23')
  await page.getByText('风险点登记').tap()
  await page.getByText('煤矿企业').tap()
  await expect(page.getByRole('button', { name: '新增' })).toBeVisible()
})

test('a menu leads to the front page of an entry and on to its form', async ({ page, open, signInAs }) => {
  // Opened before anybody signs in: the front page shows, and the sign-in is asked for at the next
  // step.
  await open('views/core/dataMenu/prepage?id=14')
  await press(page, '办理')
  await expect(page.getByText('这个功能需要登录后才能使用')).toBeVisible()

  await signInAs('resident')
  await open('views/core/dataMenu/cardmenu?id=1,2')
  await expect(page.getByText('消防安全')).toBeHidden()
  await page.getByText('巡察信箱').tap()
  const scope = await page.getByRole('link', { name: '受理范围' }).getAttribute('href')
  expect(await (await page.request.get(scope!)).text()).toContain('社区事务公开')
  await press(page, '去反映')
  await fill(page, { 反映事项: '路灯费用没有公示', 具体情况: '去年的费用一直没有公布。' })
  // The phone ends the app before what was said has become text.
  await page.route('**/speech/getSpeech', () => undefined, { times: 1 })
  // The handler above never answers, so the recognition hangs, and it serves one request, so a
  // later attempt reaches the server. The wait is set up before speaking, or the request could be
  // missed.
  const recognising = page.waitForRequest('**/speech/getSpeech')
  await page.getByRole('button', { name: '语音输入' }).tap()
  await speak(page, 1)
  await recognising
  await page.reload()
  // The typed text comes first and the spoken text after it, so both the draft and the recording
  // have outlived the reload.
  await expect(page.getByLabel('具体情况')).toHaveValue(/^去年的费用一直没有公布。 我家楼下的路灯/)
  await press(page, '保存')
  await expect(page.getByText('您发现社区公示不及时')).toBeVisible()

  await open('views/cityservice/event/jdbz/xcjd')
  await page.getByText('巡察信箱').tap()
  await expect(page.getByLabel('反映事项')).toBeVisible()
})

/**
 * Turns 距此：1.2km into 1.2, in the order of the cards. It neither waits nor accepts a card without
 * a number, such as one showing ---, where it throws. Callers first wait for a card with a
 * distance.
 */
const distances = async (page: Page) =>
  (await cards(page).allInnerTexts()).map((text) => Number(/距此：([\d.]+)km/.exec(text)![1]))

test('points of a district, the nearest first, and the same ones on the map', async ({ page, open, context }) => {
  const { lon: longitude, lat: latitude } = positionOf('杨柳社区')!
  await context.grantPermissions(['geolocation'])
  await context.setGeolocation({ longitude, latitude })
  await open(
    'views/core/dataMap/common?appCode=yjgl_bncs&tapName=%E9%81%BF%E9%9A%BE&people=%E5%8F%AF%E5%AE%B9%E7%BA%B3',
  )
  await expect(cards(page).first()).toContainText(/可容纳：\d+/)
  const ways = await distances(page)
  expect(ways.length).toBeGreaterThan(2)
  // toSorted returns a new array. Sorting in place would change ways itself, and the comparison
  // would hold for any order.
  expect(ways).toEqual(ways.toSorted((one, other) => one - other))

  const map = page.frameLocator('iframe:visible')
  await page.getByRole('button', { name: '地图位置' }).tap()
  await expect(map.locator('.count')).toHaveText(`共有${ways.length}个点位`)
  await back(page)
  const name = await cards(page).nth(1).getByRole('heading').innerText()
  // The second card, so that a map which simply opens the nearest point would fail. Its distance
  // is ways[1], counted from zero like nth(1).
  await cards(page).nth(1).tap()
  await expect(map.locator('.leaflet-popup')).toContainText(`${name}`)
  await expect(map.locator('.leaflet-popup')).toContainText(`距此:${ways[1]}km`)
  await map.getByRole('button', { name: '到这去' }).tap()
  await expect(page.getByText('高德地图')).toBeVisible()

  await open('views/core/dataMap/index')
  // The phone stands at 杨柳社区, so the nearest point is less than a kilometre away: 0.3km would
  // match, too.
  await expect(cards(page).first()).toContainText('距此：0')
  const all = await distances(page)
  expect(all).toEqual(all.toSorted((one, other) => one - other))

  await page.locator('.filter-row button', { hasText: '湖滨区' }).tap()
  await page.getByText('青禾县', { exact: true }).filter({ visible: true }).tap()
  await expect(cards(page).first()).toContainText('便民超市')
  await page.getByRole('button', { name: '地图位置' }).tap()
  await expect(page.getByRole('tab', { name: '购' })).toHaveAttribute('aria-selected', 'true')
  // There is one such shop in each village, so the expected number comes from the plan: towns with
  // 3 and 4 villages would make 7.
  await expect(map.locator('.count b')).toHaveText(String(towns.flatMap(({ villages }) => villages).length))
  // Nobody has chosen that kind: a text is sought among all.
  await search(page, '便民超市')
  await expect(page.getByRole('tab', { name: '全部' })).toHaveAttribute('aria-selected', 'true')
})

test('a position that takes long counts once it is there, in the list and on the map', async ({
  page,
  open,
  signInAs,
}) => {
  await page.addInitScript(() => {
    // Stands in for the phone's own positioning and leaves the promise open. Its resolver goes to
    // window.find, and a further call of locate overwrites it, so find answers the latest request.
    const locate = () => new Promise((find) => Object.assign(window, { find }))
    Object.assign(window, { velmoraPhone: { locate } })
  })
  const find = (place = '东岭区') => {
    const { lon: longitude, lat: latitude } = positionOf(place)!
    const fix = { longitude, latitude }
    // The function runs inside the page and can't see variables of the test, so the position is
    // handed over as an argument.
    return page.evaluate((fix) => (window as unknown as { find: (place: object) => void }).find(fix), fix)
  }
  await signInAs('staff33')
  // The page shows while it waits for the departments.
  await page.route('**/allDeptPathInfo', async (route) => {
    // The reply is held back until the heading shows. A page that waited for its departments first
    // would never get that far, and this check would time out.
    await expect(page.getByRole('heading', { name: '便民信息' })).toBeVisible()
    await route.continue()
  })
  await open('views/core/dataMap/index')
  await expect(cards(page).first()).toContainText('距此：---')
  await expect(page.locator('.filter-row button').first()).toHaveText('东岭区')
  // The points are there: they only change their order.
  await page.route('**/merge/page*', (route) => route.abort())
  // With the list's requests cut off, the new order can come only from points that are already
  // loaded. The block is lifted before the map needs its own.
  await find()
  await expect(cards(page).first()).toContainText('km')
  await page.unroute('**/merge/page*')
  const ways = await distances(page)
  expect(ways).toEqual(ways.toSorted((one, other) => one - other))

  await page.getByRole('button', { name: '地图位置' }).tap()
  const map = page.frameLocator('iframe:visible')
  await expect(map.locator('.count b')).not.toHaveText('0')
  await expect(map.getByRole('button', { name: '我的位置' })).toBeHidden()
  // A promise settles once, so this can't reuse the answer given to the list: the map has to have
  // asked for a position itself.
  await find()
  await expect(map.getByRole('button', { name: '我的位置' })).toBeVisible()

  await back(page)
  const nearest = await cards(page).first().getByRole('heading').innerText()
  await find('杨柳社区')
  await expect(cards(page).first()).not.toContainText(nearest)
})

test(
  'convenience points are narrowed by kind and text, in the list and on the map',
  { tag: '@loose' },
  async ({ page, open, address }) => {
    const map = page.frameLocator('iframe:visible')
    const refusal = { path: 'core/dataappinfo/merge/page', method: 'POST', msg: '系统正在维护' }
    await page.request.post(`${address}/api/test/disturb`, { data: refusal })
    await open('views/core/dataMap/dataMap')
    await expect(page.getByRole('alert')).toContainText(refusal.msg)
    await expect(page.getByText('加载中')).toBeHidden()
    await press(page, '重新加载')
    await expect(map.locator('.count')).toHaveText(/共有\d{2,}个点位/)
    // No point belongs to this department. The map must then say 0 instead of falling back to the
    // full set.
    await open('views/core/dataMap/dataMap?bmxxDeptId=999')
    await expect(map.locator('.count')).toHaveText('共有0个点位')

    // The map opens also where its list did not come.
    await page.request.post(`${address}/api/test/disturb`, { data: { ...refusal, status: 500 } })
    await open('views/core/dataMap/index')
    await page.getByRole('button', { name: '地图位置' }).tap()
    await expect(map.locator('.count')).toHaveText(/共有\d{2,}个点位/)
    await back(page)
    const kind = page.locator('.filter-row button').nth(1)
    await kind.tap()
    await page.getByText('其他', { exact: true }).tap()
    // Set up before the tap that sends the request. The reply to the list gives the number that
    // the map has to show for the same kind.
    const counted = page.waitForResponse(/merge\/page/)
    await page.getByRole('option', { name: '全部' }).last().tap()
    const { data: others } = (await (await counted).json()) as { data: unknown[] }
    await expect(kind).toHaveText('其他')
    await page.getByRole('button', { name: '地图位置' }).tap()
    await expect(map.locator('.count b')).toHaveText(String(others.length))
    await back(page)

    await kind.tap()
    await page.getByText('生活', { exact: true }).tap()
    await page.getByText('药房', { exact: true }).tap()
    await expect(cards(page).first()).toContainText('类型：生活|药房')
    await search(page, '杨柳')
    await press(page, '清除')
    // A second card shows that clearing has really widened the list. Otherwise the next search
    // would find its single result without doing anything.
    await expect(cards(page).nth(1)).toBeVisible()
    await search(page, '杨柳')
    await expect(cards(page).getByRole('heading')).toHaveText('杨柳药房')

    await page.getByRole('button', { name: '地图位置' }).tap()
    // Kind and text both come over from the list. Since this kind was chosen by hand, a new text
    // on the map keeps it and merely finds more pharmacies.
    await expect(page.getByRole('tab', { name: '药房' })).toHaveAttribute('aria-selected', 'true')
    await expect(map.locator('.count b')).toHaveText('1')
    await search(page, '药房')
    await expect(map.locator('.count b')).not.toHaveText('1')
    await expect(page.getByRole('tab', { name: '药房' })).toHaveAttribute('aria-selected', 'true')
    await back(page)
    // Kinds that come late don't close the point that was asked for.
    const late = { path: 'core/dataappconfig/code/sqsp_bmxx', method: 'GET', msg: '系统繁忙' }
    await page.request.post(`${address}/api/test/disturb`, { data: late })
    await cards(page).first().tap()
    await expect(map.locator('.leaflet-popup')).toContainText('杨柳药房')
    // Loads the kinds again after their failure. The open point must survive that, while choosing
    // another kind afterwards closes it.
    await press(page, '重新加载')
    await expect(page.getByRole('tab', { name: '药房' })).toHaveAttribute('aria-selected', 'true')
    await expect(map.locator('.leaflet-popup')).toBeVisible()
    await page.getByRole('tab', { name: '吃' }).tap()
    await expect(map.locator('.leaflet-popup')).toBeHidden()
    // The count for 吃 as a whole. It has to differ from that of 面馆 below it, and serves again at
    // the end.
    const all = Number(await map.locator('.count b').innerText())
    await page.getByRole('tab', { name: '面馆' }).tap()
    await expect(map.locator('.count b')).not.toHaveText(String(all))

    // So does a kind that is chosen while the points are on their way to the map.
    await back(page)
    await page.route('**/merge/page*', async (route) => {
      // List and map ask the same address, but the list's body carries an address field. Without
      // this distinction the tap would also be tried for the list, where the map's tabs aren't
      // open.
      const isOfList = (route.request().postDataJSON() as { address?: string }).address
      if (!isOfList) await page.getByRole('tab', { name: '吃' }).tap()
      await route.continue()
    })
    await cards(page).first().tap()
    // The late choice wins over the kind and point the map was opened with, so the number is again
    // that of 吃.
    await expect(map.locator('.count b')).toHaveText(String(all))
  },
)
