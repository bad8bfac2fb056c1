import { type Component, inject, type InjectionKey, markRaw, onScopeDispose, reactive, shallowReactive } from 'vue'
import { type BarButton, defaultTitle, type PageSettings, pageTable, tabBar } from '@/config/pageTable'
import { stepBack } from './parts/stepBack'

/**
 * The page stack. Every page on it stays alive, only the top one shows; tab pages stay alive once opened.
 * The browser's history holds the same stack: its back button, the phone's back key and the arrow in the bar
 * all go through `popstate`.
 */

type Hook = 'show' | 'hide' | 'unload' | 'pullDown' | 'reachBottom' | 'barButton' | 'scroll' | 'back'
// oxlint-disable-next-line typescript/no-explicit-any -- what a page exposes is its own affair
export type ExposedPage = Record<string, any>

export interface OpenPage {
  readonly id: number
  readonly url: string
  readonly path: string
  /** Decoded values. */
  readonly query: Readonly<Record<string, string>>
  /** What stands behind the "?", as it came. */
  readonly search: string
  readonly settings: PageSettings
  title: string
  button?: BarButton
  /** Pages below a page that was opened by its address are built when they first show. */
  built: boolean
  component?: Component
  failed?: 'missing' | 'network'
  exposed?: ExposedPage
  readonly hooks: Record<Hook, Set<(value?: number) => unknown>>
}

interface Entry {
  id: number
  url: string
}

const sources = import.meta.glob<{ default: Component }>([
  '/src/pages/**/*.vue',
  '/src/views/**/*.vue',
  '/src/components/{chooseLocation,online-preview}/*.vue',
  '/src/components/uni-ui/uni-map/**/*.vue',
  '/src/components/uni-ui/uni-select/user/*.vue',
  '!/src/**/parts/**',
])

export const pages = shallowReactive({
  /** From the bottom to the page that shows. */
  stack: [] as OpenPage[],
  /** Tab pages opened so far. */
  tabs: [] as OpenPage[],
  /** Badge texts and targets of the three tabs. */
  badges: reactive(['', '', '']),
  tabLinks: reactive(tabBar.map((tab) => tab.path)),
})

export const topPage = () => pages.stack.at(-1)
const isTab = (path: string) => tabBar.some((tab) => tab.path === path)

let lastId = 0

function decode(text: string) {
  try {
    return decodeURIComponent(text)
  } catch {
    return text
  }
}

function parse(url: string) {
  const clean = url.replace(/^\//, '')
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

function create(url: string, id = ++lastId): OpenPage {
  lastId = Math.max(lastId, id)
  const target = parse(url)
  const settings = pageTable.get(target.path) ?? {}
  return shallowReactive({
    ...target,
    id,
    settings,
    title: settings.title ?? defaultTitle,
    button: settings.button,
    built: false,
    hooks: Object.fromEntries(
      ['show', 'hide', 'unload', 'pullDown', 'reachBottom', 'barButton', 'scroll', 'back'].map((hook) => [
        hook,
        new Set(),
      ]),
    ) as OpenPage['hooks'],
  })
}

/** Loads a page's code. A page that is not built yet has none and opens empty under its title. */
export async function build(page: OpenPage) {
  page.failed = pageTable.has(page.path) ? undefined : 'missing'
  const source = sources[`/src/${page.path.replace('//', '/')}.vue`]
  if (page.failed || !source) {
    page.built = true
    return
  }
  try {
    page.component = markRaw((await source()).default)
  } catch (error) {
    console.error('page did not load', page.path, error)
    page.failed = 'network'
  }
  page.built = true
}

/** A page whose code is there shows at once with its content; a slow one shows its bar meanwhile. */
const ready = (page: OpenPage) => Promise.race([build(page), new Promise((resolve) => setTimeout(resolve, 250))])

export function run(page: OpenPage | undefined, hook: Hook, value?: number) {
  return page ? [...page.hooks[hook]].map((call) => call(value)) : []
}

/** Puts another stack in place: leaves what is gone, hides and shows what changed. */
function settle(stack: OpenPage[]) {
  const before = topPage()
  const gone = pages.stack.filter((page) => !stack.includes(page) && !isTab(page.path))
  const top = stack.at(-1)
  if (before !== top && !gone.includes(before!)) run(before, 'hide')
  for (const page of gone.toReversed()) run(page, 'unload')
  pages.stack = stack
  if (top && isTab(top.path) && !pages.tabs.includes(top)) pages.tabs = [...pages.tabs, top]
  if (top && !top.built) void build(top)
  if (before !== top && top?.exposed !== undefined) run(top, 'show')
}

const entries = (stack = pages.stack): Entry[] => stack.map(({ id, url }) => ({ id, url }))

interface HistoryState {
  stack: Entry[]
  /** Browser history entries of this app below this one. */
  depth: number
}

const kept = () => history.state as HistoryState | null

// Only the path stands in the address; what a page was given stays in the stack.
function remember(how: 'pushState' | 'replaceState') {
  const depth = (kept()?.depth ?? 0) + (how === 'pushState' ? 1 : 0)
  history[how]({ stack: entries(), depth } satisfies HistoryState, '', `#/${topPage()?.path ?? ''}`)
}

let rewound: (() => void) | undefined

/** Goes back to the first entry of the browser's history without the pages seeing it. */
function rewind() {
  const steps = kept()?.depth ?? 0
  if (!steps) return Promise.resolve()
  return new Promise<void>((resolve) => {
    rewound = resolve
    stepBack(steps)
  })
}

let last: Promise<unknown> = Promise.resolve()
const waiting = new Map<string, Promise<void>>()

/** One move at a time; asking for the same move twice, as a double tap does, makes it once. */
function inTurn(move: string, make: () => Promise<void> | void): Promise<void> {
  const same = waiting.get(move)
  if (same) return same
  const turn = last.then(make).finally(() => waiting.delete(move))
  waiting.set(move, turn)
  last = turn.catch(() => undefined)
  return turn
}

/** Opens a page on top of the stack. Values in the query must be URL-encoded. */
export function navigateTo(url: string) {
  return inTurn(url, async () => {
    const page = create(url)
    if (isTab(page.path)) return showTab(page.path)
    await ready(page)
    settle([...pages.stack, page])
    remember('pushState')
  })
}

export function redirectTo(url: string) {
  return inTurn(url, async () => {
    const page = create(url)
    await ready(page)
    settle([...pages.stack.slice(0, -1), page])
    remember('replaceState')
  })
}

async function showTab(path: string) {
  const tab = pages.tabs.find((page) => page.path === path) ?? create(path)
  if (!tab.built) await ready(tab)
  await rewind()
  settle([tab])
  remember('replaceState')
}

export function switchTab(url: string) {
  return inTurn(url, () => showTab(parse(url).path))
}

/** Closes every page, tabs included, and opens this one as the first. */
export function reLaunch(url: string) {
  return inTurn(url, async () => {
    const page = create(url)
    await ready(page)
    await rewind()
    for (const tab of pages.tabs) run(tab, 'unload')
    pages.tabs = []
    settle([page])
    remember('replaceState')
  })
}

let left: (() => void) | undefined

/** From a page that nothing lies below, back leads to the home page. */
export function navigateBack(steps = 1) {
  return inTurn('back', () => {
    const below = pages.stack.length - 1
    if (below < 1) return showTab(pages.tabLinks[0]!)
    return new Promise<void>((resolve) => {
      left = resolve
      stepBack(Math.min(steps, below))
    })
  })
}

function restore(stack: Entry[]) {
  return stack.map(
    ({ id, url }) =>
      pages.stack.find((page) => page.id === id) ?? pages.tabs.find((page) => page.url === url) ?? create(url, id),
  )
}

function onPopState() {
  if (rewound) {
    rewound()
    rewound = undefined
    return
  }
  const wanted = kept()?.stack
  if (!wanted) return openAddress()
  const held = wanted.length < pages.stack.length && run(topPage(), 'back').some((answer) => answer === true)
  if (held) remember('pushState')
  else settle(restore(wanted))
  left?.()
  left = undefined
}

/** Opens what the address names, with the home page below it so that back leads somewhere. */
function openAddress() {
  const url = decodeURI(location.hash.replace(/^#\/?/, ''))
  const home = pages.tabs[0] ?? create(pages.tabLinks[0]!)
  if (!url || parse(url).path === home.path) {
    settle([home])
    return remember('replaceState')
  }
  const page = create(url)
  if (isTab(page.path)) {
    settle([page])
    return remember('replaceState')
  }
  settle([home])
  remember('replaceState')
  settle([home, page])
  remember('pushState')
}

/** The home page keeps the app's push channel: below a page opened by its address it is built a little later. */
function buildRoot() {
  const root = pages.stack[0]
  if (!root || pages.tabs.includes(root) || !isTab(root.path)) return
  pages.tabs = [...pages.tabs, root]
  void build(root)
}

/** Opens the first page: the stack of before a reload, or what the address names. */
export function startPages() {
  addEventListener('popstate', onPopState)
  document.addEventListener('visibilitychange', () => run(topPage(), document.hidden ? 'hide' : 'show'))
  const before = kept()?.stack
  if (before?.length) settle(restore(before))
  else openAddress()
  setTimeout(buildRoot, 1500)
}

// ---- What pages use

export const pageKey: InjectionKey<OpenPage> = Symbol('page')

/** The page that the calling component stands on: its path, query, title and bar button. */
export function usePage(): OpenPage {
  const page = inject(pageKey)
  if (!page) throw new Error('usePage is for components on a page')
  return page
}

function useHook(hook: Hook, call: (value?: number) => unknown) {
  const { hooks } = usePage()
  hooks[hook].add(call)
  if (hook !== 'unload') onScopeDispose(() => hooks[hook].delete(call))
}

/** Each time the page comes to the top, the first time included; also when the app comes back to the front. */
export const onShow = (call: () => unknown) => useHook('show', call)
export const onHide = (call: () => unknown) => useHook('hide', call)
export const onUnload = (call: () => unknown) => useHook('unload', call)
/** The pull-down indicator stays until the promise that the call gives has ended. */
export const onPullDownRefresh = (call: () => unknown) => useHook('pullDown', call)
export const onReachBottom = (call: () => unknown) => useHook('reachBottom', call)
export const onBarButton = (call: () => unknown) => useHook('barButton', call)
export const onPageScroll = (call: (top: number) => unknown) => useHook('scroll', (top) => call(top ?? 0))
/** Answering true keeps the page open: for a popup that closes first, or a question before leaving. */
export const onBackPress = (call: () => boolean) => useHook('back', call)

/** What the page below this one exposes (`defineExpose`). */
export function pageBelow(): ExposedPage | undefined {
  return pages.stack.at(-2)?.exposed
}

/** Pick and return: hands a value to a method of the page below, then goes back to it. */
export function backWith(method: string, ...args: unknown[]) {
  const call = pageBelow()?.[method]
  if (typeof call === 'function') call(...args)
  return navigateBack()
}

export function setTabBadge(index: number, count: number) {
  pages.badges[index] = count > 99 ? '99+' : count > 0 ? String(count) : ''
}

/** Points a tab at another page for the rest of this run. */
export function setTabLink(index: number, path: string) {
  pages.tabLinks[index] = path.replace(/^\//, '')
}
