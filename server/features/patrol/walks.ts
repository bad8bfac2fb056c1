/*
 * Makes sample patrols with their tracks by walking a point along a line of street corners. Each
 * walk gives one group and, from the same position in the list, the points that carry its id.
 * Groups are built first because the points take their start time from them.
 */
import type { PatrolGroup, TrackPoint } from '../../../src/api/cityservice/kqalways'
import { pointAt, type Spot } from '../../city/plan'
import { userOf } from '../../city/people'
import { daysFrom, later } from '../../core/time'

/**
 * At least two corners are needed, since a position is always found between one corner and the
 * next.
 */
type Walk = [days: number, time: string, minutes: number, from: string, to: string, corners: [number, number][]]

/** Along the streets of the town, whose corners are counted in blocks from its middle. */
const walks: Walk[] = [
  [
    -1,
    '15:05:00',
    42,
    '湖滨区人民路12号',
    '湖滨区中心大街8号',
    [
      [0, 0],
      [2, 0],
      [2, 1],
      [0, 1],
    ],
  ],
  [
    -1,
    '09:10:00',
    65,
    '湖滨区中心大街3号',
    '湖滨区中心大街3号',
    [
      [0, 0],
      [0, 2],
      [-2, 2],
      [-2, 0],
      [0, 0],
    ],
  ],
  [
    -3,
    '09:02:00',
    38,
    '湖滨区府前路6号',
    '湖滨区学府路21号',
    [
      [0, 1],
      [-3, 1],
      [-3, 2],
    ],
  ],
]

/**
 * Time between two points. It should divide the length of each walk evenly, or the last point
 * would fall short of the end.
 */
const seconds = 20
/** After so many steps of all, on the way from corner to corner. */
function spotOn(corners: [number, number][], part: number): Spot {
  // Whole part is the leg, fraction the way along it: with four corners, part 0.5 gives 1.5,
  // halfway between the second and third. The cap just below the last corner keeps a next corner
  // available at part 1. Legs take equal time whatever their length.
  const at = Math.min(part * (corners.length - 1), corners.length - 1.0001)
  const [[column, row], [nextColumn, nextRow]] = [corners[Math.floor(at)]!, corners[Math.floor(at) + 1]!]
  return { column: column + (nextColumn - column) * (at % 1), row: row + (nextRow - row) * (at % 1) }
}

export const groups = walks.map(([days, time, minutes, startAddress, endAddress], index): PatrolGroup => {
  const startTime = daysFrom(days, time)
  return {
    id: index + 1,
    createUserId: userOf('worker'),
    createUserName: '陈建国',
    createTime: startTime,
    typeModel: '',
    startTime,
    endTime: later(startTime, minutes / 60),
    startAddress,
    endAddress,
  }
})

/**
 * 42 minutes make 126 steps and 127 points, numbered 0 to 126. The extra one puts a point on the
 * start as well as on the end, where its time equals the group's endTime.
 */
export const points = walks.flatMap(([, , minutes, , , corners], index) => {
  const steps = (minutes * 60) / seconds
  return Array.from({ length: steps + 1 }, (_, step): TrackPoint & { groupId: number; no: number } => {
    const { lon, lat } = pointAt(spotOn(corners, step / steps))
    const createTime = later(groups[index]!.startTime, (step * seconds) / 3600)
    return { groupId: index + 1, no: step, longitude: lon, latitude: lat, createTime }
  })
})
