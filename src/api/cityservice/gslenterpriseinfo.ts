import { path, type PageQuery, type PageResult, request, type RequestOptions } from '@/utils/request'

export interface Enterprise {
  id: number | string
  entName: string
  entTel: string
  entAddress: string
  /** Paths of the pictures of the business licence and of the legal person's identity card. */
  entLicense: string
  entPerson: string
  /** What the user is there, of the dictionary `enterprise_identity`. */
  identityCode: string
  identityTel: string
}

const quiet: RequestOptions = { isPrompt: false, load: false }

export const enterpriseApi = {
  getPage: (query: Partial<PageQuery>) =>
    request.get<PageResult<Enterprise>>('cityservice/gslenterpriseinfo/page', query, quiet),
  getById: (id: string | number) =>
    request.get<Enterprise>(path`cityservice/gslenterpriseinfo/${id}`, undefined, quiet),
}
