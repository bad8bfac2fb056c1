import { qrCodeRecordApi } from '@/api/core/qrcoderecord'
import { get } from '@/config'
import { pageFromData } from '@/config/pageTable'
import { settings } from '@/config/settings'
import { masked, showToast } from '@/platform/feedback'
import { openAddress } from '@/platform/outside'
import { navigateTo } from '@/platform/pages'
import { scanAnyCode } from '@/platform/scanner'
import { succeeded } from '@/utils/request'
import { waitFor } from '@/utils/waitFor'
import { isWebAddress } from '@/utils/webAddress'

const unknown = '不能识别的二维码'
const recordKey = /^[0-9a-zA-Z]{8}(-[0-9a-zA-Z]{4}){3}-[0-9a-zA-Z]{12}$/

const isPlaceCode = (text: string) =>
  text.includes('://') && text.includes(settings.placeCodeHost) && text.includes('/scancode')

const waiting = '正在识别'

/** The staff terminal alone reads the codes of places; others are told so. */
export function readsPlaces() {
  const reads = get('platformSystem').terminal.includes('work')
  if (!reads) showToast({ text: '没有扫描场所码权限！请使用工作端', duration: 2000 })
  return reads
}

async function openPlace(link: string) {
  if (!readsPlaces()) return
  const [, escaped = ''] = /[?&]i=([^&#]*)/.exec(link) ?? []
  // A "%" that escapes nothing belongs to the id.
  const id = escaped.replace(/(%[\da-f]{2})+/gi, (part) => new URLSearchParams(`i=${part}`).get('i')!)
  const { scanPlaceCode } = await import('./placeCode')
  await masked(() => scanPlaceCode(id), waiting)
}

async function openRecord(key: string) {
  const reply = await waitFor(qrCodeRecordApi.getByGuid(key), waiting)
  if (!reply) return
  const { status, action, value = '' } = (succeeded(reply) && reply.data) || {}
  if (String(status) === '1') showToast('二维码已失效')
  else if (String(status) !== '0') showToast(unknown)
  else if (action === 'Router') await navigateTo(pageFromData(`/${value}`))
  else if (action === 'Url' && isWebAddress(value)) await openAddress(value)
  else showToast(unknown)
}

/** Opens what a scanned text names; a text that names nothing is shown. */
async function openCode(text: string) {
  if (isPlaceCode(text)) await openPlace(text)
  else if (text.startsWith('http') && isWebAddress(text)) {
    await navigateTo(`/views/core/news/newsRelease/newsNavigate?url=${encodeURIComponent(text)}`)
  } else if (recordKey.test(text)) await openRecord(text)
  else showToast(text)
}

/** Reads a code and opens what it names. */
export async function scan() {
  // Why nothing was read has been told by the scanner.
  const text = await scanAnyCode().catch(() => '')
  if (!text) return
  // A toast of the request layer, which knows more, takes this one's place.
  await openCode(text).catch(() => showToast('暂时打不开这个二维码，请稍后再试'))
}
