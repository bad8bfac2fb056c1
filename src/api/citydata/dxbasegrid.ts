import { request } from '@/utils/request'

export interface Grid {
  id: number | string
  /** Names from the top department down, joined by "->". */
  deptName: string
}

interface GridQuery {
  lat: number | string
  lng: number | string
  /** "WGJB_5" is a community, "WGJB_7" a grid worker's area. */
  gridLevel: string
}

/** The grid that holds a point, if any. */
export const getGridData = (query: GridQuery) =>
  request.post<Grid | null>('citydata/dxbasegrid/getGridData/', query, { isPrompt: false, load: false })
