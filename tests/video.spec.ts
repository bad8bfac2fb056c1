/*
 * Checks that callers and called end up in the right meeting room, or are told why not. givePhone
 * puts a velmoraPhone object into the page before the app starts; its joinMeeting stores the room
 * it is given, and entered reads that list back. Requests are watched, held or broken off by
 * Playwright, so that lost connections and late replies come at a known moment. A call of
 * givePhone acts from the next load on, so it has to come before the page is opened.
 */
import type { Page, Route } from '@playwright/test'
import { press } from './support/form'
import { callAs, signIn } from './support/session'
import { expect, test } from './support/test'
import { told } from './support/view.ts'

interface Room {
  roomId: string
  roomPwd: string
  nickname: string
  port: string
}

/** A phone with a meeting screen of its own, which notes who enters which room. */
const givePhone = (page: Page, { camera = 'granted', module = 'DxHstModule' } = {}) =>
  page.addInitScript(
    ({ camera, module }) => {
      // Runs anew with each document, so the list starts empty after a load. The function is sent
      // to the browser as text and sees nothing around it; hence camera and module come in as its
      // argument.
      const entered: object[] = []
      // Just the camera can be refused; every other right is granted.
      const ask = (right: string) => (right === 'camera' ? camera : 'granted')
      Object.assign(window, {
        entered,
        velmoraPhone: {
          runtime: { system: 'Android' },
          rights: { state: ask, ask: async (right: string) => ask(right), openSettings() {} },
          modules: { [module]: { joinMeeting: (room: object) => entered.push(room) } },
        },
      })
    },
    { camera, module },
  )
const entered = (page: Page) => page.evaluate(() => (window as unknown as { entered: Room[] }).entered)
test('a colleague who is called enters the same room from the chat', async ({
  page,
  open,
  signInAs,
  browser,
  address,
}) => {
  await givePhone(page)
  await signInAs('worker')
  await open('views/cityservice/bangong/duorenhuiyi/index')
  const call = page.getByText('发起会议', { exact: true })
  await call.tap()
  await expect(told(page)).toHaveText('请选择您要进行视频会议连线的好友!')
  await page.getByText('刘淑芬', { exact: true }).tap()
  await expect(page.getByText('已选择：1人')).toBeVisible()
  // Watched before the tap, as a request sent earlier than the wait would be missed; the result is
  // awaited further down.
  const logged = page.waitForRequest(/saveLog/)
  // The colleague has been called when the line breaks.
  await page.route(/verificationConferenceRoom/, (route) => route.abort(), { times: 1 })
  await call.tap()
  await press(page, '重试')
  // The page has gone when the app joins.
  await expect(page.getByText('已选择')).toBeHidden()
  await expect.poll(() => entered(page)).toHaveLength(1)
  const [room] = await entered(page)
  expect(room).toMatchObject({ nickname: '陈建国', port: '1089', roomPwd: expect.stringMatching(/^\d{6}$/) })
  expect((await logged).postDataJSON()).toMatchObject({ requestUri: room!.roomId, createBy: 'worker' })

  const context = await browser.newContext(test.info().project.use as object)
  const other = await context.newPage()
  await givePhone(other)
  await signIn(other, address, 'director')
  await other.goto(`${address}/#/pages/msg/index`)
  let answer = () => {}
  // answer is set when the request arrives; until it is called the request is held, and the page
  // stays at “正在连接”.
  const hold = (route: Route) => new Promise<void>((resolve) => (answer = resolve)).then(() => route.continue())
  await other.route(/verificationConferenceRoom/, hold, { times: 1 })
  const enter = async () => {
    await other.getByText('陈建国邀请您参加视频会议').tap()
    await other.getByText('进行会议室').tap()
  }
  await enter()
  await expect(other.getByText('正在连接')).toBeVisible()
  // Whoever goes back is not taken there any more.
  await other.goBack()
  // Waiting for the late reply before entering again makes the check below count: one room in the
  // list means that the abandoned attempt joined nothing.
  const late = other.waitForResponse(/verificationConferenceRoom/)
  answer()
  await late
  await enter()
  await expect.poll(() => entered(other)).toEqual([{ ...room, nickname: '刘淑芬' }])
  await context.close()
})

test('who cannot enter a room is told why', async ({ page, open, signInAs }) => {
  await signInAs('resident')
  async function enter() {
    await open('views/cityservice/bangong/shipinyuyue/index/xinfangIndex')
    await press(page, '进入视频接待室')
    await press(page, '进入视频接访会议室01')
  }
  await enter()
  await expect(page.getByRole('dialog')).toContainText('请下载“Velmora”APP进行视频预约')
  // Takes effect with the next load, which enter brings about by opening the page again.
  await givePhone(page, { camera: 'refused' })
  await enter()
  await expect(told(page)).toHaveText('请开启相机权限')
  expect(await entered(page)).toEqual([])
  // The camera is granted again by default, and the module has another name, so that DxHstModule
  // is not there to join with.
  await givePhone(page, { module: 'another' })
  await enter()
  await expect(told(page)).toHaveText('加入会议室失败！')
})

test('a team is called without the member who was left out', async ({ page, open, signInAs }) => {
  await givePhone(page)
  await signInAs('worker')
  await open('views/citydata/teamcall/index')
  await page.getByText('杨柳社区平安巡逻队').tap()
  await page.getByRole('checkbox', { name: '孙玉珍' }).tap()
  // Nobody waits in a room alone.
  const tapOthers = async () => {
    for (const name of ['刘淑芬', '高峰', '吴国栋']) await page.getByRole('checkbox', { name }).tap()
  }
  // The taps toggle: this round leaves the three out beside 孙玉珍, the second takes them in again.
  await tapOthers()
  await press(page, '联访呼叫')
  await expect(told(page)).toHaveText('没有可以呼叫的人员')
  await tapOthers()
  const asked = page.waitForRequest(/friendhst/)
  await press(page, '联访呼叫')
  // 陈建国, 吴国栋, 高峰 and 刘淑芬
  expect(decodeURIComponent((await asked).url())).toContain('/friendhst/5,8,9,10/0')
  await expect.poll(() => entered(page)).toMatchObject([{ nickname: '陈建国的联访呼叫会议室' }])
})

test('who is on patrol calls the command staff nearest to them', async ({ page, open, signInAs, address }) => {
  // Put in place before the app loads, so that its time can be moved on by an hour later.
  await page.clock.install()
  await givePhone(page)
  await signInAs('staff23')
  await open('views/cityservice/kqgl/signin/always')
  async function call() {
    const asked = page.waitForRequest(/friendhst/)
    await page.frameLocator('iframe').getByText('加入会议').tap()
    return decodeURIComponent((await asked).url())
  }
  await page.route(/friendhst/, (route) => route.abort(), { times: 1 })
  // An aborted request is still seen by waitForRequest, so its address can be compared with that
  // of the next call.
  const lost = await call()
  await expect(told(page)).toHaveText('连接不上服务器，请检查网络')
  // Whoever was called then has left: he is called anew.
  await page.clock.fastForward('01:00:00')
  const later = await call()
  expect(later).not.toBe(lost)
  // 王立群 of the district, as the community has nobody, in the district's room
  expect(later).toContain('/friendhst/6,23/10471')
  // He himself has nobody above him: those of the other districts are asked.
  const command = 'admin/user/getUserByRoleCodeAndDeptId?roleCode=ROLE_DDZZ&deptId=3'
  const { data } = await callAs(page, address, 'official', 'GET', command)
  // One matching entry is enough, and its other fields do not matter.
  expect(data).toContainEqual(expect.objectContaining({ nickname: '欧阳慧' }))
})
