import { refuse } from '../../core/refusal'
import type { Server } from '../../core/server'
import { announcements, buttons, favourites, headlines, news, notice, shortcuts, toDo } from './cards'

/** Which cards the home pages show, for the roles that ask. The tiles on them come from their features. */
export default ({ open, accounts, menus, homeTiles }: Server) => {
  homeTiles('一键办理', [['法律服务', 'Legal aid', 'law', 'Blue', 'views/core/homePage/index?id=2']])

  const requests = () => buttons('cardBtn', '一键办理', menus.tiles('一键办理'))
  const services = () => buttons('cardBtnMin', '便民服务', menus.tiles('便民服务'))
  const work = () => buttons('cardMinMenu', '工作台', menus.tiles('工作台'))

  const residents = () => [notice, news, favourites, requests(), toDo, services(), work(), headlines, shortcuts]
  /** Those at work begin with what waits for them. */
  const staff = () => [notice, toDo, work(), favourites, news, requests(), services(), headlines, shortcuts]
  const legalServices = () => [buttons('cardBtn', '', menus.tiles('法律服务')), announcements]

  const sent = (welcomeName: string, cards: object[]) => ({ welcomeName, welcomeConfig: JSON.stringify(cards) })

  open.get('core/componentwelcomeapp/anonymous/:code', ({ params, query }) => {
    if (!/^halvet-people(wx)?$/.test(params.code)) throw refuse('没有该应用的首页')
    const workerRole = accounts.roles.find(({ roleCode }) => roleCode === 'ROLE_WORK')
    const works = (query.roleIds ?? '').split(',').includes(String(workerRole?.roleId))
    return sent('首页', works ? staff() : residents())
  })
  open.get('core/componentwelcomeapp/getinfo/:id', ({ params }) => {
    if (params.id === '1') return sent('首页', residents())
    if (params.id === '2') return sent('法律服务', legalServices())
    throw refuse('该页面不存在或已下线')
  })
}
