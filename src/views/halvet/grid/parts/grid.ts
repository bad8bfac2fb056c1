import type { DictItem } from '@/api/admin/dict'
import type { AddressEntity } from '@/api/citydata/dxbaseentitymain'
import type { SpecialFamilyCount } from '@/api/citydata/dxbasegrid'
import type { GridUser } from '@/api/citydata/dxbasegriduser'
import { sumOf } from '@/components/board/board'
import type { RecordCard } from '@/components/page/recordList'

type GridWorker = Pick<GridUser, 'name'> & Partial<GridUser>

/** Who looks after a grid, as its pages hand it on. */
export interface GridStaff {
  /** The head of the grid. */
  zname?: string
  mobile?: string
  wgUserList: GridWorker[]
  ygyjUserList: GridWorker[]
}

/** How many families there are of each special kind: one with two kinds counts under both. */
export const familiesByKind = (kinds: DictItem[], groups: SpecialFamilyCount[]) =>
  kinds.map(({ value, label }) => {
    const counted = groups.filter(({ special }) => special?.includes(value))
    return { value, label, total: sumOf(counted, 'num') }
  })

const pictures: Record<string, string> = {
  小区: '/static/images/grid/village.svg',
  平房区: '/static/images/grid/bungalow.svg',
  楼宇: '/static/images/grid/building.svg',
}

/** A compound or a building, with how many live there. */
export const entityCard = (
  { typeMc }: AddressEntity,
  open: RecordCard<AddressEntity>['open'],
): RecordCard<AddressEntity> => ({
  title: 'ywMc',
  picture: pictures[typeMc] ? () => pictures[typeMc] : undefined,
  lines: [
    { label: '类型：', value: 'typeMc' },
    { label: '共计户数：', value: ({ householdNum }) => householdNum ?? 0 },
    { label: '共计人数：', value: ({ residentNum }) => residentNum ?? 0 },
    { label: '部门名称：', value: 'deptName' },
  ],
  open,
})
