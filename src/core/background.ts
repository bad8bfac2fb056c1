import { codeFor } from '@/platform/code'
import { on } from '@/platform/events'
import { storage } from '@/platform/storage'

/** Any page may open a video room and be gone when the app joins it. */
on('openHST', async (room) => (await codeFor(() => import('./meeting')))?.openHshByMeetingId(room))

/** The tracker, on a phone with which somebody was on patrol. */
const tracker = async () => (storage.get('alwaysStartTime') ? import('./patrolTracker') : undefined)
/** A patrol goes on when the app starts anew, and what could not be sent before is sent. */
export const resumePatrol = async () => (await tracker())?.resume()
/** It ends with the session. */
export const leavePatrol = async () => (await tracker())?.leave()
