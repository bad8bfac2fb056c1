import { reactive } from 'vue'

/** What `parts/feedbackLayer.vue` shows over all pages: one toast, one waiting mask, modals and sheets in turn. */
export const shown = reactive({
  toast: undefined as Toast | undefined,
  loading: undefined as { text: string; mask: boolean } | undefined,
  questions: [] as Question[],
})

interface Toast {
  text: string
  icon?: 'success' | 'error' | 'none'
  /** Milliseconds. */
  duration?: number
}

interface Modal {
  title?: string
  content?: string
  confirmText?: string
  cancelText?: string
  /** False leaves the single button "确定". */
  showCancel?: boolean
  /** A text field in place of the content. What was typed comes back as `content`, also when the question is left. */
  editable?: boolean
  /** The field's name, where the page keeps what is typed; see `useWords`. */
  prop?: string
  /** With `editable`: a field of one line for this kind of text, which must not stay empty. */
  line?: 'text' | 'tel'
  placeholder?: string
  maxlength?: number
}

interface ModalAnswer {
  confirm: boolean
  /** The other button, not the back key. */
  cancel?: boolean
  content: string
}

export type Question =
  | { id: number; kind: 'modal'; modal: Modal; answer: (answer: ModalAnswer) => void }
  | { id: number; kind: 'sheet'; items: string[]; title?: string; answer: (index: number) => void }

let timer: ReturnType<typeof setTimeout> | undefined
let toastEnd = 0
let questionId = 0

/** Without a text there is nothing to show: many replies come without a message. */
export function showToast(toast: string | Toast) {
  const next = typeof toast === 'string' ? { text: toast } : toast
  if (!next?.text) return
  shown.toast = next
  clearTimeout(timer)
  const { duration = 1500 } = next
  toastEnd = Date.now() + duration
  timer = setTimeout(hideToast, duration)
}

/**
 * Shows it once what was said last has been read: what fails after a save, or in the background, must not take the place
 * of the answer to a tap.
 */
export function showNext(toast: Toast) {
  if (shown.toast && shown.toast.text !== toast.text) setTimeout(showNext, toastEnd - Date.now(), toast)
  else showToast(toast)
}

let isTold = false
/** Says once that the phone doesn't keep what should outlast the end of the app. */
export function tellFull() {
  if (!isTold) showToast({ text: '手机存储空间不足，退出应用后需要重新登录，没有提交的内容也不会保留', duration: 5000 })
  isTold = true
}

export function hideToast() {
  shown.toast = undefined
}

export function showLoading(text = '加载中...', mask = true) {
  shown.loading = { text, mask }
}

export function hideLoading() {
  shown.loading = undefined
}

/** Takes all taps until the work has ended. What somebody who has left meanwhile waits for elsewhere is still shown. */
export async function masked<Answer>(work: () => Answer, text?: string) {
  showLoading(text)
  const own = shown.loading
  try {
    return await work()
  } finally {
    if (shown.loading === own) hideLoading()
  }
}

function ask<Answer>(build: (id: number, answer: (answer: Answer) => void) => Question): Promise<Answer> {
  return new Promise((resolve) => {
    const id = ++questionId
    shown.questions.push(
      build(id, (answer) => {
        shown.questions = shown.questions.filter((question) => question.id !== id)
        resolve(answer)
      }),
    )
  })
}

/** Asks one question at a time: a modal waits until the ones before it are answered. */
export function showModal(modal: Modal): Promise<ModalAnswer> {
  return ask((id, answer) => ({ id, kind: 'modal', modal, answer }))
}

/** Answers the index of the chosen item, or -1 when the sheet is closed without a choice. */
export function showActionSheet(items: string[], title?: string): Promise<number> {
  return ask((id, answer) => ({ id, kind: 'sheet', items, title, answer }))
}

/** Takes the question that shows away unanswered. */
export function dismissQuestion() {
  const question = shown.questions[0]
  if (question?.kind === 'modal') question.answer({ confirm: false, content: question.modal.content ?? '' })
  else question?.answer(-1)
  return question !== undefined
}
