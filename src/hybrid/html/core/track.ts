/*
 * Draws a patrol on a map and writes its figures into a list on the page. `pointOf` turns a
 * track's field names into those of the map. The list is made once by `figures`, whose returned
 * function can be called again with whichever values have changed.
 */
import type { TrackPoint } from '@/api/cityservice/kqalways'
import { lengthOf } from '@/utils/distance'
import { type Icon, type MapSurface } from './mapKit'
import type { Point } from '@/utils/coordinates'
import './track.css'

/**
 * The anchor is the middle of the lower edge, so the foot of the picture stands on the point.
 */
const flag = (name: string): Icon => ({ image: `/static/maps/${name}.png`, size: [40, 40], anchor: [20, 40] })
const startFlag = flag('start')
export const endFlag = flag('end')
export const here = flag('point')

export const pointOf = ({ longitude, latitude }: Pick<TrackPoint, 'longitude' | 'latitude'>): Point => ({
  lng: longitude,
  lat: latitude,
})

/** The way of a patrol, with `last` at its end. */
export function drawTrack(map: MapSurface, track: TrackPoint[], last: Icon) {
  // Clearing removes everything marked on the map before, so other marks must be added after this
  // call. A track of one point gets the start flag only, an empty one no flag.
  const points = track.map(pointOf)
  map.clear()
  map.line(points, '#00aaff')
  if (points.length > 1) map.mark(points.at(-1)!, last)
  if (points[0]) map.mark(points[0], startFlag)
}

/** In kilometres with three decimals; the fourth is cut off. */
export const lengthText = (track: TrackPoint[]) => lengthOf(track).toFixed(4).slice(0, -1)

/**
 * The order of these keys is the order of the rows, and each key needs its counterpart in `empty`.
 */
const captions = { start: '开始时间', end: '结束时间', time: '总时长', distance: '总距离' }
const empty = { start: '--:--:--', end: '--:--:--', time: '--:--:--', distance: '--' }

/** What is known of a patrol: writes the figures that it is given. */
export function figures() {
  const list = Object.assign(document.createElement('dl'), { className: 'figures' })
  document.body.append(list)
  const values = Object.entries(captions).map(([name, caption]) => {
    const group = document.createElement('div')
    const value = document.createElement('dd')
    group.append(Object.assign(document.createElement('dt'), { textContent: caption }), value)
    list.append(group)
    return [name as keyof typeof captions, value] as const
  })
  return (known: Partial<typeof empty>) => {
    // A key that is absent leaves its row as it was; one with an empty text puts the dashes back.
    // An empty distance thus reads "-- km".
    for (const [name, value] of values)
      if (name in known) value.textContent = (known[name] || empty[name]) + (name === 'distance' ? ' km' : '')
  }
}
