import { thumbnailAddress } from '@/utils/pictureAddress'
import { fileAddress, type SysFile } from '@/utils/uploadFile'
import type { UploadItem } from './contract'

export type FileKind = 'play' | 'image' | 'word' | 'excel' | 'pdf' | 'archive' | 'other'

const endings: [FileKind, RegExp][] = [
  ['play', /.(mp3|m4a|aac|wav|mp4|mov|3gp|webm)$/i],
  ['image', /.(gif|jpg|jpeg|png|webp|bmp)$/i],
  ['word', /.(doc|docx)$/i],
  ['excel', /.(xls|xlsx)$/i],
  ['pdf', /.pdf$/i],
  ['archive', /.(zip|rar|war|jar|tar)$/i],
]

/** What a tile shows, by the end of the file's address or name. */
export const kindOf = (address: string): FileKind => endings.find(([, ending]) => ending.test(address))?.[0] ?? 'other'

export const addressOf = (item: UploadItem) => fileAddress(typeof item === 'string' ? item : item.url)

/** What else is known where the list holds records. */
export const recordOf = (item: UploadItem) => (typeof item === 'string' ? {} : item) as Partial<SysFile>

const large = 2 * 1024 * 1024

export function thumbnailOf(item: UploadItem): string {
  const address = addressOf(item)
  return Number(recordOf(item).fileSize) > large ? thumbnailAddress(address) : address
}
