import type { CardEntry } from '../../../src/components/home/cards'
import { refuse } from '../../core/refusal'
import type { Server } from '../../core/server'
import { favourites, headlines, legalServices, news, notice, requests, services, shortcuts, toDo, work } from './cards'

interface WelcomeApp {
  id: number
  welcomeName: string
  cards: CardEntry[]
}

const residents = [notice, news, favourites, requests, toDo, services, work, headlines, shortcuts]
/** Those at work begin with what waits for them. */
const staff = [notice, toDo, work, favourites, news, requests, services, headlines, shortcuts]

const apps: WelcomeApp[] = [
  { id: 1, welcomeName: '首页', cards: residents },
  { id: 2, welcomeName: '法律服务', cards: legalServices },
]

const sent = ({ welcomeName, cards }: WelcomeApp) => ({ welcomeName, welcomeConfig: JSON.stringify(cards) })

/** Which cards the home pages show, for the roles that ask. */
export default ({ open, accounts }: Server) => {
  const workerRole = accounts.roles.find(({ roleCode }) => roleCode === 'ROLE_WORK')

  open.get('core/componentwelcomeapp/anonymous/:code', ({ params, query }) => {
    if (!/^halvet-people(wx)?$/.test(params.code)) throw refuse('没有该应用的首页')
    const works = (query.roleIds ?? '').split(',').includes(String(workerRole?.roleId))
    return sent({ ...apps[0]!, cards: works ? staff : residents })
  })
  open.get('core/componentwelcomeapp/getinfo/:id', ({ params }) => {
    const app = apps.find(({ id }) => String(id) === params.id)
    if (!app) throw refuse('该页面不存在或已下线')
    return sent(app)
  })
}
