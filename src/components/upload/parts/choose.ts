/*
 * Turns the settings of an upload control into one request for media. The user is asked for the
 * kind, and for photos the source, only where the settings leave it open; a sheet left without a
 * choice gives an empty list.
 */
import { showActionSheet } from '@/platform/feedback'
import { chooseMedia, type MediaChoice, type MediaSource } from '@/platform/media'
import type { UploadProps } from './contract'

type Wishes = Required<Pick<UploadProps, 'mediaType' | 'sourceType' | 'chooseNum' | 'camera' | 'maxDuration'>>

async function askSource(): Promise<MediaSource | undefined> {
  // An index below 0 finds no entry, so the answer is undefined.
  return (['camera', 'album'] as const)[await showActionSheet(['拍摄', '从手机相册选择'])]
}

/** Lets the user choose what an upload control takes, at most `room` files. */
export async function chooseFiles(wishes: Wishes, room: number): Promise<File[]> {
  const { sourceType, chooseNum, camera, maxDuration } = wishes
  const only = sourceType.length === 1 ? sourceType[0] : undefined
  // `choice` is spread last, so its own count wins: 1 for a video, `room` for any files. Photos
  // get the smaller number: 9 wished with room for 4 gives 4.
  const choose = (choice: MediaChoice) => chooseMedia({ count: Math.min(chooseNum, room), ...choice })

  const photos = async () => {
    const source = only ?? (await askSource())
    return source ? choose({ kind: 'image', source }) : []
  }
  const video = () => choose({ kind: 'video', source: only, count: 1, camera, maxDuration })

  if (wishes.mediaType === 'allFile') return choose({ kind: 'any', count: room })
  if (wishes.mediaType === 'image') return photos()
  if (wishes.mediaType === 'video') return video()
  const wanted = await showActionSheet(['相册', '视频'])
  return wanted < 0 ? [] : wanted ? video() : photos()
}
