/*
 * Checks the address built for the preview server, whose base comes from a mocked parameter. The
 * address is taken apart again to see which file it names.
 */
import { expect, test, vi } from 'vitest'
import { paramApi } from '@/api/admin/param'
import { settings } from '@/config/settings'
import { previewAddress } from './parts/previewAddress'

test.each([
  ['/admin/sys-file/b/情况+说明.docx', `${settings.fileServerBase}/admin/sys-file/b/情况+说明.docx`],
  ['https://else.where/a.pdf', 'https://else.where/a.pdf'],
])('the preview server is told where to fetch %s', async (path, file) => {
  vi.spyOn(paramApi, 'getObj').mockResolvedValue({ code: '0', data: 'https://preview.example' })
  const address = new URL(await previewAddress(path, 'officePreviewType=pdf'))
  expect(address.origin + address.pathname).toBe('https://preview.example/onlinePreview')
  expect(address.searchParams.get('officePreviewType')).toBe('pdf')
  // The file's address is base64 inside a percent-encoded query. An unencoded "+" would be read as
  // a space, and `btoa` alone fails on Chinese signs, so the name has both.
  expect(Buffer.from(address.searchParams.get('url')!, 'base64').toString()).toBe(file)
})

test('an address that is no web page is not opened', async () => {
  // The reply itself succeeds, so only the check of the address can reject it.
  vi.spyOn(paramApi, 'getObj').mockResolvedValue({ code: 0, data: 'javascript:alert(1)' })
  await expect(previewAddress('/a.pdf', '')).rejects.toThrow()
})
