import { type PageQuery, type PageResult, request, resource } from '@/utils/request'
import type { ProblemArchive } from './livelihoodproblemmswtpttzxjzxwtda'

const base = 'cityservice/livelihoodproblemmswtptlsylwtda'

/** Problems left over from earlier years. */
export const livelihoodProblemLsylwtdaApi = {
  getLsylwtdaPage: (query: Partial<PageQuery>) =>
    request.get<PageResult<ProblemArchive>>(`${base}/cockpit/page`, query),
  getObj: resource<ProblemArchive>(base).getObj,
}
