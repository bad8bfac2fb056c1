import { serverUrl } from '@/config'
import { request } from '@/utils/request'
import { uploadFile } from '@/utils/uploadFile'

export const speechApi = {
  /** Writes out a stored voice note; `path` is its address in the file store, with its leading "/". */
  toText: (path: string) => request.get<string>(`core/system/speech/toText${path}`, undefined, { load: true }),
  /** Writes out a fresh recording, which is not stored. */
  getSpeech: (voice: File) => uploadFile<string>(voice, { url: `${serverUrl}/core/system/speech/getSpeech` }),
}
