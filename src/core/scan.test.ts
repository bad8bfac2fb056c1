/*
 * Runs `scan` with a fake phone and a mocked record API and checks where a scanned text leads.
 * `scanned` sets up the phone, performs one scan and reports its traces: the toast, the first page
 * opened and the first key asked for. The tables pair a text, or a server's answer, with the
 * traces expected.
 */
import { createPinia, setActivePinia } from 'pinia'
import { beforeEach, expect, test, vi } from 'vitest'
import { qrCodeRecordApi } from '@/api/core/qrcoderecord'
import { settings } from '@/config/settings'
import { shown } from '@/platform/feedback'
import { navigateTo } from '@/platform/pages'
import { scan } from './scan'

vi.mock('@/platform/pages', async (load) => ({ ...(await load<object>()), navigateTo: vi.fn() }))
vi.mock('@/api/core/qrcoderecord', () => ({ qrCodeRecordApi: { getByGuid: vi.fn() } }))

/**
 * The group `zzzz` is not hexadecimal: `recordKey` takes any ASCII letters and digits, in groups
 * of 8, 4, 4, 4 and 12.
 */
const key = '7C1E5A90-3b42-4f6d-zzzz-2e64c0d7b351'
const openAddress = vi.fn()

beforeEach(() => {
  setActivePinia(createPinia())
  vi.clearAllMocks()
  shown.toast = undefined
})

async function scanned(text: string | undefined) {
  window.velmoraPhone = { scanCode: async () => text, openAddress }
  await scan()
  return {
    toast: shown.toast?.text,
    page: vi.mocked(navigateTo).mock.calls[0]?.[0],
    asked: vi.mocked(qrCodeRecordApi.getByGuid).mock.calls[0]?.[0],
  }
}

// `toEqual` ignores undefined properties, so a row names just the traces that must appear; an
// extra one, such as a page opened beside the toast, fails it.
test.each([
  ['nothing', undefined, {}],
  ['a text', '你好 http://', { toast: '你好 http://' }],
  ['a script', 'javascript:alert(1)', { toast: 'javascript:alert(1)' }],
  ['a sixth group', `${key}-1`, { toast: `${key}-1` }],
  ['a place code', `https://${settings.placeCodeHost}/scancode?i=7`, { toast: '没有扫描场所码权限！请使用工作端' }],
  [
    'a web address',
    'https://a.example/x?b=1&c=二#d',
    {
      page: `/views/core/news/newsRelease/newsNavigate?url=${encodeURIComponent('https://a.example/x?b=1&c=二#d')}`,
    },
  ],
])('%s', async (_, text, outcome) => expect(await scanned(text)).toEqual(outcome))

test.each([
  [{ status: 0, action: 'Router', value: 'a/b?id=1' }, { page: '/a/b?id=1' }],
  [{ status: 1, action: 'Router', value: 'a/b' }, { toast: '二维码已失效' }],
  [{ status: 0, action: 'Json', value: '{}' }, { toast: '不能识别的二维码' }],
  [{ status: 0, action: 'Url', value: 'file:///etc' }, { toast: '不能识别的二维码' }],
  [null, { toast: '不能识别的二维码' }],
])('a code that the server knows as %o', async (data, outcome) => {
  vi.mocked(qrCodeRecordApi.getByGuid).mockResolvedValue({ code: '0', data: data as never })
  expect(await scanned(key)).toEqual({ asked: key, ...outcome })
  // Guards the `file:` row above all: its action is `Url`, but the address must not get past
  // `isWebAddress`.
  expect(openAddress).not.toHaveBeenCalled()
})

test('the address behind a code opens outside the app', async () => {
  const value = 'https://a.example/'
  vi.mocked(qrCodeRecordApi.getByGuid).mockResolvedValue({ code: 0, data: { status: 0, action: 'Url', value } })
  await scanned(key)
  expect(openAddress).toHaveBeenCalledWith(value)
})
