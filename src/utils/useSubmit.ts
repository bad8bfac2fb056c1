import { ref } from 'vue'
import { emit } from '@/platform/events'
import { hideToast, masked, showModal, showToast } from '@/platform/feedback'
import { markSent, navigateBack, setSending, topPage } from '@/platform/pages'
import { type ApiResponse, once, type RequestFailure, succeeded } from './request'
import { arrivedFiles } from './useUploads'
import { watchBack } from './watchBack'

/** What comes before a call. */
interface Doubts {
  /** What else must hold; a text says what does not. */
  check?: () => Promise<string | undefined> | string | undefined
  /** A question to answer first, asked once all that holds. */
  ask?: string | (() => string | undefined)
}

/** What follows success: the page below when both are left out. */
type Onward<Data> =
  | {
      /** The page stays open; this is done on it at once, such as loading anew. */
      stay: (data: Data) => unknown
      leave?: undefined
    }
  | {
      /** How many pages to go back, or a way elsewhere. Whoever has left meanwhile is not taken any further. */
      leave?: number | ((data: Data) => unknown)
      stay?: undefined
    }

type SubmitOptions<Data> = Doubts & {
  /** Global event that tells other pages of the success. */
  event?: string
  /** What the mask says while it waits. */
  waiting?: string
  /** Shown after success; nothing when empty. */
  done?: string
  /** For how long the page stays after success, in milliseconds; a second. The text is there on the next page too. */
  pause?: number
  /** The one form of the page that is sent, by its record, where others may be filled in as well; see `markSent`. */
  sent?: object
  /** The record as it was loaded, so that a save of all of it undoes nothing that others have changed since. */
  before?: object
  /** Where the server has refused it, or its answer was lost: somebody may have been quicker. */
  refused?: () => unknown
  /** Nothing that was entered on the page goes along: its files need not be there. */
  bare?: boolean
  /** One record comes of it, whatever is changed after a lost reply. So it is wherever success leads on. */
  single?: boolean
} & Onward<Data>

/** Shows as long as it takes to read. */
const tell = (text = '') =>
  showToast({ text: text || '提交失败，请稍后再试', duration: Math.max(2500, 200 * text.length) })

export function tellFailure(failure: RequestFailure | Error) {
  if (failure instanceof Error) {
    // Only a plain `Error` holds a text for the user; a `TypeError` and its like are mistakes of the app.
    const isOurs = failure.constructor === Error
    if (!isOurs) console.error(failure)
    return tell(isOurs ? failure.message : '')
  }
  // Said again a moment later, it would follow the success of the next try.
  failure.told = true
  // Of an ended session a dialog tells.
  if (![401, 424, 426].includes(failure.result?.statusCode ?? 0)) tell(failure.errMsg)
}

/** Waits for an answer and tells of a failure. Nothing is filled in meanwhile that nobody would send. */
async function answerTo<Answer>(text: string, work: () => Answer) {
  try {
    return { answer: await masked(work, text) }
  } catch (failure) {
    tellFailure(failure as RequestFailure | Error)
  }
}

/** Whether all holds and the user wants it. */
export async function agreed({ check, ask }: Doubts) {
  const isBack = watchBack()
  const checked = check ? await answerTo('校验中...', check) : { answer: undefined }
  if (isBack() || !checked) return false
  if (checked.answer) tell(checked.answer)
  if (checked.answer) return false
  const question = typeof ask === 'function' ? ask() : ask
  return !question || (await showModal({ title: '提示', content: question, confirmText: '确认' })).confirm
}

/** The reply of a call that the server has carried out. */
async function accepted<Data>(
  call: () => Promise<ApiResponse<Data>>,
  { waiting = '正在提交', before, stay, single = !stay }: SubmitOptions<Data>,
) {
  const reply = (await answerTo(waiting, () => once(call, { before, single })))?.answer
  if (succeeded(reply)) return reply
  if (reply) tell(reply.msg)
}

/**
 * Runs one submit at a time, once all chosen files are stored. A refusal shows the server's text and leaves all that
 * was typed; only success leads on. `sending` stays on until then, so that a second tap does nothing.
 *
 *   submit(() => api.addObj(record))                                    back to the page below
 *   submit(() => api.addObj(record), { leave: 2 })                      back over two pages
 *   submit(() => api.addObj(record), { stay: () => list.reload() })     stays
 */
export function useSubmit() {
  const sending = ref(false)

  async function submit<Data>(call: () => Promise<ApiResponse<Data>>, options: SubmitOptions<Data> = {}) {
    const page = topPage()
    const { done = '提交成功', pause = 1000, event, sent, stay, leave = 1, refused } = options
    if (sending.value) return false
    sending.value = true
    // What was refused before is no word on this try.
    hideToast()
    try {
      const missing = options.bare ? '' : await arrivedFiles()
      if (missing) {
        showToast(missing)
        return false
      }
      if (!(await agreed(options))) return false
      setSending(page, true)
      const reply = await accepted(call, options).finally(() => setSending(page, false))
      if (!reply) {
        await refused?.()
        return false
      }
      if (page) markSent(page, sent)
      if (event) emit(event)
      if (done) showToast({ text: done, icon: 'success', duration: Math.max(pause, 1000) })
      if (stay) {
        await masked(() => stay(reply.data))
        return true
      }
      if (page) page.done = true
      if (done) await new Promise((resolve) => setTimeout(resolve, pause))
      if (topPage() === page) await (typeof leave === 'number' ? navigateBack(leave) : leave(reply.data))
      return true
    } finally {
      if (page) page.done = false
      sending.value = false
    }
  }

  return { sending, submit }
}
