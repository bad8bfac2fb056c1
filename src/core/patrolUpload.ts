import { alwaysApi, type PatrolEntry } from '@/api/cityservice/kqalways'
import { addressAt } from '@/platform/geocoder'
import { tellFull } from '@/platform/feedback'
import { journal } from '@/platform/journal'
import { useUserStore } from '@/store/user'
import { storage } from '@/platform/storage'
import type { Place } from '@/utils/distance'
import { succeeded } from '@/utils/request'
import { secondsOnPatrol, setPatrolClock } from './patrol'

/** An address for the server. In a dead spot nobody can look it up: that is done when there is a line. */
interface Wanted extends Place {
  groupId: string
  wanted: 'startAddress' | 'endAddress'
}
type Kept = PatrolEntry | Wanted

/** The server gets so many entries at a time, and what it did not get a minute later. */
const batch = 200
const minute = 60_000

const entriesOf = (userId = 0) => journal<Kept>(`patrol${userId}`)

async function addressOf({ groupId, wanted, longitude, latitude }: Wanted) {
  const { address, unanswered } = await addressAt({ lng: longitude, lat: latitude })
  return { unanswered, told: address ? [{ groupId, [wanted]: address.replaceAll(';', '-') }] : [] }
}

/** What a full phone doesn't take goes to the server from here, but for addresses to look up. */
let unkept: { entry: Kept; userId: number }[] = []

/** Whether the server has everything now. */
async function sendAll(userId: number) {
  const entries = entriesOf(userId)
  const spare = unkept.filter((one) => one.userId === userId && !('wanted' in one.entry))
  if (spare.length) {
    if (!succeeded(await alwaysApi.saveSsjkAll(spare.map(({ entry }) => entry as PatrolEntry)))) return false
    unkept = unkept.filter((one) => !spare.includes(one))
  }
  for (;;) {
    const found = await entries.first(batch)
    // The session of somebody else would not do.
    if (!found.length || userId !== useUserStore().userId) return true
    const isTold = ({ groupId, wanted }: Wanted) => found.some((one) => one.groupId === groupId && wanted in one)
    const open = found.filter((one) => 'wanted' in one).filter((one) => !isTold(one))
    const addresses = await Promise.all(open.map(addressOf))
    const known = found.filter((one) => !('wanted' in one))
    const reply = await alwaysApi.saveSsjkAll([...known, ...addresses.flatMap(({ told }) => told)])
    if (!succeeded(reply)) return false
    setRight(reply.data?.seconds)
    const unanswered = open.filter((_, index) => addresses[index]!.unanswered)
    for (const { no: _, ...one } of unanswered) await entries.add(one)
    await entries.drop(found.at(-1)!.no)
    if (unanswered.length) return false
  }
}

/** The phone's clock may have been set forward; what little a call takes is no reason to let the time jump. */
function setRight(seconds?: number) {
  if (storage.get('groupId') && seconds !== undefined && Math.abs(seconds - secondsOnPatrol()) > 30)
    setPatrolClock(seconds)
}

let next: ReturnType<typeof setTimeout> | undefined
function sendLater() {
  next ??= setTimeout(send, minute)
}

async function sendNow() {
  clearTimeout(next)
  next = undefined
  const { userId } = useUserStore()
  const isDone = !userId || (await sendAll(userId).catch(() => false))
  if (!isDone) sendLater()
}
let last = Promise.resolve()
/** One after the other, so that nothing goes out twice. */
export const send = () => (last = last.then(sendNow))

/** Lies on the phone until the server has it, whatever happens to the line or to the app. */
export async function keep(entry: Kept, userId = useUserStore().userId) {
  sendLater()
  await entriesOf(userId)
    .add(entry)
    .catch((error) => {
      console.error('the phone keeps nothing of the patrol', error)
      unkept.push({ entry, userId: userId! })
      tellFull()
    })
}

addEventListener('online', () => void send())
