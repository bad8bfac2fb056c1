/*
 * Sets up permanent residents; `isCz` is also sent beside the person.
 */
import { household } from '../../parts/household'

export const residents = household('czrk', '常住人口修改', { isCz: 1 })
