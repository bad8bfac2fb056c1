import { randomBytes, scryptSync, timingSafeEqual } from 'node:crypto'
import { decrypt } from '../../src/utils/encryption'
import { passwordKey, samplePassword } from '../../src/config/standIn'
import type { Account } from './accounts'

const digest = (password: string, salt: string) => scryptSync(password, salt, 32)

export function hashPassword(password: string): string {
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
