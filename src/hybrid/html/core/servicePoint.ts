import type { Point } from '@/utils/coordinates'
import { serverUrl } from '@/config'
import { distanceText, type Spot } from '@/utils/distance'
import { parse } from '@/utils/mediaPath'
import { post } from './bridge'

export interface ServicePoint extends Partial<Point> {
  id: number
  appCode: string
  titleName?: string
  address?: string
  /** A kind, or one with the kind above it first. */
  bmlx?: string | string[]
  /** Files, of which `value` is the server's path. */
  dwtp?: { value: string }[]
  [field: string]: unknown
}

export interface ServicePointBatch {
  data: ServicePoint[]
  titleName: string
  /** These are all; else the page asks again. */
  timer: boolean
  /** The kind of the point to open and the one above it, joined by "|": its like are shown around it. */
  goType?: string
  /** What a point's window says of it. */
  columns?: { label: string; column: string }[]
}

export interface ServicePointFilter {
  filterCheck: {
    /** 0 to 2 look for `address`, the others don't: 0 and 3 among all, 1 and 4 in an upper kind, 2 and 5 in one below. */
    level: number
    address?: string
    value?: string
    /** The kinds below the upper one. */
    navBarDataChildren?: string[]
  }
}

/** What tells the two pages apart. */
interface Look {
  /** How long to wait before asking again, and how often. */
  patience: [milliseconds: number, times: number]
  /** Up to this zoom close points stand together. */
  together: number
  /** The zoom at which a tapped point shows. */
  closeUp?: number
  image: (point: ServicePoint) => string
  lines: (point: ServicePoint, batch: ServicePointBatch) => [label: string, text: unknown][]
}

const images: Record<string, string> = {
  吃: 'chi',
  住: 'zhu',
  行: 'xing',
  玩: 'wan',
  游: 'you',
  生活: 'shenghuo',
  购: 'gou',
}

/** By the file's name. */
export const looks: Record<string, Look> = {
  tdtBmxxLocation: {
    patience: [700, 20],
    together: 18,
    image: ({ bmlx }) => (Array.isArray(bmlx) && images[bmlx[0]!]) || 'qita',
    lines: ({ appCode, $bmlx, dh, placeFzrName, placeFzrTel }) =>
      appCode === 'cvra_csxj'
        ? [
            ['场所类型', $bmlx],
            ['负责人姓名', placeFzrName],
            ['负责人电话', placeFzrTel],
          ]
        : [
            ['类型', $bmlx],
            ['电话', dh],
          ],
  },
  tdtLocation: {
    patience: [500, 15],
    together: 20,
    closeUp: 20,
    image: () => 'location',
    lines: (point, { columns = [] }) => columns.map(({ label, column }) => [label, point[column]]),
  },
}

const element = (name: string, ...content: (string | Node)[]) => {
  const made = document.createElement(name)
  made.append(...content)
  return made
}

/** What opens over a point that was tapped. */
export function windowOf(point: ServicePoint, lines: ReturnType<Look['lines']>, own: Spot) {
  const { titleName = '', address = '', dwtp } = point
  const go = element('button', '到这去')
  go.addEventListener('click', () => post({ type: '选择地图', datas: [address, point.lng, point.lat].join() }))
  const window = element(
    'article',
    element('h3', titleName),
    element('p', `地址:${address}`),
    ...lines.map(([label, text]) => element('p', `${label}:${text || '暂无'}`)),
    element('footer', `距此:${distanceText(own, point)}`, go),
  )
  // Sounds and other files lie among the photos.
  const photo = dwtp?.length && (dwtp.find(({ value }) => parse(value).type === 'image') ?? dwtp[0])
  if (photo) {
    const image = Object.assign(new Image(), { src: serverUrl + photo.value, alt: '' })
    image.addEventListener('error', () => image.remove())
    window.prepend(image)
  }
  return window
}
