import { inject, onScopeDispose, watch } from 'vue'
import { pageFromData, type PagePath, type PageUrl, tabBar } from '@/config/pageTable'
import { toQuery } from '@/utils/query'
import { dismissQuestion, hideLoading, showModal, showToast } from './feedback'
import { closeTop } from './parts/closeTop'
import { entries, isEntered, keep, keepTyped, watchFields } from './parts/entered'
import {
  bringList,
  build,
  type Chosen,
  create,
  type ExposedPage,
  holds,
  type Hook,
  type OpenPage,
  pageKey,
  pages,
  parse,
  ready,
  run,
  topPage,
} from './parts/openPage'
import {
  address,
  claim,
  type Entry,
  follow,
  isOthers,
  isOwnMove,
  keptPlace,
  keptStack,
  leavesShared,
  madeBy,
  travel,
} from './parts/pageHistory'
import { isTyped, keepWhole, reach, unclaimed } from './parts/typed'
import { dropFiles, findLeft, findUnsent } from './parts/unsent'

export { anewFor, belongs, isEntered, keep, keepTyped, markSent, useTyped, writtenOn } from './parts/entered'
export { pageKey, pages, sheetKey, topPage } from './parts/openPage'
export { dropLeft, hasLeft } from './parts/unsent'
export { asideOf, isKept, leaveKept, takeIn } from './parts/typed'
export type { AddedFile, ExposedPage, OpenPage, Sheet } from './parts/openPage'
export { madeBy } from './parts/pageHistory'

const isTab = (path: string) => tabBar.some((tab) => tab.path === path)

function leave(page: OpenPage | undefined) {
  run(page, 'keep')
  run(page, 'hide')
}

/** Puts another stack in place: leaves what is gone, hides and shows what changed. */
function settle(stack: OpenPage[]) {
  const before = topPage()
  const top = stack.at(-1)!
  const gone = pages.stack.filter((page) => !stack.includes(page) && !pages.tabs.includes(page))
  if (before && before !== top && !gone.includes(before)) leave(before)
  for (const page of gone.toReversed()) run(page, 'unload')
  dropFiles(gone)
  pages.stack = stack
  if (isTab(top.path) && !pages.tabs.includes(top)) pages.tabs = [...pages.tabs, top]
  if (!top.built) void build(top)
  if (before !== top && top.exposed) run(top, 'show')
  return follow(entries())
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

/** Shows a page on top of those given, unless the user has gone elsewhere while its code was loading. */
async function open(page: OpenPage, below: OpenPage[]) {
  const from = topPage()
  await ready(page)
  if (topPage() === from) await settle([...below, page])
}

/** Brings the code of a page that will most likely be opened next. */
export const prepare = (path: PagePath) => void build(create(path))

const showTab = (path: string) => open(pages.tabs.find((page) => page.path === path) ?? create(path), [])

/** Opens a page on top of the stack. Values in the query must be URL-encoded. */
export function navigateTo(url: PageUrl, take?: OpenPage['take'], choosing?: string) {
  return inTurn(url, () => {
    const page = create(url)
    Object.assign(page, { take, choosing })
    return isTab(page.path) ? showTab(page.path) : open(page, pages.stack)
  })
}

/** What somebody is writing gives way to no page: whoever asks for it has been left meanwhile. */
export function redirectTo(url: PageUrl) {
  return inTurn(url, () => {
    const top = topPage()!
    if (top.done || !isEntered(top)) return open(create(url), pages.stack.slice(0, -1))
  })
}

export function switchTab(url: PageUrl) {
  return inTurn(url, () => showTab(parse(url).path))
}

/** Closes every page, tabs included, and opens this one as the first, below those that shall stay. */
export function reLaunch(url: PageUrl, staying: OpenPage[] = []) {
  return inTurn(url, async () => {
    const page = create(url)
    await ready(page)
    for (const tab of pages.tabs) if (!pages.stack.includes(tab)) run(tab, 'unload')
    pages.tabs = []
    await settle([page, ...staying])
    buildRest()
  })
}

/** The page on which it is being asked. */
let asking: OpenPage | undefined

async function askToLeave(page: OpenPage, content: string) {
  asking = page
  const buttons = page.sending ? { confirmText: '继续等待', cancelText: '仍要离开' } : { confirmText: '确认' }
  const waits = page.sending
  const { confirm, cancel } = await showModal({ title: '提示', content, ...buttons })
  asking = undefined
  if (!(waits ? cancel : confirm)) return
  page.done = true
  await navigateBack()
  page.done = false
}

/** Whether the page stays open: something on it closes first, or else whoever leaves something behind is asked. */
function stays(page = topPage()) {
  if (!page || page.done) return false
  if (holds(page)) return true
  run(page, 'keep')
  const unsent =
    (page.leaving?.() ?? (isTyped(page.typed) && stillUnsent)) || (page.files && '附件还没有上传完，确定离开吗？')
  const question = page.sending ? '正在提交，请稍候' : unsent
  if (question) void askToLeave(page, question)
  return !!question
}
const stillUnsent = '填写的内容还没有提交，确定离开吗？'

/** From a page that nothing lies below, back leads to the home page. */
export function navigateBack(steps = 1) {
  return inTurn('back', () => {
    const height = pages.stack.length
    if (stays()) return
    // Whoever leaves does not wait any longer.
    hideLoading()
    return height > 1 ? settle(pages.stack.slice(0, Math.max(1, height - steps))) : showTab(pages.tabLinks[0]!)
  })
}

/** Back to the nearest page of this path below the top one, which makes room for it where there is none. */
export function returnTo(path: PagePath) {
  const below = pages.stack.slice(0, -1).findLastIndex((page) => page.path === path)
  topPage()!.done = true
  if (below < 0) return redirectTo(`/${path}`)
  // Also asked for by a page that answers the arrow itself: the way back is then still being made.
  const stack = pages.stack.slice(0, below + 1)
  return inTurn('return', () => settle(stack))
}

/** The pages of a kept stack, up to one on which something was to be chosen that nobody would take any more. */
function restore(stack: Entry[]) {
  const restored: OpenPage[] = []
  for (const { id, url, choosing } of stack) {
    const open = pages.stack.find((page) => page.id === id) ?? pages.tabs.find((page) => page.url === url)
    const page = open ?? create(url, id)
    if (choosing) page.take ??= handTo(restored.at(-1)!, (page.choosing = choosing), page)
    if (choosing !== undefined && !page.take) break
    restored.push(page)
  }
  return restored
}

const handTo =
  (below: OpenPage, name: string, { query }: Pick<OpenPage, 'query'>) =>
  (choice: unknown) =>
    void (below.chosen[name] = { choice, query })

/** The back or forward button of the browser, the phone's back key, or an address typed into the running app. */
function onPopState() {
  // An address typed while the app itself moves is none of its entries.
  if (keptStack() && isOwnMove()) return
  const stay = () => void inTurn('stay', () => travel(pages.stack.length).then(keep))
  const kept = isOthers() ? [] : keptStack()
  const wanted = kept && leavesShared(pages.stack.length, kept) ? entries().slice(0, -1) : kept
  if (!wanted) {
    const typed = address()
    claim([...entries(), { id: Date.now(), url: typed }])
    return typed ? void navigateTo(pageFromData(typed)) : stay()
  }
  const back = wanted.length < pages.stack.length
  if (back && (closeTop() || stays())) return stay()
  // Several steps back at once end where something is still to be sent.
  const unsent = pages.stack.slice(wanted.length, -1).findLast(isEntered)
  if (unsent) return void settle(pages.stack.slice(0, pages.stack.indexOf(unsent) + 1))
  if (back) hideLoading()
  if (wanted.length) return void settle(restore(wanted))
  if (pages.stack.length > 1 || !isTab(topPage()!.path)) return void switchTab(pages.tabLinks[0]!)
  quit(stay)
}

/** Leaves the app. Where no other page was open before it, the browser needs one more press. */
function quit(stay: () => void) {
  history.back()
  setTimeout(() => showToast('再按一次退出应用'), 300)
  setTimeout(stay, 2300)
}

/**
 * Builds what lies below the first page shown: the home page keeps the push channel, others wait for a choice. Happens by
 * itself a little after the start; a page that lives from it, such as a chat, does not wait that long.
 */
export function buildRest() {
  addHome()
  const [root] = pages.stack
  if (root && isTab(root.path) && !pages.tabs.includes(root)) pages.tabs = [...pages.tabs, root]
  for (const page of [...pages.tabs, ...pages.stack]) if (!page.built && page !== topPage()) void build(page)
  // On a slow phone the home page is still loading.
  setTimeout(bringList, 3000)
}

/** Whichever tab the app begins with, the home page is there behind it. */
function addHome() {
  const home = pages.tabLinks[0]!
  const begun = [...pages.tabs, ...pages.stack]
  if (isTab(pages.stack[0]!.path) && !begun.some(({ path }) => path === home))
    pages.tabs = [create(home), ...pages.tabs]
}

/** A phone short of memory ends the app while its camera is open: what was typed is there again afterwards. */
function hide() {
  leave(topPage())
  keep()
}

/** While something is being sent from a page, whoever leaves is told that. */
export function setSending(page: OpenPage | undefined, sending: boolean) {
  if (!page) return
  page.sending = sending
  if (sending) keepWhole(page.typed)
  if (asking === page) dismissQuestion()
}

/** `unsent` is what the phone has kept of them. */
function bringBack(stack: Entry[], unsent: Entry[]) {
  const restored = restore(stack)
  // A tab that is open already keeps its own id.
  for (const [place, page] of restored.entries()) {
    const entry = stack[place]!
    const { typed = [], files, keys } = unsent.find(({ id }) => id === entry.id) ?? {}
    page.typed.push(...typed.map(unclaimed))
    Object.assign(page.keys, keys ?? entry.keys)
    page.files = files
  }
  dropFiles(unsent.filter(({ id }) => !stack.slice(0, restored.length).some((entry) => entry.id === id)))
  return restored
}

/**
 * Opens the first page: the stack of before a reload, or what the address names with the home page below it. What was
 * left unsent when the phone ended the app takes the place of the home page.
 */
export async function startPages() {
  // Until this is known, nothing is written to the history: an address that changes meanwhile is the one to begin with.
  const unsent = await findUnsent(!isOthers() && keptStack()?.length ? keptPlace() : undefined, madeBy())
  addEventListener('popstate', onPopState)
  document.addEventListener('visibilitychange', () => (document.hidden ? hide() : run(topPage(), 'show')))
  // While a page is being reloaded, it is too late to keep anything. Nobody need leave, though: it also comes before a call.
  addEventListener('beforeunload', keepTyped)
  // Browsers bring back a whole page as it was: what has been sent meanwhile, or belongs to somebody else.
  addEventListener('pageshow', ({ persisted }) => {
    if (!persisted) return
    document.documentElement.hidden = true
    location.reload()
  })
  watchFields()
  setTimeout(buildRest, 1500)
  // What somebody else had typed or opened is not for this user.
  const others = isOthers()
  const before = others ? undefined : keptStack()
  if (before?.length) return void settle(bringBack(before, unsent))
  const home = pages.tabLinks[0]!
  const named = parse((!others && address()) || home)
  claim([])
  const left = bringBack(unsent, unsent)
  const below = left.length || isTab(named.path) ? left : [create(home)]
  const isThere = left.length > 0 && (isTab(named.path) || left.at(-1)!.path === named.url)
  void settle(isThere ? below : [...below, create(named.url)])
}

/**
 * Whoever signs in finds what they had not sent when the phone ended the app after their session: while they read the
 * code to sign in with, say. `wayIn` is the page on which one signs in.
 */
export function resumeUnsent(wayIn: PageUrl) {
  return inTurn('resume', async () => {
    const left = await findLeft()
    const end = left.findIndex(({ url }) => wayIn.endsWith(url))
    if (!left.length) return
    await settle(bringBack(end < 0 ? left : left.slice(0, end), left))
    buildRest()
  })
}

/** From now on a page counts as opened with this query: after a reload it shows that. */
export function remember(page: OpenPage, query: object) {
  if (!pages.stack.includes(page)) return
  Object.assign(page, parse(`${page.path}?${toQuery(query)}`))
  keep()
}

// ---- What pages use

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
/** Before what was entered is kept: now and then, and whenever the page is left or covered. */
export const onKeep = (call: () => unknown) => useHook('keep', call)
export const onUnload = (call: () => unknown) => useHook('unload', call)
/** The pull-down indicator stays until the promise that the call gives has ended. */
export const onPullDownRefresh = (call: () => unknown) => useHook('pullDown', call)
/** `place` tells which, where the bar has several. */
export const onBarButton = (call: (place: number) => unknown) => useHook('barButton', (place) => call(place ?? 0))
export const onPageScroll = (call: (top: number) => unknown) => useHook('scroll', (top) => call(top ?? 0))
/** Answering true keeps the page open: something on it closes first. Popups and dialogs do that by themselves. */
export const onBackPress = (call: () => boolean) => useHook('back', call)

/** Asks another question than the usual one before the page is left, also where nothing was entered. */
export const useLeaving = (question: () => string | undefined) => void (usePage().leaving = question)

/** What the page below this one exposes (`defineExpose`). */
export function pageBelow(): ExposedPage | undefined {
  return pages.stack.at(-2)?.exposed
}

/** Pick and return: opens a page on which something is chosen; `take` gets what that page hands to `backWith`. */
export function choose<Choice>(path: PagePath, query: object, take: (choice: Choice) => unknown) {
  return navigateTo(`/${path}?${toQuery(query)}`, take)
}

/**
 * The same for a choice that is entered rather than tapped: it finds its way also after the phone has ended the app
 * meanwhile. `take` is told with which query the page was opened.
 */
export function useChoice<Choice>(name: () => string, take: (choice: Choice, query: Chosen['query']) => unknown) {
  const page = usePage()
  watch(
    () => page.chosen[name()],
    (chosen) => {
      delete page.chosen[name()]
      if (!chosen) return
      reach(page.typed, name())
      take(chosen.choice as Choice, chosen.query)
    },
    { immediate: true },
  )
  return (path: PagePath, query: object) => {
    const url: PageUrl = `/${path}?${toQuery(query)}`
    return navigateTo(url, handTo(page, name(), parse(url)), name())
  }
}

/** What a button at the page's foot fills in from now on is the user's wish: it counts as entered. */
export const fillsIn = (page: OpenPage) => reach(page.typed, '')

/** Hands a choice to whoever opened this page with `choose`. */
export const handOver = (choice: unknown) => topPage()?.take?.(choice as never)

/** Hands a choice over and goes back. */
export function backWith(choice: unknown) {
  handOver(choice)
  topPage()!.done = true
  return navigateBack()
}

export function setTabBadge(index: number, count: number) {
  pages.badges[index] = count > 99 ? '99+' : count > 0 ? String(count) : ''
}

/** Points a tab at another page for the rest of this run. */
export function setTabLink(index: number, path: PageUrl) {
  pages.tabLinks[index] = pageFromData(path.replace(/^\//, ''))
}
