/** Degrees. */
export interface LatLon {
  lat: number
  lon: number
}

const { PI, abs, cos, sin, sqrt } = Math
const axis = 6378245
const eccentricity = 0.006693421622965943

/** The shift between WGS-84 and GCJ-02 at a point: the published series, in metres, turned into degrees. */
function shiftAt(lat: number, lon: number): LatLon {
  const x = lon - 105
  const y = lat - 35
  const ripple = 20 * sin(6 * PI * x) + 20 * sin(2 * PI * x)
  const north =
    -100 + 2 * x + 3 * y + 0.2 * y * y + 0.1 * x * y + 0.2 * sqrt(abs(x)) +
    ((ripple + 20 * sin(PI * y) + 40 * sin((PI * y) / 3) + 160 * sin((PI * y) / 12) + 320 * sin((PI * y) / 30)) * 2) / 3
  const east =
    300 + x + 2 * y + 0.1 * x * x + 0.1 * x * y + 0.1 * sqrt(abs(x)) +
    ((ripple + 20 * sin(PI * x) + 40 * sin((PI * x) / 3) + 150 * sin((PI * x) / 12) + 300 * sin((PI * x) / 30)) * 2) / 3

  const radians = (lat * PI) / 180
  const magic = 1 - eccentricity * sin(radians) ** 2
  const metresNorth = (axis * (1 - eccentricity) * PI) / (magic * sqrt(magic) * 180)
  const metresEast = (axis * cos(radians) * PI) / (sqrt(magic) * 180)
  return { lat: north / metresNorth, lon: east / metresEast }
}

export function transformWGSGCJ(lat: number | string, lon: number | string): LatLon {
  const shift = shiftAt(+lat, +lon)
  return { lat: +lat + shift.lat, lon: +lon + shift.lon }
}

export function transformGCJ2WGS(lat: number | string, lon: number | string): LatLon {
  const shift = shiftAt(+lat, +lon)
  return { lat: +lat - shift.lat, lon: +lon - shift.lon }
}
