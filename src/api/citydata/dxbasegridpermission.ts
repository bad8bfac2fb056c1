import { request } from '@/utils/request'

/** A grid in which the signed-in user works. */
export interface GridPermission {
  name?: string
  mobile?: string
  /** 0 grid worker, 1 grid head, 2 street head, 4 police officer. */
  userType?: number | string
  deptId?: number | string
  gridName: string
  gridLevel: string
}

export const gridPermissionApi = {
  getBygridIds: () => request.list<GridPermission>('citydata/dxbasegridpermission/getBygridIds'),
}
