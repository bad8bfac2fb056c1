/*
 * Shows one patrol read from storage: its times, duration and length as figures, and its way on a
 * map. `figures` appends its list before `mapElement` appends the map, so that is their order in
 * the body. The opener is told that the page is ready only after both are filled.
 */
import dayjs from 'dayjs'
import type { TrackPoint } from '@/api/cityservice/kqalways'
import { storage } from '@/platform/storage'
import { readList } from '@/utils/readJson'
import { formatTime } from '@/utils/time'
import { post } from './core/bridge'
import { createMap, defaultCentre } from './core/mapKit'
import { mapElement } from './core/page'
import { drawTrack, endFlag, figures, lengthText, pointOf } from './core/track'

/** One patrol that is over. */
const track = readList<TrackPoint>(storage.get('alwaysMapData'))
/**
 * With an empty list both ends are undefined: duration and distance get empty texts, and the map
 * opens at the default centre.
 */
const [first] = track
const last = track.at(-1)

/** Hours, minutes and seconds as they come: 1:5:9. */
function timeBetween(from: string, to: string) {
  // 3909 seconds give 1, 5 and 9. Hours aren't wrapped at 24, so 90000 seconds read 25:0:0.
  const seconds = Math.abs(dayjs(to).diff(from, 'second'))
  return [seconds / 3600, (seconds / 60) % 60, seconds % 60].map(Math.floor).join(':')
}

const write = figures()
write({
  start: formatTime(first?.createTime, 'HH:mm:ss'),
  end: formatTime(last?.createTime, 'HH:mm:ss'),
  time: first && last ? timeBetween(first.createTime, last.createTime) : '',
  distance: first ? lengthText(track) : '',
})
const map = createMap(mapElement(), first ? pointOf(first) : defaultCentre(), 17)
drawTrack(map, track, endFlag)
post({ action: 'onReady' })
