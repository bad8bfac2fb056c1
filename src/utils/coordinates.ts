/**
 * Phones and the app's own maps speak WGS-84, other services GCJ-02 or BD-09. The same degrees mean places up to a
 * kilometre apart, so every point carries its system, for the type check alone.
 */
export type CoordinateSystem = 'wgs84' | 'gcj02' | 'bd09'
declare const system: unique symbol
export interface In<System extends CoordinateSystem> {
  readonly [system]?: System
}

/** A point of the app's own maps, in degrees; what a query brought is still text. */
export interface Point extends In<'wgs84'> {
  lng: number | string
  lat: number | string
}

/** Degrees. Every conversion answers so; what a map point calls `lng` is `lon` here. */
export interface LatLon<System extends CoordinateSystem = CoordinateSystem> extends In<System> {
  lat: number
  lon: number
}

export type Degrees = number | string

const { PI, abs, atan2, cos, hypot, sin, sqrt } = Math
const turn = (PI * 3000) / 180
const axis = 6378245
const eccentricity = 0.006693421622965943

/** The shift between WGS-84 and GCJ-02 at a point: the published series, in metres, turned into degrees. */
function shiftAt(lat: number, lon: number) {
  const x = lon - 105
  const y = lat - 35
  const ripple = 20 * sin(6 * PI * x) + 20 * sin(2 * PI * x)
  const north =
    -100 +
    2 * x +
    3 * y +
    0.2 * y * y +
    0.1 * x * y +
    0.2 * sqrt(abs(x)) +
    ((ripple + 20 * sin(PI * y) + 40 * sin((PI * y) / 3) + 160 * sin((PI * y) / 12) + 320 * sin((PI * y) / 30)) * 2) / 3
  const east =
    300 +
    x +
    2 * y +
    0.1 * x * x +
    0.1 * x * y +
    0.1 * sqrt(abs(x)) +
    ((ripple + 20 * sin(PI * x) + 40 * sin((PI * x) / 3) + 150 * sin((PI * x) / 12) + 300 * sin((PI * x) / 30)) * 2) / 3

  const radians = (lat * PI) / 180
  const magic = 1 - eccentricity * sin(radians) ** 2
  const metresNorth = (axis * (1 - eccentricity) * PI) / (magic * sqrt(magic) * 180)
  const metresEast = (axis * cos(radians) * PI) / (sqrt(magic) * 180)
  return { lat: north / metresNorth, lon: east / metresEast }
}

export function transformWGSGCJ(lat: Degrees, lon: Degrees): LatLon<'gcj02'> {
  const shift = shiftAt(+lat, +lon)
  return { lat: +lat + shift.lat, lon: +lon + shift.lon }
}

/** Takes the shift of the GCJ-02 point itself, in one step: right to a few metres. */
export function transformGCJ2WGS(lat: Degrees, lon: Degrees): LatLon<'wgs84'> {
  const shift = shiftAt(+lat, +lon)
  return { lat: +lat - shift.lat, lon: +lon - shift.lon }
}

export function transformGCJbaidu(lat: Degrees, lon: Degrees): LatLon<'bd09'> {
  const length = hypot(+lon, +lat) + 0.00002 * sin(+lat * turn)
  const angle = atan2(+lat, +lon) + 0.000003 * cos(+lon * turn)
  return { lat: length * sin(angle) + 0.006, lon: length * cos(angle) + 0.0065 }
}

export function transformbaiduGCJ(lat: Degrees, lon: Degrees): LatLon<'gcj02'> {
  const x = +lon - 0.0065
  const y = +lat - 0.006
  const length = hypot(x, y) - 0.00002 * sin(y * turn)
  const angle = atan2(y, x) - 0.000003 * cos(x * turn)
  return { lat: length * sin(angle), lon: length * cos(angle) }
}

export function transformWGSbaidu(lat: Degrees, lon: Degrees): LatLon<'bd09'> {
  const gcj = transformWGSGCJ(lat, lon)
  return transformGCJbaidu(gcj.lat, gcj.lon)
}

export function transformbaiduWGS(lat: Degrees, lon: Degrees): LatLon<'wgs84'> {
  const gcj = transformbaiduGCJ(lat, lon)
  return transformGCJ2WGS(gcj.lat, gcj.lon)
}
