/*
 * Assembles the home pages from the cards and sends them as a list in JSON. Cards with tiles or
 * apps are built again for each request, because the menus depend on the deployment named in its
 * header. One route chooses between residents and staff by the role ids in the query, the other
 * picks a fixed page by its number.
 */
import { refuse } from '../../core/refusal'
import type { Server } from '../../core/server'
import {
  announcements,
  buttons,
  favouritePages,
  favourites,
  headlines,
  news,
  notice,
  projects,
  shortcuts,
  toDo,
} from './cards'

/** Which cards the home pages show, for the roles that ask. The tiles on them come from their features. */
export default ({ open, accounts, menus, homeTiles }: Server) => {
  // The id in this address is the one for which getinfo returns the legal services.
  homeTiles('一键办理', [['法律服务', 'Legal aid', 'law', 'Blue', 'views/core/homePage/index?id=2']])

  function cardsIn({ headers }: Request) {
    const deployment = headers.get('platformSub')
    const tiles = (card: string) => menus.tiles(card, deployment)
    const own = favourites(menus.appsFor(favouritePages, deployment))
    const requests = buttons('cardBtn', '一键办理', tiles('一键办理'))
    const services = buttons('cardBtnMin', '便民服务', tiles('便民服务'))
    const work = buttons('cardMinMenu', '工作台', tiles('工作台'))
    return {
      residents: [notice, news, own, requests, toDo, services, work, headlines, shortcuts],
      /** Those at work begin with what waits for them. */
      staff: [notice, toDo, work, own, news, requests, services, headlines, shortcuts],
      legalServices: [buttons('cardBtn', '', tiles('法律服务')), announcements],
    }
  }

  // The cards go out as a JSON string inside the answer, not as a nested list.
  const sent = (welcomeName: string, cards: object[]) => ({ welcomeName, welcomeConfig: JSON.stringify(cards) })

  open.get('core/componentwelcomeapp/anonymous/:code', ({ params, query, request }) => {
    // Accepts the plain name and the one ending in wx.
    if (!/^halvet-people(wx)?$/.test(params.code)) throw refuse('没有该应用的首页')
    const workerRole = accounts.roles.find(({ roleCode }) => roleCode === 'ROLE_WORK')
    // The ids come separated by commas: if the worker role has id 7, "3,7" gives the staff page. A
    // missing or empty list gives the residents' page.
    const works = (query.roleIds ?? '').split(',').includes(String(workerRole?.roleId))
    return sent('首页', cardsIn(request)[works ? 'staff' : 'residents'])
  })
  open.get('core/componentwelcomeapp/getinfo/:id', ({ params, request }) => {
    // Page 1 is the residents' page whatever roles the user has.
    if (params.id === '1') return sent('首页', cardsIn(request).residents)
    if (params.id === '2') return sent('法律服务', cardsIn(request).legalServices)
    if (params.id === '42') return sent('项目信息', [projects])
    throw refuse('该页面不存在或已下线')
  })
}
