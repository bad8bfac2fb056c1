import { peopleLabelApi } from '@/api/citydata/peoplelabel'
import { household } from '../../parts/household'

export const residents = household({
  page: 'views/citydata/shiyourenkou/czrk/czrk',
  title: '常住人口',
  changing: '常住人口修改',
  list: peopleLabelApi.getCzrkPage,
  found: { isCz: 1 },
  body: (person) => ({ dxBasePeople: person, isCz: 1 }),
  add: peopleLabelApi.addCzrk,
  put: peopleLabelApi.putCzrk,
})
