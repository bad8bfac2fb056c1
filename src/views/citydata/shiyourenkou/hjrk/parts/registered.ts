/*
 * Sets up registered residents, with nothing sent beside the person.
 */
import { household } from '../../parts/household'

export const registered = household('hjrk', '户籍人口修改')
