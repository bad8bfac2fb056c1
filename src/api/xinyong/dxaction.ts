import { type ApiResponse, path, request } from '@/utils/request'

/** Somebody's application for cheaper fuel. */
export interface CreditFuelApplication {
  id?: number
  typeId: number
  type: string
  userId: number | string
  name: string
  tel: string
  idcard: string
  company: string
  deptId?: number
  /** The name of an entry of the dictionary `honorType`. */
  honorTypeName: string
  honorName: string
  honorLevelName?: string
  honorTime: string
  remarks: string
  /** Paths of pictures: approval form, honour, credit report, driving licence, others. */
  sqbFile: string
  ryzsFile: string
  zxbgFile: string
  jtxyFile: string
  qtclFile: string
  /** -1 draft, 0 under review, 1 passed, 2 refused. */
  auditStatus?: number | string
  auditExplain?: string
}

type HonourRecord = Pick<CreditFuelApplication, 'honorName' | 'honorLevelName' | 'honorTime'>

/** Some answers are an envelope within the envelope. */
type Nested<Data> = ApiResponse<Data | null> | null

const quiet = { isPrompt: false, load: false }
const waiting = { isPrompt: true, load: true }

export const creditFuelApi = {
  getByUserId: (userId: number | string) =>
    request.get<Nested<CreditFuelApplication>>(path`xinyong/dxaction/getByUserId/${userId}`, undefined, quiet),
  getRongyuByActionId: (id: number | string) =>
    request.get<Nested<HonourRecord>>(path`xinyong/dxhonour/getByActionId/${id}`, undefined, quiet),
  save: (application: Partial<CreditFuelApplication>) => request.post('xinyong/dxaction/save', application, waiting),
  update: (application: Partial<CreditFuelApplication>) => request.put('xinyong/dxaction', application, waiting),
  getInfo: (name: string) => request.get(`xinyong/${name}`, undefined, quiet),
}
