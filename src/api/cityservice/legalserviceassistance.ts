/*
 * Lists, reads, adds and changes applications for legal aid, and lists the aid points. An
 * application can be changed through the resource's own `putObj` or through the separate address
 * `editById`. It can also be read in two ways, of which `getById` passes its reply through
 * `found`.
 */
import { found, path, request, resource } from '@/utils/request'

export interface LegalAidPoint {
  id: number
  name: string
  phone: string
  address: string
}

export interface LegalAidApplication {
  id: number
  name: string
  idcard: string
  tel: string
  subsidyType?: number
  /** "1" or "0". */
  isSpecificapplicant: string | number
  specificapplicantType: string
  attachments: string
  assistanceStatus: number
  auditContent: string
  reserveDate: string
  orgaId: number
  orgaName: string
  phone: string
  address: string
  /** 1: the case is closed, whatever its state. */
  isAssign: number
  assistanceCode: string
  createUserId: number
  createTime: string
}

const base = 'cityservice/legalserviceassistance'
const plain = resource<LegalAidApplication>(base)
export const legalAssistanceApi = {
  getObj: plain.getObj,
  addObj: plain.addObj,
  updateObj: plain.putObj,
  // The address carries no id, so the record can be named only in the body; the partial type does
  // not enforce that.
  editById: (record: Partial<LegalAidApplication>) => request.put(`${base}/editById`, record),
  /** Whoever asks tells of a failure. */
  getById: async (id: string | number) =>
    found<LegalAidApplication>(
      await request.get(`${base}/${path`${id}`}`, undefined, { load: true, isPrompt: false, silent: true }),
    ),
  getPage: plain.fetchList,
  getAll: () => request.list<LegalAidPoint>('cityservice/legalserviceaidpoints/all'),
}
