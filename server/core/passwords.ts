import { randomBytes, scryptSync, timingSafeEqual } from 'node:crypto'
import { decrypt } from '../../src/utils/encryption'
import { passwordKey, samplePassword } from '../../src/config/standIn'
import { switchesOf } from '../../src/config/deployments'
import { passwordRules } from '../../src/utils/passwordRules'
import { failingRule } from '../../src/utils/validate'
import type { Account } from './accounts'
import { refuse } from './refusal'

const digest = (password: string, salt: string) => scryptSync(password, salt, 32)

/** What is kept of a new password, unless the caller's deployment asks for a better one. */
export function newPassword(password: string, { headers }: Request): string {
  const { passwordVerification } = switchesOf(headers.get('platform') ?? '', headers.get('platformSub') ?? '')
  const fault = failingRule(password, passwordRules(passwordVerification))
  if (fault) throw refuse(fault.errorMessage!)
  const salt = randomBytes(16).toString('hex')
  return `${salt} ${digest(password, salt).toString('hex')}`
}

export function passwordFits(account: Account, password: string): boolean {
  if (!account.password) return password === samplePassword
  const [salt = '', kept = ''] = account.password.split(' ')
  return timingSafeEqual(digest(password, salt), Buffer.from(kept, 'hex'))
}

/** The password as typed, or nothing when it was not enciphered with our key. */
export function readPassword(sent: unknown): string | undefined {
  try {
    return decrypt(String(sent), passwordKey)
  } catch {
    return undefined
  }
}
