import { existsSync, mkdirSync, readFileSync, writeFileSync } from 'node:fs'
import { chromium } from '@playwright/test'
import { pageTable } from '../../src/config/pageTable.ts'
import { chromiumPath } from '../../tests/support/browser.ts'
import { hasIphone } from '../../tests/support/iphone.ts'
import { startServer } from '../../tests/support/server.ts'
import { explore, type Found, pathOf } from './explore.ts'
import { looks, makeSheets, takeIphonePictures, takePictures } from './pictures.ts'
import { ways } from './ways.ts'

const accounts = ['resident', 'worker', 'official', 'lawyer', 'mediator', 'police', 'director', 'admin']
const kept = 'shots/pages.json'

/**
 * Pictures of all pages whose path the filter matches, side by side, for each look: shots/sheets/<look>/01.png and on.
 * How the pages are opened is found out once by using the app, and kept until `anew`.
 */
export async function takeSheets(filter: string, only: string | undefined, anew: boolean) {
  const browser = await chromium.launch({
    executablePath: chromiumPath(),
    args: ['--use-fake-device-for-media-stream', '--use-fake-ui-for-media-stream', '--disable-background-networking'],
  })
  // What is tapped while the app is explored changes its data: the pictures are of a fresh city.
  async function onServer<Result>(use: (address: string) => Promise<Result>) {
    const { address, stop } = await startServer()
    return use(address).finally(() => stop())
  }
  if (anew || !existsSync(kept)) {
    const found: Map<string, Found> = await onServer((address) => explore(browser, address, accounts))
    for (const path of pageTable.keys()) if (!found.has(path)) found.set(path, { url: path, as: 'worker' })
    mkdirSync('shots', { recursive: true })
    writeFileSync(kept, JSON.stringify([...found.values()], null, 1))
  }
  const known = new Map(ways.map((way) => [pathOf(way.url), way]))
  const chosen = (JSON.parse(readFileSync(kept, 'utf8')) as Found[])
    .map((page) => known.get(pathOf(page.url)) ?? page)
    .filter(({ url }) => new RegExp(filter).test(pathOf(url)))
    .toSorted((one, other) => one.url.localeCompare(other.url))
  await onServer(async (address) => {
    const pages = chosen.map((page) => ({ ...page, url: page.url.replace('{address}', address) }))
    for (const [name, look] of Object.entries(looks)) {
      if (only && only !== name) continue
      const pictures = await takePictures(browser, address, pages, look)
      await makeSheets(`shots/sheets/${name}`, pages, pictures, name === 'wide' ? 2 : 4)
      console.warn(`shots/sheets/${name}`)
    }
    if (hasIphone && (!only || only === 'iphone')) {
      await makeSheets('shots/sheets/iphone', pages, await takeIphonePictures(address, pages), 4)
      console.warn('shots/sheets/iphone')
    }
  })
  await browser.close()
}
