import { settings } from '@/config/settings'
import type { Point } from '@/utils/coordinates'

interface Answer {
  /** 0 when found. */
  status?: string | number
  msg?: string
}

const unanswered = -1

/** The map service's reply, or a failed answer when there is none. */
async function ask<Reply extends Answer>(
  service: string,
  query: Record<string, string>,
): Promise<Partial<Reply> & Answer> {
  try {
    const address = `${settings.mapServer}/${service}?${new URLSearchParams({ ...query, tk: settings.mapKey })}`
    return (await (await fetch(address, { signal: AbortSignal.timeout(10_000) })).json()) as Reply
  } catch (error) {
    console.error('map service', service, error)
    return { status: unanswered } as Partial<Reply> & Answer
  }
}

const found = ({ status }: Answer) => String(status) === '0'

interface AddressReply extends Answer {
  result: { formatted_address?: string; location?: { lon: number | string; lat: number | string } }
}

interface FoundAddress {
  address: string
  /** The answer is for this very point. */
  exact: boolean
  /** The service could not be reached: asking again may help. */
  unanswered?: boolean
}

/** On a dead line it asks a few times more, as long as somebody `waits`. */
export async function addressAt({ lng, lat }: Point, waits = () => false): Promise<FoundAddress> {
  const postStr = JSON.stringify({ lon: +lng, lat: +lat, ver: 1 })
  let reply = await ask<AddressReply>('geocoder', { postStr, type: 'geocode' })
  for (let tries = 1; reply.status === unanswered && waits() && tries < 5; tries++) {
    await new Promise((resolve) => setTimeout(resolve, 2000))
    reply = await ask<AddressReply>('geocoder', { postStr, type: 'geocode' })
  }
  const location = reply.result?.location
  return {
    address: reply.result?.formatted_address ?? '',
    exact: found(reply) && Number(location?.lon) === +lng && Number(location?.lat) === +lat,
    unanswered: reply.status === unanswered,
  }
}

interface PlaceReply extends Answer {
  location: { lon: number | string; lat: number | string }
}

/** Where the place of that name is, or else why it is not known. */
export async function pointOf(text: string): Promise<Point | string> {
  const reply = await ask<PlaceReply>('geocoder', { ds: JSON.stringify({ keyWord: text }) })
  if (found(reply) && reply.location) return { lng: reply.location.lon, lat: reply.location.lat }
  return reply.status === unanswered ? '搜索失败，请检查网络' : '没有找到这个地址'
}

interface Division {
  points?: { region: string }[]
  child?: Division[]
}

interface DivisionReply extends Answer {
  returncode: string | number
  data: Division[]
}

const ringOf = ({ region }: { region: string }): Point[] =>
  region.split(',').map((pair) => {
    const [lng, lat] = pair.trim().split(' ')
    return { lng: lng!, lat: lat! }
  })

const withParts = (division: Division): Division[] => [division, ...(division.child ?? []).flatMap(withParts)]

/** The outlines of a division and of the parts it comes with, each as a list of rings. */
export async function divisionsOf(name: string): Promise<Point[][][]> {
  const wanted = { needPolygon: 'true', needPre: 'true', needSubInfo: 'false', needAll: 'false' }
  const search = { searchWord: name, searchType: '1', ...wanted }
  const reply = await ask<DivisionReply>('administrative', { postStr: JSON.stringify(search) })
  if (String(reply.returncode) !== '100') return []
  const outlines = (reply.data ?? []).flatMap(withParts).map(({ points = [] }) => points.map(ringOf))
  return outlines.filter((rings) => rings.length)
}
