import { path, request, type RequestOptions, resource } from '@/utils/request'

export interface MassPreventionOrg {
  id: number
  groupName: string
}

export interface MassPreventionMember {
  id: number
  zuzhiId: number
  name: string
  phone: string
}

const quiet: RequestOptions = { isPrompt: false, load: false }

/** Organisations of neighbours who look after their quarter, and the members of their teams. */
export const massPreventionOrgApi = {
  fetchList: resource<MassPreventionOrg>('citydata/dxhvqunfangzuzhi', quiet).fetchList,
  myZuzhi: () => request.list<MassPreventionOrg>('citydata/dxhvqunfangzuzhi/myZuzhi', undefined, quiet),
}
export const massPreventionTeamApi = {
  fetchList: resource<MassPreventionMember>('citydata/dxhvqunfangduiwu', quiet).fetchList,
  /** The users behind some members, whose ids are joined by ",". */
  convertToUserId: (ids: string) =>
    request.get<string>(path`citydata/dxhvqunfangduiwu/convertToUserId/${ids}`, undefined, quiet),
}
