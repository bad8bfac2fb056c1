import { resource } from '@/utils/request'

/** A sign-in at an activity or an enterprise. */
export interface DoingsSign {
  id: number
  /** "0", both of them. */
  signType: string
  signWay: string
  doingsId?: number | string
  /** Degrees, WGS-84. */
  longitude?: number | string
  latitude?: number | string
  address?: string
  /** An enterprise's own point and name. */
  fixedLng?: number | string
  fixedLat?: number | string
  fixedName?: string
  signUserId: number
  signUserName: string
  signTime: string
}

export const doingsSignApi = resource<DoingsSign>('civora/dxdoingstysign', { isPrompt: false, load: false })
