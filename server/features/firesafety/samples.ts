/*
 * Builds the first rows of the units table from short tuples. The community in each tuple decides
 * the department, the police station, the place on the map and the two people in charge, whose
 * names and phones are copied into the row. The rows begin outside any handover, with isXfdd '0'
 * and no ywId.
 */
import type { FireSafetyUnit } from '../../../src/api/citydata/dxjdrhdwgl'
import { deptOf } from '../../city/departments'
import { people } from '../../city/people'
import { positionOf } from '../../city/plan'
import { stationOf } from '../../city/stations'

/**
 * The username must exist among people, otherwise reading its fields below throws.
 */
const account = (username: string) => people.find((one) => one.username === username)!

type Sample = [name: string, type: string, community: string, grade: string, space: number, head: string]
const samples: Sample[] = [
  ['柳荫农贸市场', '1', '杨柳社区', '二级', 5200, '范立新'],
  ['好邻居超市杨柳店', '1', '杨柳社区', '一般', 860, '陶小燕'],
  ['荷塘幼儿园', '2', '荷塘社区', '二级', 2100, '姜晓燕'],
  ['春晖养老院', '3', '春晖社区', '二级', 3400, '严国平'],
  ['晨光快捷酒店', '4', '晨光社区', '三级', 1900, '尤文斌'],
  ['望湖木材加工厂', '5', '望湖社区', '二级', 4700, '费长春'],
]

/**
 * The index gives each unit its own address and phone: the first stands at number 6, the second at
 * 10, the sixth at 26, and the phones end in 01 to 06.
 */
export const units = samples.map(([unitMc, unitType, community, xfGrade, floorSpace, headXm], index) => {
  const station = stationOf(deptOf(community))
  // The officer follows from the station and not from the community, so communities that share a
  // station share the officer too.
  const officer = account(station.name === '望湖派出所' ? 'staff41' : 'police')
  const worker = account(community === '杨柳社区' ? 'worker' : 'staff21')
  const { lon, lat } = positionOf(community)!
  return {
    unitMc,
    unitType,
    locationaddress: `${community}中心街${index * 4 + 6}号`,
    longitude: lon,
    latitude: lat,
    policeUserId: officer.userId,
    policeUserName: officer.nickname,
    policeTel: officer.phone,
    belongDeptId: deptOf(community),
    deptId: station.deptId,
    gridmanName: worker.nickname,
    gridmanTel: worker.phone,
    xfGrade,
    floorSpace,
    headXm,
    tel: `139000006${String(index + 1).padStart(2, '0')}`,
    photo: '',
    file: '',
    isXfdd: '0',
    ywState: '',
    ywId: null,
    ywCode: '',
  } satisfies Partial<FireSafetyUnit>
})
