import { path, request, type RequestOptions } from '@/utils/request'

/** An identity that a member can hold: for everybody, applied for, or for whom a check of the server says yes. */
export interface MemberIdentity {
  id: number
  name: string
  remark: string
  /** Style class of the glyph. */
  icon: string
  /** Of the user's application: none, 0 under review, 1 approved, 9 rejected. */
  status?: number | string | null
  /** "1": every member holds it. */
  is_default: string
  /** JSON text of the application's form, or of a link; "{}": nothing to apply for. */
  field_format?: string | null
  /** The check: a path, or JSON text of `IdentityCheck`. */
  url?: string | null
  /** JSON text of a list of `IdentityButton`. */
  btns?: string | null
  /** Why it was rejected. */
  reason?: string | null
}

export interface IdentityButton {
  btnText: string
  /** The row, 1 or 2. */
  btnLine: number | string
  /** Share of the row's width. */
  flex?: number
  isPlain?: boolean
  color?: string
  url?: string
}

const quiet: RequestOptions = { isPrompt: false, load: false }

export const memberBenefitsApi = {
  myList: (query: { appCode: string }) =>
    request.list<MemberIdentity>('cityservice/memberbenefits/myList', query, { isPrompt: true }),
  getObj: (id: number | string) =>
    request.get<{ url?: string; fieldFormat?: string | null }>(path`cityservice/memberbenefits/${id}`),
}

export const memberBenefitsApplyApi = {
  /** The form as it was shown, and what was entered, both as JSON text. */
  addObj: (application: { fieldFormat: string; fieldJson: string; benefitsId: number; isDirectAdd: 0 }) =>
    request.post('cityservice/memberbenefitsapply', application, quiet),
  getOverrule: () => request.get('cityservice/memberbenefitsapply/getoverrule', undefined, quiet),
}
