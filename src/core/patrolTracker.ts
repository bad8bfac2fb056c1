import dayjs from 'dayjs'
import { alwaysApi, type PatrolEntry, type TrackPoint } from '@/api/cityservice/kqalways'
import { on } from '@/platform/events'
import { showToast } from '@/platform/feedback'
import { locate, type LocationFailure } from '@/platform/location'
import { storage } from '@/platform/storage'
import { useUserStore } from '@/store/user'
import { kilometres } from '@/utils/distance'
import { readList } from '@/utils/readJson'
import { succeeded } from '@/utils/request'
import { longClockTime, now } from '@/utils/time'
import { noPosition, patrol, unsentKey } from './patrol'

/**
 * Records where a patrol goes, whichever page shows. All of it lies in the phone's storage until the server has it, so
 * that neither a dead spot nor the end of the app loses anything.
 */
const seconds = 5
/** The server gets so many entries at a time, and what it did not get a minute later. */
const batch = 200
const minute = 60_000

// ---- To the server

const unsent = () => {
  const key = unsentKey(useUserStore().userId)
  const read = () => readList<PatrolEntry>(storage.get(key))
  const write = (entries: PatrolEntry[]) =>
    entries.length ? storage.set(key, JSON.stringify(entries)) : storage.remove(key)
  return { read, write }
}

let sending = false
let next: ReturnType<typeof setTimeout> | undefined
function sendLater() {
  next ??= setTimeout(send, minute)
}
async function send() {
  clearTimeout(next)
  next = undefined
  const { read, write } = unsent()
  const entries = read().slice(0, batch)
  if (sending || !entries.length) return
  sending = true
  const reply = await alwaysApi.saveSsjkAll(entries).catch(() => undefined)
  sending = false
  if (!succeeded(reply)) return sendLater()
  write(read().slice(entries.length))
  // There is more after a dead spot, and what was recorded meanwhile.
  void send()
}

function keep(entry: PatrolEntry) {
  const { read, write } = unsent()
  write([...read(), entry])
  sendLater()
}

// ---- The track

/** A fix can be far off: nobody on patrol gets further than this in a second. */
const kilometresInSecond = 0.03
const isNear = (one: TrackPoint, other: TrackPoint) =>
  kilometres(one, other) <= kilometresInSecond * Math.max(dayjs(other.createTime).diff(one.createTime, 'second'), 1)
/** Waits for a second one that bears it out. */
let doubtful: TrackPoint | undefined

function record(groupId: string, point: TrackPoint) {
  const track = readList<TrackPoint>(storage.get('alwaysXl'))
  const last = track.at(-1)
  if (last && !isNear(last, point) && !(doubtful && isNear(doubtful, point))) {
    doubtful = point
    return
  }
  doubtful = undefined
  storage.set('alwaysXl', JSON.stringify([...track, point]))
  keep({ groupId, ...point })
}

async function takeFix(): Promise<TrackPoint | undefined> {
  try {
    const { longitude, latitude } = await locate()
    patrol.set('getLocation', { longitude, latitude })
    return { longitude, latitude, createTime: now() }
  } catch (failure) {
    // Without the right there is no position either: the pages ask for it before they start a patrol.
    if ((failure as LocationFailure).reason === 'refused') storage.remove('getLocation')
  }
}

// ---- The patrol

let followed = ''
const isUnderWay = (groupId: string) => followed === groupId && storage.get('groupId') === groupId

/** Until it is stopped, or its user signs out. */
async function follow(groupId: string) {
  if (!groupId || followed === groupId) return
  followed = groupId
  const clock = setInterval(() => {
    if (!isUnderWay(groupId)) return clearInterval(clock)
    storage.set('alwaysTime', longClockTime((Date.now() - (patrol.get('alwaysStartTime') ?? 0)) / 1000))
  }, 1000)
  let isLost = false
  while (isUnderWay(groupId)) {
    const point = await takeFix()
    if (!isUnderWay(groupId)) return
    if (point) record(groupId, point)
    else if (!isLost) showToast({ text: noPosition, duration: 3000 })
    isLost = !point
    await new Promise((resolve) => setTimeout(resolve, seconds * 1000))
  }
}

function begin() {
  doubtful = undefined
  // Signing out ends a patrol that has a track.
  storage.set('alwaysXl', '[]')
  void follow(storage.get('groupId'))
}

function end() {
  const groupId = storage.get('groupId')
  if (!groupId) return
  followed = ''
  storage.remove('groupId')
  patrol.set('alwaysEndTime', Date.now())
  keep({ groupId, endTime: now() })
  void send()
}

on('always', ({ msg }: { msg: '0' | '1' }) => (msg === '1' ? begin() : end()))
on('alwaysGetLocation', takeFix)
on('currentPoint', takeFix)
on('address', ({ startAddress, endAddress }: { startAddress?: string; endAddress?: string }) => {
  const groupId = storage.get('lastGroupId')
  if (!groupId) return
  keep({ groupId, ...(startAddress === undefined ? { endAddress } : { startAddress }) })
  void send()
})
addEventListener('online', () => void send())

/** After the app was closed. */
export function resume() {
  void follow(storage.get('groupId'))
  void send()
}
