import type { TrackPoint } from '@/api/cityservice/kqalways'
import { on } from '@/platform/events'
import { showToast } from '@/platform/feedback'
import { journal } from '@/platform/journal'
import { locate, type LocationFailure } from '@/platform/location'
import { storage } from '@/platform/storage'
import { useUserStore } from '@/store/user'
import type { Place } from '@/utils/distance'
import { inTime } from '@/utils/inTime'
import { readList } from '@/utils/readJson'
import { longClockTime, now, timeText } from '@/utils/time'
import { noPosition, patrol, secondsOnPatrol, setPatrolClock } from './patrol'
import { type Fix, sieve } from './patrolTrack'
import { keep, send } from './patrolUpload'

/** Records where a patrol goes, whichever page shows, in dead spots too and after the app was ended on the way. */
const pause = 5000
/** Metres. What is known less exactly, by the networks around, is no point of a way. */
const exact = 200
/** Seconds. Whoever opens the app or takes out the phone only then had gone home without stopping. */
const longAgo = 6 * 3600

const track = () => readList<TrackPoint & Fix>(storage.get('alwaysXl'))
let points = sieve()

function record(groupId: string, found: Fix[]) {
  if (!found.length) return
  const before = track()
  storage.set('alwaysXl', JSON.stringify([...before, ...found.map((fix) => ({ ...fix, createTime: now() }))]))
  for (const { longitude, latitude, seconds } of found) void keep({ groupId, longitude, latitude, seconds })
  if (!before.length) wantAddress(groupId, 'startAddress', found[0]!)
}

function wantAddress(groupId: string, wanted: 'startAddress' | 'endAddress', { longitude, latitude }: Place) {
  void keep({ groupId, wanted, longitude, latitude })
}

/** A patrol of which nothing was heard for so long ends where it was last. */
function isForgotten() {
  const seconds = patrol.get('alwaysSeconds') ?? 0
  if (secondsOnPatrol() - seconds <= longAgo) return false
  const start = patrol.get('alwaysStartTime')!
  setPatrolClock(seconds)
  end()
  patrol.set('alwaysStartTime', start)
  patrol.set('alwaysEndTime', start + seconds * 1000)
  showToast({ text: '上次巡逻未手动结束，已按最后的位置自动结束', duration: 4000 })
  return true
}

let followed = ''
const isUnderWay = (groupId: string) => followed === groupId && storage.get('groupId') === groupId && !isForgotten()

/** Adds the place to the track while a patrol is under way. Answers what to tell where that can't be done. */
async function takeFix() {
  try {
    const { longitude, latitude, accuracy = 0 } = await locate()
    patrol.set('getLocation', { longitude, latitude, time: Date.now() })
    if (accuracy > exact) return '当前位置不够准确，请到开阔处'
    if (followed && isUnderWay(followed))
      record(followed, points.take({ longitude, latitude, seconds: secondsOnPatrol() }, accuracy))
    return undefined
  } catch (failure) {
    // Without the right there is no position either: the pages ask for it before they start a patrol.
    if ((failure as LocationFailure).reason === 'refused') storage.remove('getLocation')
    patrol.set('locationLost', Date.now())
    return noPosition
  }
}

/** What happened last: a patrol began at a place, or ended, which leaves no `groupId`. */
interface Last {
  userId: number | undefined
  groupId: string
  startTime?: number
  from?: Fix
}
/** An app that ends within a minute of the start or the stop finds nothing of it in its storage. */
const latest = journal<Last>('patrolLast')
async function remember(last: Last) {
  try {
    await latest.drop(Number(await latest.add(last)) - 1)
  } catch (error) {
    console.warn('the phone may not know later whether a patrol is under way', error)
    await latest.drop(Infinity).catch(() => undefined)
  }
}

function close(groupId: string, userId = useUserStore().userId) {
  void remember({ userId, groupId: '' })
  void keep({ groupId, endSeconds: secondsOnPatrol() }, userId)
}

const tellEnd = () => showToast({ text: '您已退出登录，巡逻已自动结束', duration: 3000 })

/** Until it is stopped, or its user signs out. */
async function follow(groupId: string) {
  if (followed === groupId) return
  followed = groupId
  points = sieve(track().at(-1))
  const { userId } = useUserStore()
  const clock = setInterval(() => {
    if (isUnderWay(groupId)) return storage.set('alwaysTime', longClockTime(secondsOnPatrol()))
    clearInterval(clock)
    if (followed !== groupId) return
    followed = ''
    // It was stopped in another window.
    if (useUserStore().userId === userId) return
    close(groupId, userId)
    tellEnd()
  }, 1000)
  let told: string | undefined
  while (isUnderWay(groupId)) {
    const trouble = await takeFix()
    if (trouble && trouble !== told && isUnderWay(groupId)) showToast({ text: trouble, duration: 3000 })
    told = trouble
    await new Promise((resolve) => setTimeout(resolve, pause))
  }
}

function begin() {
  const groupId = storage.get('groupId')
  const { longitude = 0, latitude = 0 } = patrol.get('getLocation') ?? {}
  const from = { longitude, latitude, seconds: 0 }
  void remember({ userId: useUserStore().userId, groupId, startTime: patrol.get('alwaysStartTime'), from })
  patrol.set('alwaysSeconds', 0)
  // Signing out ends a patrol that has a track.
  storage.set('alwaysXl', '[]')
  void follow(groupId)
}

function end() {
  const groupId = storage.get('groupId')
  if (!groupId) return
  record(groupId, points.rest(secondsOnPatrol()))
  followed = ''
  storage.remove('groupId')
  patrol.set('alwaysEndTime', Date.now())
  storage.set('alwaysTime', longClockTime(secondsOnPatrol()))
  close(groupId)
  const last = track().at(-1) ?? patrol.get('getLocation')
  if (last) wantAddress(groupId, 'endAddress', last)
  // The address is on its way.
  setTimeout(send, 3000)
}

on('always', ({ msg }: { msg: '0' | '1' }) => (msg === '1' ? begin() : end()))
on('alwaysGetLocation', takeFix)
on('currentPoint', takeFix)
on('address', ({ startAddress, endAddress }: { startAddress?: string; endAddress?: string }) => {
  const groupId = storage.get('lastGroupId')
  if (groupId) void keep({ groupId, ...(startAddress ? { startAddress } : { endAddress }) }).then(send)
})

/** While there is a session: whoever uses the phone next can't send it. */
export async function leave() {
  if (storage.get('groupId')) tellEnd()
  end()
  await inTime(send(), 2000)
}

function putBack({ groupId, startTime = 0, from }: Last) {
  if (!groupId) return storage.remove('groupId')
  patrol.set('alwaysStartTime', startTime)
  patrol.set('alwaysSeconds', 0)
  storage.set('alwaysXl', JSON.stringify([{ ...from, createTime: timeText(startTime) }]))
  for (const key of ['lastGroupId', 'groupId']) storage.set(key, groupId)
}

/** After the app was closed. */
export async function resume() {
  const last = (await latest.first(10).catch(() => [])).at(-1)
  const ours = last?.userId === useUserStore().userId ? last?.groupId : ''
  if (last && !followed && ours !== storage.get('groupId')) putBack({ ...last, groupId: ours! })
  const groupId = storage.get('groupId')
  if (groupId && !isForgotten()) void follow(groupId)
  void send()
}
