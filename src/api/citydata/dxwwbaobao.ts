import { request } from '@/utils/request'

export interface ResponsiblePerson {
  userId: number | string
  name: string
  deptId: number | string
  phone: string
  levelName: string
}

/** Those who are responsible for key persons. */
export const responsibilityApi = {
  getBaobaoRen: (query: { keypersonlId: number | string }) =>
    request.list<ResponsiblePerson>('citydata/dxwwbaobao/getBaobaoRen', query),
}
