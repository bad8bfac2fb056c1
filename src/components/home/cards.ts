import type { Component } from 'vue'
import { holdsOne } from './cards/parts/roles'

/**
 * How a home card is written:
 *
 * - The card of kind `newsCard` is the file `cards/newsCard.vue`; the file is all it takes to be found. What cards
 *   share lies in `parts/`.
 * - It gets the inputs that `CardInputs` names for its kind, as props. A setting that the server left out arrives as
 *   undefined: the card's own default holds.
 * - It is built anew each time the home page shows and removed when it hides. It awaits its data (`cardData`), which
 *   come with what it showed last, so that nothing jumps. Timers start when it is mounted: it may be gone before.
 * - It brings its own white surface and no outer margin: the column keeps the distance. A card without content draws
 *   nothing at all and takes no room.
 */
export interface CardInputs {
  newsSwiper: { config: CardEntry<NewsSwiperSettings> }
  menu: {
    menuTitle?: string
    colNum: number
    /** Router path of the menu tree. */
    menuType?: string
    more?: boolean
    menuIds?: (number | string)[]
    menuStyleType?: number
  }
  scheduleSwiper: object
  cardBtn: ButtonCardInputs
  cardBtnMin: ButtonCardInputs
  cardMinMenu: ButtonCardInputs
  newsCard: { config: CardEntry<NewsCardSettings> }
  tzCard: { show: boolean }
  moFab: { moFabConfig?: FloatingMenuSettings }
}

export type CardKind = keyof CardInputs

/** One card of a welcome app, as the server sends it. */
export interface CardEntry<Settings = Record<string, unknown>> {
  componentCode: string
  componentConfig?: Settings
  /** Role codes without their "DX"; none: for everybody. */
  roles?: string[]
}

interface NewsChannel {
  /** Empty: all news. */
  id: number | string
  name: string
}

export interface NewsSwiperSettings {
  newsTypeList?: NewsChannel[]
  newsTypeModel?: string
  /** Channels of the ticker. */
  newsType?: (number | string)[]
}

export interface NewsCardSettings {
  newsType: NewsChannel
  newsNum?: number
}

export interface ButtonCardInputs {
  cardTitle?: string
  showMenu?: CardButton[]
  /** Buttons in a row. */
  colNum?: number | string
  /** Lengths with their unit. */
  margin?: string
  height?: string
}

export interface CardButton {
  title: string
  subTitle?: string
  /** Style class of a glyph. */
  icon?: string
  /** Style class of the colour: "cardBlueGradient", "cardGreenGradient"… */
  cardBg?: string
  image?: string
  /** Where `navTo` goes, and its gate. */
  clickLink?: string
  mode?: string
  /** Role codes without their "DX", joined by ",". */
  roleSign?: string
}

export interface FloatingMenuSettings {
  isDock?: boolean
  defaultPost?: string
  type?: string
  defaultY?: number
  xGap?: number
  topGap?: number
  bottomGap?: number
  defer?: boolean
  deferVal?: number
  isHidden?: boolean
  style?: string
  title?: string
  titleStyle?: string
  qpStyle?: string
  list?: FloatingMenuEntry[]
  api?: { api?: string; method?: string; query?: Record<string, unknown>; dataType?: string }
}

export interface FloatingMenuEntry {
  /** Markup with "&" for "<" and "@" for ">". */
  content: string
  iconPath?: string
  /** A tab page, without the leading "/". */
  pagePath?: string
}

type Settings = Record<string, never> | undefined

const buttonCard = (settings: Settings): ButtonCardInputs => ({
  cardTitle: settings?.cardTitle,
  showMenu: settings?.showMenu,
  colNum: settings?.colNum,
  margin: settings?.margin,
  height: settings?.height,
})

const inputs: { [Kind in CardKind]: (settings: Settings, entry: CardEntry<never>) => CardInputs[Kind] } = {
  newsSwiper: (_, config) => ({ config }),
  menu: (settings) => ({
    menuTitle: settings?.menuName,
    colNum: 4,
    menuType: settings?.menuType,
    more: settings?.more,
    menuIds: settings?.menuIds,
    menuStyleType: settings?.menuStyleType,
  }),
  scheduleSwiper: () => ({}),
  cardBtn: buttonCard,
  cardBtnMin: buttonCard,
  cardMinMenu: buttonCard,
  newsCard: (_, config) => ({ config }),
  tzCard: () => ({ show: true }),
  moFab: (moFabConfig) => ({ moFabConfig }),
}

/** The other kinds show to everybody, whatever roles their entry names. */
const gated = new Set(['cardBtn', 'cardBtnMin', 'moFab'])

const sources = import.meta.glob<Component>('./cards/*.vue', { eager: true, import: 'default' })

/** The cards that this user sees. An entry of an unknown kind gives none. */
export function cardsFor(entries: CardEntry[], permissions: Record<string, true>) {
  return entries.flatMap((entry) => {
    const { componentCode: kind, componentConfig, roles } = entry
    const component = sources[`./cards/${kind}.vue`]
    if (!component || !(kind in inputs) || (gated.has(kind) && holdsOne(roles, permissions) === false)) return []
    return [{ component, inputs: inputs[kind as CardKind](componentConfig as Settings, entry as CardEntry<never>) }]
  })
}
