/*
 * Turns one plan of routes into sample rows for routes, spots, finished tours and punches. Rows
 * refer to each other by position: the place of a route in the plan becomes its id, and the spots
 * carry that same number as addressId. Tours and punches are then laid over the spots of the first
 * route, with times counted back from the day the module loads.
 */
import type { PatrolPunch, PatrolRoute, PatrolSpot, PatrolTour } from '../../../src/api/cityservice/kqpatrolpunch'
import { landmarks, pointAt } from '../../city/plan'
import { people } from '../../city/people'
import { daysFrom, later } from '../../core/time'

/**
 * A route keeps just the time of day at which it ends; the dated deadline is worked out on
 * request.
 */
export type Route = Omit<PatrolRoute, 'deadline'> & { until: string }
export type Tour = PatrolTour & { createUserId: number }
export type Punch = PatrolPunch & { createUserId: number; createUserName: string; addressId: number }

/**
 * Order matters, since ids are counted from it: a route put in front would renumber the others and
 * take over the sample tours, which name addressId 1. A range may be null, and a route may have no
 * spots.
 */
const plan: Record<string, [until: string, spots: [name: string, range: number | null][]]> = {
  中心城区巡逻路线: [
    '22:00:00',
    [
      ['万和广场', 120],
      ['市民服务中心', 80],
      ['市图书馆', 80],
      ['市人民政府', null],
    ],
  ],
  府前路校园安全路线: [
    '18:00:00',
    [
      ['市第一中学', 100],
      ['市人民医院', 150],
      ['职业技术学院', 150],
    ],
  ],
  东市场夜间巡逻路线: ['23:30:00', []],
}
export const routes = Object.entries(plan).map(([patrolName, [until]], index): Route => ({
  id: index + 1,
  patrolName,
  until,
}))
/**
 * The outer index counts routes, even empty ones, so it matches the ids above. spotOrder begins at
 * 1 again on each route.
 */
export const spots = Object.values(plan).flatMap(([, spots], index) =>
  spots.map(([spotName, spotRange], place): Partial<PatrolSpot> => {
    // The name must be exactly that of a landmark, for the coordinates come from there and there
    // is no fallback.
    const { lon: spotLng, lat: spotLat } = pointAt(landmarks.find(({ name }) => name === spotName)!)
    const spotAddress = `湖滨区${spotName}正门`
    return { addressId: index + 1, spotName, spotOrder: place + 1, spotLng, spotLat, spotAddress, spotRange }
  }),
)

/** Tours that colleagues have finished on the first route: who, how many days ago, at what time. */
const past: [username: string, days: number, time: string][] = [
  ['staff21', 0, '00:10:00'],
  ['worker', -1, '16:20:00'],
  ['director', -1, '09:15:00'],
  ['police', -1, '20:05:00'],
  ['worker', -4, '15:40:00'],
  ['staff21', -4, '10:30:00'],
]
const onFirst = spots.filter(({ addressId }) => addressId === 1)
/**
 * Ids fall from 6 to 1 and each person's later tour stands before the earlier one, which is the
 * order a search for somebody's latest tour counts on.
 */
export const tours = past.map(([username, days, time], index): Tour => ({
  id: past.length - index,
  createUserId: people.find((person) => person.username === username)!.userId,
  addressId: 1,
  addressName: routes[0]!.patrolName,
  startTime: daysFrom(days, time),
  endTime: later(daysFrom(days, time), 0.75),
  expirationTime: daysFrom(days, '22:00:00'),
}))
/**
 * Punches lie a quarter of an hour apart, so a tour begun at 16:20 has them at 16:20, 16:35, 16:50
 * and 17:05, the last being its endTime of 0.75 hours later. A fifth spot on the first route would
 * need a longer tour. spotId assumes that the spots of the first route are numbered from 1 in
 * their listed order.
 */
export const punches = tours.flatMap(({ id: punchId, createUserId, startTime }) =>
  onFirst.map(({ spotName = '' }, index): Partial<Punch> => ({
    punchId,
    createUserId,
    createUserName: people.find(({ userId }) => userId === createUserId)!.nickname,
    addressId: 1,
    spotId: index + 1,
    spotName,
    createTime: later(startTime, index / 4),
  })),
)
