import { childrenOf, departments, pathTo } from './departments'

/** The police stations, each named after the street or town in which it stands. */
export const stations = departments.filter(({ name }) => name.endsWith('派出所'))

/** The station that looks after a department: that of its street, else one in the same district. */
export function stationOf(deptId: unknown) {
  const path = pathTo(deptId)
  const near = [...path.toReversed(), ...childrenOf(path[2]?.deptId)].map(({ name }) => name.slice(0, 2))
  const found = near.flatMap((start) => stations.find(({ name }) => name.startsWith(start)) ?? [])
  return found[0] ?? stations[0]!
}
