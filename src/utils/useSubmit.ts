import { ref } from 'vue'
import { hideLoading, showLoading, showToast } from '@/platform/feedback'
import { navigateBack } from '@/platform/pages'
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

/**
 * Runs one submit at a time, once all chosen files are stored. A refusal shows the server's text and leaves all that was typed;
 * only success leads on. `sending` stays on until then, so that a second tap does nothing.
 */
export function useSubmit() {
  const sending = ref(false)

  async function submit<Data>(call: () => Promise<ApiResponse<Data>>, options: SubmitOptions<Data> = {}) {
    const { done = '提交成功', after = () => navigateBack(), pause = 1000 } = options
    if (sending.value) return false
    const missing = missingFiles()
    if (missing) {
      showToast(missing)
      return false
    }
    sending.value = true
    showLoading('正在提交')
    try {
      const reply = await call()
      hideLoading()
      if (!succeeded(reply)) {
        showToast({ text: reply.msg || '提交失败，请稍后再试', duration: 2500 })
        return false
      }
      if (done) {
        showToast({ text: done, icon: 'success', duration: pause })
        await new Promise((resolve) => setTimeout(resolve, pause))
      }
      await after(reply.data)
      return true
    } catch (failure) {
      hideLoading()
      // Whatever the request layer has not told of yet.
      if ((failure as RequestFailure).statusCode === undefined && failure instanceof Error) showToast(failure.message)
      return false
    } finally {
      sending.value = false
    }
  }

  return { sending, submit }
}
