/*
 * Asks a web service for places, either around a position or by keyword. The service works in
 * gcj02 while callers hold bd09, so `placesAt` converts on the way in and `baiduOf` converts a
 * found place back.
 */
import { settings } from '@/config/settings'
import { type In, type LatLon, transformbaiduGCJ, transformGCJbaidu } from '@/utils/coordinates'
import { toQuery } from '@/utils/query'

export interface Place {
  id: string
  title: string
  address: string
  /** As everything of the places service. */
  location: { lat: number; lng: number } & In<'gcj02'>
}

/**
 * The search around a position fills `result`, the one by keyword fills `data`.
 */
interface Reply {
  result?: { pois?: Place[] }
  data?: Place[]
}

/** Nothing when the service fails: what is shown then stays. */
async function ask(path: string, query: object): Promise<Reply | undefined> {
  try {
    const address = `${settings.placesServer}/ws/${path}?${toQuery({ ...query, key: settings.placesKey })}`
    const reply = await fetch(address)
    // `fetch` does not reject on an HTTP error status; throwing here sends it down the same path
    // as a broken connection or unreadable JSON.
    if (!reply.ok) throw new Error(String(reply.status))
    return (await reply.json()) as Reply
  } catch (error) {
    console.error('places service', path, error)
  }
}

/** The places around a position, the nearest first. */
export async function placesAt({ lat, lon }: LatLon<'bd09'>): Promise<Place[] | undefined> {
  const point = transformbaiduGCJ(lat, lon)
  const query = { location: `${point.lat},${point.lon}`, get_poi: 1, poi_options: 'page_size=20;page_index=1' }
  return (await ask('geocoder/v1/', query))?.result?.pois
}

export const suggestions = async (keyword: string) => (await ask('place/v1/suggestion', { keyword }))?.data

export const baiduOf = ({ location }: Place) => transformGCJbaidu(location.lat, location.lng)
