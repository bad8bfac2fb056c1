import { sampleSmsCode } from '../../src/config/standIn'
import { refuse } from './refusal'

export type CodePurpose = 'login' | 'register' | 'retrieve' | 'unBindWX' | 'bindPhone'

const minutes = 5
const tries = 5

/**
 * Codes sent to a phone, one for each purpose, each good for one use. No message leaves this machine:
 * the code is always the one of the settings, but it counts only after it was asked for.
 */
export class SmsCodes {
  private sent = new Map<string, { until: number; triesLeft: number }>()

  send(purpose: CodePurpose, phone: string) {
    if (!/^1[3-9]\d{9}$/.test(phone)) throw refuse('请输入正确的手机号')
    this.sent.set(`${purpose} ${phone}`, { until: Date.now() + minutes * 60_000, triesLeft: tries })
  }

  /** Refuses when the typed code is not the one that was sent. */
  use(purpose: CodePurpose, phone: string, typed: unknown, status?: number) {
    const key = `${purpose} ${phone}`
    const code = this.sent.get(key)
    if (!code || code.until < Date.now()) throw refuse('验证码已失效，请重新获取', status)
    if (String(typed) === sampleSmsCode) {
      this.sent.delete(key)
      return
    }
    if (--code.triesLeft === 0) this.sent.delete(key)
    throw refuse('验证码错误', status)
  }
}
