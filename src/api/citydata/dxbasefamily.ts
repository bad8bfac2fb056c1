import { type PageQuery, type PageResult, path, request, type RequestOptions } from '@/utils/request'

type Id = string | number

/** A family on one house of the grid's address tree. */
export interface Family {
  id: Id
  /** The house, its number, code and full address. */
  entityId: Id
  entityBh: string
  code: string
  entityName: string
  familyType: string
  /** Codes of the dictionary `special_family`, joined by ",". */
  special: string
  remark: string
  /** "1": receives the minimum allowance. */
  isAllowance: string
  [field: string]: unknown
}

/** A family as lists show it. */
export interface FamilyRow extends Family {
  familyId: Id
  ywMcPath: string
  memberList: { fullName: string }[]
}

export interface FamilyMember {
  /** The member's link to the family. */
  refId: Id
  /** The member's person record. */
  baseId: Id
  /** ID number. */
  card: string
  fullName: string
  sex: string
  tel: string
  familyRelations: string
  familyType: string
  relationshipHouseholder: string
  residenceBookletId: string | null
  /** JSON text of an object keyed by population kind. */
  labelType: string | null
}

/** Somebody of the actual population, who may be taken into a family. */
export type FamilyMemberReference = Pick<FamilyMember, 'baseId' | 'card' | 'fullName' | 'sex' | 'tel' | 'labelType'> & {
  birthday: string
  deptName: string
  /** "已核验" or not yet. */
  checkStatus: string
}

/** Records by population kind, `baseInfo` being the person's own. */
type PopulationData = Record<string, { payLoad: object | string }>

/** How many special families of one kind there are, and how many of them have been visited. */
export interface SpecialFamilies {
  special: string
  allCount: number
  zoufangCount: number
}

const quiet: RequestOptions = { isPrompt: false, load: false }
const base = 'citydata/dxbasefamily'

export const familyApi = {
  familyPage: (query: Partial<PageQuery>) => request.post<PageResult<FamilyRow>>(`${base}/page`, query, quiet),
  addFamily: (family: Partial<Family>) => request.post(base, family, quiet),
  getFamily: (id: Id) => request.get<Family>(`${base}/${path`${id}`}`),
  updateFamiy: (family: Partial<Family>) => request.put(`${base}/`, family, quiet),
  deleteFamily: (id: Id) => request.delete(`${base}/${path`${id}`}`),

  addFamiylMember: (member: object) => request.post(`${base}/addMembers`, member, quiet),
  familyMemberPage: (query: Partial<PageQuery>) =>
    request.post<PageResult<FamilyMember>>(`${base}/getMemberPage`, query, quiet),
  familyMemberRefere: (query: Partial<PageQuery>) =>
    request.post<PageResult<FamilyMemberReference>>(`${base}/getFamilyMemberReferencePage`, query, quiet),
  /** Takes the member's `refId`. These two change the family although they read like a question. */
  deleteFamilyMember: (refId: Id) => request.get(`${base}/removeFamily`, { id: refId }, { once: true }),
  removeFamilyMember: (idCard: string, familyId: Id) =>
    request.get(`${base}/removeFamily`, { idCard, familyId }, { once: true }),
  addPhoneFamilyMemebr: (data: PopulationData) => request.post(`${base}/addPhoneFamilyMemebr`, data),
  updateFamilyMembers: (data: PopulationData) => request.post(`${base}/updateFamilyMembers`, data),

  getRhzfSpecialFamily: () => request.list<SpecialFamilies>(`${base}/getRhzfSpecialFamily`),
}
