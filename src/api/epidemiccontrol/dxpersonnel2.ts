import { type PageResult, request } from '@/utils/request'

type Id = number | string

/** Somebody under control, as transfers and changes of identity know them. */
export interface EpidemicPerson {
  id: Id
  name: string
  /** Such as "密接人员". */
  identity: string
  /** Such as "居家隔离". */
  state?: string
  idcard: string
  tel: string
  /** District, street and community. */
  xsqBmName: string
  jdBmName: string
  sqBmName: string
  /** Who answers for the person, then the same at each level from the community up to the city. */
  qrUserName: string
  qrUserId?: Id | null
  sqUserId?: Id | null
  jdUserId?: Id | null
  xsqUserId?: Id | null
  sjUserId?: Id | null
  /** The workflow that the person is in. */
  pointWfId?: Id | null
  /** The isolation point where the person was last. */
  lastPointId?: Id | null
}

export const personnelApi = {
  /** All of these persons, in their order. */
  fetchCardList: (ids: Id[]) =>
    request.get<PageResult<EpidemicPerson>>(
      'epidemiccontrol/dxpersonnel2/cardpage',
      { current: 1, size: ids.length, ids: ids.join() },
      { isPrompt: false, load: false },
    ),
}
