import { peopleLabelApi } from '@/api/citydata/peoplelabel'
import { household } from '../../parts/household'

export const registered = household({
  page: 'views/citydata/shiyourenkou/hjrk/hjrk',
  title: '户籍人口',
  changing: '户籍人口修改',
  list: peopleLabelApi.getHjrkPage,
  found: { localOrNot: 1 },
  body: (person) => ({ dxBasePeople: { ...person, localOrNot: 1 } }),
  add: peopleLabelApi.addHjrk,
  put: peopleLabelApi.putHjrk,
})
