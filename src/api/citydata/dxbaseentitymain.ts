import { type PageQuery, type PageResult, path, request } from '@/utils/request'

/** An item of the grid's address tree: a compound, a building, a house. */
export interface AddressEntity {
  id: number | string
  /** 0 at the top. */
  pid: number | string
  ywBh: string
  ywMc: string
  /** Names from the top down, joined by "->". */
  ywMcPath: string
  typeCode: 'entity_village' | 'entity_bungalow' | 'entity_building' | 'entity_single' | 'entity_house'
  typeMc: string
  /** JSON text of further fields, `code` among them. */
  fieldJson: string | null
  deptName: string
  contactName: string
  contactTel: string
  /** "是" at the last level. */
  isMj: string
  householdNum?: number
  residentNum?: number
}

export const entityApi = {
  entityPage: (query: Partial<PageQuery>) =>
    request.get<PageResult<AddressEntity>>('citydata/dxbaseentitymain/page', query),
  getEntity: (id: string | number) => request.get<AddressEntity>(path`citydata/dxbaseentitymain/${id}`),
}
