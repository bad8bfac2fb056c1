/*
 * Asks the app for points, draws them as gathered pins and narrows them by the app's filter. An
 * answer without `timer` is not complete and leads to another ask after a pause; a complete one
 * goes to `draw`, which rebuilds `pins` and then shows either what the filter leaves or what fits
 * the kind the app names. `show` serves both, so grouping, count and view follow the same choice.
 * The file name of the page picks the look, and the user's own position is kept apart from the
 * points.
 */
import { offer, post } from './core/bridge'
import { createMap, defaultCentre, dot, type Icon, isPoint, type Pin } from './core/mapKit'
import { locate } from '@/platform/location'
import type { Point } from '@/utils/coordinates'
import { inTime } from '@/utils/inTime'
import { partOf } from '@/utils/partOf'
import { mapElement } from './core/page'
import { readQuery } from './core/query'
import {
  looks,
  type ServicePoint,
  type ServicePointBatch,
  type ServicePointFilter,
  windowOf,
} from './core/servicePoint'
import './servicePoints.css'

/**
 * Many points on a map, standing together where they are close. The page asks for them (`选择参数`) until the app hands
 * over all of them, and shows those that fit the app's filter.
 */
const look = looks[location.pathname.split('/').pop()!.replace('.html', '')]!

const { lng, lat, goLng, goLat, id } = readQuery()
let own: Partial<Point> = { lng, lat }
/**
 * The place the page was opened for comes first, then the user's position, then the default.
 */
const start = ([{ lng: goLng, lat: goLat }, own] as Partial<Point>[]).find(isPoint) ?? defaultCentre()
const map = createMap(mapElement(), start, 16)

const count = document.createElement('p')
count.className = 'count'
const tell = (number: number) =>
  count.replaceChildren('共有', Object.assign(document.createElement('b'), { textContent: number }), '个点位')
tell(0)
document.body.append(count)

const here = Object.assign(document.createElement('button'), { className: 'locate', ariaLabel: '我的位置' })
here.append(Object.assign(new Image(), { src: '/static/maps/current4.png' }))
let ownPin: Pin | undefined
/**
 * Also run by every `draw`, to mark the position anew on the cleared map. Appending a button that
 * is there already only moves it, so repeats add no second one.
 */
function stand(place: Partial<Point>) {
  own = place
  if (!isPoint(own)) return
  if (ownPin) map.close(ownPin)
  ownPin = map.mark(own, dot)
  document.body.append(here)
}
here.addEventListener('click', async () => {
  const fix = await inTime(locate(), 2000)
  if (fix) stand({ lng: fix.longitude, lat: fix.latitude })
  map.moveTo(own as Point, 16)
})

// ---- What the app has given

let filter: ServicePointFilter['filterCheck'] | undefined
let pins = new Map<ServicePoint, Pin>()
/** The point that the page was opened for stands by itself until something else is asked for. */
let opened: ServicePoint | undefined
/**
 * Counts repeats only: with 3 here the app is asked at most four times, the first `ask` included.
 */
let asksLeft = look.patience[1]
let timer: ReturnType<typeof setTimeout> | undefined

const ask = () => post({ type: '选择参数', datas: '选择参数' })

function show(fits: (point: ServicePoint) => boolean) {
  // The opened point stays out of the groups, so it is added to the count below.
  const shown = [...pins].filter(([point]) => point !== opened && fits(point))
  map.gather(
    shown.map(([, pin]) => pin),
    look.together,
  )
  tell(shown.length + Number(!!opened))
  const points = shown.map(([point]) => point as Point)
  // With an opened point the view stays on it.
  if (!points.length || opened) return
  if (points.some(map.showsWell)) map.uncover(points, count)
  else map.fit(points)
}

/**
 * `bmlx` may be one text or a list; a list is joined, so a kind is found in either.
 */
const isOf = ({ bmlx = '' }: ServicePoint, kind: string) => [bmlx].flat().join().includes(kind)

function draw(given: ServicePointBatch) {
  document.title = given.titleName || document.title
  const icon: Icon = { image: '', size: [42, 42], anchor: [21, 42] }
  map.clear()
  stand(own)
  const points = given.data.filter(isPoint) as (ServicePoint & Point)[]
  pins = new Map(
    points.map((point) => {
      const image = `/static/maps/${look.image(point)}.png`
      // A function, so that `own` is read when the window is made and not when the pin is.
      const window = () => windowOf(point, look.lines(point, given), own)
      return [point, map.pin(point, { ...icon, image }, window, () => map.moveTo(point, look.closeUp))]
    }),
  )
  // Id and both coordinates must agree. The plus signs let a coordinate given as text equal a
  // number.
  opened = points.find(
    (point) => String(point.id) === id && +point.lng === Number(goLng) && +point.lat === Number(goLat),
  )
  // Before the points are shown, since showing them may move the view again.
  map.moveTo(start, 16)
  if (filter) narrow(filter)
  else {
    // The last part counts: 'a | b' gives 'b'.
    const kind = given.goType?.split('|').at(-1)?.trim()
    show((point) => !kind || isOf(point, kind))
    if (opened) map.open(pins.get(opened)!)
  }
  post({ type: '取消模态框', datas: '取消模态框' })
}

function narrow({ level, address = '', value = '', navBarDataChildren = [] }: ServicePointFilter['filterCheck']) {
  if (opened) map.close(pins.get(opened)!)
  opened = undefined
  // As the lists look for it.
  const isPart = partOf(address)
  const names = (point: ServicePoint) => [point.titleName, point.address].some(isPart)
  // Levels below 3 also need the text in the name or address. The rest of a division by 3 tells
  // the kind: 0 takes any, 1 the upper, 2 the lower. Level 4 thus ignores the text and compares
  // the upper kind.
  show((point) => {
    const { bmlx } = point
    if (level < 3 && !names(point)) return false
    if (level % 3 === 0) return true
    const upper = level % 3 === 1
    // A list holds the upper kind first and the lower second. A single text is looked up among the
    // children for the upper kind.
    if (Array.isArray(bmlx)) return bmlx[upper ? 0 : 1] === value
    return !!bmlx && (upper ? navBarDataChildren.includes(bmlx) : bmlx.includes(value))
  })
}

offer({
  /** The phone has found out where it is after the map had opened. */
  stand,
  receiveData(given: ServicePointBatch) {
    clearTimeout(timer)
    if (given.timer) draw(given)
    else if (asksLeft-- > 0) timer = setTimeout(ask, look.patience[0])
  },
  checkIndex({ filterCheck }: ServicePointFilter) {
    // Kept for `draw`, as the filter may come before the points do.
    filter = filterCheck
    if (pins.size) narrow(filterCheck)
  },
})
post({ action: 'onReady' })
ask()
