/*
 * Runs the real cleaning function in a browser page and looks at what the browser makes of its
 * result. The function is bundled once, then loaded into a fresh, almost empty page before each
 * test. Both tests hand their text to the same helper, which cleans it, puts it on the page and
 * reads it back: one with hostile markup, one with markup that has to survive.
 */
import { expect, test } from '@playwright/test'
import { bundle } from './support/bundle'

// Only a real browser shows what a text does once it stands on a page.
let cleaner = ''
test.beforeAll(async () => {
  cleaner = await bundle(`export { clean } from '@/components/text/parts/clean'`)
})

test.beforeEach(async ({ page }) => {
  await page.addInitScript(() => {
    window.velmoraSettings = { apiMode: 'https://', apiUrl: 'city.example' }
  })
  // No request leaves the browser. The picture x gets HTML too, which is no picture, so a
  // surviving onerror would really fire.
  await page.route('**/*', (route) => route.fulfill({ contentType: 'text/html', body: '<div id="text"></div>' }))
  await page.goto('https://app.example/')
  await page.addScriptTag({ content: `${cleaner}; window.clean = bundled.clean` })
})

/**
 * Runs inside the page, so it can't use anything from this module. Reading innerHTML back shows
 * the text as the browser parsed it, which may differ from the string that was put in.
 */
const show = (html: string) => {
  const box = document.getElementById('text')!
  box.innerHTML = (window as unknown as { clean: (text: string) => string }).clean(html)
  return box.innerHTML
}

test('a text from outside can neither run, ask for input nor cover the page', async ({ page }) => {
  const shown = await page.evaluate(
    show,
    `<script>window.ran = 1</script><style>* { display: none }</style>
    <img src=x onerror="window.ran = 1"><svg onload="window.ran = 1"><script>window.ran = 1</script></svg>
    <math><mtext><table><mglyph><style><img src=x onerror="window.ran = 1"></style></mglyph></table></mtext></math>
    <iframe src="https://a.example"></iframe><form action="https://a.example"><input name="pw"><button>Go</button></form>
    <a href="javascript:window.ran=1">一</a><a href="data:text/html,x">二</a><a href="/admin/x">三</a>
    <p class="feedback-mask" id="app"
      style="position:fixed;inset:0;z-index:9999;background:url(https://a.example/x);color:red">四</p>
    <p style="margin-top:-900px;margin:0 -90px;font-size:20px">五</p>`,
  )
  // The pattern -90 catches both the -900px and the -90px margin of the last paragraph.
  expect(shown).not.toMatch(
    /script|onerror|onload|<iframe|<form|<input|<button|<style|position|url\(|-90|feedback|id=/i,
  )
  // Where another site's player stood.
  await expect(page.locator('#text a[href]')).toHaveText(['观看视频'])
  // A style is thinned out, not dropped: position, inset, z-index and background go, the colour
  // stays.
  await expect(page.locator('#text p').first()).toHaveAttribute('style', 'color:red')
  await expect(page.locator('#text p').last()).toHaveAttribute('style', 'font-size:20px')
  // Handlers fire some time after the text is inserted, so checking at once could miss them.
  await page.waitForTimeout(200)
  expect(await page.evaluate(() => 'ran' in window)).toBe(false)
})

test('what an article needs is kept, and stored pictures come from the server', async ({ page }) => {
  // Keys go in, values must come out to the letter. A path such as /a.mp4 gets the server in
  // front, while //a.example/a.png already names a host and stays, and so does a src= that is mere
  // text.
  const cases = {
    '<img src="/admin/sys-file/city/a.png">': '<img src="https://city.example/admin/sys-file/city/a.png" alt="">',
    '<img src="https://a.example/a.png" alt="图">': '<img src="https://a.example/a.png" alt="图">',
    '<img src="//a.example/a.png">': '<img src="//a.example/a.png" alt="">',
    '<p>src="/admin/a.png"</p>': '<p>src="/admin/a.png"</p>',
    '<video src="/a.mp4" controls=""></video>': '<video src="https://city.example/a.mp4" controls=""></video>',
    '<a href="https://a.example/x">去</a>':
      '<a href="https://a.example/x" target="_blank" rel="noopener noreferrer">去</a>',
    '<a href="/admin/sys-file/a.docx">表</a>':
      '<a href="https://city.example/admin/sys-file/a.docx" target="_blank" rel="noopener noreferrer">表</a>',
    '<a href="tel:12345">拨打</a>': '<a href="tel:12345">拨打</a>',
    '<h3 style="text-align: center">题</h3>': '<h3 style="text-align: center">题</h3>',
    '<table><tbody><tr><td colspan="2">表</td></tr></tbody></table>':
      '<table><tbody><tr><td colspan="2">表</td></tr></tbody></table>',
  }
  for (const [html, kept] of Object.entries(cases)) expect(await page.evaluate(show, html)).toBe(kept)
})
