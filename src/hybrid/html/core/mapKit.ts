import L from 'leaflet'
import { MarkerClusterGroup } from 'leaflet.markercluster'
import 'leaflet/dist/leaflet.css'
import 'leaflet.markercluster/dist/MarkerCluster.Default.css'
import { settings } from '@/config/settings'
import type { Point } from '@/utils/coordinates'
import './mapKit.css'

export interface Icon {
  image: string
  size: [width: number, height: number]
  /** From the top left corner to the spot that stands on the point. */
  anchor: [x: number, y: number]
}

const picture = (svg: string) => `data:image/svg+xml,${encodeURIComponent(svg)}`
const plainPicture = `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 36 36"><path d="M18 35C14 28 7 21 7 12.5a11 11 0 0 1 22 0C29 21 22 28 18 35Z" fill="#2b6de5" stroke="#fff" stroke-width="1.5"/><circle cx="18" cy="12.5" r="4.2" fill="#fff"/></svg>`
export const plainPin: Icon = {
  image: picture(plainPicture),
  size: [36, 36],
  anchor: [18, 35],
}

const dotPicture = `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 20 20"><circle cx="10" cy="10" r="7" fill="#2b6de5" stroke="#fff" stroke-width="3"/></svg>`
/** Where the user is. */
export const dot: Icon = { image: picture(dotPicture), size: [20, 20], anchor: [10, 10] }

// Zoom levels are those of the tile services: at 1 the world is two pictures wide.
const degrees = L.extend({}, L.CRS.EPSG4326, {
  scale: (zoom: number) => 128 * 2 ** zoom,
  zoom: (scale: number) => Math.log2(scale / 128),
})

/** A point that a tap opens. */
export type Pin = L.Marker

const latLng = ({ lng, lat }: Point) => L.latLng(+lat, +lng)
const pointOf = ({ lng, lat }: L.LatLng): Point & { lng: number; lat: number } => ({ lng, lat })

export const defaultCentre = (): Point => ({ lng: settings.longitude, lat: settings.latitude })
export const isPoint = (point: { lng?: unknown; lat?: unknown }): point is Point =>
  [point.lng, point.lat].every((value) => value != null && value !== '' && Number.isFinite(Number(value)))

/** The one place that knows the map library. */
export function createMap(element: HTMLElement, centre: Point, zoom: number) {
  const map = L.map(element, { crs: degrees, attributionControl: false, zoomControl: false, minZoom: 4, maxZoom: 20 })
  map.setView(latLng(centre), zoom)
  L.control.scale({ imperial: false }).addTo(map)
  L.control.zoom({ position: 'bottomright', zoomInTitle: '放大', zoomOutTitle: '缩小' }).addTo(map)
  const tiles = settings.mapTiles.map((address) =>
    L.tileLayer(address, { maxZoom: 20, maxNativeZoom: 18, key: settings.mapKey } as L.TileLayerOptions).addTo(map),
  )
  const overlays = L.layerGroup().addTo(map)
  let gathered: L.Layer = L.layerGroup()
  // The space of a page changes with the keyboard and when the phone is turned.
  const resized = new ResizeObserver(() => element.offsetWidth && map.invalidateSize())
  resized.observe(element)

  return {
    centre: () => pointOf(map.getCenter()),
    zoom: () => map.getZoom(),
    moveTo: (point: Point, level = map.getZoom()) => void map.setView(latLng(point), level),
    panTo: (point: Point) => void map.panTo(latLng(point)),
    fit: (points: Point[]) =>
      void map.fitBounds(L.latLngBounds(points.map(latLng)), {
        maxZoom: 16,
        paddingTopLeft: [40, 100],
        // Beside the buttons.
        paddingBottomRight: [72, 20],
      }),
    /** A double tap, which zooms, is told after its two taps. */
    onTap(call: (point: ReturnType<typeof pointOf>) => void, zoomed: () => void) {
      map.on('click', ({ latlng }) => call(pointOf(latlng)))
      map.on('dblclick', zoomed)
    },
    shows: (point: Point) => map.getBounds().contains(latLng(point)),
    /** Not at the very edge, where buttons lie over it. */
    showsWell: (point: Point) => map.getBounds().pad(-0.15).contains(latLng(point)),
    /** Moves the map down, or else up, until no point stands behind what lies over it. */
    uncover(points: Point[], cover: Element) {
      const { left, right, bottom } = cover.getBoundingClientRect()
      const heights = points
        .map((point) => map.latLngToContainerPoint(latLng(point)))
        .filter(({ x }) => x > left - 24 && x < right + 24)
        .map(({ y }) => y)
      // A pin stands above its point.
      const isClear = (by: number) => heights.every((y) => y + by < 0 || y + by > bottom + 48)
      const moves = Array.from({ length: 40 }, (_, step) => (step < 20 ? step : 20 - step) * 6)
      map.panBy([0, -(moves.find(isClear) ?? 0)], { animate: false })
    },
    onMoved: (call: () => void) => void map.on('moveend', call),
    onZoomed: (call: () => void) => void map.on('zoomend', call),
    /** Tells when map pictures stop or start to arrive. */
    onTiles: (call: (arrive: boolean) => void) => {
      for (const layer of tiles) layer.on('tileerror', () => call(false)).on('tileload', () => call(true))
    },
    reloadTiles: () => tiles.forEach((layer) => layer.redraw()),
    mark(point: Point, { image, size, anchor }: Icon, onTap?: () => void) {
      const icon = L.icon({ iconUrl: image, iconSize: size, iconAnchor: anchor })
      const marker = L.marker(latLng(point), { icon, interactive: Boolean(onTap), keyboard: Boolean(onTap) })
      if (onTap) marker.on('click', onTap)
      return marker.addTo(overlays)
    },
    line: (points: Point[], colour: string) =>
      void L.polyline(points.map(latLng), { color: colour, weight: 5 }).addTo(overlays),
    /** `radius` in metres. */
    circle: (point: Point, radius: number) =>
      void L.circle(latLng(point), {
        radius,
        color: 'blue',
        weight: 5,
        opacity: 0.5,
        fillColor: '#fff',
        fillOpacity: 0.5,
        interactive: false,
      }).addTo(overlays),
    /** A name above a point. */
    label(point: Point, text: string, colour: string) {
      const html = Object.assign(document.createElement('span'), { className: 'map-label', textContent: text })
      html.style.color = colour
      const icon = L.divIcon({ html, className: '', iconSize: [0, 0], iconAnchor: [0, 40] })
      L.marker(latLng(point), { icon, interactive: false, keyboard: false }).addTo(overlays)
    },
    outline: (points: Point[], colour: string) =>
      void L.polygon(points.map(latLng), { color: colour, weight: 3, fill: false }).addTo(overlays),
    /** An information window; `above` is the distance to the point in pixels. */
    tell: (point: Point, content: HTMLElement, above: number) =>
      void L.popup({ offset: [0, -above] })
        .setLatLng(latLng(point))
        .setContent(content)
        .openOn(map),
    /** Its window is drawn anew each time it opens. */
    pin(point: Point, { image, size, anchor }: Icon, window: () => HTMLElement, onTap: () => void): Pin {
      const icon = L.icon({ iconUrl: image, iconSize: size, iconAnchor: anchor, popupAnchor: [0, -anchor[1]] })
      return L.marker(latLng(point), { icon })
        .bindPopup(window, { autoPanPaddingTopLeft: [12, 56] })
        .on('click', onTap)
    },
    open: (pin: Pin) => void pin.addTo(overlays).openPopup(),
    close: (pin: Pin) => void overlays.removeLayer(pin.closePopup()),
    /** Shows these pins in place of those before; close ones stand together up to this zoom. */
    gather(pins: Pin[], upTo: number) {
      const group = new MarkerClusterGroup({ disableClusteringAtZoom: upTo + 1, showCoverageOnHover: false })
      group.addLayers(pins)
      gathered.remove()
      // Its types are those of a newer release of the map library.
      gathered = (group as unknown as L.Layer).addTo(map)
    },
    clear: () => void overlays.clearLayers(),
    remove() {
      resized.disconnect()
      map.remove()
      // The end of a zoom that was under way would look for the map that is gone.
      Object.assign(map, { _animatingZoom: false })
    },
  }
}

export type MapSurface = ReturnType<typeof createMap>
