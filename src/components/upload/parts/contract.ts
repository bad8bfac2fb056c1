import type { MediaSource } from '@/platform/media'
import type { HostAnswer, SysFile } from '@/utils/uploadFile'

/** What an upload control shows: an address, the same with a tag, or a stored file's record. */
export type UploadItem = string | { type: string | number; url: string } | SysFile

/** One finished upload as the host gets it: `data` is the reply's body as text. */
export interface UploadResult {
  data: string
  statusCode?: number
  /** 0 photo, 1 video. */
  fileType?: 0 | 1
  /** Given for a file of any kind. */
  fileName?: string
}

export interface UploadProps {
  value?: UploadItem[] | null
  /** The list holds records, the phone is asked for its rights first, large pictures show as thumbnails. */
  records?: boolean
  /** The most items. */
  max?: number
  /** The most photos of one choice. */
  chooseNum?: number
  mediaType?: 'image' | 'video' | 'all' | 'allFile'
  sourceType?: MediaSource[]
  /** Path of the upload. Without one nothing is sent: the host gets the files by `chooseSuccess`. */
  action?: string
  apiUrl?: string
  /** Those of whoever is signed in when left out. */
  headers?: Record<string, string>
  formData?: Record<string, string | number>
  /** The file's field in the upload. */
  name?: string
  /** Makes photos smaller before they are sent. */
  compress?: boolean
  /** 0 to 100. */
  quality?: number
  /** Seconds of a video. */
  maxDuration?: number
  camera?: 'back' | 'front'
  /** 1: items tell photos (0) from videos and sounds (1). */
  dataType?: 0 | 1
  uploadSuccess?: (result: UploadResult, type: string) => HostAnswer
  /** Handed back with every event, for hosts with several controls. */
  type?: string
  /** Off, a download mark stands in place of the delete mark. */
  remove?: boolean
  add?: boolean
  /** The voice tile, where the list holds records; elsewhere it comes and goes with `add`. */
  addYy?: boolean
  disabled?: boolean
  /** The picture on tiles of sounds and videos. */
  appVideoPoster?: string
}
