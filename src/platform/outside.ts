import { isWebAddress } from '@/utils/webAddress'
import { showActionSheet, showModal } from './feedback'
import { phone } from './phone'
import { systemName } from './runtime'

declare module './phone' {
  interface Phone {
    /** Opens a web page in the system's browser. */
    openAddress?: (address: string) => void
    /** Hands another app's link to that app; false when no app takes it. */
    openApp?: (link: string) => Promise<boolean>
    dial?: (number: string) => void
  }
}

function openTab(address: string) {
  // Opened with its address: then the browser closes it again where that is a file to keep.
  const tab = window.open(address, '_blank')
  if (!tab) return false
  tab.opener = null
  return true
}

/** Opens a web page outside the app. Anything but http and https is refused with false. */
export async function openAddress(address: string): Promise<boolean> {
  if (!isWebAddress(address)) return false
  const open = phone('openAddress')
  if (open) {
    open(address)
    return true
  }
  if (openTab(address)) return true
  // Browsers open a tab only right after a tap.
  const { confirm } = await showModal({ title: '打开网页', content: address, confirmText: '打开' })
  return confirm && openTab(address)
}

const patience = 2000

/** Opens a link of another app, such as a map. Only for links that this app has put together itself. */
export function openApp(link: string): Promise<boolean> {
  const open = phone('openApp')
  if (open) return open(link)
  return new Promise((resolve) => {
    // A browser doesn't tell whether an app took the link, but it goes to the back when one did.
    const end = () => {
      clearTimeout(timer)
      document.removeEventListener('visibilitychange', end)
      resolve(document.hidden)
    }
    const timer = setTimeout(end, patience)
    document.addEventListener('visibilitychange', end)
    location.href = link
  })
}

/** Opens the phone's dialler, which asks before it calls. */
export function dial(number: string) {
  const digits = number.replace(/[^\d+*#,]/g, '')
  if (!digits) return
  const native = phone('dial')
  if (native) native(digits)
  else location.href = `tel:${encodeURIComponent(digits)}`
}

/** A tap on a phone number: calls at once where the system asks by itself, else offers the call. */
export async function callPhone(number: string, label = '') {
  if (!number) return
  if (systemName() === 'iOS' || (await showActionSheet([number, `呼叫${label}`])) === 1) dial(number)
}
