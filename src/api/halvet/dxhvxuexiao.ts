/*
 * Offers the calls for school records under names of their own, by renaming methods that
 * `resource` builds. The department list is borrowed from `peopleApi`, so a change there reaches
 * schools too.
 */
import { resource } from '@/utils/request'
import { peopleApi } from '../citydata/dxbasepeople'

export interface School {
  id: number
  deptId: number | string
  /** The last two names of the department's path, joined by ",". */
  deptName: string
  gridId: string
  xuexiaoName: string
  xuexiaoAddress: string
  /** A key of the dictionary `zdxxbxlx`. */
  xuexiaoBanxueType: string
  jiaoyuxingzhengbumen: string
  xueshengRenshu: number
  xiaozhangName: string
  xiaozhangTel: string
  anbaoLeaderName: string
  anbaoLeaderTel: string
  anbaoManagerName: string
  anbaoManagerTel: string
  anbaoRenshu: number
  zhianManagerName: string
  zhianManagerTel: string
  address: string
  quxiaoTime: string
  quxiaoYuanyin: string
}

const plain = resource<School>('halvet/dxhvxuexiao/', { isPrompt: false, load: false })
/**
 * Called through this object, the methods get it as `this` instead of `plain`, so they must not
 * depend on `this`.
 */
export const schoolApi = {
  getPageList: plain.fetchList,
  getEntityById: plain.getObj,
  addEntity: plain.addObj,
  updateEntity: plain.putObj,
  deleteEntity: plain.delObj,
  getPdeptlist: peopleApi.getPdeptlist,
}
