/*
 * Builds the entries from which the home pages are put together, each a component code with its
 * settings. Cards with fixed content are constants made once on loading and shared by all
 * requests, so they must not be changed in place. Those that depend on tiles or apps are
 * functions, called while a page is being assembled. A list of roles is written into an entry only
 * when one is given.
 */
import type { TopMenuItem } from '../../../src/api/admin/menu'
import type {
  CardButton,
  CardEntry,
  CardInputs,
  CardKind,
  FloatingMenuSettings,
} from '../../../src/components/home/cards'
import type { PageAddress } from '../../../src/config/pageTable'

/** What a card's entry holds, written with the names that the server uses. */
const card = (componentCode: CardKind, componentConfig: object = {}, roles?: string[]): CardEntry => ({
  componentCode,
  componentConfig: componentConfig as Record<string, unknown>,
  ...(roles && { roles }),
})

/**
 * One builder serves three kinds of card, which differ in their code and height: cardBtn gets
 * 168rpx, the two others 120rpx.
 */
export const buttons = (kind: 'cardBtn' | 'cardBtnMin' | 'cardMinMenu', cardTitle: string, showMenu: CardButton[]) =>
  card(kind, {
    cardTitle,
    showMenu,
    colNum: 2,
    margin: '20rpx',
    height: kind === 'cardBtn' ? '168rpx' : '120rpx',
  } satisfies CardInputs['cardBtn'])

/**
 * The swiper takes a list of news types, while the news cards below take a single type with its
 * name.
 */
export const news = card('newsSwiper', { newsType: [14] })
export const notice = card('tzCard')
export const toDo = card('scheduleSwiper')
/** What no other card of the home page offers. Room is kept for each of them while they load. */
export const favouritePages: PageAddress[] = [
  'views/cityservice/event/eventinfo/index',
  'views/core/event/list/themasses/index',
  'views/cityservice/legalservice/assistance/index',
  'views/cityservice/legalservice/disputemediation/people/index',
  'views/cityservice/legalservice/gongzhengfuwu/index',
  'views/cityservice/messageboard/dxmessageboard/index',
  'views/core/everydaysign/index',
  'views/core/tzgltzjs/tzglRelease/index',
]
/**
 * Only the ids of the apps go into the card, in the order in which they are passed.
 */
export const favourites = (apps: TopMenuItem[]) =>
  card('menu', {
    menuName: '常用应用',
    menuType: 'people_home',
    menuIds: apps.map(({ id }) => id),
    menuStyleType: 2,
  })

export const headlines = card('newsCard', { newsType: { id: 15, name: '城市要闻' }, newsNum: 4 })
export const announcements = card('newsCard', { newsType: { id: 14, name: '公告通告' }, newsNum: 3 })
export const projects = card('newsCard', { newsType: { id: 43, name: '招商信息' }, newsNum: 8 })

/** For those whose identity is verified: they have most to come back to. */
export const shortcuts = card(
  'moFab',
  {
    title: '菜单',
    defaultY: 260,
    list: [
      { content: '&b@我的消息&/b@', iconPath: '/static/images/sample/icon-message.png', pagePath: 'pages/msg/index' },
      {
        content: '个人中心',
        iconPath: '/static/images/sample/icon-people.png',
        pagePath: 'pages/user/halvet-people/index',
      },
    ],
  } satisfies FloatingMenuSettings,
  ['ROLE_REALNAME'],
)
