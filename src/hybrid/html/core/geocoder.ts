/*
 * Asks the map service in both directions: `addressAt` turns a point into an address, `pointOf` a
 * text into a point. Both build a query and hand it to `ask`, which adds the key and the time
 * limit. A request that fails comes back as a status other than 0, so the two judge it with
 * `found` as they do a refusal.
 */
import { settings } from '@/config/settings'
import type { Point } from './mapKit'

interface Answer {
  /** 0 when found. */
  status?: string | number
  msg?: string
}

/** The map service's reply, or a failed answer when there is none. */
async function ask<Reply extends Answer>(query: Record<string, string>): Promise<Partial<Reply> & Answer> {
  const stop = new AbortController()
  const timer = setTimeout(() => stop.abort(), 10_000)
  try {
    const address = `${settings.mapServer}/geocoder?${new URLSearchParams({ ...query, tk: settings.mapKey })}`
    // The body is awaited inside the `try`, so the ten seconds cover reading it too, and text that
    // isn't JSON ends in the `catch`.
    return (await (await fetch(address, { signal: stop.signal })).json()) as Reply
  } catch (error) {
    console.error('geocoder', error)
    return { status: -1 } as Partial<Reply> & Answer
  } finally {
    clearTimeout(timer)
  }
}

/**
 * The status may be a number or a text; a missing one becomes "undefined" and counts as not found.
 */
const found = ({ status }: Answer) => String(status) === '0'

interface AddressReply extends Answer {
  result: { formatted_address?: string; location?: { lon: number | string; lat: number | string } }
}

/** `exact`: the answer is for this very point. */
export async function addressAt({ lng, lat }: Point): Promise<{ address: string; exact: boolean }> {
  const postStr = JSON.stringify({ lon: +lng, lat: +lat, ver: 1 })
  const reply = await ask<AddressReply>({ postStr, type: 'geocode' })
  // A reply without a location can't be exact: `Number(undefined)` is NaN, which equals nothing. A
  // text such as "121.50" still matches 121.5.
  const location = reply.result?.location
  return {
    address: reply.result?.formatted_address ?? '',
    exact: found(reply) && Number(location?.lon) === +lng && Number(location?.lat) === +lat,
  }
}

interface PlaceReply extends Answer {
  location: { lon: number | string; lat: number | string }
}

export async function pointOf(text: string): Promise<Point | undefined> {
  const reply = await ask<PlaceReply>({ ds: JSON.stringify({ keyWord: text }) })
  if (found(reply) && reply.location) return { lng: reply.location.lon, lat: reply.location.lat }
  console.warn('no place for the search:', reply.msg)
}
