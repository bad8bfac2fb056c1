import { spawn } from 'node:child_process'
import { existsSync, readdirSync } from 'node:fs'
import { createServer } from 'node:net'
import type { AddressInfo } from 'node:net'
import { setTimeout as wait } from 'node:timers/promises'
import { samplePassword } from '../../src/config/standIn.ts'

/** The engine of iPhones as Debian brings it: webkit2gtk-driver, on a screen of xvfb's. */
const driverPath = '/usr/bin/WebKitWebDriver'
const browserPath = existsSync('/usr/lib')
  ? readdirSync('/usr/lib')
      .flatMap((name) => ['4.1', '4.0'].map((version) => `/usr/lib/${name}/webkit2gtk-${version}/MiniBrowser`))
      .find((path) => existsSync(path))
  : undefined
export const hasIphone = Boolean(browserPath) && existsSync(driverPath) && existsSync('/usr/bin/Xvfb')

async function freePort() {
  const server = createServer().listen(0)
  await new Promise((resolve) => server.once('listening', resolve))
  const { port } = server.address() as AddressInfo
  await new Promise((resolve) => server.close(resolve))
  return port
}

export interface Box {
  x: number
  y: number
  width: number
  height: number
}

/** Runs in the page: what the path finds, once it shows and a finger would meet it. */
const findElement = `
  const found = document.evaluate(arguments[0], document, null, XPathResult.ORDERED_NODE_SNAPSHOT_TYPE)
  for (let index = 0; index < found.snapshotLength; index++) {
    const one = found.snapshotItem(index)
    if (!one.getBoundingClientRect().width || !one.checkVisibility({ visibilityProperty: true })) continue
    one.scrollIntoView({ block: 'nearest' })
    const { left, top, width, height } = one.getBoundingClientRect()
    const hit = document.elementFromPoint(left + width / 2, top + height / 2)
    if (one.contains(hit)) return one
  }
  return null`

/** This browser asks in a bar that nobody answers, and that takes room from the page. */
const givePosition = `
  const position = { coords: { latitude: 43.0015, longitude: 121.0005, accuracy: 10 } }
  Geolocation.prototype.getCurrentPosition = (found) => found(position)
  Geolocation.prototype.watchPosition = (found) => (found(position), 1)
  // Refused is what a page asked before this ran, when the next page opens.
  const { query } = Permissions.prototype
  Permissions.prototype.query = async function (right) {
    return right.name === 'geolocation' ? { state: 'prompt' } : query.call(this, right)
  }`

const listen = `
  if (window.faults) return
  window.faults = []
  addEventListener('error', ({ message, target }) => faults.push(message || 'no ' + (target.src || target.href)), true)
  addEventListener('unhandledrejection', ({ reason }) => faults.push(String(reason?.message ?? JSON.stringify(reason))))`

/** A browser with the engine of iPhones. Elements are found by XPath: the first that can be tapped. */
export async function openIphone({ width = 390, height = 844 } = {}) {
  const screen = spawn('Xvfb', ['-displayfd', '3', '-screen', '0', '1200x2600x24'], {
    stdio: ['ignore', 'ignore', 'ignore', 'pipe'],
  })
  const display = await new Promise<string>((resolve, reject) => {
    screen.stdio[3]!.once('data', (number) => resolve(`:${String(number).trim()}`))
    screen.once('error', reject)
  })
  const port = await freePort()
  const driver = spawn(driverPath, ['-p', String(port)], {
    stdio: 'ignore',
    env: {
      ...process.env,
      TZ: 'Asia/Shanghai',
      DISPLAY: display,
      WEBKIT_DISABLE_SANDBOX_THIS_IS_DANGEROUS: '1',
      LIBGL_ALWAYS_SOFTWARE: '1',
      NO_AT_BRIDGE: '1',
    },
  })
  const stop = () => {
    driver.kill()
    screen.kill()
  }

  async function call<Value>(method: string, path: string, body?: object): Promise<Value> {
    const reply = await fetch(`http://127.0.0.1:${port}${path}`, { method, body: body && JSON.stringify(body) })
    const { value } = (await reply.json()) as { value: Value & { error?: string; message?: string } }
    if (value?.error) throw new Error(`${value.error}: ${value.message}`)
    return value
  }
  async function until<Value>(what: string, ask: () => Promise<Value>): Promise<NonNullable<Value>> {
    for (const end = Date.now() + 20_000; Date.now() < end; await wait(50)) {
      const answer = await ask()
      if (answer) return answer
    }
    throw new Error(`${what} did not come`)
  }

  const capabilities = {
    alwaysMatch: { 'webkitgtk:browserOptions': { binary: browserPath, args: ['--automation'] } },
  }
  let at = ''
  try {
    await until('The driver', () => call('GET', '/status').catch(() => undefined))
    at = `/session/${(await call<{ sessionId: string }>('POST', '/session', { capabilities })).sessionId}`
    await call('POST', `${at}/window/rect`, { width, height, x: 0, y: 0 })
  } catch (error) {
    stop()
    throw error
  }

  const run = <Value>(script: string, ...args: unknown[]) => call<Value>('POST', `${at}/execute/sync`, { script, args })
  const find = async (path: string) =>
    Object.values(await until(path, () => run<Record<string, string> | null>(findElement, path)))[0]!

  /** Does something with what the path finds; the page may have drawn that anew in the meantime. */
  const use = async <Value>(path: string, act: (id: string) => Promise<Value>) => {
    const { done } = await until(path, async () => {
      const id = await find(path)
      return act(id).then(
        (done) => ({ done }),
        (error: Error) => {
          if (!error.message.startsWith('stale element')) throw error
          return undefined
        },
      )
    })
    return done
  }

  /** How high a page is while the browser asks nothing. */
  let full = 0
  const phone = {
    run,
    async open(url: string) {
      // Another address of the same document would not load it anew.
      await call('POST', `${at}/url`, { url: 'about:blank' })
      await call('POST', `${at}/url`, { url })
      await run(listen)
      await run(givePosition)
    },
    tap: (path: string) => use(path, (id) => call('POST', `${at}/element/${id}/click`, {})),
    type: (path: string, text: string) => use(path, (id) => call('POST', `${at}/element/${id}/value`, { text })),
    /** Pages within the page, such as maps, still ask for the place: the window grows by what the bar takes. */
    async picture() {
      const inner = await run<number>('return innerHeight')
      full ||= inner
      if (inner < full) {
        height += full - inner
        await call('POST', `${at}/window/rect`, { width, height, x: 0, y: 0 })
        await until('The whole page', () => run<boolean>('return innerHeight >= arguments[0]', full))
      }
      return Buffer.from(await call<string>('GET', `${at}/screenshot`), 'base64')
    },
    /** Where an element lies in the picture. */
    boxOf(path: string) {
      const rect =
        'const { x, y, width, height } = arguments[0].getBoundingClientRect(); return { x, y, width, height }'
      return use(path, (id) => run<Box>(rect, { 'element-6066-11e4-a52e-4f735466cecf': id }))
    },
    /** Script errors and files that did not load since the page was opened. */
    faults: () => run<string[]>('return window.faults ?? []'),
    async signIn(address: string, username: string) {
      await phone.open(`${address}/#/pages/login/halvet-people/index`)
      await phone.type("//input[@placeholder='请输入用户账户']", username)
      await phone.type("//input[@placeholder='请输入用户密码']", samplePassword)
      await phone.tap("//*[@role='checkbox']")
      await phone.tap("//button[normalize-space()='登录']")
      // The history follows a little later; nobody leaves while it moves.
      await until('The home page', () => run<boolean>("return location.hash.startsWith('#/pages/index/')"))
    },
    async close() {
      await call('DELETE', at).catch(() => undefined)
      stop()
    },
  }
  return phone
}
