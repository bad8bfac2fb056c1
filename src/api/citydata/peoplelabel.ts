import { type PageQuery, type PageResult, path, request } from '@/utils/request'
import type { BasePerson } from './dxbasepeople'
import { type KindKey, kindKeys, kindOf, type PersonRegister } from './personKinds'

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
  /** Somebody from abroad has other names, too, and no ID number: `idcard` is that of a document. */
  ldId?: Id
  nameChinese?: string
  otherName?: string
}

/** A house to which a person belongs. */
export interface HouseLink {
  familyId: Id
  deptId: Id
  typeCode: string
  ywMc: string
  ywMcPath: string
}

const people = 'citydata/dxbasepeople'

const callsOf = ({ resource, list }: PersonRegister) => ({
  page: (query: Partial<PageQuery>) =>
    list
      ? request.get<PageResult<PersonRow>>(`${people}/${list}`, query)
      : request.post<PageResult<PersonRow>>(`citydata/${resource}/page`, query),
  /** None when the person is not of that kind. */
  one: (idCard: string) => request.get<PeopleLabelRecord | null>(`citydata/${resource}/getByIdCard`, { idCard }),
  add: (body: object) => request.post(`citydata/${resource}`, body),
  put: (body: object) => request.put(`citydata/${resource}`, body),
})
const calls = Object.fromEntries(kindKeys.map((key) => [key, callsOf(kindOf(key))]))

/** What is recorded of persons as drug users, floating population and so on, by the key of the kind. */
export const peopleLabelApi = {
  ...(calls as Record<KindKey, ReturnType<typeof callsOf>>),

  getFamilyInfoByIdCard: (idCard: string) =>
    request.list<HouseLink>(`${people}/getFamilyInfoByIdCard/${path`${idCard}`}`),
  getDataScopeFamilyInfoByIdCard: (idCard: string) =>
    request.list<HouseLink>(`${people}/getDataScopeFamilyInfoByIdCard/${path`${idCard}`}`),
}

/** The person and the record of one kind, as they are entered together. */
export interface PersonEntry {
  person: Partial<BasePerson>
  label: PeopleLabelRecord
}
