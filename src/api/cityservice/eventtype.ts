import { get } from '@/config'
import { type PageQuery, type PageResult, request } from '@/utils/request'

export interface EventType {
  id: number
  /** 0 at the top. */
  pid: number
  typeName: string
  /** The names from the top down, joined by "-". */
  typeCode: string
  /** The own code, then those above, joined by ",". */
  fullCode: string
  fullId: string
  remark?: string
  icon?: string
  iconColor?: string
}

type Query = PageQuery & { typeCode?: string; workflowPower?: string }

export const eventTypeApi = {
  /** The type of this code with all below it, as far as the deployment and the workflow use them. */
  fetchList(query: Query) {
    const { platformSub } = get('platformSystem')
    const areaPower = platformSub === 'dev' ? undefined : platformSub
    const options = { isPrompt: false, load: false }
    return request.get<PageResult<EventType>>('cityservice/eventtype/page', { ...query, areaPower }, options)
  },
}
