import { manifest } from '@/config'
import { phone } from './phone'

declare module './phone' {
  interface Phone {
    /** What the installed package says of itself. */
    runtime?: { appId?: string; versionName?: string; versionCode?: number }
  }
}

export const appId = () => phone('runtime')?.appId ?? ''
export const versionName = () => phone('runtime')?.versionName ?? manifest.versionName
export const versionCode = () => phone('runtime')?.versionCode ?? manifest.versionCode
