import { request } from '@/utils/request'

interface Choice {
  value: number | string
  label: string
}

/** The stations that take reports, and the officers of each. */
export interface PublishingUnits {
  unites: Choice[]
  police: Record<string, Choice[]>
}

export const jdrhTaskApi = {
  getPublishingUnits: () => request.get<PublishingUnits>('citydata/dxjdrhtask/getPublishingUnits'),
}
