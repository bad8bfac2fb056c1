import type { PagePath } from '@/config/pageTable'

/** A way on from the first pages of the federation of commerce. */
export interface FederationTile {
  name: string
  /** Number of its picture. */
  picture: string
  page: PagePath
  query?: object
  /** Only for those who act for an enterprise. */
  sgin?: boolean
}
