import { settings } from '@/config/settings'
import type { Degrees } from './coordinates'
import { bare } from './request'

export * from './coordinates'

/** The formulas know the answer, too: nobody waits a minute for a service. */
const asked = { isPrompt: true, load: true, timeout: 3000, header: { isToken: false } }
const missing = (value?: Degrees | null) => value === undefined || value === null || value === ''

/** Systems by the code of the Baidu service: 1 is WGS-84, 5 is BD-09. */
interface ConversionPoint {
  lng?: Degrees
  lat?: Degrees
  /** The system that the point is in. */
  form?: Degrees
  to?: Degrees
}

interface BaiduConversion {
  status: number
  result: { x: number; y: number }[]
}

/** Asks the Baidu service. A code that the point lacks is set on it. */
export function transformBdJwt(point: ConversionPoint) {
  if (missing(point.lng) || missing(point.lat)) return undefined
  point.form ||= 1
  point.to ||= 5
  const query = { coords: `${point.lng},${point.lat}`, from: point.form, to: point.to, ak: settings.baiduKey }
  return bare.get<BaiduConversion>(`${settings.baiduServer}/geoconv/v1/`, query, asked)
}

interface AmapConversion {
  /** 1, as number or text, when converted. */
  status: number | string
  /** GCJ-02 longitude and latitude, joined by ",". */
  locations: string
}

/** Asks the AMap service. `coordsys` names the system that the point is in; "gps" is WGS-84. */
export function transformGdJwt(lng?: Degrees, lat?: Degrees, coordsys = 'gps') {
  if (missing(lng) || missing(lat)) return undefined
  const query = { locations: `${lng},${lat}`, coordsys, output: 'json', key: settings.amapKey }
  return bare.get<AmapConversion>(`${settings.amapServer}/v3/assistant/coordinate/convert`, query, asked)
}
