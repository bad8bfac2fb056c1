import { showActionSheet } from '@/platform/feedback'
import { chooseMedia } from '@/platform/media'
import { compressPhoto } from '@/platform/photo'

/** One photo from the camera or the album; none when the user changed their mind. */
export async function takePhoto(): Promise<File | undefined> {
  const source = (['camera', 'album'] as const)[await showActionSheet(['拍摄', '从手机相册选择'])]
  const [photo] = source ? await chooseMedia({ kind: 'image', source }) : []
  return photo && compressPhoto(photo)
}
