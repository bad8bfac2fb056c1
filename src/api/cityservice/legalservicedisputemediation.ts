/*
 * Covers the mediation of disputes: applications, the organisations and mediators that handle
 * them, talk points, and the parties as single records. Nearly everything is handed straight to
 * shared resources, each bound to its own address. The exception is `getMediation`, which rewrites
 * the field names of the three lists of people in its reply, so that callers can read them by the
 * names the interfaces declare.
 */
import { found, path, request, resource } from '@/utils/request'

export interface DisputeParty {
  id: number
  name: string
  sex: string
  nation: string
  tel: string
  personnelCategory: string
  certificateCode: string
  certificateNumber: string
  residenceDetails: string
}

export interface DisputeAgent {
  id: number
  name: string
  tel: string
  certificateCode: string
  idcard: string
  type: string
  delegatedAuthorityType: string
  relationship: string
  address: string
  relationshipAttachments: string
  authorizationAttachments: string
}

export interface MediationOrganization {
  id: number
  name: string
  tel: string
  address: string
  deptId: number
  /** "2" a street or township office, "1" a professional organisation. */
  organizationType: string
}

export interface MediatorProfile {
  id: number
  userId: number
  name: string
  phone: string
  /** Key of the code table "dmxingbie". */
  sex: string
  headImage: string
  jobType: number
  /** Ids joined by ",". */
  organizationId: string
  /** JSON text: a list of kinds of dispute. */
  expertise: string
  rangeService: string
}

/** An organisation as an entry to choose. */
export interface OrganizationOption {
  value: number
  label: string
  /**
   * Stays with an underscore because `getAllOrganization` returns its rows unconverted; a `deptId`
   * would be undefined here.
   */
  dept_id: number
  address: string
}

/** A place where residents bring their matters to somebody in charge. */
export interface TalkPoint {
  id: number
  name: string
  fzrName: string
  fzrTel: string
  detailAddress: string
  deptId: number
  typeCode: string
}

export interface MediationApplication {
  id: number
  createTime: string
  createUserId: number
  /** 1 applied online, 0 registered on site. */
  isOnline: number
  occurTime: string | number
  disputeType: string
  disputeScale: string
  disputeDescribe: string
  involvePeopleNumber: number
  involveOrganization: string
  longitude: number
  latitude: number
  address: string
  mapType: string
  evidenceName: string
  evidenceAttachments: string
  applicats: Partial<DisputeParty>[]
  respondents: Partial<DisputeParty>[]
  agents: Partial<DisputeAgent>[]
  mediationOrganizationId: number
  mediationOrganizationName: string
  mediationOrganizationDeptId: number
  tiaojieDanweiId: number
  state: number
  reserveTime: string | number
  reserveLocation: string
  mediatorId: number
  mediatorName: string
  mediatorTel: string
  unqualified: string
  other: string
  lawyerFeedbackState: number
  defuseMode: string
  solution: string
  /** What each side said of the outcome. */
  feedback: string
  failReason: string
  reasonDescribe: string
  evaluationOpinion: string
  /** Above 0: the signed-in user may accept or refuse it, or is its mediator. */
  isManager: number
  isMediator: number
}

/**
 * Replaces each underscore and the character after it by that character in upper case:
 * "residence_details" becomes "residenceDetails". Names without an underscore pass unchanged, so
 * converted rows can go through again. Only the top level of a row is renamed, and values are kept
 * as they are. An undefined list becomes an empty one. The pattern needs its `g` flag, since
 * `replaceAll` throws on a regular expression without it.
 */
const inCamelCase = <Row extends object>(rows: Row[] = []) =>
  rows.map(
    (row) =>
      Object.fromEntries(
        Object.entries(row).map(([name, value]) => [
          name.replaceAll(/_(.)/g, (_, letter) => letter.toUpperCase()),
          value,
        ]),
      ) as Row,
  )

const base = 'cityservice/legalservicedisputemediation'
const plain = resource<MediationApplication>(base)
const organizations = resource<MediationOrganization>('cityservice/legalservicedisputeorganization')
const mediators = resource<MediatorProfile>('cityservice/legalservicedisputemediator')
export const mediationApi = {
  addMediation: plain.addObj,
  updateMediation: plain.putObj,
  getMediation: async (id: string | number) => {
    const reply = found(await request.get<MediationApplication>(`${base}/${path`getMediationById/${id}`}`))
    // The empty object lets a reply without data be taken apart; all three lists are then
    // undefined.
    const { applicats, respondents, agents } = reply.data ?? {}
    // Alone in this reply the parties' fields come as "residence_details".
    const parties = {
      applicats: inCamelCase(applicats),
      respondents: inCamelCase(respondents),
      agents: inCamelCase(agents),
    }
    // A reply without data keeps its empty value, so callers can still tell that there is no
    // record instead of getting one with three empty lists. Otherwise the record is copied and
    // `parties` comes last: spread earlier, the unconverted lists would overwrite the converted
    // ones.
    return { ...reply, data: reply.data && { ...reply.data, ...parties } }
  },
  getPageMediation: plain.fetchList,
  getPageOrganization: organizations.fetchList,
  getAllOrganization: () => request.list<OrganizationOption>('cityservice/legalservicedisputeorganization/list'),
  getPageMediator: mediators.fetchList,
  getMediator: mediators.getObj,
  fetchCsjjList: resource<TalkPoint>('citydata/dxcsjcsjjcxx').fetchList,
  getApplicat: resource<DisputeParty>('cityservice/legalservicedisputeapplicat').getObj,
  getRespondent: resource<DisputeParty>('cityservice/legalservicedisputerespondent').getObj,
  getAgent: resource<DisputeAgent>('cityservice/legalservicedisputeagent').getObj,
}
