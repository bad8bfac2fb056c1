/*
 * Checks scanning by camera, by picture file and through functions that a phone shell provides.
 * Camera tests replace the browser's video source with a drawn code before the app loads, then
 * open the scanner through the app's own navigation. The last test instead puts a phone object on
 * the window and changes what it answers between scans. In each case the outcome is judged by the
 * page, message or address that follows.
 */
import type { Page } from '@playwright/test'
import QRCode from 'qrcode'
import { placeServer } from '../src/config/standIn.ts'
import { press } from './support/form.ts'
import { expect, test } from './support/test.ts'
import { told } from './support/view.ts'

const codes = {
  feedback: '7c1e5a90-3b42-4f6d-9a18-2e64c0d7b351',
  expired: 'e58f13c6-a270-4b9e-8d41-5c07f6b2931d',
  place: 'https://places.velmora.example/scancode?t=1&i=711',
}

/** Holds a code before the phone's camera. */
async function hold(page: Page, text: string) {
  // Init scripts run in each new document before its own scripts, so this must be called before
  // the page is opened. It also stays in force for later navigations, which lets the staff test
  // scan a second time without calling it again.
  await page.addInitScript(
    (picture) => {
      navigator.mediaDevices.getUserMedia = async () => {
        const image = new Image()
        image.src = picture
        await image.decode()
        // The 280 pixel code is drawn at 180, 100 and so sits in the middle: (640 - 280) / 2 = 180
        // and (480 - 280) / 2 = 100.
        const canvas = Object.assign(document.createElement('canvas'), { width: 640, height: 480 })
        const context = canvas.getContext('2d')!
        // A captured canvas stream yields a frame when the canvas is painted, so repainting every
        // 50 ms keeps frames coming for a reader that starts late.
        setInterval(() => {
          context.fillStyle = '#bbb'
          context.fillRect(0, 0, 640, 480)
          context.drawImage(image, 180, 100)
        }, 50)
        return canvas.captureStream()
      }
    },
    await QRCode.toDataURL(text, { width: 280 }),
  )
}

/** As a card of the home page does. */
const scan = (page: Page) =>
  page.evaluate(() => {
    // Vue leaves the app instance on the element it was mounted on, which gives access to the
    // global navigation function from outside any component.
    const root = document.querySelector('#app') as unknown as {
      __vue_app__: { config: { globalProperties: { $navTo: (path: string) => void } } }
    }
    root.__vue_app__.config.globalProperties.$navTo('/scan')
  })

/**
 * Headings that are in the document but hidden are passed over; otherwise several matches would
 * fail the strict locator.
 */
const title = (page: Page) => page.locator('h1:visible')

test('a code before the camera opens its page', async ({ page, open }) => {
  await hold(page, codes.feedback)
  await open('views/admin/about/guanyu')
  await scan(page)
  await expect(title(page)).toHaveText('帮助与反馈')
  // One step back must reach the page the scan started from, so the scanner may not remain as a
  // step in between.
  await page.goBack()
  await expect(title(page)).toHaveText('关于')
})

test('pictures of codes are read too, and the back key closes only the scanner', async ({ page, open }) => {
  await open('views/admin/about/guanyu')
  const choose = async (buffer: Buffer) => {
    const chooser = page.waitForEvent('filechooser')
    await page.getByRole('button', { name: '相册' }).tap()
    await (await chooser).setFiles({ name: 'code.png', mimeType: 'image/png', buffer })
  }
  await scan(page)
  // A screenshot of the app serves as a picture without a code. The scanner must stay open after
  // the refusal, because the next picture is chosen without opening it again.
  await choose(await page.screenshot())
  await expect(told(page)).toContainText('没有识别到二维码')
  await choose(await QRCode.toBuffer(codes.expired))
  await expect(told(page)).toContainText('二维码已失效')

  await scan(page)
  await expect(page.getByRole('dialog', { name: '扫一扫' })).toBeVisible()
  await page.goBack()
  await expect(page.getByRole('dialog', { name: '扫一扫' })).toHaveCount(0)
  await expect(title(page)).toHaveText('关于')
})

test('on the staff terminal a place code starts the inspection of its place', async ({ page, signInAs, open }) => {
  const settings = { terminal: 'work', placeServer }
  // The settings are replaced before any page is opened, since the app reads them while loading.
  await page.route('**/settings.js', (route) =>
    route.fulfill({ contentType: 'text/javascript', body: `window.velmoraSettings = ${JSON.stringify(settings)}` }),
  )
  await signInAs('worker')
  await hold(page, codes.place)
  await open('views/admin/about/guanyu')
  await scan(page)
  // The pattern is anchored at the end, so the address must not carry a query.
  await expect(page).toHaveURL(/workflowApply$/)
  await expect(page.getByText('杨柳社区药店')).toBeVisible()

  // Whoever scans last keeps what was written before.
  await open('views/core/data/info/index?code=cvra_csxj')
  await page.getByRole('button', { name: '新增' }).tap()
  await page.getByRole('radio', { name: '需整改' }).tap()
  await page.getByLabel('发现的问题').fill('灭火器被杂物挡住')
  await page.getByRole('button', { name: '扫一扫' }).tap()
  // The place name appearing shows that the scan has reached the form; only then does it mean
  // something that the earlier entry is still there.
  await expect(page.getByText('杨柳社区药店', { exact: true })).toBeVisible()
  await expect(page.getByLabel('发现的问题')).toHaveValue('灭火器被杂物挡住')
  await press(page, '提交')
  await expect(page.getByText('传递至【督促整改】')).toBeVisible()
})

test('the scan page opens the page or the web address that the server keeps for a code', async ({ page, open }) => {
  // This object lives in the test process. The exposed functions read and write it there, so a new
  // code needs no new script in the page.
  const phone = { opened: '', text: '' }
  await page.exposeFunction('scanned', () => phone.text)
  await page.exposeFunction('openOutside', (address: string) => void (phone.opened = address))
  // The exposed functions have to be registered before this script, because it copies them from
  // the window when it runs.
  await page.addInitScript(() => {
    const shell = window as unknown as Record<'scanned' | 'openOutside' | 'velmoraPhone', unknown>
    shell.velmoraPhone = { scanCode: shell.scanned, openAddress: shell.openOutside }
  })
  const scan = async (text: string) => {
    phone.text = text
    await open('views/core/scan/index')
    await page.getByRole('button', { name: '点击扫码' }).tap()
  }

  // The second text would climb to another path if it were put into a request address as it is; it
  // must get the same answer as an unknown code.
  for (const text of ['没有这样的码', '../../admin/user/info?']) {
    await scan(text)
    await expect(told(page)).toContainText('不能识别的二维码')
  }
  await scan('0d94b2f7-6e13-4c8a-b5d2-91f3a7e0c468')
  // The address arrives through a call from the page at some later moment, hence polling instead
  // of a single look.
  await expect.poll(() => phone.opened).toBe('https://www.lanchuan.example/')
  await scan('7c1e5a90-3b42-4f6d-9a18-2e64c0d7b351')
  await expect(page).toHaveURL(/views\/admin\/about\/feedback$/)
})
