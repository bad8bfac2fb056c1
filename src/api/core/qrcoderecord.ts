import { path, request } from '@/utils/request'

export interface QrCodeRecord {
  /** 0 valid, 1 expired. */
  status: number
  action: 'Router' | 'Url' | 'String' | 'Json'
  /** A page path with its query, or a web address. */
  value: string
}

export const qrCodeRecordApi = {
  getByGuid: (text: string) =>
    request.get<QrCodeRecord | null>(path`core/qrcoderecord/getByGuid/${text}`, undefined, {
      isPrompt: false,
      load: false,
    }),
}
