import { type PageQuery, type PageResult, request, resource } from '@/utils/request'
import type { FireSafetyUnit } from './dxjdrhdwgl'

/** A search for fire hazards in a unit, kept in step with its workflow. */
export interface FireInspection {
  id: number
  ywId: number
  createTime: string
  createUserId: number
  createUserName: string
  unitMc: string
  ywState: string
  inspectStatus: string
  blTaskNames: string
  /** By when a hazard must be gone. */
  termTime?: string
  returnState?: string
  findDescribe?: string
}

/** With the number of its inspections. */
export type ResponsibleUnit = FireSafetyUnit & { count?: number | string }

const base = 'citydata/dxjdrhxfjg'
const options = { isPrompt: false }

export const fireInspectionApi = {
  fetchList: resource<FireInspection>(base, options).fetchList,
  getJdrhAppPage: (query: PageQuery) =>
    request.post<PageResult<ResponsibleUnit>>(`${base}/getJdrhAppPage`, query, options),
}
