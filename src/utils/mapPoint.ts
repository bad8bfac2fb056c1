import type { In, Point } from './coordinates'

/** A point chosen or shown on a map page, in degrees. */
export interface MapPoint extends In<'wgs84'> {
  lng: number | string
  lat: number | string
  /** Empty until it has been looked up. */
  address: string
  /** The address was looked up for exactly this point. */
  addressShow: boolean
}

/** What a place is called while nobody knows its address. */
export const degreesOf = ({ lng, lat }: Point) => `经度${Number(lng).toFixed(6)}，纬度${Number(lat).toFixed(6)}`

/** The address of a local page for `<webView>`. Texts travel in the legacy percent form that these pages read. */
export function localPage(name: string, query: Record<string, string | number | undefined> = {}): string {
  const values = Object.entries(query).map(([key, value]) => `${key}=${escape(String(value))}`)
  return `hybrid/html/${name}?${values.join('&')}`
}

type Payload = { action?: string; data?: Partial<MapPoint> } & Partial<MapPoint>

export const isReady = (payload: unknown) => (payload as Payload | null)?.action === 'onReady'

/** The point that a map page tells of, whether wrapped or bare; nothing for its other messages. */
export function pointIn(payload: unknown): Partial<MapPoint> | undefined {
  if (typeof payload !== 'object' || payload === null || isReady(payload)) return undefined
  const { data, ...bare } = payload as Payload
  return data ?? bare
}
