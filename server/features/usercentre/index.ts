import type { UserCentreEntry, UserCentreGroup } from '../../../src/api/core/componentmyapp'
import type { Server } from '../../core/server'

type Gate = '' | '0' | '1'
const entry = (
  name: string,
  icon: string,
  color: string,
  url: string,
  mode: Gate = '0',
  more: Partial<UserCentreEntry> = {},
): UserCentreEntry => ({ name, icon: `icon-${icon}`, color, url, mode, ...more })

const staff = { rolesIds: [2] }

/** Where residents follow what they have reported, and where they report. `norvik` has events of its own. */
const reportingIn = (deployment: string | null) =>
  deployment === 'norvik'
    ? { reports: 'views/core/event/list/themasses/index', report: 'views/core/event/page/qunzhongshangba/index-norvik' }
    : { reports: 'views/cityservice/event/eventinfo/index', report: 'views/cityservice/event/eventinfo/eventPublic' }

const groupsOf = ({ reports, report }: ReturnType<typeof reportingIn>): UserCentreGroup[] => [
  {
    component: 'menuCard',
    title: '个人业务',
    layout: 'horizontal',
    isDefalutHide: true,
    menus: [
      entry('我的上报', 'event', '#f4640c', reports),
      entry('我的预约', 'lawyer', '#7a55dc', 'views/cityservice/legalservice/lawyer-reserve/people/myreserve'),
      entry('我的咨询', 'message', '#e0548a', 'views/cityservice/legalservice/consule/myconsule'),
      entry('我的公证', 'notary', '#d98a00', 'views/cityservice/legalservice/gongzhengfuwu/wodegongzheng'),
      entry('我的法律援助', 'law', '#2f6fe4', 'views/cityservice/legalservice/assistance/myassistance/index'),
      entry('人民调解', 'mediation', '#12958a', 'views/cityservice/legalservice/disputemediation/people/index'),
      entry('居民信息', 'family', '#1f9d60', 'views/civora/myFamily/index', '1'),
      entry('我的收藏', 'collection', '#d98a00', 'views/core/mycollect/index'),
      entry('通知公告', 'notice', '#e0483a', 'views/core/tzgltzjs/tzglRelease/index', '0', {
        badgeUrl: 'core/tzgltzjs/page/',
        param: { current: 1, size: 1, isRead: '未读', ckry: 'ckry' },
        evalFun: 'res.data.total',
      }),
    ],
  },
  {
    component: 'menuCard',
    title: '我的工作',
    layout: 'horizontal',
    isDefalutHide: true,
    menus: [
      entry('我的待办', 'workflow', '#e0483a', 'views/core/workflow/workflowList/workflowDb', '0', {
        ...staff,
        badgeUrl: 'core/workflowywstream/myprocessingworkflow',
        param: { current: 1, size: 1 },
        evalFun: 'res.data.total',
      }),
      entry('我办理的', 'document', '#2f6fe4', 'views/core/workflow/workflowList/workflowJb', '0', staff),
      entry('工作任务', 'task', '#f4640c', 'views/core/task/list', '0', staff),
      entry('工作日志', 'diary', '#7a55dc', 'views/core/workLog/index', '0', staff),
      entry('积分兑换', 'points', '#d98a00', 'views/civora/integralExchange/index', '0', staff),
    ],
  },
  {
    component: 'event',
    title: '美好生活从我开始',
    subTitle: '上报身边事件',
    btn: { name: '事件上报', url: report, mode: '0' },
  },
  {
    component: 'menuCard',
    menus: [
      entry('帮助与反馈', 'message', '#12958a', 'views/admin/about/feedback'),
      entry('关于', 'info', '#2f6fe4', 'views/admin/about/guanyu', ''),
    ],
  },
]

/** What the user centre offers, by app code; with "wx" for whoever signs in through WeChat. */
export default ({ open }: Server) => {
  for (const code of ['people', 'peoplewx'])
    open.get(`core/component/componentmyapp/getByAppId/${code}`, ({ request }) => ({
      config: JSON.stringify(groupsOf(reportingIn(request.headers.get('platformSub')))),
    }))
}
