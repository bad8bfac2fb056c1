import { sampleSmsCode } from '../../src/config/standIn'
import { isMobile } from '../../src/utils/validate'
import { refuse } from './refusal'
import type { Table } from './table'

type CodePurpose = 'login' | 'register' | 'retrieve' | 'unBindWX' | 'bindPhone'

interface SentCode {
  purpose: CodePurpose
  phone: string
  until: number
  triesLeft: number
}

const minutes = 5
const tries = 5

/**
 * Codes sent to a phone, one for each purpose, each good for one use. No message leaves this machine:
 * the code is always the one of the settings, but it counts only after it was asked for.
 */
export class SmsCodes {
  constructor(private sent: Table<SentCode>) {
    sent.outlastsRefusal = true
  }

  private forget(purpose: CodePurpose, phone: string) {
    this.sent.rows = this.sent.rows.filter(
      (code) => code.until > Date.now() && (code.purpose !== purpose || code.phone !== phone),
    )
  }

  /** Within a minute no other one is sent. */
  isNew(purpose: CodePurpose, phone: string) {
    const last = this.sent.rows.find((code) => code.purpose === purpose && code.phone === phone)
    return last !== undefined && last.until > Date.now() + (minutes - 1) * 60_000
  }

  send(purpose: CodePurpose, phone: string) {
    if (!isMobile(phone)) throw refuse('请输入正确的手机号')
    if (this.isNew(purpose, phone)) throw refuse('验证码已发送，请1分钟后再获取')
    this.forget(purpose, phone)
    this.sent.add({ purpose, phone, until: Date.now() + minutes * 60_000, triesLeft: tries })
  }

  /** Refuses when the typed code is not the one that was sent. */
  use(purpose: CodePurpose, phone: string, typed: unknown, status?: number) {
    const code = this.sent.rows.find((one) => one.purpose === purpose && one.phone === phone)
    if (!code || code.until < Date.now()) throw refuse('验证码已失效，请重新获取', status)
    if (String(typed) === sampleSmsCode) {
      this.forget(purpose, phone)
      return
    }
    if (--code.triesLeft === 0) this.forget(purpose, phone)
    throw refuse('验证码错误', status)
  }
}
