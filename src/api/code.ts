import { request } from '@/utils/request'
import { toQuery } from '@/utils/query'

export interface Puzzle {
  /** Pictures in Base64: the one with the gap, and the piece. */
  originalImageBase64: string
  jigsawImageBase64: string
  token: string
  /** Enciphers the answers; empty where they travel as they are. */
  secretKey: string
}

interface Verdict<Data> {
  /** "0000" is success. */
  repCode: string
  repMsg: string
  repData: Data
}

const captchaType = 'blockPuzzle'

export const captchaApi = {
  reqGet: () => request.get<Verdict<Puzzle | null>>('code', { captchaType }),
  reqCheck: (pointJson: string, token: string) =>
    request.post<Verdict<unknown> | null>(`code/check?${toQuery({ captchaType, pointJson, token })}`),
}
