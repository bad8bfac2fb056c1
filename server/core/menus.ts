import type { Icon } from '../../scripts/pictures/glyphs'
import type { TopMenuItem } from '../../src/api/admin/menu'
import type { CardButton } from '../../src/components/home/cards'
import type { PageAddress } from '../../src/config/pageTable'
import type { Account } from './accounts'

const colours = {
  orange: '#ce4b00',
  blue: '#2f6fe4',
  green: '#1f9d60',
  teal: '#12958a',
  purple: '#7a55dc',
  pink: '#e0548a',
  red: '#e0483a',
  gold: '#d98a00',
}
const gates = { open: '', signedIn: '0', verified: '1' }
type Gate = keyof typeof gates
type TileColour = 'Blue' | 'Green' | 'Orange' | 'Pink' | 'Purple' | 'Red'
type Target = PageAddress | '/scan'

export type MenuEntry = [name: string, icon: Icon, colour: keyof typeof colours, page: Target, gate?: Gate, id?: Target]
export type Tile = [name: string, subTitle: string, icon: Icon, colour: TileColour, page: Target, gate?: Gate]

/** Which deployments have an entry: all of them unless it says otherwise. */
export interface Where {
  /** Those that have it, joined by ",". */
  platformSub?: string
  /** The one that has something else in its place. */
  except?: string
}

export interface MenuOptions extends Where {
  /** Only for those at work. */
  staff?: boolean
  /** Of them, only for those who work for the city. */
  city?: boolean
  /** Only for those whom it would not refuse, where that is no matter of rights. */
  when?: (user: Account) => boolean
  /** The platforms that have it, joined by ",". */
  platform?: string
}

const isIn = (deployment: string | null, { platformSub, except }: Where) =>
  deployment !== except && (!platformSub || platformSub.split(',').includes(deployment ?? ''))

/** What most people come for; the rest follows by name, whichever feature was read first. */
const first = ['日常工作', '数据看板', '办事服务', '社区生活', '便民查询', '我的待办', '事件上报']
const rank = (name: string) => (first.includes(name) ? first.indexOf(name) : first.length)

const inOrder = <Item>(items: Item[], nameOf: (item: Item) => string) =>
  items.toSorted(
    (one, other) => rank(nameOf(one)) - rank(nameOf(other)) || nameOf(one).localeCompare(nameOf(other), 'zh'),
  )

/** What the features add to the app's menu and to the cards of its home page. */
export class Menus {
  private entries: { group: string; right?: string; when?: MenuOptions['when']; where: Where; app: TopMenuItem }[] = []
  private buttons: { card: string; where: Where; button: CardButton }[] = []

  /** An entry is known by its page, or the one that it had before: what users chose for their home page stays chosen. */
  add = (group: string, entries: MenuEntry[], { staff, city, when, platform, ...where }: MenuOptions = {}) => {
    const right = city ? 'DXROLE_CITY' : staff ? 'DXROLE_WORK' : undefined
    for (const [label, icon, colour, path, gate = 'open', id = path] of entries) {
      const look = { icon: `icon-${icon}`, iconColor: colours[colour] }
      const { platformSub } = where
      const app = { id, label, ...look, path, keepAlive: gates[gate], platform, platformSub }
      this.entries.push({ group, right, when, where, app })
    }
  }

  addTiles = (card: string, tiles: Tile[], roleSign?: string, where: Where = {}) => {
    for (const [title, subTitle, icon, colour, clickLink, gate = 'open'] of tiles) {
      const look = { icon: `icon-${icon}`, cardBg: `card${colour}Gradient` }
      this.buttons.push({ card, where, button: { title, subTitle, ...look, clickLink, mode: gates[gate], roleSign } })
    }
  }

  /** What stands in the menu for these pages, as far as the deployment has them. */
  appsFor = (pages: readonly PageAddress[], deployment: string | null) =>
    pages.flatMap((page) => {
      const entry = this.entries.find(({ app, where }) => app.id === page && isIn(deployment, where))
      return entry ? [entry.app] : []
    })

  groups(user: Account, can: (right: string) => boolean, deployment: string | null): TopMenuItem[] {
    const shown = this.entries.filter(
      ({ right, when, where }) => (!right || can(right)) && (!when || when(user)) && isIn(deployment, where),
    )
    return inOrder([...new Set(shown.map(({ group }) => group))], (name) => name).map((label) => {
      const apps = shown.filter(({ group }) => group === label).map(({ app }) => app)
      // A group shows where any of its entries does.
      const alike = (where: 'platform' | 'platformSub') =>
        apps.every((app) => app[where] === apps[0]![where]) ? apps[0]![where] : undefined
      return {
        id: label,
        label,
        platform: alike('platform'),
        platformSub: alike('platformSub'),
        children: inOrder(apps, (app) => app.label),
      }
    })
  }

  tiles = (card: string, deployment: string | null) =>
    inOrder(
      this.buttons.filter((one) => one.card === card && isIn(deployment, one.where)).map(({ button }) => button),
      ({ title }) => title,
    )
}
