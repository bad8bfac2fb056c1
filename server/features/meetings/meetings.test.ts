// @vitest-environment node
import { expect, it, vi } from 'vitest'
import type { MeetingRecord } from '../../../src/api/core/meetingconvene'
import { callsTo } from '../../core/callsTo'
import { buildServer } from '../../core/server'
import scan, { type QrCodeRecord } from '../scan'
import meetings from '.'

// The timers of the meetings do not start while testing is true, so this test turns it off and
// keeps the rest of the module.
vi.mock('../../core/testing', async (original) => ({ ...(await original()), testing: false }))
// Other timers stay real, because expect.poll has to wait in real time.
vi.useFakeTimers({ toFake: ['Date', 'setInterval'] })

it('a month later there is a meeting to come to, to which the code at the door leads', async () => {
  const { fetch } = buildServer([meetings, scan])
  const call = callsTo(() => fetch, 'core/')
  const coming = async () => {
    const { data } = await call<{ records: MeetingRecord[] }>('worker', 'GET meetingconvene/myPage?newMeeting=true')
    return data.records
  }
  // Moving the clock fires no interval by itself; the minute advanced afterwards does.
  vi.setSystemTime(Date.now() + 30 * 86_400_000)
  vi.advanceTimersByTime(60_000)
  await expect.poll(async () => (await coming()).length).toBe(2)
  // A second run must add nothing, as the final count of two confirms.
  vi.advanceTimersByTime(60_000)
  const training = (await coming()).find(({ qrCode }) => qrCode)!
  const { data } = await call<QrCodeRecord>('worker', `GET qrcoderecord/getByGuid/${training.qrCode}`)
  expect(data.value).toContain(`detail?id=${training.id}&qrCode=${training.qrCode}`)
  expect(await coming()).toHaveLength(2)
})
