import { type IdCardText, ocrApi } from '@/api/core/ocr'
import { serverUrl } from '@/config'
import { showModal, showToast } from '@/platform/feedback'
import { topPage } from '@/platform/pages'
import { replyTo, succeeded } from './request'
import { type SysFile, uploadFile, type UploadOptions } from './uploadFile'

/** The way for those who have no account yet. */
const withoutSession: UploadOptions = { url: `${serverUrl}/admin/sys-file/nmuploadnm`, headers: {} }

/**
 * Stores the photo, from which the server can then read the card. Tells whoever is still on the page of a failure and
 * answers nothing.
 */
export async function storeIdCardPhoto(photo: File, options = withoutSession): Promise<SysFile | undefined> {
  const page = topPage()
  const reply = await replyTo(uploadFile(photo, options))
  if (succeeded(reply)) return reply.data
  if (topPage() === page)
    void showModal({ title: '提示', content: reply.msg || '照片上传失败，请重试', showCancel: false })
}

/** What the card on a photo says. Tells in the same way when it cannot be read, and answers nothing. */
export async function readIdCardPhoto(photo: File): Promise<IdCardText | undefined> {
  const page = topPage()
  const file = await storeIdCardPhoto(photo)
  if (!file) return
  const reply = await ocrApi.getIdCardOCR(file.bucketName ?? '', file.fileName ?? '').catch(() => undefined)
  if (reply && succeeded(reply) && reply.data?.idcard) return reply.data
  if (reply && topPage() === page) showToast(reply.msg || '证件照片识别失败，请重新上传！')
}
