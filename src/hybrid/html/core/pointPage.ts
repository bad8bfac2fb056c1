import { goBack, post } from './bridge'
import { addressAt, pointOf } from '@/platform/geocoder'
import { createMap, defaultCentre, type Icon, isPoint, type MapSurface } from './mapKit'
import type { Point } from '@/utils/coordinates'
import { mapElement, tell } from './page'
import { readQuery } from './query'
import { inWeixin, postToWeixin } from './weixin'
import './pointPage.css'

/** What the opener gets. */
interface MapPoint extends Point {
  address: string
  /** The address was looked up for exactly this point. */
  addressShow: boolean
}

export interface PointPage {
  panel: 'top' | 'bottom' | 'strip'
  /** The user may search, and set the point with a tap. */
  picks?: boolean
  /** Posts the point whenever it changes, or only with the page's own button. */
  reports?: 'always' | 'saved'
  zoom?: number
}

const pin: Icon = { image: '/static/images/event/biaodian.png', size: [30, 32], anchor: [15, 30] }

const row = (name: string, label: string) => `<div class="${name}"><dt>${label}：</dt><dd>-</dd></div>`
const panelOf = ({ panel, picks, reports }: PointPage) => `
  <section class="panel ${panel}">
    ${picks ? '<form class="search"><input type="search" placeholder="请输入搜索地址" aria-label="搜索地址"><button>搜索</button></form>' : ''}
    <dl>${row('lng', '经度')}${row('lat', '纬度')}${row('address', '地址')}</dl>
    <div class="no-tiles" hidden><span>地图图片加载失败，不影响使用</span><button class="plain">重试</button></div>
    ${panel === 'bottom' ? `<div class="buttons"><button class="plain back">返回表单</button>${reports ? '<button class="save">保存</button>' : ''}</div>` : ''}
  </section>`

/** A tenth of a metre is enough to read. */
const shown = (degrees: number | string) => String(degrees).replace(/(\.\d{6})\d+$/, '$1')

/** From here on the map names single buildings. */
const placeZoom = 16

/** Brings the place that was searched for to the middle; the point stays where it is. */
function searchOn(map: MapSurface, form: HTMLFormElement) {
  const field = form.querySelector('input')!
  let latest = 0
  form.addEventListener('submit', async (event) => {
    event.preventDefault()
    const text = field.value.trim()
    if (!text) return
    field.blur()
    tell('正在搜索...', 10_000)
    const search = ++latest
    const place = await pointOf(text)
    if (search !== latest) return
    if (typeof place === 'string') return tell(place)
    map.moveTo(place, Math.max(map.zoom(), placeZoom))
    tell('请在地图上点击准确位置')
  })
}

/** A map with one point: shown, or chosen by a tap. */
export function pointPage(page: PointPage) {
  document.body.className = page.panel
  document.body.innerHTML = panelOf(page)
  const part = <Found extends HTMLElement>(selector: string) => document.querySelector<Found>(`.panel ${selector}`)
  const panel = document.querySelector<HTMLElement>('.panel')!
  const write = (name: string, text: string) => (part(`.${name} dd`)!.textContent = text)

  const query = readQuery()
  const given = { lng: query.lng ?? query.mdlongitude, lat: query.lat ?? query.mdlatitude }
  const start = isPoint(given) ? given : undefined
  const map = createMap(mapElement(), start ?? defaultCentre(), page.zoom ?? 13)
  let point: MapPoint | undefined

  /** The opener asks before it takes a point that the user has moved out of sight. */
  let outOfSight = false
  /** Whether its address is still being looked for. */
  let asking = false
  function setAsking(isAsking: boolean) {
    asking = isAsking
    panel.classList.toggle('asking', asking)
  }
  function report() {
    outOfSight = !!point && !map.shows(point)
    if (inWeixin && page.reports) postToWeixin({ ...point, wx: '微信浏览器回调' })
    else if (page.reports === 'always') post({ data: point, outOfSight, asking })
  }

  function save() {
    if (point && !map.shows(point)) {
      map.moveTo(point)
      tell('这是已选的位置，确认无误请再点“保存”', 4000)
    } else post(point ?? {})
  }

  function setPoint(chosen: Point, address = '') {
    point = { lng: chosen.lng, lat: chosen.lat, address, addressShow: false }
    map.clear()
    map.mark(point, pin)
    write('lng', shown(point.lng))
    write('lat', shown(point.lat))
    write('address', address)
    setAsking(!address)
    report()
    if (asking) void findAddress(point)
  }

  async function findAddress(asked: MapPoint) {
    panel.classList.add('asked')
    const { address, exact } = await addressAt(asked, () => asked === point)
    if (asked !== point) return
    setAsking(false)
    Object.assign(point, { address, addressShow: exact })
    write('address', address || '没有查到地址')
    report()
  }

  if (inWeixin) postToWeixin({ action: 'onReady' })
  else if (page.reports !== 'saved') post({ action: 'onReady' })
  if (start) setPoint(start, query.address)
  else if (!page.picks) write('address', query.address ?? '没有可用的位置信息')

  // Whoever zooms with a double tap has the point back where it was.
  let before: MapPoint | undefined
  let lastTap = 0
  function tap(tapped: Point) {
    if (Date.now() - lastTap > 500) before = point
    lastTap = Date.now()
    setPoint(tapped)
  }
  function takeBack() {
    if (before) return setPoint(before, before.address)
    point = undefined
    setAsking(false)
    map.clear()
    for (const name of ['lng', 'lat', 'address']) write(name, '-')
    report()
  }
  if (page.picks) map.onTap(tap, takeBack)
  const search = part<HTMLFormElement>('.search')
  if (search) searchOn(map, search)
  part('.back')?.addEventListener('click', goBack)
  part('.save')?.addEventListener('click', save)
  if (page.picks && page.reports === 'always')
    map.onMoved(() => {
      if (point && outOfSight === map.shows(point)) report()
    })

  const noTiles = part('.no-tiles')!
  map.onTiles((arrive) => (noTiles.hidden = arrive))
  part('.no-tiles button')!.addEventListener('click', map.reloadTiles)
  new ResizeObserver(() => document.body.style.setProperty('--panel-height', `${panel.offsetHeight + 12}px`)).observe(
    panel,
  )
}
