import { logApi } from '@/api/admin/log'
import { hstConferenceRoomApi } from '@/api/core/hstconferenceroom'
import { get } from '@/config'
import { settings } from '@/config/settings'
import { showModal, showToast } from '@/platform/feedback'
import { askForRight } from '@/platform/permissions'
import { nativeModule, phone } from '@/platform/phone'
import { startActivity, systemName } from '@/platform/runtime'
import { useUserStore } from '@/store/user'
import { refusalOf, replyTo, succeeded } from '@/utils/request'
import { waitFor } from '@/utils/waitFor'

interface JoinRequest {
  /** The name that the others see. */
  username: string
  password: string
  roomId: string | number
}

/** The phone's own meeting screen. It tells nothing of how the meeting goes on. */
interface MeetingModule {
  joinMeeting(room: object): void
}

const meetingModule = () => nativeModule<MeetingModule>('DxHstModule')

const server = { host: settings.meetingHost, port: '1089' }
const rights = [
  ['camera', '相机'],
  ['record', '录音'],
] as const

function tellFailure(error?: unknown) {
  console.error('no meeting module', error)
  showToast({ text: '加入会议室失败！', duration: 2000 })
}

/**
 * Whether the meeting screen can't come up: without the app, its rights or its module, which the user is told. `isNow`:
 * it is to come up at once.
 */
export async function isMeetingMissing(isNow = false) {
  if (!phone('runtime')) {
    const content = `请下载“${get('name')}”APP进行视频预约`
    void showModal({ title: '提示', content, showCancel: false })
    return true
  }
  // An iPhone's module asks for camera and microphone by itself.
  if (systemName() !== 'iOS') {
    if (isNow) startActivity('HSTActivity')
    for (const [right, name] of rights)
      if ((await askForRight(right)) !== 'granted') {
        showToast(`请开启${name}权限`)
        return true
      }
  }
  if (meetingModule()) return false
  tellFailure()
  return true
}

async function bringUp(enter: (module: MeetingModule) => void) {
  if (await isMeetingMissing(true)) return false
  try {
    enter(meetingModule()!)
    return true
  } catch (error) {
    tellFailure(error)
    return false
  }
}

let coming: Promise<boolean> | undefined
/** Brings up the meeting screen and answers whether it is there. While the system still asks, a second tap waits too. */
const start = (enter: (module: MeetingModule) => void) =>
  (coming ??= bringUp(enter).finally(() => (coming = undefined)))

/** Enters a video room. */
export const joinMeeting = ({ username, password, roomId }: JoinRequest) =>
  start((module) => {
    module.joinMeeting({ ...server, nickname: username, roomPwd: String(password), roomId })
    const createBy = useUserStore().userInfo?.username ?? ''
    logApi
      .addLog({ title: '进入好视通会议室', createBy, requestUri: String(roomId) })
      .catch((error) => console.warn('the meeting was not logged', error))
  })

/** Enters a room that was opened for the user, under this name. */
export async function openHshByMeetingId(room: { id: string | number; name: string }): Promise<void> {
  const { id, name } = room
  const reply = await waitFor(replyTo(hstConferenceRoomApi.verificationConferenceRoom(id)), '正在连接')
  if (!reply) return
  if (!succeeded(reply)) {
    // Those who were called may wait there already.
    const { confirm } = await showModal({ title: '提示', content: refusalOf(reply), confirmText: '重试' })
    return confirm ? openHshByMeetingId(room) : undefined
  }
  const { hysId, hysPassword } = reply.data
  await joinMeeting({ username: name, password: hysPassword, roomId: String(hysId) })
}
