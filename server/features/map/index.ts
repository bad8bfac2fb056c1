/*
 * Answers the map's requests: tiles as SVG, addresses, searches, the city's outline and
 * conversions between coordinate systems, each in the shape of the service that the client
 * expects. The plan's points count as WGS-84 here, so the routes under ws convert what comes in
 * from GCJ-02 and what goes out back to it, while geocoder passes its points on as they are. Two
 * open lists place the communities on the map.
 */
import { transformGCJ2WGS, transformWGSGCJ, transformWGSbaidu } from '../../../src/utils/coordinates'
import { deptOf } from '../../city/departments'
import { city } from '../../city/places'
import { communities, middleOf, type Point, pointAt, reach } from '../../city/plan'
import { bare, type Server } from '../../core/server'
import { drawTile } from './draw'
import { addressAt, type Found, nearby, search } from './find'

/**
 * Missing or malformed text and a plain null all give an empty object, so callers can read fields
 * from it without a check.
 */
const json = (text = ''): Record<string, unknown> => {
  try {
    return JSON.parse(text) ?? {}
  } catch {
    return {}
  }
}

const pair = (text = '') => text.split(',').map(Number) as [number, number]

/** The places service speaks GCJ-02. */
const asPlace = ({ name, address, lat, lon }: Found) => {
  const { lat: shiftedLat, lon: shiftedLon } = transformWGSGCJ(lat, lon)
  // Found has no id; the latitude tells places of the same name apart.
  return { id: `${name}${lat.toFixed(4)}`, title: name, address, location: { lat: shiftedLat, lng: shiftedLon } }
}

function outline(): Point[] {
  const { columns, rows } = reach
  // 15 steps from -1 to 1. The four sides follow one another from the south-west corner eastwards
  // and round, so the ring closes on the point where it began and the corners appear twice.
  const along = Array.from({ length: 15 }, (_, index) => index / 7 - 1)
  return [
    ...along.map((part) => ({ column: part * columns, row: -rows })),
    ...along.map((part) => ({ column: columns, row: part * rows })),
    ...along.map((part) => ({ column: -part * columns, row: rows })),
    ...along.map((part) => ({ column: -columns, row: -part * rows })),
  ].map(pointAt)
}

export default ({ tiles, open, menu, homeTiles }: Server) => {
  menu('便民查询', [['便民地图', 'location', 'green', 'views/core/dataMap/index']])
  homeTiles('便民服务', [['便民地图', 'City map', 'location', 'Green', 'views/core/dataMap/index']])
  tiles.get(':z/:x/:y', ({ params }) => {
    const [z, x, y] = [params.z, params.x, params.y.replace('.svg', '')].map(Number) as [number, number, number]
    // Anything that isn't a number became NaN above and fails here, before the drawing starts.
    if (![z, x, y].every(Number.isInteger) || z < 0 || z > 20) return new Response(null, { status: 404 })
    return new Response(drawTile(z, x, y), {
      headers: { 'content-type': 'image/svg+xml', 'cache-control': 'max-age=86400' },
    })
  })

  // One address for both directions: `postStr` holds a point, `ds` a text. The answer names the very point asked for.
  tiles.get('geocoder', ({ query }) => {
    if (query.postStr) {
      const { lon, lat } = json(query.postStr)
      const point = { lon: Number(lon), lat: Number(lat) }
      const address = addressAt(point)
      // addressAt is empty outside the sample country. The failure is told by the status in the
      // body, which is a string in this service and a number in those under ws.
      if (!address) return bare({ status: '404', msg: '没有查到该位置的地址' })
      return bare({ status: '0', msg: 'ok', result: { formatted_address: address, location: point } })
    }
    // keyWord may be missing or a number; a missing one becomes an empty text, for which search
    // finds nothing.
    const [found] = search(String(json(query.ds).keyWord ?? ''), 1)
    if (!found) return bare({ status: '404', msg: '没有查到该地址' })
    // keyWord returns the name of what was found, which can differ from what was typed.
    return bare({ status: '0', msg: 'ok', location: { lon: found.lon, lat: found.lat, keyWord: found.name } })
  })

  tiles.get('administrative', () => {
    // Longitude first, with a space inside a point and a comma between points.
    const region = outline().map(({ lon, lat }) => `${lon} ${lat}`)
    return bare({
      returncode: '100',
      msg: 'ok',
      data: [{ name: city, points: [{ region: region.join(',') }], child: [] }],
    })
  })

  tiles.get('ws/geocoder/v1', ({ query }) => {
    // Latitude comes first here, whereas the two conversions below take longitude first. The
    // transform functions want latitude first in each case.
    const [lat, lng] = pair(query.location)
    const point = transformGCJ2WGS(lat, lng)
    return bare({
      status: 0,
      message: 'ok',
      result: { address: addressAt(point), pois: nearby(point, 20).map(asPlace) },
    })
  })
  tiles.get('ws/place/v1/suggestion', ({ query }) => {
    const data = search(query.keyword ?? '', 10).map(asPlace)
    return bare({ status: 0, message: 'ok', count: data.length, data })
  })

  tiles.get('geoconv/v1', ({ query }) => {
    const [lng, lat] = pair(query.coords)
    const { lon: x, lat: y } = transformWGSbaidu(lat, lng)
    return bare({ status: 0, result: [{ x, y }] })
  })
  tiles.get('v3/assistant/coordinate/convert', ({ query }) => {
    const [lng, lat] = pair(query.locations)
    const { lon, lat: shifted } = transformWGSGCJ(lat, lng)
    return bare({ status: '1', info: 'ok', locations: `${lon},${shifted}` })
  })

  open.get('dxvillage', () =>
    communities.map((community, index) => {
      const { lon, lat } = pointAt(middleOf(community))
      return { id: index + 1, deptId: deptOf(community.name), name: community.name, jingDu: lon, weiDu: lat }
    }),
  )
  open.post('volunteer/veplace/getlist', () => {
    // In the same order as dxvillage, so an id stands for the same community in both lists.
    const content = communities.map((community, index) => {
      const { lon, lat } = pointAt(middleOf(community))
      return { id: index + 1, placeAxesLong: lon, placeAxesLat: lat }
    })
    return { content }
  })
}
