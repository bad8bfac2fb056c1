import { showModal } from '@/platform/feedback'
import { navigateBack } from '@/platform/pages'
import { askForRight, openRightSettings, type Right, rightState, type RightState } from '@/platform/permissions'
import { startActivity, systemName } from '@/platform/runtime'

/** Callers compare with 1. Null: the user has not been asked. */
export type PermissionCode = 0 | 1 | 2 | 3 | 4 | null

type Codes = Partial<Record<RightState, PermissionCode>> & { other: PermissionCode }

const asked: Codes = { undetermined: null, granted: 1, other: 0 }
const iosCodes: Record<string, Codes> = {
  push: { granted: 1, off: 3, on: 4, other: 0 },
  location: { ...asked, off: 2 },
  record: asked,
  camera: asked,
  album: asked,
  contact: asked,
  calendar: { granted: 1, other: null },
  memo: { granted: 1, other: null },
}

const androidRights: Record<string, Right> = {
  'android.permission.CAMERA': 'camera',
  'android.permission.RECORD_AUDIO': 'record',
  'android.permission.ACCESS_FINE_LOCATION': 'location',
  'android.permission.ACCESS_COARSE_LOCATION': 'location',
}

export const isIOS = systemName() === 'iOS'

export async function requestIOS(kind: string): Promise<PermissionCode> {
  const codes = Object.hasOwn(iosCodes, kind) && iosCodes[kind]
  if (!codes) return 0
  const code = codes[await rightState(kind as Right)]
  return code === undefined ? codes.other : code
}

/** 1 when the app has the right afterwards. */
export async function requestAndroid(permission: string): Promise<PermissionCode> {
  const right = androidRights[permission]
  return right && (await askForRight(right)) === 'granted' ? 1 : 0
}

/**
 * Explains why a right is needed before the system asks for it. Once decided, the answer is true either way:
 * the device itself then reports what is missing.
 */
export async function checkPermission(permission: string, explanation: string): Promise<boolean> {
  const right = androidRights[permission]
  if (!right || (await rightState(right)) !== 'undetermined') return true
  const { confirm } = await showModal({ title: '提示', content: explanation })
  return confirm && (await requestAndroid(permission)) === 1
}

export const gotoAppSetting = () => openRightSettings()

/** Whether meetings may float over other apps; leads to the setting when not. */
export async function gotoAppPermissionXuanSetting(): Promise<boolean> {
  if (isIOS) {
    openRightSettings()
    return false
  }
  if ((await rightState('overlay')) === 'granted') return true
  void showModal({
    content: '为了保证视频会议功能的使用，我们需要使用悬浮窗',
    confirmText: '开启悬浮窗',
    cancelText: '退出',
  }).then(({ confirm }) => (confirm ? openRightSettings('overlay') : navigateBack()))
  return false
}

/** Brings up the phone's own meeting screen. */
export const requestHstPermission = () => startActivity('HSTActivity')
