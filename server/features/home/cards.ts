import type {
  CardButton,
  CardEntry,
  CardInputs,
  CardKind,
  FloatingMenuSettings,
} from '../../../src/components/home/cards'

/** What a card's entry holds, written with the names that the server uses. */
const card = (componentCode: CardKind, componentConfig: object = {}, roles?: string[]): CardEntry => ({
  componentCode,
  componentConfig: componentConfig as Record<string, unknown>,
  ...(roles && { roles }),
})

type Colour = 'Blue' | 'Green' | 'Orange' | 'Pink' | 'Purple' | 'Red'
type Open = 'open' | 'signedIn' | 'verified'
const gates = { open: '', signedIn: '0', verified: '1' }

const button = (
  title: string,
  subTitle: string,
  icon: string,
  colour: Colour,
  clickLink: string,
  open: Open = 'open',
  roleSign?: string,
): CardButton => ({
  title,
  subTitle,
  icon: `icon-${icon}`,
  cardBg: `card${colour}Gradient`,
  clickLink,
  mode: gates[open],
  roleSign,
})

const buttons = (kind: 'cardBtn' | 'cardBtnMin' | 'cardMinMenu', cardTitle: string, showMenu: CardButton[]) =>
  card(kind, {
    cardTitle,
    showMenu,
    colNum: 2,
    margin: '20rpx',
    height: kind === 'cardBtn' ? '168rpx' : '120rpx',
  } satisfies CardInputs['cardBtn'])

export const news = card('newsSwiper', { newsType: [14] })
export const notice = card('tzCard')
export const toDo = card('scheduleSwiper')
export const favourites = card('menu', {
  menuName: '常用应用',
  menuType: 'people_home',
  menuIds: [101, 102, 103, 104, 201, 202, 203],
  menuStyleType: 2,
})

export const requests = buttons('cardBtn', '一键办理', [
  button('事件上报', 'Report', 'event', 'Orange', 'views/cityservice/event/eventinfo/eventPublic', 'signedIn'),
  button('法律服务', 'Legal aid', 'law', 'Blue', 'views/core/homePage/index?id=2'),
  button('志愿服务', 'Volunteers', 'volunteer', 'Green', 'views/civora/wallVolunteer/index', 'signedIn'),
  button('视频预约', 'Video visit', 'video', 'Purple', 'views/cityservice/bangong/shipinyuyue/index/index', 'verified'),
])

export const services = buttons('cardBtnMin', '便民服务', [
  button('便民地图', 'City map', 'location', 'Green', 'views/core/dataMap/index'),
  button('我的社区', 'Community', 'home', 'Blue', 'views/civora/myCommunity/index', 'signedIn'),
  button('微心愿', 'Wishes', 'wish', 'Pink', 'views/civora/wallWish/index', 'signedIn'),
  button('积分兑换', 'Points', 'points', 'Orange', 'views/civora/integralExchange/index', 'signedIn'),
  button('网格员名片', 'Grid worker', 'people', 'Purple', 'views/citydata/grid/gridmanCard', 'signedIn'),
  button('扫一扫', 'Scan', 'scan', 'Red', '/scan'),
])

export const work = buttons('cardMinMenu', '工作台', [
  button('工作任务', 'Tasks', 'task', 'Orange', 'views/core/task/list', 'signedIn', 'ROLE_WORK'),
  // Not only their own.
  button(
    '事件处置',
    'Events',
    'event',
    'Red',
    'views/cityservice/event/eventinfo/index?wode=',
    'signedIn',
    'ROLE_WORK',
  ),
  button('巡逻打卡', 'Patrol', 'patrol', 'Green', 'views/cityservice/kqgl/patrolPunch/index', 'signedIn', 'ROLE_WORK'),
  button('网格信息', 'Grid', 'grid', 'Blue', 'views/halvet/grid/buildingList', 'signedIn', 'ROLE_WORK'),
  button(
    '实有人口',
    'Residents',
    'people',
    'Purple',
    'views/citydata/shiyourenkou/syrk/syrkIndex',
    'signedIn',
    'ROLE_WORK',
  ),
  button('工作日志', 'Diary', 'diary', 'Pink', 'views/core/workLog/index', 'signedIn', 'ROLE_WORK,ROLE_ADMIN'),
])

export const headlines = card('newsCard', { newsType: { id: 15, name: '城市要闻' }, newsNum: 4 })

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

export const legalServices = [
  buttons('cardBtn', '', [
    button('法律援助', 'Legal aid', 'law', 'Blue', 'views/cityservice/legalservice/assistance/index'),
    button(
      '人民调解',
      'Mediation',
      'mediation',
      'Green',
      'views/cityservice/legalservice/disputemediation/people/index',
    ),
    button('公证服务', 'Notary', 'notary', 'Orange', 'views/cityservice/legalservice/gongzhengfuwu/index'),
    button('律师查询', 'Lawyers', 'lawyer', 'Purple', 'views/cityservice/legalservice/lawyer/index'),
  ]),
  card('newsCard', { newsType: { id: 14, name: '公告通告' }, newsNum: 3 }),
]
