import { on } from '@/platform/events'
import { storage } from '@/platform/storage'

/** Any page may open a video room and be gone when the app joins it. */
on('openHST', (room) =>
  import('@/utils/hstUtils')
    .then(({ openHshByMeetingId }) => openHshByMeetingId(room))
    .catch((error) => console.warn('no video room', error)),
)

/** A patrol goes on when the app starts anew, and what could not be sent before is sent. */
export async function resumePatrol() {
  if (storage.get('alwaysStartTime')) (await import('./patrolTracker')).resume()
}
