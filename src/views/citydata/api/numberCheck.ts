import type { IdCardText } from '@/api/core/ocr'
import { showToast } from '@/platform/feedback'
import { isMasked } from '@/utils/idCard'
import { readIdCardPhoto, takeIdCardPhoto } from '@/utils/idCardPhoto'
import { hasProvince, idCardCheckCharacter } from '@/utils/validate'
import { isMobile } from '@/utils/validateUtils'

/** The checks that a person's pages run before they save. Each tells by itself what is wrong. */

const idCardForm = /^[1-9](\d{7}(0\d|1[0-2])([0-2]\d|3[01])\d{3}|\d{5}[1-9]\d{3}(0\d|1[0-2])([0-2]\d|3[01])\d{3}[\dX])$/

function idCardError(id: string, message = '身份证号格式错误') {
  if (isMasked(id)) return ''
  if (!idCardForm.test(id)) return message
  if (!hasProvince(id)) return '地址编码错误'
  return id.length === 18 && id[17] !== idCardCheckCharacter(id) ? '校验位错误' : ''
}

/** Stricter on letters and milder on dates than the forms' own rule. `message` is for a wrong form. */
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
  const photo = await takeIdCardPhoto()
  return photo && readIdCardPhoto(photo)
}
