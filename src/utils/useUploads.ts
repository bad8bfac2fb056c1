import {
  getCurrentInstance,
  inject,
  type InjectionKey,
  onActivated,
  onDeactivated,
  onMounted,
  onScopeDispose,
  provide,
  reactive,
  type Ref,
  ref,
  shallowReactive,
  toRaw,
} from 'vue'
import { hideLoading, showLoading, shown, showToast } from '@/platform/feedback'
import { smallPicture } from '@/platform/photo'
import { type OpenPage, pageKey, type Sheet, sheetKey, topPage } from '@/platform/pages'
import { useAdded } from './addedFiles'
import type { RequestFailure } from './request'
import type { UploadOptions } from './uploadFile'
import { useRetry } from './useRetry'
import { watchBack } from './watchBack'
import { watchHands } from './watchHands'

/** A file on its way to the server. It leaves the list once it is stored. */
export interface Upload {
  readonly id: number
  readonly file: File
  /** The length of a voice note, "mm:ss". */
  readonly reDate?: string
  /** Address of the file on the phone, to be seen or heard in full. */
  readonly local: string
  /** Address of a small picture of it; empty until that is drawn. */
  preview: string
  /** 0 to 100. */
  progress: number
  /** Why it did not arrive; empty text while it is under way. */
  failure: string
  /** The server has not refused it: another try may do. */
  unanswered?: boolean
  readonly retry: () => unknown
  /** The phone need not keep it any longer. */
  readonly letGo?: () => void
  /** Brings its field into view. */
  readonly show: () => void
  readonly record?: object
  /** The field whose control has gone meanwhile, as an answer or another step takes it away. */
  left?: string
}

/** Answers the address at which the stored file will be shown; fails with the text to show. */
type Send = (upload: Upload, progress: Progress) => Promise<string>
export type Progress = Pick<UploadOptions, 'onProgress' | 'signal'>

let lastId = 0

// On a weak network a few at a time arrive sooner than all at once.
const atOnce = 3
let running = 0
const waiting: (() => void)[] = []

async function inTurn<Result>(run: () => Promise<Result>) {
  if (running >= atOnce) await new Promise<void>((resolve) => waiting.push(resolve))
  running++
  try {
    return await run()
  } finally {
    running--
    waiting.shift()?.()
  }
}

const textOf = (failure: unknown) =>
  // Only a plain `Error` holds a text for the user.
  (failure as RequestFailure).errMsg ||
  ((failure as Error).constructor === Error && (failure as Error).message) ||
  '上传失败'

/** Stored files that were sent from here, by their address: they show from the phone, without fetching them back. */
const sent = shallowReactive(new Map<string, Upload>())
export const sentAs = (address: string) => sent.get(address)

type Place = OpenPage | Sheet
const unfinished = new WeakMap<Place, Set<Upload>>()
const unfinishedIn = (place?: Place) =>
  [...((place && unfinished.get(place)) ?? [])].filter(({ left }) => left === undefined)
/**
 * A sheet that takes files is sent by itself, and nobody could mend a file in a closed one. Any other, such as a choice
 * or one that sends the page's form, leaves those of the page to be waited for.
 */
const openPlace = (page = topPage()): Place | undefined =>
  page?.sheets.findLast((sheet) => unfinished.has(sheet)) ?? page
const stops = new WeakMap<Upload, AbortController>()

/**
 * Why a page's form cannot be sent yet: its record would lack files that the user has added. They come into view.
 * Those of a step that doesn't show count once it does; no step is left for the next one without them.
 */
export function missingFiles(place = openPlace()): string {
  const uploads = unfinishedIn(place)
  const failed = uploads.find(({ failure }) => failure)
  ;(failed ?? uploads[0])?.show()
  if (failed) return '有附件上传失败，请重试或删除'
  return uploads.length ? '附件还在上传，请稍候' : ''
}

/** Where a file is added: the record, and the complaint about an empty field, which goes away then. */
export const itemKey: InjectionKey<{ readonly record?: object; resetField: () => void }> = Symbol('item')

const tryAgain = ({ unanswered, retry }: Upload) => unanswered && retry()

/** For a control that sends its files by itself: nothing else waits for them. Answers what is still missing of them. */
export function useOwnFiles() {
  const place: Sheet = new Set()
  provide(sheetKey, place)
  return () => missingFiles(place)
}

/**
 * Waits for the page's files that are on their way, so that nobody has to send a second time. A file that takes too
 * long can be deleted meanwhile, and what else is begun comes to its end. Answers what is still missing, as
 * `missingFiles` does.
 */
export async function arrivedFiles(page = topPage()): Promise<string> {
  const place = openPlace(page)
  const isUnderWay = () => unfinishedIn(place).some(({ failure }) => !failure)
  unfinishedIn(place).forEach(tryAgain)
  if (!isUnderWay()) return missingFiles(place)
  const isBusy = watchHands()
  let hasLeft = false
  const isBack = watchBack(() => (hasLeft = true))
  const text = '附件上传后自动提交'
  const hide = () => shown.loading?.text === text && hideLoading()
  for (let busy = isBusy(); !hasLeft && (busy || isUnderWay()); busy = isBusy()) {
    // It would cover what the user is at.
    if (busy) hide()
    else if (!shown.loading) showLoading(text, false)
    await new Promise((resolve) => setTimeout(resolve, 100))
  }
  hide()
  return isBack() ? '附件没有传完，内容还没有提交' : missingFiles(place)
}

/** Whether a control stands hidden on its page, where nobody could retry a file or delete it. */
function isHidden(element: Element | null): boolean {
  if (!element || element.classList.contains('page')) return false
  return getComputedStyle(element).display === 'none' || isHidden(element.parentElement)
}

/**
 * `shows`: whether the control shows its files; one that doesn't drops what fails. `name` tells it from others in the
 * same field; one that takes no files has none.
 */
export function useUploads(send: Send, shows = () => true, name: string | false = '') {
  const uploads: Ref<Upload[]> = ref([])
  const stored = new Map<string, Upload>()
  const page = inject(pageKey, undefined)
  const place = inject(sheetKey, undefined) ?? page
  const onPage = (place && unfinished.get(place)) ?? new Set<Upload>()
  if (place) unfinished.set(place, onPage)
  const item = inject(itemKey, undefined)
  const own = getCurrentInstance()
  const element = () => own?.proxy?.$el as Element | undefined
  const show = () => element()?.scrollIntoView?.({ behavior: 'smooth', block: 'center' })
  const field = () => `${element()?.closest<HTMLElement>('[data-prop]')?.dataset.prop ?? ''} ${name}`
  let gone = false
  const isSeen = () => !gone && shows() && !isHidden(element() ?? null)

  async function bring(upload: Upload) {
    const stop = new AbortController()
    stops.set(upload, stop)
    Object.assign(upload, { progress: 0, failure: '', unanswered: false })
    try {
      const onProgress = (percent: number) => (upload.progress = percent)
      const address = await inTurn(async () => {
        if (stop.signal.aborted) throw new Error('dropped while it waited')
        return send(upload, { signal: stop.signal, onProgress })
      })
      for (const map of [stored, sent]) map.set(address, upload)
      if (gone) forget()
      take(upload)
    } catch (failure) {
      if (stop.signal.aborted) return
      upload.failure = textOf(failure)
      upload.unanswered = !(failure instanceof Error)
      if (isSeen()) return showToast('上传失败')
      // Where nobody sees it, only what goes up once the line or its field is back is of use.
      const goesOn = shows() && upload.unanswered
      const outcome = goesOn ? '还没有上传，稍后自动重试' : '没有添加'
      showToast({ text: `${upload.failure}，“${upload.file.name}”${outcome}`, duration: 4000 })
      if (!goesOn) take(upload)
    }
  }

  function take(upload: Upload) {
    upload.letGo?.()
    uploads.value = uploads.value.filter(({ id }) => id !== upload.id)
    onPage.delete(upload)
  }

  function begin(added: Pick<Upload, 'file' | 'reDate' | 'letGo'>) {
    item?.resetField()
    const local = URL.createObjectURL(added.file)
    const upload: Upload = reactive({
      ...added,
      record: item?.record,
      id: ++lastId,
      local,
      preview: '',
      progress: 0,
      failure: '',
      show,
      retry: () => bring(upload),
    })
    uploads.value.push(upload)
    onPage.add(upload)
    void smallPicture(upload.file).then((picture) => (upload.preview = gone ? '' : URL.createObjectURL(picture)))
    void bring(upload)
  }

  const add = (files: File[], reDate?: string) => files.forEach((file) => begin(kept(file, reDate)))

  function forget() {
    for (const [address, { local, preview }] of stored) {
      sent.delete(address)
      ;[local, preview].forEach(URL.revokeObjectURL)
    }
  }

  function drop(upload: Upload) {
    stops.get(upload)?.abort()
    take(upload)
  }

  /** The field is back and goes on with its files: they would take the place of those that are added from now on. */
  function takeOver() {
    for (const upload of onPage) {
      const { left, record, file, reDate, letGo } = upload
      if (left !== field() || toRaw(record) !== toRaw(item?.record)) continue
      stops.get(upload)?.abort()
      onPage.delete(upload)
      begin({ file, reDate, letGo })
    }
  }

  onActivated(() => uploads.value.forEach((upload) => onPage.add(upload)))
  onDeactivated(() => uploads.value.forEach((upload) => onPage.delete(upload)))
  // Nobody takes the files of a form that was left, and they would hold up those of the next one.
  page?.hooks.unload.add(() => uploads.value.forEach(drop))
  onScopeDispose(() => {
    gone = true
    for (const upload of uploads.value) upload.left = field()
    forget()
  })

  useRetry(() => uploads.value.forEach(tryAgain))
  onMounted(takeOver)
  const kept = useAdded(
    () => name !== false && field(),
    (left) => left.forEach(begin),
  )

  return { uploads, add, drop, isSeen }
}
