import { resource } from '@/utils/request'

/** What an enterprise offers or looks for, or how it introduces itself. */
export interface SupplyDemandPost {
  id: number
  qyName: string
  contacts: string
  tel: string
  /** 0 supply, 1 demand, 2 introduction. */
  releaseType: number
  price: number
  validTime: string
  /** 1: whoever reads it may write to the poster. */
  isCommunicate: number
  gxDescribe: string
  /** Paths joined by ",", on the board with a review. */
  picture: string
  /** JSON text of files, on the open board. */
  attachments: string
  createUserId: number
  createUserName: string
  createTime: string
  /** What the review has said. */
  examineSign: string
}

/** The open board, with introductions. */
export const gslSupplyInfoApi = resource<SupplyDemandPost>('cityservice/gslsupplyinfo')
