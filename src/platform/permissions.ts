import { showModal } from './feedback'
import { locate, placeWasGiven } from './location'
import { phone } from './phone'

export type Right = 'push' | 'location' | 'record' | 'camera' | 'album' | 'contact' | 'calendar' | 'memo' | 'overlay'

/** "off": the phone's own switch for all apps. "on" and "off" alone: an old system that knows no finer state. */
export type RightState = 'undetermined' | 'granted' | 'refused' | 'off' | 'on'

declare module './phone' {
  interface Phone {
    rights?: {
      state(right: Right): RightState | Promise<RightState>
      /** Lets the system ask the user, and answers what stands afterwards. */
      ask(right: Right): Promise<RightState>
      /** The system's screen where the user changes them; "overlay" has one of its own. */
      openSettings(right?: Right): void
    }
  }
}

const browserNames: Partial<Record<Right, string>> = {
  push: 'notifications',
  location: 'geolocation',
  record: 'microphone',
}
const browserStates = { prompt: 'undetermined', granted: 'granted', denied: 'refused' } as const

export async function rightState(right: Right): Promise<RightState> {
  const native = phone('rights')
  if (native) return native.state(right)
  // Pictures reach a page through the browser's own camera and album, which ask for nothing.
  if (right === 'camera' || right === 'album') return 'granted'
  const name = browserNames[right]
  if (!name) return 'refused'
  const status = await navigator.permissions?.query({ name: name as PermissionName }).catch(() => undefined)
  const state = status ? browserStates[status.state] : 'undetermined'
  // iPhones may go on saying that they would ask, or have no word on it, after the user has allowed it.
  return state === 'undetermined' && right === 'location' && placeWasGiven() ? 'granted' : state
}

async function askForMicrophone() {
  const sound = await navigator.mediaDevices.getUserMedia({ audio: true })
  for (const track of sound.getTracks()) track.stop()
}

const browserQuestions: Partial<Record<Right, () => Promise<unknown>>> = {
  push: async () => Notification.requestPermission(),
  location: () => locate(),
  record: askForMicrophone,
}

/** Answers what the user has decided, and lets the system ask when that is still open. */
export async function askForRight(right: Right): Promise<RightState> {
  const native = phone('rights')
  if (native) return native.ask(right)
  const before = await rightState(right)
  if (before !== 'undetermined') return before
  const allowed = await browserQuestions[right]?.().then(
    () => true,
    () => false,
  )
  const after = await rightState(right)
  return after === 'undetermined' && allowed ? 'granted' : after
}

export function openRightSettings(right?: Right) {
  const native = phone('rights')
  if (native) native.openSettings(right)
  else
    void showModal({ title: '开启权限', content: '请点击浏览器地址栏左侧的图标，在网站设置中开启', showCancel: false })
}
