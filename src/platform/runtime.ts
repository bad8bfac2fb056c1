import { get } from '@/config'
import * as built from '@/config/phonePackage.json'
import { saveFile } from './files'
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
    installPackage?: (file: File, kind: PackageKind) => Promise<void>
    /** Starts one of the package's own native screens. */
    startActivity?: (name: string) => void
    closeSplash?: () => void
  }
}

type PackageKind = 'apk' | 'wgt'

/** Empty where it is neither. */
type SystemName = 'Android' | 'iOS' | ''

export const appId = () => phone('runtime')?.appId ?? get('appid')
export const versionName = () => phone('runtime')?.versionName ?? built.versionName
export const versionCode = () => phone('runtime')?.versionCode ?? built.versionCode
/** Where push messages for this phone go; empty without a push service. */
export const pushClientId = () => phone('runtime')?.pushClientId ?? ''

export function systemName(): SystemName {
  const { userAgent, maxTouchPoints } = navigator
  if (/android/i.test(userAgent)) return phone('runtime')?.system ?? 'Android'
  // A tablet of the same maker calls itself a desktop computer.
  const isIOS = /iphone|ipad|ipod/i.test(userAgent) || (/macintosh/i.test(userAgent) && maxTouchPoints > 1)
  return phone('runtime')?.system ?? (isIOS ? 'iOS' : '')
}

export const canInstall = () => phone('installPackage') !== undefined

/** A browser can only hand a full package to the phone, which installs it when the user opens it. */
export function installPackage(file: File, kind: PackageKind) {
  const install = phone('installPackage')
  return install ? install(file, kind) : saveFile(file)
}

export const startActivity = (name: string) => phone('startActivity')?.(name)

/** Takes away the pictures that cover the app's start: the document's, and the shell's where it shows one. */
export function closeSplash() {
  phone('closeSplash')?.()
  const splash = document.getElementById('splash')
  if (!splash) return
  splash.style.cssText = 'opacity: 0; pointer-events: none'
  setTimeout(() => splash.remove(), 300)
}
