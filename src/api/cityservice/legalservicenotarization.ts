import { type ApiResponse, bare, path, request, type RequestOptions, resource } from '@/utils/request'

export interface NotaryApplication {
  id: number
  registerCode?: string
  createTime: string
  createUserId: number
  /** The party whose matter it is, with an ID number; the phone is the applicant's. */
  name: string
  idcard: string
  tel: string
  reserveRegisterContent: string
  /** 2: made on site. */
  applyType: number
  /** 1 to 9; see the vocabulary of the pages. */
  applyState: number
  /** Id of a `NotaryMatter`. */
  notarizationMatter?: number
  /** 1 for use at home, 2 abroad. */
  notarizationType?: number
  /** 2 collected at the office, 1 by post. */
  certificateReceivingMethod?: number | null
  mailingAddress?: string | null
  /** JSON text of stored files. */
  notarizationAttachments?: string | null
  /** Given on approval. */
  reserveCode?: string
  reserveHandleDate?: string
  certificateNumber?: string
}

export interface NotaryMatter {
  id: number
  name: string
  /** Names the flow chart and the template. */
  code: string
  /** The guide, and the materials that are asked for; both HTML. */
  illustrate: string
  attachments: string
}

const base = 'cityservice/legalservicenotarization'
const telling: RequestOptions = { load: false, isPrompt: false }
const plain = resource<NotaryApplication>(base, telling)
const matters = resource<NotaryMatter>('cityservice/legalservicenotarizationmatter', telling)

/** The office's reasons come as a bare list. */
const reasons = (address: string) => bare.get<string[]>(address, undefined, telling)

export const notaryApi = {
  getPage: plain.fetchList,
  getObj: plain.getObj,
  /** A registration; the new id comes as `pra`. */
  addGongZheng: (body: Partial<NotaryApplication>) =>
    bare.post<ApiResponse & { pra: number }>(`${base}/inputGongZhengInfo`, body, telling),
  /** The id -1 makes a new application on site: one, also where it says something else after a lost answer. */
  editGongZheng: (body: Partial<NotaryApplication>) =>
    request.post<NotaryApplication>(`${base}/editGongZhengInfo`, body, {
      ...telling,
      once: Number(body.id) < 0 ? 'new' : undefined,
    }),
  submitGongZheng: (body: Partial<NotaryApplication>) => request.post(`${base}/submitGongZhengInfo`, body, telling),
  getshixiang: () =>
    request.list<NotaryMatter>('cityservice/legalservicenotarizationmatter/getshixiang', undefined, telling),
  getMatterObj: matters.getObj,
  /** Why a registration was refused. */
  getjujueyuanyin: (id: number | string) =>
    reasons(path`cityservice/legalservicenotarizationnotes/getjujueyuanyin/${id}`),
  /** Why an appointment was returned. */
  getyuyuereason: (id: number | string) =>
    reasons(path`cityservice/legalservicenotarizationnotes/getyuyuereason/${id}`),
}
