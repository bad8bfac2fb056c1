import { request, resource } from '@/utils/request'

/** What a participant has written of an activity. */
export interface ActivityNote {
  id: number
  doingsId: number | string
  notesTitle: string
  notesContent: string
  /** The path of the cover, and of up to five more pictures, joined by ",". */
  thumbnail: string
  pictureGather?: string
  /** Always empty. */
  mrImg: string
  createTime: string
  createUserId: number
}

const quiet = { isPrompt: false, load: false }

export const doingsNotesApi = {
  ...resource<ActivityNote>('civora/dxdoingstynotes', quiet),
  uploadByBase64: (imgByBase64: string) =>
    request.post<{ url: string } | null>('admin/sys-file/uploadByBase64', { imgByBase64 }, quiet),
}
