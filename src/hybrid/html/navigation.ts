/*
 * Marks the query's point on a page-filling map. With a script address in the settings, that
 * script is added to the page: its load event draws Baidu's map, and its error event falls back to
 * the app's own. Without one the own map is drawn at once. Whichever is drawn centres on the
 * default place when the query holds no usable point.
 */
import { settings } from '@/config/settings'
import { transformWGSbaidu, type Point } from '@/utils/coordinates'
import { createMap, defaultCentre, isPoint, plainPin } from './core/mapKit'
import { mapElement } from './core/page'
import { readQuery } from './core/query'

/** One marked point, on Baidu's map where the deployment names its script, else on the app's own. */
interface Baidu {
  Map: new (element: HTMLElement) => {
    centerAndZoom(point: object, zoom: number): void
    enableScrollWheelZoom(on: boolean): void
    setCurrentCity(name: string): void
    addOverlay(overlay: object): void
  }
  Point: new (lng: number, lat: number) => object
  Size: new (width: number, height: number) => object
  Icon: new (image: string, size: object, options: { anchor: object; imageSize: object }) => object
  Marker: new (point: object, options: { icon: object }) => object
}

const { mdlongitude: lng, mdlatitude: lat } = readQuery()
const given = { lng, lat }
const point = isPoint(given) ? given : undefined
const element = mapElement()
element.id = 'allmap'

function drawBaidu({ lng, lat }: Point) {
  // Read only here, since the script defines this global when it has run.
  const { BMap } = window as unknown as { BMap: Baidu }
  // The conversion takes the latitude first, while BMap.Point takes the longitude first.
  const place = transformWGSbaidu(lat, lng)
  const centre = new BMap.Point(place.lon, place.lat)
  const size = new BMap.Size(36, 36)
  const map = new BMap.Map(element)
  map.centerAndZoom(centre, 16)
  map.enableScrollWheelZoom(true)
  map.setCurrentCity(settings.county)
  // The image's pixel 10 from the left and 35 from the top lies on the point.
  const icon = new BMap.Icon(plainPin.image, size, { anchor: new BMap.Size(10, 35), imageSize: size })
  map.addOverlay(new BMap.Marker(centre, { icon }))
}

function drawOwn() {
  const map = createMap(element, point ?? defaultCentre(), 16)
  if (point) map.mark(point, plainPin)
}

if (settings.baiduMapScript) {
  const script = document.createElement('script')
  script.src = settings.baiduMapScript
  script.addEventListener('load', () => drawBaidu(point ?? defaultCentre()))
  script.addEventListener('error', drawOwn)
  document.head.append(script)
} else drawOwn()
