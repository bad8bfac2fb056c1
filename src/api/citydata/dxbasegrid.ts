import { type PageQuery, type PageResult, path, request, type RequestOptions } from '@/utils/request'
import type { AddressEntity } from './dxbaseentitymain'
import type { GridUser } from './dxbasegriduser'

type Id = number | string

export interface Grid {
  id: Id
  /** Names from the top department down, joined by "->". */
  deptName: string
}

/** A grid as lists show it. */
export interface GridRecord extends Grid {
  pid: Id
  gridName: string
  gridLevel: string
  /** 0: a basic grid, else one for a purpose of its own. */
  gridType?: number
  /** The head of the grid. */
  zname?: string
  mobile?: string
}

interface GridQuery {
  lat: number | string
  lng: number | string
  /** "WGJB_5" is a community, "WGJB_7" a grid worker's area. */
  gridLevel: string
}

/** A grid ("village", `pId` being the grid's own `pid`), or what lies in one item of its address tree ("building"). */
export type GridScope =
  { gridId: number; queryType: 'village'; pId: Id; type: 0 } | { gridId: number; queryType: 'building'; pId: number }

export type EntityCounts = Partial<
  Record<
    'entity_village' | 'entity_bungalow' | 'entity_building' | 'entity_single' | 'residentNum' | 'hujiNum' | 'flownum',
    number | string
  >
>

/** How many families have the same special kinds, whose codes are joined by ",". */
export interface SpecialFamilyCount {
  special: string | null
  num: number | string
}

interface EntityFamily {
  id: Id
  /** Key of the dictionary `zdjtlx`. */
  familyType: string
  memeberCount: number
  /** The head of the household and the phone. */
  master: string
  ownTel: string
  /** Its keys are the population kinds found among the members. */
  memeberLabel: object | null
  special: string | null
}

interface UnitsAndFloors {
  units: number
  layers: number
  huSum: number
  juMinSum: number
  /** The head of the building. */
  name?: string
  tel?: string
}

/** A cell of a building's floor plan: a house with its number, or the label of a floor, such as "3层". */
export interface LayoutCell {
  text: string
  type: string
  x: number
  y: number
}

export interface FloorPlan {
  /** How many columns each unit has. */
  houses: number[]
  /** JSON text of `LayoutCell`s. */
  layout: string
}

interface HouseFamily {
  familyId: Id
  huzhu: string
  tel: string
  chengyuan: number
  familyType: string
  special: string | null
  icons: object | null
}

interface HouseFamilies {
  houseBianhao: string
  lists: HouseFamily[]
}

const quiet: RequestOptions = { isPrompt: false, load: false }
const waiting: RequestOptions = { isPrompt: false, load: true }
const entities = 'citydata/dxbaseentitymain'

/** A resident, in one community. */
interface Resident {
  idCard: string
  deptId: Id
}

/** The compound in which a resident lives, with the staff of its property service. */
interface Estate {
  name: string
  /** Markup. */
  jianjie?: string
  mapList: { name: string; mobile: string }[]
}

/** The grid that holds a point, if any. */
export const getGridData = (query: GridQuery) =>
  request.post<Grid | null>('citydata/dxbasegrid/getGridData/', query, quiet)

/** What the pages ask that lead from a grid down to its families. */
export const gridEntityApi = {
  getWgList: (query: Partial<PageQuery>) =>
    request.get<PageResult<GridRecord>>('citydata/dxbasegrid/entity/page', query, quiet),
  getByUserByGridId: (scope: GridScope) =>
    request.search<GridUser>('citydata/dxbasegriduser/getByUserByGridId', scope, quiet),
  getEntityListByGridId: (scope: GridScope) =>
    request.search<AddressEntity>(`${entities}/getEntityListByGridId`, scope, waiting),
  getPageCountList: (scope: GridScope) =>
    request.post<EntityCounts | null>(`${entities}/getPageCountList`, scope, quiet),
  getSpecialFamily: (scope: GridScope) =>
    request.search<SpecialFamilyCount>('citydata/dxbasefamily/getSpecialFamily', scope, quiet),
  getFamilyByEntityId: (id: Id) => request.list<EntityFamily>(path`citydata/dxbasefamily/getFamilyByEntityId/${id}`),
  getHouseUnitAndLayer: (building: { pId: number }) =>
    request.post<UnitsAndFloors | null>(`${entities}/getHouseUnitAndLayer`, building, quiet),
  /** `unit` and `floor` count from 0. */
  getHouseListData: (asked: { pId: Id; unit: number; floor: number }) =>
    request.post<FloorPlan | null>(`${entities}/getHouseListData`, asked, quiet),
  /** `codes` are those of houses, joined by ",". */
  getFamilyDataList: (asked: { pId: Id; codes: string }) =>
    request.search<HouseFamilies>(`${entities}/getFamilyDataList`, asked, quiet),

  getEntityMainIdByIdCardAndDeptId: (resident: Resident) =>
    request.post<Estate | null>(`${entities}/getEntityMainIdByIdCardAndDeptId`, resident, quiet),
  /** As it is shown. */
  getHeatingTemperature: (resident: Resident) =>
    request.post<string | null>(`${entities}/getHeatingTemperature`, resident, quiet),
}
