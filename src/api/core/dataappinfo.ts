import { type PageQuery, type PageResult, request, resource } from '@/utils/request'
import { toQuery } from '@/utils/query'

/** A record of any data app. */
export interface DataAppRecord {
  id: number
  appCode: string
  appName: string
  /** The record of another app that it hangs below. */
  pid?: number | string | null
  deptId?: number | string | null
  deptName?: string | null
  /** The fields of the app's form as JSON text; the shown text of a choice stands under "$" and its field's name. */
  appInfo: string
  examineState?: '填报中' | '审核中' | '已审核'
  /** The instance of the app's workflow through which it was made. */
  workflowId?: number | null
  createUserName?: string
  createTime?: string
  modifyUserName?: string
  modifyTime?: string
}

/** Also takes values of the records' own fields. */
export interface DataAppQuery extends Partial<PageQuery> {
  appCode?: string
  pid?: string | number
  /** The department with all below it. */
  deptIdAll?: string | number
}

/** Which records to count or read. */
export interface AppInfoQuery {
  /** One or several, joined by ",". */
  appCode: string
  deptId?: string | number
  condItionList?: { name: string; value: unknown; valueType: 'string'; expression: 'eq' }[]
}

/** The convenience points and the places of the city as one list. */
export interface PointQuery extends DataAppQuery {
  /** Part of a title or address. */
  address?: string
  /** The name of a kind of point, or of one below it. */
  type?: string
}
const bothApps = { bmxxCode: 'sqsp_bmxx', csxjCode: 'cvra_csxj' }

const { getObj, addObj, putObj, delObj } = resource<DataAppRecord>('core/dataappinfo')
const quiet = { isPrompt: false, load: false }

const listAt = (name: string, { current, size, appCode, pid }: DataAppQuery) =>
  `core/dataappinfo/${name}?${toQuery({ current, size, appCode, pid })}`
const list = (name: string, query: DataAppQuery) => request.post<PageResult<DataAppRecord>>(listAt(name, query), query)

export const dataAppInfoApi = {
  getObj,
  addObj,
  putObj,
  delObj,
  fetchList: (query: DataAppQuery) => list('page', query),
  /** For apps that may be read without a session. */
  fetchListNm: (query: DataAppQuery) => list('pagenm', query),
  fetchListMerge(query: PointQuery) {
    const all = { ...bothApps, ...query, current: 1, size: 10000 }
    return request.search<DataAppRecord>(listAt('merge/page', all), all)
  },
  count: (query: AppInfoQuery) =>
    request.post<number>('core/dataappinfo/getAppInfoData', { ...query, type: 'count' }, quiet),
  /** The records' own fields side by side with those of their forms. */
  listMap: (query: AppInfoQuery) =>
    request.search<Record<string, unknown>>('core/dataappinfo/getAppInfoData', { ...query, type: 'listMap' }),
}
