/*
 * Plays the phone and the user: a fake rights object reports a fixed state, and the test answers
 * the explanation itself. Each row then checks the result and whether the system was asked.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { shown } from '@/platform/feedback'
import type { RightState } from '@/platform/permissions'
import { checkPermission } from './permission'

const ask = vi.fn()
const phoneWith = (state: RightState) =>
  (window.velmoraPhone = { rights: { state: () => state, ask, openSettings: () => undefined } })

// Both are shared by all rows, and the counts below would include earlier ones.
beforeEach(() => {
  ask.mockReset()
  shown.questions = []
})

test.each<[string, RightState, boolean | undefined, RightState, boolean]>([
  ['refused before: the device will say so', 'refused', undefined, 'refused', true],
  ['the explanation is declined', 'undetermined', false, 'undetermined', false],
  ['the system is refused', 'undetermined', true, 'refused', false],
  ['the system is granted', 'undetermined', true, 'granted', true],
])('%s', async (_, state, confirm, answer, allowed) => {
  phoneWith(state)
  ask.mockResolvedValue(answer)
  // Not awaited yet: where a question is shown, this settles only after the answer given below.
  const check = checkPermission('camera', '需要申请相机权限')
  await vi.waitFor(() => expect(shown.questions.length).toBe(confirm === undefined ? 0 : 1))
  if (confirm !== undefined) shown.questions[0]!.answer({ confirm, content: '' } as never)
  expect(await check).toBe(allowed)
  expect(ask).toHaveBeenCalledTimes(confirm ? 1 : 0)
})
