import { path, request } from '@/utils/request'

/** What the server says of a kind of video reception. */
export interface RoomConfig {
  title: string
  /** JSON text of a list: the rooms, or the tiles of the first page. */
  config: string
}

export const roomConfigApi = {
  getByCode: ({ code }: { code: string }) =>
    request.get<RoomConfig | null>(path`core/meetingroomconfig/code/${code}`, undefined, {
      isPrompt: false,
      load: false,
    }),
}
