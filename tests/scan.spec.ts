import { expect, test } from './support/test.ts'

test('a scanned code opens the page or the web address that the server keeps for it', async ({ page, open }) => {
  const phone = { opened: '', text: '' }
  await page.exposeFunction('scanned', () => phone.text)
  await page.exposeFunction('openOutside', (address: string) => void (phone.opened = address))
  await page.addInitScript(() => {
    const shell = window as unknown as Record<'scanned' | 'openOutside' | 'velmoraPhone', unknown>
    shell.velmoraPhone = { scanCode: shell.scanned, openAddress: shell.openOutside }
  })
  const scan = async (text: string) => {
    phone.text = text
    await open('views/core/scan/index')
    await page.getByRole('button', { name: '点击扫码' }).tap()
  }

  for (const text of ['没有这样的码', '../../admin/user/info?']) {
    await scan(text)
    await expect(page.getByText('不能识别的二维码')).toBeVisible()
  }
  await scan('0d94b2f7-6e13-4c8a-b5d2-91f3a7e0c468')
  await expect.poll(() => phone.opened).toBe('https://www.lanchuan.example/')
  await scan('7c1e5a90-3b42-4f6d-9a18-2e64c0d7b351')
  await expect(page).toHaveURL(/views\/admin\/about\/feedback$/)
})
