import { onScopeDispose, ref } from 'vue'
import { hideLoading, showLoading, showToast } from '@/platform/feedback'
import { type ApiResponse, succeeded } from './request'

const seconds = 60

/**
 * Has a code sent to a phone. `wait` holds the seconds until another one should be asked for; `before` tells when the last
 * one was sent, if on another page.
 */
export function useSmsCode(ask: (phone: string) => Promise<ApiResponse>, before?: number) {
  const wait = ref(0)
  let sending = false
  let timer: ReturnType<typeof setInterval> | undefined

  function countDown(from = Date.now()) {
    clearInterval(timer)
    // By the clock: an app in the background, where the message is read, counts late or not at all.
    let end = from + seconds * 1000
    const tick = () => {
      // Set back meanwhile, it would count for hours.
      end = Math.min(end, Date.now() + seconds * 1000)
      wait.value = Math.max(Math.ceil((end - Date.now()) / 1000), 0)
      if (!wait.value) clearInterval(timer)
    }
    timer = setInterval(tick, 1000)
    tick()
  }
  if (before) countDown(before)
  onScopeDispose(() => clearInterval(timer))

  /** The code may have been used up: another one can be asked for at once. */
  function expire() {
    clearInterval(timer)
    wait.value = 0
  }

  /** True once the code is on its way; a refusal has been shown. */
  async function send(phone: string) {
    if (sending) return false
    sending = true
    showLoading('正在获取验证码', false)
    const reply = await ask(phone).catch(() => undefined)
    hideLoading()
    sending = false
    if (!reply) return false
    const sent = succeeded(reply)
    showToast(sent ? '验证码已发送' : reply.msg || '验证码发送失败，请稍后再试')
    if (sent) countDown()
    return sent
  }

  return { wait, send, expire }
}
