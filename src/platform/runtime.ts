import { manifest } from '@/config'
import { phone } from './phone'

declare module './phone' {
  interface Phone {
    /** What the installed package says of itself and of the phone. */
    runtime?: {
      appId?: string
      versionName?: string
      versionCode?: number
      system?: SystemName
      pushClientId?: string
    }
    /** Puts an update in place. `file` is a full package, or a part that counts from the next start on. */
    installPackage?: (file: Blob, kind: 'apk' | 'wgt') => Promise<void>
    /** Starts one of the package's own native screens. */
    startActivity?: (name: string) => void
    closeSplash?: () => void
  }
}

/** Empty where it is neither. */
export type SystemName = 'Android' | 'iOS' | ''

export const appId = () => phone('runtime')?.appId ?? ''
export const versionName = () => phone('runtime')?.versionName ?? manifest.versionName
export const versionCode = () => phone('runtime')?.versionCode ?? manifest.versionCode
/** Where push messages for this phone go; empty without a push service. */
export const pushClientId = () => phone('runtime')?.pushClientId ?? ''

export function systemName(): SystemName {
  const { userAgent, maxTouchPoints } = navigator
  if (/android/i.test(userAgent)) return phone('runtime')?.system ?? 'Android'
  // A tablet of the same maker calls itself a desktop computer.
  const isIOS = /iphone|ipad|ipod/i.test(userAgent) || (/macintosh/i.test(userAgent) && maxTouchPoints > 1)
  return phone('runtime')?.system ?? (isIOS ? 'iOS' : '')
}

export async function installPackage(file: Blob, kind: 'apk' | 'wgt') {
  const install = phone('installPackage')
  if (!install) throw new Error('浏览器中不能安装更新，请在手机应用中更新')
  await install(file, kind)
}

export const startActivity = (name: string) => phone('startActivity')?.(name)

/** The picture that covers the app's start, where the shell shows one. */
export const closeSplash = () => phone('closeSplash')?.()
