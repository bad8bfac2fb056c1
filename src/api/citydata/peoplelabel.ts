import { type PageQuery, type PageResult, path, request } from '@/utils/request'
import type { BasePerson } from './dxbasepeople'

type Id = string | number

/**
 * What is recorded of a person as one of a kind, such as the floating population. Each kind has a table with fields of
 * its own; there is one record for each ID number.
 */
export interface PeopleLabelRecord {
  /** Only of a stored record. */
  id?: Id | null
  idCard?: string
  /** "待完善" or "已完善". */
  dataStatus?: string
  /** Those who help the person and those who watch over them: names and phones, each joined by ",". */
  helperName?: string
  helperTel?: string
  controllerName?: string
  controllerTel?: string
  [field: string]: unknown
}

/** A person as the lists of a kind show them. Those who live here go by `idcard`, the other kinds by `idCard`. */
export interface PersonRow {
  idCard: string
  idcard: string
  fullName: string
  deptName: string
  birthday: string | number | null
  sex: string
  tel: string
}

/** A person from abroad has another name too, and no ID number: `idcard` is that of a document. */
export interface ForeignerRow extends PersonRow {
  ldId: Id
  nameChinese: string
  otherName: string
}

/** A house to which a person belongs. */
export interface HouseLink {
  familyId: Id
  deptId: Id
  typeCode: string
  ywMc: string
  ywMcPath: string
}

const calls = <Row = PersonRow>(name: string) => ({
  page: (query: Partial<PageQuery>) => request.post<PageResult<Row>>(`citydata/${name}/page`, query),
  /** None when the person is not of that kind. */
  one: (idCard: string) => request.get<PeopleLabelRecord | null>(`citydata/${name}/getByIdCard`, { idCard }),
  add: (body: object) => request.post(`citydata/${name}`, body),
  put: (body: object) => request.put(`citydata/${name}`, body),
})

const drugs = calls('dxhvxidurenyuan')
const aids = calls('dxhvaizibingrenyuan')
const youth = calls('dxhvqingshaonian')
const disorders = calls('dxhvyanzhongjingshenbing')
const released = calls('dxhvxingmanshifangrenyuan')
const corrected = calls('dxhvjiaozhengrenyuan')
const floating = calls('dxhvliudongrenkou')
const leftBehind = calls('dxhvliushourenyuan')
const foreign = calls<ForeignerRow>('dxhvjingwairenyuan')
const resident = calls('dxBaseCzrkController')
const registered = calls('dxbasepeoplerelation')

const people = 'citydata/dxbasepeople'
const pageOf = (list: string) => (query: Partial<PageQuery>) =>
  request.get<PageResult<PersonRow>>(`${people}/${list}`, query)

/** The kinds of persons: drug users, floating population and so on. */
export const peopleLabelApi = {
  getXdryPage: drugs.page,
  getXdry: drugs.one,
  addXdry: drugs.add,
  putXdry: drugs.put,

  getAabPage: aids.page,
  getAzb: aids.one,
  addAzb: aids.add,
  putAzb: aids.put,

  getQsnPage: youth.page,
  getQsn: youth.one,
  addQsn: youth.add,
  putQsn: youth.put,

  gerJsbPage: disorders.page,
  getJsbhz: disorders.one,
  addJsbhz: disorders.add,
  putJsbhz: disorders.put,

  getXmsfPage: released.page,
  getXmsf: released.one,
  addXmsf: released.add,
  putXmsf: released.put,

  getJzryPage: corrected.page,
  getJzry: corrected.one,
  addJzry: corrected.add,
  putJzry: corrected.put,

  getLdrkPage: floating.page,
  getLdrk: floating.one,
  addLdrk: floating.add,
  putLdrk: floating.put,

  getLsrkPage: leftBehind.page,
  getLsrk: leftBehind.one,
  addLsrk: leftBehind.add,
  putLsrk: leftBehind.put,

  getJwryPage: foreign.page,
  getJwryByIdCard: foreign.one,
  getJwry: (id: Id) => request.get<PeopleLabelRecord>(path`citydata/dxhvjingwairenyuan/${id}`),
  addJwry: foreign.add,
  putJwry: foreign.put,
  delJwry: (id: Id) => request.delete(path`citydata/dxhvjingwairenyuan/${id}`),

  // Residents and the registered have no record of their own: what is kept of them lies in the person's.
  getCzrkPage: pageOf('pageCzrkList'),
  getCzrk: resident.one,
  addCzrk: resident.add,
  putCzrk: resident.put,

  getHjrkPage: pageOf('pageHjrkList'),
  getHjrk: registered.one,
  addHjrk: registered.add,
  putHjrk: registered.put,

  getFamilyInfoByIdCard: (idCard: string) =>
    request.get<HouseLink[] | null>(`${people}/getFamilyInfoByIdCard/${path`${idCard}`}`),
  getDataScopeFamilyInfoByIdCard: (idCard: string) =>
    request.get<HouseLink[] | null>(`${people}/getDataScopeFamilyInfoByIdCard/${path`${idCard}`}`),
}

/** The person and the record of one kind, as they are entered together. */
export interface PersonEntry {
  person: Partial<BasePerson>
  label: PeopleLabelRecord
}
