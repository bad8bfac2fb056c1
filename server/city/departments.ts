import { city, offices, places, province } from './places'

export interface Department {
  deptId: number
  name: string
  parentId: number
  /** Names from the top down to this one, joined by "->". */
  fullName: string
  /** The path above, each name after a "->". */
  pName: string
  /** 1 region, 2 city, 3 district or office, 4 street, 5 community. */
  deptLevel: number
  /** 1: shown in the department pickers. */
  deptShowTree: 0 | 1
  sort: number
  deptAddress: string
}

/** All departments, each after its parent. */
export const departments: Department[] = []

const byId = new Map<number, Department>()
const paths = new Map<number, readonly Department[]>()

function add(deptId: number, name: string, parentId: number, shown: 0 | 1 = 1): number {
  const parent = byId.get(parentId)
  const deptLevel = (parent?.deptLevel ?? 0) + 1
  const sort = departments.filter((other) => other.parentId === parentId).length + 1
  const department: Department = {
    deptId,
    name,
    parentId,
    fullName: parent ? `${parent.fullName}->${name}` : name,
    pName: parent ? `${parent.pName}->${parent.name}` : '',
    deptLevel,
    deptShowTree: shown,
    sort,
    deptAddress: deptLevel < 4 ? `${city}人民路${deptId}号` : `${parent?.name}${name}中心街${(deptId % 40) + 1}号`,
  }
  departments.push(department)
  byId.set(deptId, department)
  paths.set(deptId, [...pathTo(parentId), department])
  return deptId
}

const numbers = { district: 3, office: 11, street: 31, community: 71, section: 151 }

add(1, province, 0)
add(2, city, 1)
for (const [district, streets] of Object.entries(places)) {
  const districtId = add(numbers.district++, district, 2)
  for (const [street, communities] of Object.entries(streets)) {
    const streetId = add(numbers.street++, street, districtId)
    for (const community of communities) add(numbers.community++, community, streetId)
  }
}
for (const [office, sections] of Object.entries(offices)) {
  const officeId = add(numbers.office++, office, 2, 0)
  for (const section of sections) add(numbers.section++, section, officeId, 0)
}

export const department = (id: unknown) => byId.get(Number(id))

/** The id of a department by its name, for sample data. */
export function deptOf(name: string): number {
  const found = departments.find((one) => one.name === name)
  if (!found) throw new Error(`no department ${name}`)
  return found.deptId
}

export const childrenOf = (id: unknown) => departments.filter((one) => one.parentId === Number(id))

/** From the top down to the department itself. */
export function pathTo(id: unknown) {
  return paths.get(Number(id)) ?? []
}

/** Whether a department is that one or lies below it. */
export const isWithin = (id: unknown, top: unknown) => pathTo(id).some((one) => one.deptId === Number(top))

export const within = (top: unknown) => departments.filter((one) => isWithin(one.deptId, top))
