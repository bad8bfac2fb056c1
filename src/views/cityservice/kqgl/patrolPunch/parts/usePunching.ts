import { computed, ref } from 'vue'
import {
  patrolPunchApi,
  type PatrolRoute,
  patrolRouteApi,
  type PatrolSpot,
  patrolTourApi,
} from '@/api/cityservice/kqpatrolpunch'
import { noPosition } from '@/core/patrol'
import { showModal, showToast } from '@/platform/feedback'
import { locate, type Position } from '@/platform/location'
import { onHide, topPage, usePage } from '@/platform/pages'
import { kilometres } from '@/utils/distance'
import { type ApiResponse, refusalOf, replyTo, succeeded } from '@/utils/request'
import { currentState } from './tourState'

/** A route with its checkpoints, and how far the user has come on it. */
export interface Tour extends PatrolRoute {
  spots: PatrolSpot[]
  /** Ids of the checkpoints that are done, as text. */
  punched: string[]
  state: string
  patrolTime: string
  expirationTime: string
}

const toMinute = (time = '') => time.slice(0, -3)
const unknown = { state: '', patrolTime: '', expirationTime: '' }

/** Routes without a checkpoint lead nowhere. */
async function findTours(): Promise<ApiResponse<Tour[]>> {
  const [routes, spots] = await Promise.all([patrolRouteApi.getAllAvailable(), patrolRouteApi.getAvailableSpot()])
  const refusal = [routes, spots].find((reply) => !succeeded(reply))
  if (refusal) return { ...refusal, data: [] }
  const spotsOf = ({ id }: PatrolRoute) =>
    spots.data
      .filter(({ addressId }) => String(addressId) === String(id))
      .toSorted((one, other) => one.spotOrder - other.spotOrder)
  const tours = routes.data.map((route) => ({ ...route, ...unknown, spots: spotsOf(route), punched: [] }))
  return { code: 0, data: tours.filter(({ spots }) => spots.length) }
}

/** The routes, where the user stands, and what can be punched from there. `tell` speaks to the map. */
export function usePunching(tell: (action: string, data?: unknown) => void) {
  const page = usePage()
  const tours = ref<Tour[]>([])
  const place = ref(0)
  /** The one that shows first. */
  const start = ref(0)
  const tour = computed(() => tours.value[place.value])

  // ---- Where the user stands

  const position = ref<Position>()
  // Whoever comes back may stand elsewhere.
  onHide(() => (position.value = undefined))
  let isLost = false
  async function fix() {
    const found = await locate().catch(() => undefined)
    // Told once, not at every try.
    if (!found && !isLost) showToast({ text: noPosition, duration: 3000 })
    isLost = !found
    if (found) position.value = found
    return found
  }

  const isNear = ({ spotRange, spotLng, spotLat }: PatrolSpot) =>
    !!position.value &&
    (!Number(spotRange) ||
      kilometres(position.value, { longitude: spotLng, latitude: spotLat }) * 1000 <= Number(spotRange))
  const isPunched = ({ id }: PatrolSpot) => !!tour.value?.punched.includes(String(id))
  /** Right after a punch a second tap must not ask for a new tour. */
  const justPunched = ref<number>()
  /** One at a time: another one would be passed over. */
  const isOpen = (spot: PatrolSpot) =>
    isNear(spot) && justPunched.value !== spot.id && (sending.value ?? spot.id) === spot.id

  let checking = false
  async function check() {
    if (checking || !tour.value) return
    if (isUnknown) void refresh()
    checking = true
    const found = await fix()
    checking = false
    if (!found) return
    justPunched.value = undefined
    const near = tour.value.spots.filter((spot) => Number(spot.spotRange) && isNear(spot))
    tell('currentPoint', { lat: found.latitude, long: found.longitude, near: near.map(({ id }) => id) })
  }

  // ---- How far the tour is

  let latest = 0
  /** The server didn't say: it is asked again with the next look at the position. */
  let isUnknown = false
  async function refresh() {
    const asked = tour.value
    const question = ++latest
    // Another try would leave a slow answer unheard.
    isUnknown = false
    if (!asked) return
    const reply = await patrolPunchApi.getRecently(asked.id).catch(() => undefined)
    if (question !== latest) return
    isUnknown = !succeeded(reply)
    if (!reply || isUnknown) return
    const { pra } = reply
    asked.state = currentState(pra)
    asked.patrolTime = pra ? [pra.startTime, pra.endTime].filter(Boolean).map(toMinute).join('至') : ''
    asked.expirationTime = toMinute(pra?.expirationTime)
    asked.punched = reply.data.map(({ spotId }) => String(spotId))
    tell('labelChange', { punched: asked.spots.filter(isPunched).map(({ id }) => id) })
  }

  function turnTo(index: number) {
    place.value = index
    if (!tour.value) return
    Object.assign(tour.value, unknown)
    return showTour()
  }
  function showTour() {
    if (!tour.value) return
    tell('changeAddress', { data: tours.value.map(({ spots }) => spots), index: place.value })
    return refresh()
  }

  async function load() {
    const reply = await findTours()
    if (!succeeded(reply)) return reply
    tours.value = reply.data
    if (!reply.data.length) showToast('暂无可用巡逻路线')
    const latest = await patrolTourApi.getOneByUserId().catch(() => undefined)
    const last = tours.value.findIndex(({ id }) => String(id) === String(latest?.data?.addressId))
    start.value = Math.max(last, 0)
    void turnTo(start.value)
    return reply
  }

  // ---- Punching

  /** The checkpoint whose punch is on its way, which takes long where the network is weak. */
  const sending = ref<number>()
  /** Whoever has turned to another route before the answer came is still on this one. */
  async function punch(spot: PatrolSpot, asked = tour.value!, isCreateNew?: true) {
    if (sending.value) return
    sending.value = spot.id
    const reply = await replyTo(
      patrolPunchApi.pointPunch({
        spotId: spot.id,
        addressId: asked.id,
        spotName: spot.spotName,
        expirationTime: asked.deadline,
        spotCount: asked.spots.length,
        long: spot.spotLng,
        lat: spot.spotLat,
        addressName: asked.patrolName,
        index: asked.spots.indexOf(spot),
        ...(isCreateNew && { isCreateNew }),
      }),
    )
    sending.value = undefined
    // Whoever has left is told, not asked.
    if (String(reply.code) === '2' && topPage() === page) return beginTour(spot, asked)
    // The server may have a punch of which the phone heard nothing.
    void refresh()
    if (!succeeded(reply)) return showToast(refusalOf(reply))
    showToast('打卡成功')
    justPunched.value = spot.id
    asked.punched.push(String(spot.id))
  }

  async function beginTour(spot: PatrolSpot, asked = tour.value!) {
    if (sending.value) return
    const { confirm } = await showModal({ title: '温馨提示', content: '是否开启新打卡路线', confirmText: '确认' })
    if (!confirm || !tours.value.includes(asked)) return
    asked.punched = []
    await punch(spot, asked, true)
  }

  return { tours, start, tour, load, fix, check, showTour, turnTo, isPunched, isOpen, sending, punch, beginTour }
}
