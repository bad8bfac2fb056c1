import { type PageQuery, type PageResult, request, resource } from '@/utils/request'

/** An activity of the community; the app only reads it. Times are the city's, "2026-07-09 09:00:00". */
export interface Activity {
  id: number
  doingsMc: string
  doingsTypeId: number
  doingsTypeMc: string
  doingsClass: string
  /** The rule it follows, and how it is evaluated. */
  contrastName: string
  evaluateTypeName: string
  picture?: string | null
  address: string
  doingsKssj: string
  doingsJssj: string
  enrollKssj: string
  enrollJssj: string
  enrollNum: number
  ybmCount?: number | null
  /** In lists above 0 where the user has enrolled. */
  enrollUserId?: number | null
  /** 0 under review, 10 running, 15 scored, 20 ended, 99 withdrawn. */
  doingsStatus: number | string
  /** 0 awaits its review, 1 approved, 2 rejected. */
  spStatus: number | string
  /** Whether participants sign in, write records and are scored: 1 or 0. */
  sfSign: number | string
  sfNotes: number | string
  sfGrade: number | string
  doingsContent: string
  /** The programme as JSON text of a list of `{ kssj, explain }`. */
  timeJson?: string | null
}

const name = 'civora/dxdoingstymain'
const quiet = { isPrompt: false, load: false }

export const doingsMainApi = {
  ...resource<Activity>(name, quiet),
  /** Those in which the user has enrolled. */
  myPage: (query: Partial<PageQuery>) => request.get<PageResult<Activity>>(`${name}/myPage`, query, quiet),
}
