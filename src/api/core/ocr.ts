import { path, request } from '@/utils/request'

/** What can be read off an identity card. */
export interface IdCardText {
  idcard: string
  name: string
  birthday: string
  /** "男" or "女". */
  sex: string
}

export const ocrApi = {
  /** Reads the photo of a card that has been uploaded. */
  getIdCardOCR: (bucketName: string, fileName: string, side: 'front' | 'back' = 'front') =>
    request.get<IdCardText>(path`core/ocr/idcard/${side}/${bucketName}/${fileName}`),
}
