/*
 * Checks how the switches of a deployment are put together: its defaults first, over them what the
 * last run stored, then what the server sends. Each start loads the module anew, as a fresh launch
 * would, while the storage carries over from one start to the next.
 */
import { beforeEach, expect, it, vi } from 'vitest'
import { storage } from '@/platform/storage'

const reply = vi.hoisted(() => vi.fn())
vi.mock('@/api/core/mobileconfig', () => ({ mobileConfigApi: { getByAppId: reply } }))

/** Starts the switches of a deployment afresh. */
async function start(settings: object = {}) {
  // Settings are read once, when their module loads, so the reset and the new settings have to
  // come before the import.
  vi.resetModules()
  window.velmoraSettings = { ...settings }
  const { hasConfig, loadSwitches } = await import('./hasConfig')
  loadSwitches()
  return hasConfig
}
const arrives = (switches: unknown) =>
  reply.mockImplementation(async () => {
    // The reply waits for a timer, which leaves a test time to see the stored switches at work
    // first.
    await new Promise((resolve) => setTimeout(resolve))
    return { code: 0, data: { mobileJsonConfig: switches } }
  })

// With `data: null` nothing is stored or announced. `void` keeps the mock, itself a function, from
// being returned, as Vitest would call it for cleanup.
beforeEach(() => void reply.mockReset().mockResolvedValue({ code: 0, data: null }))

// A stored null leaves the default (`deptId` stays 9), but false and an empty list replace it;
// broken JSON counts as nothing stored.
it.each([
  { settings: {}, stored: '', expected: { passwordVerification: '底', wxShare: false, codeRegisterSwitch: true } },
  { settings: { platformSub: 'merith' }, stored: '', expected: { deptId: 9, wxShare: true, deptPid: 1 } },
  {
    settings: { platformSub: 'merith' },
    stored: '{"wxShare":false,"deptId":null}',
    expected: { deptId: 9, wxShare: false },
  },
  { settings: { platformSub: 'bravok' }, stored: '{broken', expected: { passwordVerification: '高' } },
  { settings: {}, stored: '{"newsTypeList":[]}', expected: { newsTypeList: [] } },
  { settings: { platform: 'pelvanor' }, stored: '', expected: { newsTypeList: [{ id: '' }, { id: '1' }] } },
  {
    settings: { platform: 'pelvanor', platformSub: 'quorin' },
    stored: '',
    expected: { newsTypeList: [], mainWebTopBoxSwitch: false },
  },
])('$settings with "$stored"', async ({ settings, stored, expected }) => {
  storage.set('mobileConfigJson', stored)
  expect((await start(settings)).value).toMatchObject(expected)
})

it('fresh switches hold at once and at the next start, even without a network', async () => {
  arrives('{"phoneReplacement":false}')
  const hasConfig = await start()
  const before = hasConfig.value
  expect(before.phoneReplacement).toBe(true)
  await vi.waitFor(() => expect(hasConfig.value).toEqual({ ...before, phoneReplacement: false }))

  reply.mockRejectedValue({ statusCode: 0 })
  expect((await start()).value.phoneReplacement).toBe(false)
  // Empty text is stored but not announced, so the default true returns only at the following
  // start.
  arrives('')
  await start()
  await vi.waitFor(() => expect(storage.get('mobileConfigJson')).toBe(''))
  reply.mockRejectedValue({ statusCode: 0 })
  expect((await start()).value.phoneReplacement).toBe(true)
})

it('grey begins with the stored switches and lasts until the next start', async () => {
  const isGrey = () => document.documentElement.classList.contains('grey')
  storage.set('mobileConfigJson', '{"globalGray":true}')
  arrives('{"globalGray":false}')
  await start()
  expect(isGrey()).toBe(true)
  // Once the new text is stored, the reply has come, and still the page must be grey.
  await vi.waitFor(() => expect(storage.get('mobileConfigJson')).toContain('false'))
  expect(isGrey()).toBe(true)
  await start()
  expect(isGrey()).toBe(false)
})
