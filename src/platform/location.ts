import { type CoordinateSystem, type In, transformWGSGCJ } from '@/utils/coordinates'
import { inTime } from '@/utils/inTime'
import { addressAt } from './geocoder'
import { phone } from './phone'

type PhoneSystem = Exclude<CoordinateSystem, 'bd09'>

export interface Position<System extends PhoneSystem = 'wgs84'> extends In<System> {
  /** Degrees. */
  longitude: number
  latitude: number
  /** Within so many metres, where the phone tells. */
  accuracy?: number
  /** Comes with GCJ-02, where the place can be named. Joined in this order, the parts make the full address. */
  address?: AddressParts
}

interface AddressParts {
  province?: string
  city?: string
  district?: string
  street?: string
  streetNum?: string
  poiName?: string
}

declare module './phone' {
  interface Phone {
    /** One fix; fails with a `LocationFailure`. */
    locate?: <System extends PhoneSystem>(system: System) => Promise<Position<System>>
    /** Whether the phone's location service is on and open to the app. */
    locationOn?: () => Promise<boolean>
  }
}

type Reason = 'refused' | 'timeout' | 'unavailable'

const texts: Record<Reason, string> = {
  refused: '没有定位权限，请在设置中开启',
  timeout: '定位超时，请到开阔处重试',
  unavailable: '获取定位失败，请打开定位服务',
}

export class LocationFailure extends Error {
  constructor(readonly reason: Reason) {
    super(texts[reason])
  }
}

const reasons: Record<number, Reason> = { 1: 'refused', 2: 'unavailable', 3: 'timeout' }

let given = false
/** Whether the browser has told a place since the app started. */
export const placeWasGiven = () => given

function browserFix(how: PositionOptions): Promise<Position> {
  return new Promise((resolve, reject) => {
    if (!navigator.geolocation) return reject(new LocationFailure('unavailable'))
    navigator.geolocation.getCurrentPosition(
      ({ coords: { longitude, latitude, accuracy } }) => {
        given = true
        resolve({ longitude, latitude, accuracy })
      },
      ({ code }) => reject(new LocationFailure(reasons[code] ?? 'unavailable')),
      how,
    )
  })
}

const exact = { enableHighAccuracy: true, timeout: 8000, maximumAge: 5000 }
/** Indoors the satellites may not answer: then the network's word counts, or where the phone was a moment ago. */
const rough = { timeout: 7000, maximumAge: 60_000 }

/** Where the phone is now. Asks the user for the right when needed; fails with a `LocationFailure`. */
export async function locate<System extends PhoneSystem = 'wgs84'>(
  system: System = 'wgs84' as System,
): Promise<Position<System>> {
  const native = phone('locate')
  if (native) return native(system)
  const fix = await browserFix(exact).catch((failure: LocationFailure) => {
    if (failure.reason === 'timeout') return browserFix(rough)
    throw failure
  })
  if (system === 'wgs84') return fix as Position<System>
  const { lat, lon } = transformWGSGCJ(fix.latitude, fix.longitude)
  const found = await inTime(addressAt({ lng: fix.longitude, lat: fix.latitude }), 5000)
  const address = found?.address ? { poiName: found.address } : undefined
  return { longitude: lon, latitude: lat, address } as Position<System>
}

export async function locationOn(): Promise<boolean> {
  const native = phone('locationOn')
  if (native) return native()
  const state = await navigator.permissions?.query({ name: 'geolocation' }).catch(() => undefined)
  return Boolean(navigator.geolocation) && state?.state !== 'denied'
}
