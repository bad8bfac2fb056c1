import { type PageQuery, type PageResult, request, resource } from '@/utils/request'

/** Somebody whom others are to look after for the sake of public safety. */
export interface KeyPerson {
  id: number
  photo: string
  fullName: string
  sex: string
  idcard: string
  birthday: string
  nation: string
  tel: string
  maritalStatus: string
  degreeEducation: string
  /** "0" a key person, "1" a petitioner. */
  peopleType: string
  tgLevel: number | string
  deptId: number | string
  nowAddress: string
  remarks: string
  /** JSON text of a list of `{ name, phone }`. */
  directContacts: string
  /** JSON text of a list of `Responsible`. */
  baoIds: string
}

/** Who is responsible for a person, by the id of the user, and the id of what they owe. */
export interface Responsible {
  id: number | string
  name: string
  level: number | string
}

/** A key person with the work that somebody owes to them. */
export type OwedPerson = KeyPerson & { gzId: number; gzName: string; gzRemarks: string }

export interface KeyPersonLog {
  rizhiLeixing: string
  remark: string
  createTime: string
}

const base = 'citydata/dxwwkeypersonnel'

export const keyPersonApi = {
  getObj: resource<KeyPerson>(base).getObj,
  getImportPeoplePage: (query: PageQuery) => request.get<PageResult<OwedPerson>>(`${base}/getImportPeoplePage`, query),
  getAll: (query: PageQuery) => request.get<PageResult<KeyPersonLog>>('citydata/dxwwlog/page', query),
}
