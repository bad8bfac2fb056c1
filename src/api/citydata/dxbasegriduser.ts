import { path, request } from '@/utils/request'

/** Somebody who works in a grid. */
export interface GridUser {
  userId: number
  name: string
  mobile: string
  /** Path on the server; may be empty. */
  photo?: string
  /** "0" grid worker, "1" grid head, or the name of a post in a building. */
  userType?: string
  /** "0" grid worker, "4" police officer. */
  type?: string
}

export const gridUserApi = {
  /** Those who serve a resident. */
  getGridUserByDeptId: (query: { deptId: string | number; idCard: string }) =>
    request.list<GridUser>('citydata/dxbasegriduser/getGridUserByDeptId', query, { isPrompt: true, load: true }),
  getGridUserByGridId: (gridId: string | number) =>
    request.list<GridUser>(path`citydata/dxbasegriduser/getGridUserByGridId/${gridId}`, undefined, {
      isPrompt: true,
      silent: true,
      load: false,
    }),
}
