/*
 * Loads communities from the server and marks them on a map; a tap on one opens its name and posts
 * it to the app. `load` fills the shared list once and draws it, and the end of each zoom draws it
 * again from that list. The query gives the centre, the server's address and the session's tokens.
 */
import { settings } from '@/config/settings'
import { post } from './core/bridge'
import './core/darkMap.css'
import { createMap, defaultCentre, isPoint, plainPin } from './core/mapKit'
import type { Point } from '@/utils/coordinates'
import { mapElement, tell } from './core/page'
import { readQuery } from './core/query'

/** A map of residential communities; tapping one tells the app which. */
interface Community {
  id: number
  deptId: number
  name: string
  /** Longitude and latitude. */
  jingDu?: number
  weiDu?: number
}

const { long: lng, lat, api = '', accessToken = '', refreshToken = '' } = readQuery()
const map = createMap(mapElement(), isPoint({ lng, lat }) ? ({ lng, lat } as Point) : defaultCentre(), 13)
let communities: Community[] = []

function choose({ id, deptId, name }: Community, point: Point) {
  const text = document.createElement('div')
  text.append('小区名称', Object.assign(document.createElement('h3'), { textContent: name }))
  map.tell(point, text, 30)
  post({ xqId: id, deptId, name, ...point })
}

function draw() {
  // Clearing comes before the zoom test, so zooming out below 11 takes the pins away.
  map.clear()
  if (map.zoom() < 11) return
  for (const community of communities) {
    // A missing coordinate becomes an empty text, which `isPoint` refuses, so that community is
    // skipped instead of landing at 0.
    const point = { lng: community.jingDu ?? '', lat: community.weiDu ?? '' }
    if (!isPoint(point)) continue
    // Six decimals are kept, 121.12345678 becoming 121.123457, and the app is sent this rounded
    // place.
    const place = { lng: Number((+point.lng).toFixed(6)), lat: Number((+point.lat).toFixed(6)) }
    map.mark(place, plainPin, () => choose(community, place))
  }
}
map.onZoomed(draw)

/** The session goes to the app's own server only, whatever address the page was opened with. */
const ownServer = new URL(settings.apiMode + settings.apiUrl)

async function load() {
  // An empty `api` means the app's own server, and a relative one is resolved against it. The
  // origins must be compared before the request, since its headers carry the tokens.
  const server = new URL(api || ownServer, ownServer)
  if (server.origin !== ownServer.origin) return tell('服务器地址不正确', 5000)
  // With or without a slash at its end, the address gets exactly one before the last part.
  const address = `${server.href.replace(/\/$/, '')}/dxvillage`
  const reply = await (await fetch(address, { headers: { accessToken, refreshToken } })).json()
  if (String(reply.code) !== '0') return tell(reply.msg, 5000)
  communities = reply.data
  draw()
}
load().catch(() => tell('小区加载失败，请检查网络', 5000))
