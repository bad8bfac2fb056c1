import type { IdCardText } from '@/api/core/ocr'
import { showToast } from '@/platform/feedback'
import { idCardError } from '@/utils/idCard'
import { readIdCardPhoto } from '@/utils/idCardPhoto'
import { takePhoto } from '@/utils/takePhoto'
import { isMobile } from '@/utils/validateUtils'

/** The checks that a person's pages run before they save. Each tells by itself what is wrong. */

/** `message` is for a number that has no such form. */
export function IdentityCodeValid(id: string | null | undefined, message?: string): boolean {
  const error = idCardError(id ?? '', message)
  if (error) showToast(error)
  return !error
}

export function checkPhone(phone: string | number | null | undefined, message = '手机号码有误，请重填'): boolean {
  const right = isMobile(phone)
  if (!right) showToast(message)
  return right
}

/** Reads an identity card from a photo. Nothing when the user changed their mind or was told of a failure. */
export async function idcardOCR(): Promise<IdCardText | undefined> {
  const photo = await takePhoto()
  return photo && readIdCardPhoto(photo)
}
