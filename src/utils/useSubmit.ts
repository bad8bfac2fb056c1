import { ref } from 'vue'
import { hideLoading, showLoading, showToast } from '@/platform/feedback'
import { navigateBack, topPage } from '@/platform/pages'
import { type ApiResponse, type RequestFailure, succeeded } from './request'
import { missingFiles } from './useUploads'

interface SubmitOptions<Data> {
  /** Shown after success, before the page is left. */
  done?: string
  /** What follows success in place of going back. */
  after?: (data: Data) => unknown
  /** Milliseconds for which the success text can be read. */
  pause?: number
}

const tell = (text = '') => showToast({ text: text || '提交失败，请稍后再试', duration: 2500 })

function tellFailure({ errMsg, result, message }: RequestFailure & Partial<Error>) {
  // Of an ended session a dialog tells.
  if (![401, 424, 426].includes(result?.statusCode ?? 0)) tell(errMsg ?? message)
}

/** The reply of a call that the server has carried out. */
async function accepted<Data>(call: () => Promise<ApiResponse<Data>>) {
  showLoading('正在提交')
  try {
    const reply = await call()
    if (succeeded(reply)) return reply
    tell(reply.msg)
  } catch (failure) {
    tellFailure(failure as RequestFailure)
  } finally {
    hideLoading()
  }
  return undefined
}

/**
 * Runs one submit at a time, once all chosen files are stored. A refusal shows the server's text and leaves all that
 * was typed; only success leads on. `sending` stays on until then, so that a second tap does nothing.
 */
export function useSubmit() {
  const sending = ref(false)

  async function submit<Data>(call: () => Promise<ApiResponse<Data>>, options: SubmitOptions<Data> = {}) {
    const page = topPage()
    // Who has left the page meanwhile is not taken further back.
    const leave = () => (topPage() === page ? navigateBack() : undefined)
    const { done = '提交成功', after = leave, pause = 1000 } = options
    if (sending.value) return false
    const missing = missingFiles()
    if (missing) {
      showToast(missing)
      return false
    }
    sending.value = true
    try {
      const reply = await accepted(call)
      if (!reply) return false
      if (done) {
        showToast({ text: done, icon: 'success', duration: pause })
        await new Promise((resolve) => setTimeout(resolve, pause))
      }
      await after(reply.data)
      return true
    } finally {
      sending.value = false
    }
  }

  return { sending, submit }
}
