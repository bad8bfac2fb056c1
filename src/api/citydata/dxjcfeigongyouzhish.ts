import { request, type RequestOptions, resource } from '@/utils/request'

/** A social organisation, or a place of which only the basic data is collected. Yes and no are "1" and "0". */
export interface SocialOrg {
  id: number
  /** A key of the dictionary `zdshzzlx`; "4" to "7" are the places. */
  zuzhiType: string
  /** Both JSON texts of a list with one `{ fileType, url }`; of a place, `photo` is paths joined by "|". */
  tuBiao: string
  photo: string
  name: string
  xinyongDaima: string
  deptId: number | string
  deptName: string
  gridId: string
  chengliTime: string | null
  code: string
  guanlijiguanCode: string
  pizhunTime: string | null
  address: string
  detailAddress: string
  jingDu: string
  weiDu: string
  state: string
  zhuzhiJianjie: string
  yuangongShu: number | string
  area: number | string
  guanzhu: string
  laiyuan: string
  isJubei: string
  isJingwai: string
  isDangzu: string
  dangzuId: string
  dangzuTime: string | null
  dangyuanShuliang: number
  dzzType: string
  isGonghui: string
  gonghuiId: string
  gonghuiTime: string | null
  gonghuiShuliang: number
  isGongqingtuan: string
  tuanyuanId: string
  tuanyuanTime: string | null
  tuanyuanShuliang: number
  isFulian: string
  fulianId: string
  fulianTime: string | null
  funvShuliang: number
  remark: string
  farenName: string
  farenUserid: string
  farenIdcard: string
  farenTel: string
  farenAddress: string
  isdangYuan: string
  isdaiBiao: string
  managerName: string
  managerCardtype: string
  managerIdcard: string
  managerTel: string
  qiyeZhibaoName: string
  qiyeZhibaoUserid: string
  qiyeZhibaoTel: string
}

const quiet: RequestOptions = { isPrompt: false, load: false }
const plain = resource<SocialOrg>('citydata/dxjcfeigongyouzhish/', quiet)

/** The places: individual businesses, public institutions, religious places, hospitals. */
export const infoCollectApi = {
  fgyPage: plain.fetchList,
  getFgy: plain.getObj,
  addEntity: plain.addObj,
  updateEntity: plain.putObj,
  deleteEntity: plain.delObj,
}

export const socialOrgApi = {
  ...infoCollectApi,
  /** The party organisations; `{ ab: 1 }` asks for all of them. */
  getSelectDZZ: (body: { ab: 1 }) =>
    request.search<{ value: string; label: string }>('dangjian/dwglcommittee/getSelectDZZ', body, quiet),
}
