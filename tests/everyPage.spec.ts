import { existsSync } from 'node:fs'
import { pageTable } from '../src/config/pageTable.ts'
import { expect, test } from './support/test.ts'

const built = [...pageTable.keys()].filter((path) => existsSync(`src/${path.replace('//', '/')}.vue`))
/** Browser tabs that share the work. */
const tabs = 3
/** How many ms a page may load on a busy machine. */
const patience = 30_000

/** Counts calls under way and notes script errors; a call that failed is no fault of the page. */
function listen() {
  const watched = Object.assign(window, { calls: 0, faults: [] as string[] })
  const note = (fault: unknown) => fault instanceof Error && watched.faults.push(`${fault.name}: ${fault.message}`)
  addEventListener('error', ({ error }) => note(error))
  addEventListener('unhandledrejection', ({ reason }) => note(reason))
  const { error } = console
  console.error = (...told: unknown[]) => {
    told.forEach(note)
    error(...told)
  }
  const { send } = XMLHttpRequest.prototype
  XMLHttpRequest.prototype.send = function (body) {
    watched.calls++
    this.addEventListener('loadend', () => watched.calls--)
    send.call(this, body)
  }
}

/** Runs in the app: opens pages one after the other, each in the place of the last, without what they are given. */
async function visit({ paths, patience }: { paths: string[]; patience: number }) {
  type NavTo = (path: string, query: object, gate: string, mode: string) => void
  type Root = { __vue_app__: { config: { globalProperties: { $navTo: NavTo } } } }
  const { $navTo } = (document.querySelector('#app') as unknown as Root).__vue_app__.config.globalProperties
  const watched = window as unknown as { calls: number; faults: string[] }
  const shows = (element: HTMLElement) => element.offsetHeight > 0
  const all = (selector: string, of: ParentNode = document) => [...of.querySelectorAll<HTMLElement>(selector)]

  function problem() {
    const body = all('.phone-pages > .page > .page-body').find(shows)
    if (!body || watched.calls || all('.page-loading', body).some(shows)) return 'is loading'
    if (all('.page-failed', body).some(shows)) return `says ${body.innerText}`
    if (!body.innerText.trim() && !all('img, canvas, iframe, input, textarea, video', body).some(shows))
      return 'is blank'
    return all('.page-bar-back, .tab-bar').some(shows) ? '' : 'has no way back'
  }

  /** What somebody who listens to the page would miss. */
  function unspoken() {
    const shown = all('.phone-pages > .page').find(shows)!
    const says = (element: Element) =>
      element.getAttribute('aria-label') || (element as HTMLInputElement).placeholder || element.textContent!.trim()
    // While a button works, a turning ring stands in place of its name.
    const isNamed = (control: HTMLElement) =>
      says(control) ||
      control.querySelector('[aria-busy]') ||
      [...((control as HTMLInputElement).labels ?? []), ...control.querySelectorAll('[aria-label]')].some(says) ||
      control.querySelector('img[alt]:not([alt=""])')
    const controls = all('button, input, textarea, a, [role=button], [role=radio], [role=switch], iframe', shown)
    return [
      ...(all('h1', shown).some(says) ? [] : ['has no heading']),
      ...(all('canvas', shown).every((chart) => chart.closest('[aria-label]')) ? [] : ['has a chart without words']),
      ...controls
        .filter((one) => shows(one) && !one.title && !isNamed(one))
        .map((one) => `does not name ${one.outerHTML}`),
    ]
  }

  const found: string[] = []
  for (const path of paths) {
    $navTo(path, {}, '', 'redirectTo')
    let wrong = 'did not open'
    for (const end = Date.now() + patience; wrong && Date.now() < end;) {
      await new Promise((resolve) => setTimeout(resolve, 30))
      wrong = location.hash === `#/${path}` ? problem() : 'did not open'
    }
    found.push(...(wrong ? [wrong] : unspoken()).map((fault) => `${path} ${fault}`))
    found.push(...watched.faults.splice(0).map((fault) => `${path} ${fault}`))
  }
  return found
}

// Both take long: nobody waits for one after the other.
test.describe.configure({ mode: 'parallel' })

for (const who of ['resident', 'worker'])
  test(`every page opens for the ${who}, shows and says something and leads back`, async ({
    context,
    address,
    signInAs,
  }) => {
    test.setTimeout(300_000)
    await signInAs(who)
    await context.addInitScript(listen)
    const shares = Array.from({ length: tabs }, async (_, tab) => {
      const page = await context.newPage()
      await page.goto(`${address}/#/views/core/demo/index`)
      await page.locator('.page-bar-back').first().waitFor()
      return page.evaluate(visit, { paths: built.filter((_path, place) => place % tabs === tab), patience })
    })
    expect((await Promise.all(shares)).flat()).toEqual([])
  })
