/** What is dealt with before the rest: the page that shows, or the dialog on it. */
const layers = '.phone-pages > .page, [role=dialog]'
const controls = 'button, a, input, textarea, [role=button], [role=radio], [role=checkbox], [role=tab], [tabindex="0"]'

/** Lies below a dialog and closes it. */
const mask = '.van-overlay[role=button]'

const isShown = (layer: Element) => layer.isConnected && !layer.closest('[style*="display: none"]')
const isDialog = (layer: Element) => layer.getAttribute('role') === 'dialog'

/**
 * Whoever listens to the app or uses its keys is where something happens: a page or dialog takes the focus as it opens,
 * and what was used last below it has it back afterwards.
 */
export function followFocus() {
  const used = new WeakMap<Element, HTMLElement>()
  /** In the order in which they came. */
  let shown: Element[] = []
  /** A bar that stands in until the page has its own takes the focus away with it. */
  let given: Element | undefined
  let due = false

  // iPhones give no focus to what is tapped.
  addEventListener(
    'click',
    ({ target }) => {
      given = undefined
      const tapped = target as Element
      const control =
        tapped.closest<HTMLElement>(controls) ?? tapped.closest('article')?.querySelector<HTMLElement>(controls)
      const layer = control?.matches(mask) ? undefined : control?.closest(layers)
      if (layer) used.set(layer, control!)
    },
    true,
  )

  function look() {
    due = false
    // Tabs above one list name a panel each, which isn't there.
    for (const tab of document.querySelectorAll('[role=tab][aria-controls]'))
      if (!document.getElementById(tab.getAttribute('aria-controls')!)) tab.removeAttribute('aria-controls')
    const before = shown.at(-1)
    const now = [...document.querySelectorAll(layers)].filter(isShown)
    for (const gone of shown.filter((layer) => isDialog(layer) && !now.includes(layer))) used.delete(gone)
    const opened = now.filter((layer) => !shown.includes(layer))
    shown = [...shown.filter((layer) => now.includes(layer)), ...opened]
    for (const dialog of opened.filter(isDialog)) {
      dialog.setAttribute('aria-modal', 'true')
      const closing = [dialog.previousElementSibling, dialog.querySelector('[class*=close-icon]')]
      for (const one of closing) if (one?.matches(`${mask}, .van-icon`)) one.setAttribute('aria-label', '关闭')
    }

    const top = shown.at(-1)
    // A page of text alone is scrolled by keys, too.
    const body = top?.querySelector<HTMLElement>('.page-body')
    if (body?.querySelector(controls)) body.removeAttribute('tabindex')
    else if (body) body.tabIndex = 0
    const isSettled = top === before && given?.isConnected !== false
    if (!before || !top || isSettled || document.activeElement?.closest(layers) === top) return
    const last = used.get(top)
    // A field that is typed in would bring the phone's keyboard.
    const isReady = last && isShown(last) && !last.matches('input:not([readonly]), textarea')
    const next = isReady ? last : ((isDialog(top) ? top : (top.querySelector('h1') ?? top)) as HTMLElement)
    if (!next.matches(controls)) next.tabIndex = -1
    next.focus({ preventScroll: true })
    given = next
  }

  new MutationObserver((changes) => {
    if (due || !changes.some(({ type, target }) => type === 'childList' || (target as Element).matches(layers))) return
    due = true
    requestAnimationFrame(look)
  }).observe(document.body, { childList: true, subtree: true, attributes: true, attributeFilter: ['style'] })
}
