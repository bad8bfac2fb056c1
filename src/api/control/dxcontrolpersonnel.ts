import { type PageQuery, type PageResult, request, resource } from '@/utils/request'

type Id = number | string
type YesNo = '是' | '否' | ''

/** Somebody under control. */
export interface ControlPerson {
  id: Id
  name: string
  gender: string
  idcard: string
  age?: number | null
  tel: string
  homeAddress: string
  /** Where the person comes from. */
  attribution?: string | null
  identity: string
  state: string
  /** How ill a confirmed case is. */
  diagnosis?: string | null
  /** Confirmed by the community; nothing counts as not yet. */
  qrSf?: YesNo | null
  isDel: string
  /** Whether district, street and community have taken the person on. */
  xsqSfRlpf?: YesNo
  jdSfRlpf?: YesNo
  sqSfRlpf?: YesNo
  xsqUserId?: Id | null
  jdUserId?: Id | null
  sqUserId?: Id | null
  xsqBmId?: Id
  jdBmId?: Id
  sqBmId?: Id
  /** From when, until when, and the last nucleic-acid result. */
  stateJson?: Partial<Record<'gl_kssj' | 'gl_jssj' | 'hsjcap', { value?: string | null }>> | null
}

/** Whose persons a user looks after: those of a district, of a street, or those taken on by a community's user. */
export interface ControlScope {
  xsqBmId?: Id
  jdBmId?: Id
  sqUserId?: Id
}

export interface IdentityCount {
  identity: string
  /** Not yet confirmed, and confirmed. */
  wqr: number
  qr: number
}

const base = 'control/dxcontrolpersonnel'
const quiet = { isPrompt: false, load: false }

export const controlPersonnelApi = {
  getObj: resource<ControlPerson>(base, quiet).getObj,
  getControlPersonnelCount: (scope: ControlScope) =>
    request.search<IdentityCount>(`${base}/getControlPersonnelCount`, scope, quiet),
  /** The community has the person: the user answers for whoever is confirmed. */
  shequConfirm: (id: Id) => request.post(`${base}/shequConfirm`, { id }),
  getZdryPage: (query: PageQuery) => request.get<PageResult<ControlPerson>>(`${base}/getZdryPage`, query, quiet),
}
