/*
 * Answers requests for the user centre's layout with a list of groups, sent as a JSON string in
 * `config`. The page lists hold nothing but addresses: on each request `menus.appsFor` turns them
 * into menu entries for the deployment named in the `platformSub` header, and these supply names,
 * icons and paths. Entries whose path is a key of `counts` also carry the request behind their
 * badge. The feedback and about entries are written out in full and do not depend on the menu.
 */
import type { UserCentreEntry, UserCentreGroup } from '../../../src/api/core/componentmyapp'
import type { PageAddress } from '../../../src/config/pageTable'
import type { Server } from '../../core/server'

const legalService = 'views/cityservice/legalservice'
const flows = 'views/core/workflow/workflowList'

/** `norvik` has events of its own: of two pages each deployment has one. */
const reports = [
  'views/core/event/page/qunzhongshangba/index-norvik',
  'views/cityservice/event/eventinfo/eventPublic',
] as const
const own: PageAddress[] = [
  'views/cityservice/event/eventinfo/index',
  'views/core/event/list/themasses/index',
  'views/civora/myFamily/index',
  'views/core/mycollect/index',
  'views/core/tzgltzjs/tzglRelease/index',
]
/** The legal services send people to this group by its name. */
const booked: PageAddress[] = [
  `${legalService}/lawyer-reserve/people/myreserve`,
  `${legalService}/consule/myconsule`,
  `${legalService}/gongzhengfuwu/wodegongzheng`,
  `${legalService}/assistance/myassistance/index`,
  `${legalService}/disputemediation/people/index`,
]
const work: PageAddress[] = [
  `${flows}/workflowDb`,
  `${flows}/workflowJb`,
  'views/core/task/list',
  'views/core/workLog/index',
]

/**
 * One record per page is enough, since `evalFun` reads just the total. `param` is spread last, so
 * it adds filters and could also replace the paging.
 */
const counted = (badgeUrl: string, param = {}): UserCentreEntry => ({
  badgeUrl,
  param: { current: 1, size: 1, ...param },
  evalFun: 'res.data.total',
})
/**
 * The keys must equal the `path` of the menu entry to the letter; an entry whose path differs
 * simply goes without a badge.
 */
const counts: Partial<Record<string, UserCentreEntry>> = {
  'views/core/tzgltzjs/tzglRelease/index': counted('core/tzgltzjs/page/', { isRead: '未读', ckry: 'ckry' }),
  [`${flows}/workflowDb`]: counted('core/workflowywstream/myprocessingworkflow'),
}

/** What the user centre offers, by app code; with "wx" for whoever signs in through WeChat. */
export default ({ open, menus }: Server) => {
  // `deployment` is null when the request has no `platformSub` header.
  function groupsIn(deployment: string | null): UserCentreGroup[] {
    // Each looks as it does in the menu.
    const entries = (pages: readonly PageAddress[]) =>
      menus.appsFor(pages, deployment).map(({ label, icon, iconColor, path, keepAlive }): UserCentreEntry => ({
        name: label,
        icon,
        color: iconColor,
        url: path,
        mode: keepAlive,
        ...counts[path!],
      }))
    const tiles = { component: 'menuCard', layout: 'horizontal', isDefalutHide: true }
    // The first match is taken. Where neither page is offered, `report` is undefined and
    // `JSON.stringify` leaves `btn` out of the group.
    const [report] = entries(reports)
    return [
      { ...tiles, title: '个人业务', menus: entries(own) },
      { ...tiles, title: '我的预约', menus: entries(booked) },
      { ...tiles, title: '我的工作', menus: entries(work).map((entry) => ({ ...entry, rolesIds: [2] })) },
      { component: 'event', title: '美好生活从我开始', subTitle: '上报身边事件', btn: report },
      {
        component: 'menuCard',
        menus: [
          { name: '帮助与反馈', icon: 'icon-message', color: '#12958a', url: 'views/admin/about/feedback', mode: '0' },
          { name: '关于', icon: 'icon-info', color: '#2f6fe4', url: 'views/admin/about/guanyu' },
        ],
      },
    ]
  }

  for (const code of ['people', 'peoplewx'])
    open.get(`core/component/componentmyapp/getByAppId/${code}`, ({ request }) => ({
      config: JSON.stringify(groupsIn(request.headers.get('platformSub'))),
    }))
}
