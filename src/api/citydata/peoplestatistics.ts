import { request } from '@/utils/request'

/** People of one sex by five bands of age. */
export interface AgeGroup {
  /** 1 male, 2 female. */
  sex?: string | number | null
  age1: number
  age2: number
  age3: number
  age4: number
  age5: number
}

export const peopleStatisticsApi = {
  ageGroup: () => request.list<AgeGroup>('citydata/peoplestatistics/ageGroup', {}, { load: false }),
}
