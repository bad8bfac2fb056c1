import { household } from '../../parts/household'

export const residents = household('czrk', {
  changing: '常住人口修改',
  found: { isCz: 1 },
  body: (person) => ({ dxBasePeople: person, isCz: 1 }),
})
