import { hstConferenceRoomApi } from '@/api/core/hstconferenceroom'
import { emit } from '@/platform/events'
import { showToast } from '@/platform/feedback'
import { navigateBack } from '@/platform/pages'
import { useUserStore } from '@/store/user'
import { useSubmit } from '@/utils/useSubmit'
import { isMeetingMissing } from './meeting'

/** Opens a video room for some users and leaves the page: the app then joins it under `name`. */
export function useMeeting() {
  const { submit } = useSubmit()
  return async (userIds: (string | number)[], name = '', room?: number) => {
    const own = String(useUserStore().userId)
    if (userIds.every((id) => String(id) === own)) return showToast('没有可以呼叫的人员')
    // Nobody is called to a room that the caller can't enter.
    if (await isMeetingMissing()) return
    await submit(() => hstConferenceRoomApi.friendhst(userIds, room), {
      waiting: '正在呼叫',
      done: '',
      async leave({ id }) {
        await navigateBack()
        emit('openHST', { id, name })
      },
    })
  }
}
