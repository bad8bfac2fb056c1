import { request } from '@/utils/request'

export const pointsApi = {
  getMyPointsNum: () =>
    request.get<number>('civora/dxbaseintegraldetailed/getMyPointsNum', undefined, { isPrompt: false, load: false }),
}
