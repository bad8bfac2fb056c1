/*
 * Builds the top menu as nested data from short tuples, once, when the module is loaded. The group
 * helper turns each tuple into a menu item, working out its id, icon name and colour, and the
 * finished groups are collected in two lists, one for everybody and one for staff. The exported
 * record files both lists under a router path. Ids depend on position, so the order of the entries
 * is part of the result.
 */
import type { TopMenuItem } from '../../../src/api/admin/menu'

/**
 * Entries name a colour by its key, so a misspelt one fails to compile instead of leaving an item
 * without a colour.
 */
const colours = {
  orange: '#f4640c',
  blue: '#2f6fe4',
  green: '#1f9d60',
  teal: '#12958a',
  purple: '#7a55dc',
  pink: '#e0548a',
  red: '#e0483a',
  gold: '#d98a00',
}
/**
 * The last element ends up as keepAlive of the menu item; when it is left out, the item gets an
 * empty string and not undefined.
 */
type Entry = [label: string, icon: string, colour: keyof typeof colours, path: string, gate?: '0' | '1']

/** Entries are numbered after their group: group 1 has 101, 102… */
const group = (id: number, label: string, entries: Entry[], rest: Partial<TopMenuItem> = {}): TopMenuItem => ({
  id,
  label,
  ...rest,
  children: entries.map(([name, icon, colour, path, keepAlive = ''], index) => ({
    id: id * 100 + index + 1,
    label: name,
    icon: `icon-${icon}`,
    iconColor: colours[colour],
    path,
    keepAlive,
  })),
})

/**
 * Ends in "code=" so that an entry only appends the code of its workflow: the eighth entry of
 * group 1 gets a path ending in "type=create&code=minzheng_lsjz", and the id 1 * 100 + 7 + 1 =
 * 108.
 */
const apply = 'views/core/workflow/workflowYwMain/workflowApply?type=create&code='

/**
 * Putting an entry in the middle shifts the ids of all that follow it in its group, so new ones
 * disturb least at the end. Ids stay distinct up to 100 entries a group; the 101st of group 1
 * would get 201, which is the first of group 2.
 */
const residents = [
  group(1, '办事服务', [
    ['事件上报', 'event', 'orange', 'views/cityservice/event/eventinfo/eventPublic', '0'],
    ['法律援助', 'law', 'blue', 'views/cityservice/legalservice/assistance/index'],
    ['人民调解', 'mediation', 'teal', 'views/cityservice/legalservice/disputemediation/people/index'],
    ['公证服务', 'notary', 'red', 'views/cityservice/legalservice/gongzhengfuwu/index'],
    ['律师查询', 'lawyer', 'purple', 'views/cityservice/legalservice/lawyer/index'],
    ['视频预约', 'video', 'purple', 'views/cityservice/bangong/shipinyuyue/index/index', '1'],
    ['我的上报', 'document', 'gold', 'views/core/event/list/themasses/index', '0'],
    ['临时救助', 'money', 'pink', `${apply}minzheng_lsjz`, '0'],
    ['我发起的', 'workflow', 'blue', 'views/core/workflow/workflowList/myStartList', '0'],
  ]),
  group(2, '社区生活', [
    ['我的社区', 'home', 'blue', 'views/civora/myCommunity/index', '0'],
    ['志愿服务', 'volunteer', 'green', 'views/civora/wallVolunteer/index', '0'],
    ['微心愿', 'wish', 'pink', 'views/civora/wallWish/index', '0'],
    ['社区活动', 'calendar', 'orange', 'views/civora/doings/index', '0'],
    ['每日签到', 'clock', 'teal', 'views/core/everydaysign/index', '0'],
    ['我的积分', 'points', 'gold', 'views/civora/myPoints/index', '0'],
  ]),
  group(3, '便民查询', [
    ['便民地图', 'location', 'green', 'views/core/dataMap/index'],
    ['城市新闻', 'news', 'orange', 'views/core/news/newsRelease/index'],
    ['知识库', 'book', 'blue', 'views/core/knowledge/index'],
    ['网格员名片', 'people', 'purple', 'views/citydata/grid/gridmanCard', '0'],
    ['我的收藏', 'collection', 'gold', 'views/core/mycollect/index', '0'],
  ]),
  group(5, '供热专项', [['供热看板', 'heat', 'red', 'views/cityservice/heating/cockpit/index', '0']], {
    platform: 'halvet',
    platformSub: 'norvik',
  }),
]

/**
 * Group numbers are shared with the residents' list, which has 1, 2, 3 and 5. A new group in
 * either list needs a number that neither uses, or its id and those of its entries occur twice.
 */
const work = [
  group(4, '日常工作', [
    ['我的待办', 'workflow', 'red', 'views/core/workflow/workflowList/workflowDb', '0'],
    ['工作任务', 'task', 'orange', 'views/core/task/list', '0'],
    ['巡逻打卡', 'patrol', 'green', 'views/cityservice/kqgl/patrolPunch/index', '0'],
    ['工作日志', 'diary', 'purple', 'views/core/workLog/index', '0'],
    ['入户走访', 'house', 'blue', 'views/civora/rhzf/index', '0'],
    ['我办理的', 'workflow', 'green', 'views/core/workflow/workflowList/workflowJb', '0'],
    ['抄送列表', 'document', 'teal', 'views/core/workflow/workflowYwCopyInfo/index', '0'],
    ['联合整治', 'city', 'gold', `${apply}lianhe_event_mssx`, '0'],
    ['场所巡检', 'scan', 'purple', `${apply}cvra_csxj`, '0'],
  ]),
  group(6, '信息登记', [
    ['学校', 'school', 'blue', 'views/halvet/school/schoolIndex', '0'],
    ['人员去向', 'location', 'green', 'views/citydata/sljj/index', '0'],
    ['经济组织', 'company', 'orange', 'views/citydata/feigongyouzhi/jingjizuzhi/jingJiIndex', '0'],
    ['社会组织', 'organisation', 'purple', 'views/citydata/feigongyouzhi/shehuizuzhi/sheHuiIndex', '0'],
    ['个体工商户', 'shopping', 'gold', 'views/citydata/feigongyouzhi/xinxicaiji/gtgshIndex', '0'],
    ['事业单位', 'city', 'teal', 'views/citydata/feigongyouzhi/xinxicaiji/sydwIndex', '0'],
    ['宗教场所', 'home', 'pink', 'views/citydata/feigongyouzhi/xinxicaiji/zjcsIndex', '0'],
    ['医院', 'hospital', 'red', 'views/citydata/feigongyouzhi/xinxicaiji/yiyuanIndex', '0'],
  ]),
]

/** The top menus by router path: what everybody is granted, and what only staff are. */
export const trees: Record<string, { everybody: TopMenuItem[]; staff: TopMenuItem[] }> = {
  people_home: { everybody: residents, staff: work },
}
