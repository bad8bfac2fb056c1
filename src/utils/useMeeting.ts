import { hstConferenceRoomApi } from '@/api/core/hstconferenceroom'
import { emit } from '@/platform/events'
import { navigateBack } from '@/platform/pages'
import { useSubmit } from './useSubmit'

/** Opens a video room for some users and leaves the page: the app then joins it under `name`. */
export function useMeeting() {
  const { submit } = useSubmit()
  return (userIds: (string | number)[], name = '', room?: number) =>
    submit(() => hstConferenceRoomApi.friendhst(userIds, room), {
      waiting: '正在呼叫',
      done: '',
      leave({ id }) {
        emit('openHST', { id, name })
        return navigateBack()
      },
    })
}
