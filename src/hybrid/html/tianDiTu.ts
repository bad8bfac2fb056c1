/*
 * Marks up to 100 places from the volunteer server and outlines the county. The default centre is
 * marked until the list has come. The outline is fetched last, so the places don't wait for it. A
 * tap on a place posts its id and opens its detail page.
 */
import { settings } from '@/config/settings'
import { openPage, post } from './core/bridge'
import './core/darkMap.css'
import { divisionsOf } from '@/platform/geocoder'
import { createMap, defaultCentre, isPoint, plainPin } from './core/mapKit'
import { mapElement, tell } from './core/page'

/** A map of the places where volunteers serve, inside the outline of the county. */
interface Place {
  id: number
  placeAxesLong: number
  placeAxesLat: number
}

const map = createMap(mapElement(), defaultCentre(), 11)
map.mark(defaultCentre(), plainPin)

function open(id: number) {
  post({ action: id })
  openPage(`./detail?id=${encodeURIComponent(id)}`)
}

async function load() {
  const reply = await fetch(`${settings.volunteerServer}/volunteer/veplace/getlist`, {
    method: 'POST',
    headers: { 'Content-Type': 'application/json;charset=UTF-8' },
    body: JSON.stringify({ dir: 'dsc', page: 1, parameters: { recordValid: '1' }, size: 100, sort: 'id' }),
  })
  const { code, msg, data } = await reply.json()
  // The code may be a number or a text. On a refusal the map is left as it was.
  if (String(code) !== '0') return tell(msg, 5000)
  map.clear()
  for (const { id, placeAxesLong: lng, placeAxesLat: lat } of data.content as Place[])
    if (isPoint({ lng, lat }))
      map.mark({ lng, lat }, { image: '/static/images/chaosuobj.png', size: [30, 30], anchor: [15, 30] }, () =>
        open(id),
      )
  for (const rings of await divisionsOf(settings.county)) {
    for (const ring of rings) map.outline(ring, 'red')
    // All rings of a division together, so parts lying apart are in view.
    map.fit(rings.flat())
  }
}
load().catch(() => tell('地点加载失败，请检查网络', 5000))
