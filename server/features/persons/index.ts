/*
 * Puts the registers of persons into the menu and on the city's home page, then lets the other
 * modules add their dictionaries, data and routes to the same server. The menu is built from the
 * list of kinds, so a new kind needs a look here as well.
 */
import { type KindKey, kindKeys, kindOf } from '../../../src/api/citydata/personKinds'
import type { MenuEntry } from '../../core/menus'
import type { Server } from '../../core/server'
import dictionaries from './dictionaries'
import kinds from './kinds'
import people from './people'
import population from './population'

/** How each kind of persons stands in the menu, where some have a longer name. */
const looks: Record<KindKey, [icon: MenuEntry[1], colour: MenuEntry[2], title?: string]> = {
  czrk: ['people', 'blue'],
  hjrk: ['home', 'green'],
  ldrk: ['location', 'orange'],
  lsry: ['house', 'pink'],
  jwry: ['city', 'purple'],
  xdry: ['people', 'red'],
  azbry: ['health', 'pink'],
  zdqsn: ['school', 'blue'],
  jzbhz: ['hospital', 'purple', '严重精神障碍患者'],
  xmsf: ['law', 'teal'],
  sqjz: ['law', 'orange'],
}

/** Who lives in the city, and whom it looks after. */
export default (server: Server) => {
  const everybody = 'views/citydata/shiyourenkou/syrk/syrkIndex'
  server.menu('人口登记', [['实有人口', 'people', 'purple', everybody, 'signedIn']], { city: true })
  for (const key of kindKeys) {
    const { name, record = name, page, group } = kindOf(key)
    // The title falls back from the look to the kind's record and then to its name; only jzbhz
    // brings its own.
    const [icon, colour, title = record] = looks[key]
    server.menu(group ? '特殊人群' : '人口登记', [[title, icon, colour, `${page}Index`, 'signedIn']], { city: true })
  }

  server.homeTiles('工作台', [['实有人口', 'Residents', 'people', 'Purple', everybody, 'signedIn']], 'ROLE_CITY')

  dictionaries(server)
  // Goes before kinds, so the people with accounts are in the table when the samples add theirs.
  people(server)
  kinds(server)
  population(server)
}
