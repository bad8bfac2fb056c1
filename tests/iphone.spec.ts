/*
 * Takes one long way through the app on the engine of iPhones, with the usual test browser beside
 * it. The browser opens the same page to supply a picture for comparison, and it also does the
 * arithmetic of comparing. The phone is driven by XPath and by scripts run in its page, and it
 * gathers faults that must be none at the end. It is closed whatever happens, once it has been
 * opened.
 */
import type { Page } from '@playwright/test'
import { type Box, hasIphone, openIphone } from './support/iphone.ts'
import { expect, test } from './support/test.ts'

/** How different parts of two pictures are, from 0 to 1, each seen as 16 by 16 grey points. */
function difference(page: Page, parts: [picture: Buffer, box: Box][]) {
  // The work is done inside the browser, which can decode images and draw on a canvas. Buffers are
  // turned into base64 strings because evaluate passes plain serialisable values.
  return page.evaluate(
    async (sources) => {
      const [one, other] = await Promise.all(
        sources.map(async ({ source, x, y, width, height }) => {
          const picture = new Image()
          picture.src = `data:image/png;base64,${source}`
          await picture.decode()
          const canvas = new OffscreenCanvas(16, 16).getContext('2d')!
          canvas.drawImage(picture, x, y, width, height, 0, 0, 16, 16)
          // The canvas yields 1024 bytes, four for each of the 256 points. Keeping the third of
          // every four, blue, leaves one value per point.
          return canvas.getImageData(0, 0, 16, 16).data.filter((_, place) => place % 4 === 2)
        }),
      )
      // The mean distance, scaled by the largest possible one: if all 256 points differ by 51, the
      // result is 51 / 255 = 0.2.
      return one!.reduce((sum, value, place) => sum + Math.abs(value - other![place]!), 0) / 255 / one!.length
    },
    parts.map(([picture, box]) => ({ source: picture.toString('base64'), ...box })),
  )
}

test('on an iPhone people sign in, see the right icons, fill in a form and use a map', async ({
  page,
  open,
  signInAs,
  address,
}) => {
  test.slow()
  // Skipping ends the test here, before openIphone is called, so there is no phone to close.
  test.skip(!hasIphone, "The engine of iPhones isn't installed")
  const phone = await openIphone()
  try {
    await phone.signIn(address, 'resident')
    // Not on the home page, over which a notice may come.
    const apps = 'views/admin/menu/index?menuType=people_home'
    await phone.open(`${address}/#/${apps}`)
    const here = await phone.boxOf("//*[contains(@class, 'icon-event')]")
    await signInAs('resident')
    await open(apps)
    const there = (await page.locator('.icon-event').first().boundingBox())!
    // boundingBox counts in CSS pixels, while this screenshot has two pixels for each: an icon at
    // 20 with width 24 lies at 40 with width 48. The box from the phone is used as it comes.
    const scaled = { x: there.x * 2, y: there.y * 2, width: there.width * 2, height: there.height * 2 }
    // Both pictures are taken anew at every poll, but the boxes were measured once, so the icon
    // must not move meanwhile.
    const differ = async () =>
      difference(page, [
        [await phone.picture(), here],
        [await page.screenshot(), scaled],
      ])
    // Either phone may still be drawing.
    await expect.poll(differ).toBeLessThan(0.1)

    await phone.open(`${address}/#/views/core/demo/index?part=text`)
    await phone.type('//textarea[@placeholder="请填写"]', '雨天也能填')
    expect(await phone.run('return document.activeElement.value')).toBe('雨天也能填')

    await phone.open(`${address}/#/views/core/demo/index?part=map`)
    await phone.tap("//*[normalize-space()='选择附近地点']")
    await phone.tap("//*[contains(@class, 'place-row')]")
    // Counts tiles that Leaflet marks as loaded, as the map's frame alone would also be there
    // without any picture in it.
    const drawn = () => phone.run<number>("return document.querySelectorAll('.leaflet-tile-loaded').length")
    await expect.poll(drawn).toBeGreaterThan(3)

    // This engine goes on saying that it would ask for the place.
    await phone.run("location.hash = '#/pages/index/halvet-people/index'")
    // Gives nothing until the element exists, and the poll then simply asks again.
    const community = () => phone.run<string>("return document.querySelector('.home-community')?.innerText")
    await expect.poll(community).toContain('崇德社区')
    expect(await phone.faults()).toEqual([])
  } finally {
    await phone.close()
  }
})
