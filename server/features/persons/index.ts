import type { Server } from '../../core/server'
import dictionaries from './dictionaries'
import kinds from './kinds'
import people from './people'
import population from './population'

/** Who lives in the city, and whom it looks after. */
export default (server: Server) => {
  const special = 'views/citydata/teshurenqun'
  const register = 'views/citydata/shiyourenkou'
  server.menu(
    '人口登记',
    [
      ['实有人口', 'people', 'purple', `${register}/syrk/syrkIndex`, 'signedIn'],
      ['常住人口', 'people', 'blue', `${register}/czrk/czrkIndex`, 'signedIn'],
      ['户籍人口', 'home', 'green', `${register}/hjrk/hjrkIndex`, 'signedIn'],
      ['流动人口', 'location', 'orange', `${register}/ldrk/ldryIndex`, 'signedIn'],
      ['留守人员', 'house', 'pink', `${register}/lsry/lsryIndex`, 'signedIn'],
      ['境外人员', 'city', 'purple', `${register}/jwry/jwryIndex`, 'signedIn'],
    ],
    { city: true },
  )
  server.menu(
    '特殊人群',
    [
      ['吸毒人员', 'people', 'red', `${special}/xdry/xdryIndex`, 'signedIn'],
      ['艾滋病危险人员', 'health', 'pink', `${special}/aizibry/aizibryIndex`, 'signedIn'],
      ['重点青少年', 'school', 'blue', `${special}/zdqsnry/zdqsnryIndex`, 'signedIn'],
      ['严重精神障碍患者', 'hospital', 'purple', `${special}/jsbhzry/jsbhzryIndex`, 'signedIn'],
      ['刑满释放人员', 'law', 'teal', `${special}/xmsfry/xmsfryIndex`, 'signedIn'],
      ['社区矫正人员', 'law', 'orange', `${special}/sqjzry/sqjzryIndex`, 'signedIn'],
    ],
    { city: true },
  )

  server.homeTiles(
    '工作台',
    [['实有人口', 'Residents', 'people', 'Purple', `${register}/syrk/syrkIndex`, 'signedIn']],
    'ROLE_CITY',
  )

  dictionaries(server)
  people(server)
  kinds(server)
  population(server)
}
