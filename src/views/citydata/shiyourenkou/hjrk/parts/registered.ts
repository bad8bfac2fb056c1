import { household } from '../../parts/household'

export const registered = household('hjrk', {
  changing: '户籍人口修改',
  found: { localOrNot: 1 },
  body: (person) => ({ dxBasePeople: { ...person, localOrNot: 1 } }),
})
