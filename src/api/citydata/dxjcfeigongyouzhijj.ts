import { type PageQuery, type PageResult, request, type RequestOptions, resource } from '@/utils/request'

/** A private enterprise. Yes and no are "1" and "0". */
export interface EconomicOrg {
  id: number
  /** JSON text of a list with one `{ fileType, url }`. */
  photo: string
  deptId: number | string
  deptName: string
  gridId: string
  qiyeCode: string
  qiyeName: string
  qiyeType: string
  qiyeTel: string
  chenglitime: string | null
  fuzhename: string
  fuzhetel: string
  qiyeShuliang: number
  qiyeAddress: string
  workingarea: number
  qiyeManagerCardtype: number | string
  qiyeManagerIdcard: string
  qiyeManagerName: string
  qiyeManagerTel: string
  isfarendangyuan: string
  isdaibiao: string
  qiyeZhibaoName: string
  qiyeZhibaoTel: string
  isWeihua: string
  yinhuanType: string
  guanzhu: string
  isJubei: string
  isDangzu: string
  dangyuanShuliang: number
  dzzType: string
  isGonghui: string
  gonghuiShuliang: number
  isGongqingtuan: string
  tuanyuanShuliang: number
  isFulian: string
  funvShuliang: number
  isTezhong: string
  jingyingFanwei: string
  qiyejianjie: string
  address: string
  remark: string
}

export type AssignedKind = 'ziLian' | 'djzdy' | 'hlzy'

/** Somebody who is there to help an organisation. */
export interface AssignedPerson {
  peopleType: AssignedKind
  name: string
  phone: string
}

/** All people of one organisation, economic ("jingji") or social ("shehui"); each list is JSON text. */
export interface AssignedPeopleSave {
  pid: string
  type: string
  zilian: string
  djzdy: string
  hlzy: string
}

const quiet: RequestOptions = { isPrompt: false, load: false }
const plain = resource<EconomicOrg>('citydata/dxjcfeigongyouzhijj/', quiet)
const people = 'citydata/dxjcfeigongyoupeople'

export const economicOrgApi = {
  fgyPage: plain.fetchList,
  getFgy: plain.getObj,
  addEntity: plain.addObj,
  updateEntity: plain.putObj,
  deleteEntity: plain.delObj,
  fetchPeopleList: (query: PageQuery) => request.get<PageResult<AssignedPerson>>(`${people}/page`, query, quiet),
  addPeople: (lists: AssignedPeopleSave) => request.post(people, lists, quiet),
}
