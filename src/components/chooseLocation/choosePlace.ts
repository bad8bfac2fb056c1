import { choose } from '@/platform/pages'
import type { In } from '@/utils/coordinates'

export interface NearbyPlace extends In<'bd09'> {
  address: string
  lat: number
  lng: number
}

/** Opens the page that lists the places around a pin. */
export const choosePlace = (take: (place: NearbyPlace) => unknown) =>
  choose('components/chooseLocation/index', {}, take)
