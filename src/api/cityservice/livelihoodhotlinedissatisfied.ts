import { resource } from '@/utils/request'

/** A call after which somebody was not satisfied. */
export interface HotlineDissatisfied {
  id: number
  /** The department's row in the hotline's figures. */
  dataId: number
  dataType: string
  reportTime: string
  reportPhone: string
  reportSource: string
  reportContent: string
}

export const livelihoodHotlineDissatisfiedApi = {
  queryPage: resource<HotlineDissatisfied>('cityservice/livelihoodhotlinedissatisfied', {
    isPrompt: false,
    load: false,
  }).fetchList,
}
