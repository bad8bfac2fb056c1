import { type PageQuery, type PageResult, request, resource } from '@/utils/request'

/** What a department offers, and teams of the communities take on. */
export interface SocialWorkActivity {
  id: number
  hdName: string
  /** The cover's path, if it has one. */
  hdCover: string | null
  hdKsTime: string
  hdJsTime: string
  address: string
  fbDeptName: string
  hdTypeName: string
  hdContactsName: string
  hdContactsTel: string
  hdContent: string
  /** How many have claimed it, and how often the user has. */
  rlsl: number
  wdrl: number
}

/** In whose name an activity is claimed. */
export interface SocialWorkClaim {
  hdId: number
  hdName: string
  rlDeptId: number | string
  rlDeptName: string
  /** 1 a volunteer team, 2 a party organisation, 3 the community. */
  rlTypeId: 1 | 2 | 3
  rlTypeName: string
}

const base = 'cityservice/socialworkhdmanage'
const quiet = { isPrompt: false, load: false }
const waiting = { isPrompt: false, load: true }

export const socialWorkActivityApi = {
  fetchList: (query: Partial<PageQuery>) =>
    request.get<PageResult<SocialWorkActivity>>(`${base}/appPage`, query, waiting),
  getObj: resource<SocialWorkActivity>(base, waiting).getObj,
}
export const socialWorkTeamApi = {
  myList: () =>
    request.list<{ id: number; ranksName: string }>(
      'cityservice/socialworkvolunteerteammanage/myList',
      undefined,
      quiet,
    ),
}
export const socialWorkPartyOrgApi = {
  myList: () =>
    request.list<{ id: number; dangorgaName: string }>('cityservice/socialworkpartyorga/myList', undefined, quiet),
}
export const socialWorkClaimApi = {
  addObj: (claim: SocialWorkClaim) => request.post('cityservice/socialworkhdclaim', claim),
}
