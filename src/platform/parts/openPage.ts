import { type Component, type InjectionKey, markRaw, reactive, shallowReactive } from 'vue'
import { get } from '@/config'
import { type BarButton, type PageAddress, type PageSettings, pageTable, tabBar } from '@/config/pageTable'
import { attempt } from './attempt'
import type { Typed } from './typed'

const hookNames = ['show', 'hide', 'keep', 'unload', 'pullDown', 'barButton', 'scroll', 'back'] as const
export type Hook = (typeof hookNames)[number]

// oxlint-disable-next-line typescript/no-explicit-any -- what a page exposes is its own affair
export type ExposedPage = Record<string, any>

export interface Chosen {
  choice: unknown
  /** With which the page was opened. */
  query: Readonly<Record<string, string>>
}

/** A file that was added on a page and that the server does not have yet. */
export interface AddedFile {
  /** Where the phone keeps it; empty where it has no room. */
  path: string
  name: string
  /** The length of a voice note. */
  reDate?: string
  field: string
}

/** A sheet that lies over a page, by what is to happen once it is closed. */
export type Sheet = Set<() => unknown>

export interface OpenPage {
  /** When it was opened, also after the phone has ended the app. No other page has the same. */
  readonly id: number
  readonly url: string
  readonly path: string
  /** Decoded values. */
  readonly query: Readonly<Record<string, string>>
  /** What stands behind the "?", as it came. */
  readonly search: string
  readonly settings: PageSettings
  title: string
  button?: BarButton | BarButton[]
  /** Pages below one that was opened by its address or after a reload are built a little later. */
  built: boolean
  component?: Component
  /** Who was signed in when its content was set up; nothing for a visitor. */
  owner?: number | string
  failed?: 'missing' | 'network' | 'broken'
  exposed?: ExposedPage
  /** Takes what is chosen on this page; see `choose`. */
  take?: (choice: never) => unknown
  /** Under which name the page below takes it, also after a restart; see `useChoice`. */
  choosing?: string
  /** What was chosen for this page, by name. */
  readonly chosen: Record<string, Chosen>
  /** What the page is for is done: nothing holds whoever leaves it. */
  done?: boolean
  /** Its forms; see `useTyped`. */
  readonly typed: Typed[]
  /** Fields that nobody keeps, such as passwords. */
  readonly secrets: Set<string>
  /** Asked before the page is left, whether or not something was entered. */
  leaving?: () => string | undefined
  /** What was entered is on its way to the server. */
  sending?: boolean
  /** Nothing when the server has them all. */
  files?: AddedFile[]
  /** Of saves whose reply was lost, by what they said; see `once`. */
  readonly keys: Record<string, string>
  readonly hooks: Record<Hook, Set<(value?: number) => unknown>>
  /** Those that are open, the uppermost last. */
  readonly sheets: Sheet[]
}

/** Every page on the stack stays alive, only the top one shows; tab pages stay alive once opened. */
export const pages = shallowReactive({
  /** From the bottom to the page that shows. */
  stack: [] as OpenPage[],
  /** Tab pages opened so far. */
  tabs: [] as OpenPage[],
  /** Badge texts and targets of the three tabs. */
  badges: reactive(['', '', '']),
  tabLinks: shallowReactive<PageAddress[]>(tabBar.map((tab) => tab.path)),
})

export const topPage = () => pages.stack.at(-1)

export const pageKey: InjectionKey<OpenPage> = Symbol('page')
export const sheetKey: InjectionKey<Sheet> = Symbol('sheet')

/** What the app starts with: the tabs and the way in. */
const first = import.meta.glob<{ default: Component }>(['/src/pages/**/*.vue', '!/src/**/parts/**'])

/** Where all other pages lie is a long list: nobody waits for it at the start, and it is there for the first tap. */
const further = async () => (await import('./furtherPages')).furtherPages
export const bringList = () => void further().catch(() => undefined)

const sourceOf = async (file: string) => first[file] ?? (await further())[file]

function decode(text: string) {
  try {
    return decodeURIComponent(text)
  } catch {
    return text
  }
}

export function parse(url: string) {
  const clean = url.replace(/^\/+/, '')
  const mark = clean.indexOf('?')
  const path = mark < 0 ? clean : clean.slice(0, mark)
  const search = mark < 0 ? '' : clean.slice(mark + 1)
  const query: Record<string, string> = {}
  for (const pair of search.split('&').filter(Boolean)) {
    const equals = pair.indexOf('=')
    query[decode(equals < 0 ? pair : pair.slice(0, equals))] = equals < 0 ? '' : decode(pair.slice(equals + 1))
  }
  return { url: clean, path, search, query }
}

let lastId = 0

export function create(url: string, id = Math.max(Date.now(), lastId + 1)): OpenPage {
  lastId = Math.max(lastId, id)
  const target = parse(url)
  const settings = pageTable.get(target.path) ?? {}
  return shallowReactive({
    ...target,
    id,
    settings,
    title: settings.title ?? get('title'),
    button: settings.button,
    built: false,
    keys: {},
    chosen: shallowReactive({}) as OpenPage['chosen'],
    typed: [],
    secrets: new Set<string>(),
    sheets: [],
    hooks: Object.fromEntries(hookNames.map((hook) => [hook, new Set()])) as OpenPage['hooks'],
  })
}

/** Loads a page's code. A page that is not built yet has none and opens empty under its title. */
export async function build(page: OpenPage) {
  page.failed = pageTable.has(page.path) ? undefined : 'missing'
  if (!page.failed) {
    try {
      const source = await sourceOf(`/src/${page.path.replace('//', '/')}.vue`)
      if (source) page.component = markRaw((await source()).default)
    } catch (error) {
      console.error('page did not load', page.path, error)
      page.failed = 'network'
    }
  }
  page.built = true
}

/** A page whose code is there shows at once with its content; a slow one shows its bar meanwhile. */
export const ready = (page: OpenPage) =>
  page.built || Promise.race([build(page), new Promise((resolve) => setTimeout(resolve, 250))])

export function run(page: OpenPage | undefined, hook: Hook, value?: number) {
  return page ? [...page.hooks[hook]].map((call) => attempt(() => call(value))) : []
}

/** Whether something on the page keeps it open: the latest is asked first, and closing one thing is enough. */
export const holds = (page: OpenPage | undefined) =>
  page !== undefined && !page.done && [...page.hooks.back].toReversed().some((call) => attempt(call) === true)
