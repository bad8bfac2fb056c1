import { inject, onScopeDispose, toRaw, watch } from 'vue'
import { showToast } from '../feedback'
import { create, type OpenPage, pageKey, pages, run, topPage } from './openPage'
import { claim, type Entry, keptStack, tells } from './pageHistory'
import {
  copy,
  fieldsIn,
  isHeld,
  isOutdated,
  isPart,
  isSame,
  isTyped,
  type Kept,
  keptOf,
  openedIn,
  putBack,
  reach,
  takeAsides,
  type Typed,
  unclaimed,
  withKept,
} from './typed'
import { storeUnsent } from './unsent'

/**
 * What is entered on the open pages: the forms say what they hold, and from here it goes to the phone's store until it
 * is sent.
 */
export const entries = (): Entry[] =>
  pages.stack.map(({ id, url, take, choosing, done, typed, secrets, files, keys }) => ({
    id,
    url,
    choosing: take && (choosing ?? ''),
    typed: done ? undefined : keptOf(typed, secrets),
    files,
    keys,
  }))

/** Whether something was entered on the page that is not sent, if only a photo. */
export const isEntered = ({ typed, files }: OpenPage) => !!files || isTyped(typed)

/** Lets the history know what has changed on the pages; not while the browser stands on the entry of another stack. */
export function keep() {
  const now = entries()
  if (keptStack()?.at(-1)?.id !== now.at(-1)?.id) return
  if (tells(now)) storeUnsent(now)
  else claim(now)
}

/** An empty battery doesn't tell beforehand. */
export function keepTyped() {
  if (document.hidden) return
  run(topPage(), 'keep')
  keep()
}

/**
 * What was entered on the page is stored now: a phone that ends the app this very moment must not offer it as unsent.
 * `sent` is the record of the one form that was sent; what stands in the others is still to be.
 */
export function markSent(page: OpenPage, sent?: object) {
  const isOpen = ({ record }: Typed) => record || sent
  page.typed.splice(0, Infinity, ...page.typed.filter(isOpen))
  for (const typed of page.typed)
    if (sent ? isHeld(sent, [typed]) : !typed.apart) typed.begun = typed.kept = typed.reached = undefined
  keep()
}

/**
 * For whoever has just signed in: pages anew, with what was typed there, but for those on which this user was writing
 * when the session ended.
 */
export function anewFor(user: OpenPage['owner'], stack: OpenPage[]) {
  const fresh = stack.map((page) => {
    const { url, take, typed, secrets, files, keys } = page
    if (page.owner === user && isEntered(page)) return page
    const added = files?.map((file) => ({ ...file }))
    return Object.assign(create(url), { take, typed: keptOf(typed, secrets).map(unclaimed), files: added, keys })
  })
  const deaf = fresh.findIndex(({ take }, place) => take && fresh[place - 1] !== stack[place - 1])
  const staying = deaf < 0 ? fresh : fresh.slice(0, deaf)
  for (const [place, page] of staying.entries()) if (page !== stack[place]) stack[place]!.files = undefined
  return staying
}

const controls = 'button, a, input, textarea, canvas, [contenteditable], [role]:not([role=dialog], [role=tab])'
/**
 * Which field the user reaches for: the empty name where it may be any. Nothing that is read-only, nor a button at the
 * page's foot.
 */
function fieldOf(target: Element) {
  const item = target.closest<HTMLElement>('.form-item, .feedback [data-prop]')
  if (item) return item.matches('.viewing') ? undefined : (item.dataset.prop ?? '')
  return target.closest(controls)?.closest('.page-body') && !target.closest('.page-footer') ? '' : undefined
}

const records = new WeakMap<Element, () => object | undefined>()
/** Tells of which record a field on the page is. */
export const belongs = (field: Element, record: () => object | undefined) => void records.set(field, record)

/** The fields of a record as they stand on the page that shows; of one among several, with whom it is about. */
const fieldsOf = (record: unknown) =>
  [...document.querySelectorAll<HTMLElement>('.form-item')]
    .filter((field) => field.getClientRects().length && toRaw(records.get(field)?.()) === toRaw(record))
    .map((field) => {
      const about = field.closest<HTMLElement>('[data-about]')?.dataset.about
      const label = field.querySelector('.form-item-label')?.firstChild?.textContent?.trim()
      const typed = field.querySelector<HTMLInputElement>('input:not([type=file]), textarea')?.value
      const chosen = field.querySelector('.form-item-text:not(.form-item-hint), [aria-checked=true]')?.textContent
      const name = [about, label].filter(Boolean).join('，')
      return { prop: field.dataset.prop, label: name && `${name}：`, text: typed || chosen?.trim() }
    })

const shownOf = (record: unknown) => fieldsOf(record).flatMap(({ label, text }) => (text ? label + text : []))

const filesIn = (value: unknown): string[] => JSON.stringify(value ?? '').match(/\/admin\/sys-file\/[^"\\|,?]+/g) ?? []

/**
 * What the user has entered in vain, to be read and copied: texts and figures by their names, files by their paths. What
 * the record says by now was stored, if only the answer was lost.
 */
export function writtenOn({ typed, secrets }: OpenPage, stored?: object | null) {
  const found = fieldsIn(typed, stored).flatMap(({ name, value, before, of }) => {
    if (secrets.has(name)) return []
    const { label = '', text = '' } = fieldsOf(of).find(({ prop }) => prop === name) ?? {}
    const own = String(value ?? '')
    // What is chosen may be kept with more than its name.
    if (/^[^/[{].*\p{Script=Han}/su.test(own)) return label + (own.includes(text) && text ? text : own)
    const files = filesIn(value)
    if (files.length) return files.filter((file) => !filesIn(before).includes(file))
    const isNew = (part: unknown) => isPart(part) && ![before].flat().some((old) => isSame(part, old))
    if (isPart([value].flat()[0]))
      return [value]
        .flat()
        .filter(isNew)
        .map((part) => shownOf(part).join('\n'))
    return label && text ? label + text : []
  })
  // A control may keep a name beside what was chosen.
  const texts = [...new Set(found.filter(Boolean))]
  return texts.filter((text) => !texts.some((other) => other !== text && other.includes(text)))
}

/** What a form fills in by itself isn't entered: only what the user has reached for counts. */
export function watchFields() {
  for (const event of ['pointerdown', 'click', 'focusin', 'beforeinput'])
    addEventListener(
      event,
      ({ target }) => {
        const field = target instanceof Element ? fieldOf(target) : undefined
        if (field !== undefined) reach(topPage()?.typed ?? [], field)
      },
      true,
    )
  addEventListener('focusout', keepTyped)
  setInterval(keepTyped, 5000)
}

/**
 * What is entered in a form belongs to its page: it is there again after the phone has ended the app, and wins over what
 * the form begins with; nobody leaves it behind unasked; once it is sent, nothing remains of it. `vForm` and
 * `pageRecord` see to this by themselves; others name the form and give its reactive record.
 * `before` is the record as it was loaded. With it another record is another matter, not the same one opened again.
 * `fillable` tells whether it can still be sent: else what was typed would stand there as if it had been.
 */
export function useTyped(
  form: () => string,
  record: () => object | undefined,
  {
    before,
    apart,
    fillable = () => true,
  }: Pick<Typed, 'before' | 'apart'> & { fillable?: (record: object) => unknown } = {},
) {
  const page = inject(pageKey, undefined)
  if (!page) return
  const { typed: forms, secrets } = page
  const typed: Typed = { form, before, apart }
  const remove = (one?: Typed) => void (one && forms.includes(one) && forms.splice(forms.indexOf(one), 1))
  let unguard = () => {}

  function letGo() {
    const [kept] = typed.record ? keptOf([typed], secrets) : []
    remove(typed)
    unguard()
    return kept
  }

  /** Late start values don't take the place of what was kept, until the user goes on with it or it is sent. */
  function guard(record: object, kept: Kept) {
    const isWaiting = () => !typed.begun && typed.kept === kept
    unguard = watch(
      () => record,
      () => (isWaiting() ? putBack(record, kept.fields) : unguard()),
      { deep: true, immediate: true },
    )
  }

  watch(
    record,
    (now) => {
      const left = letGo()
      // The camera leads out of the app and back, where the record is loaded anew before the photo is there.
      const reached = before && typed.reached
      Object.assign(typed, { record: undefined, begun: undefined, kept: undefined, reached: undefined })
      if (!now || isHeld(now, forms)) return
      const known = forms.find((other) => !other.record && other.form() === form())
      remove(known)
      forms.push(typed)
      const kept = (before ? undefined : left) ?? known?.kept
      const isLate = kept && !fillable(withKept(now, kept))
      if (isLate) showToast('该记录的状态已改变，上次填写的内容没有提交')
      typed.kept = isLate ? undefined : kept
      typed.record = now
      const loaded = before?.()
      if (loaded && typed.kept && isOutdated(now, loaded, typed.kept)) showToast('该记录已有更新，请核对后再提交')
      if (loaded && typed.kept) putBack(loaded, openedIn(loaded, typed.kept))
      typed.loaded = loaded && copy(loaded)
      for (const one of [loaded, now]) if (one) putBack(one, typed.kept?.before)
      if (typed.kept) {
        guard(now, typed.kept)
        takeAsides(now, typed.kept)
      } else if (reached) Object.assign(typed, { reached, begun: copy(now) })
    },
    { immediate: true, flush: 'sync' },
  )
  onScopeDispose(() => {
    const kept = letGo()
    if (kept) forms.push(unclaimed(kept))
  })
}
