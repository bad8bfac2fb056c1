/*
 * Registers menu lines and home tiles by handing fixed lists to two functions of the server, and
 * does nothing beyond that. Each call covers one group: its title, its lines, and at the end an
 * optional restriction that applies to the whole group. Within a line the last word, 'signedIn' or
 * 'verified', is the condition for that page alone; the knowledge base has none. Several pages
 * stand both in the menu and among the tiles, so a changed path has to be changed in both places.
 */
import type { Server } from '../../core/server'

/** What the city offers and no feature brings yet. A feature that comes takes its lines along. */
export default ({ menu, homeTiles }: Server) => {
  menu('办事服务', [['视频预约', 'video', 'purple', 'views/cityservice/bangong/shipinyuyue/index/index', 'verified']])
  menu('社区生活', [
    ['我的社区', 'home', 'blue', 'views/civora/myCommunity/index', 'signedIn'],
    ['志愿服务', 'volunteer', 'green', 'views/civora/wallVolunteer/index', 'signedIn'],
    ['微心愿', 'wish', 'pink', 'views/civora/wallWish/index', 'signedIn'],
    ['社区活动', 'calendar', 'orange', 'views/civora/doings/index', 'signedIn'],
  ])
  menu('便民查询', [['知识库', 'book', 'blue', 'views/core/knowledge/index']])
  menu('供热专项', [['供热看板', 'heat', 'red', 'views/cityservice/heating/cockpit/index', 'signedIn']], {
    platform: 'halvet',
    platformSub: 'norvik',
  })
  menu(
    '日常工作',
    [
      ['巡逻打卡', 'patrol', 'green', 'views/cityservice/kqgl/patrolPunch/index', 'signedIn'],
      ['工作日志', 'diary', 'purple', 'views/core/workLog/index', 'signedIn'],
      ['入户走访', 'house', 'blue', 'views/civora/rhzf/index', 'signedIn'],
    ],
    { staff: true },
  )

  homeTiles('一键办理', [
    ['志愿服务', 'Volunteers', 'volunteer', 'Green', 'views/civora/wallVolunteer/index', 'signedIn'],
    ['视频预约', 'Video visit', 'video', 'Purple', 'views/cityservice/bangong/shipinyuyue/index/index', 'verified'],
  ])
  homeTiles('便民服务', [
    ['我的社区', 'Community', 'home', 'Blue', 'views/civora/myCommunity/index', 'signedIn'],
    ['微心愿', 'Wishes', 'wish', 'Pink', 'views/civora/wallWish/index', 'signedIn'],
  ])
  // This title is used in two calls because the roles are given per call. The diary below also
  // names ROLE_ADMIN, so it cannot join these three.
  homeTiles(
    '工作台',
    [
      ['巡逻打卡', 'Patrol', 'patrol', 'Green', 'views/cityservice/kqgl/patrolPunch/index', 'signedIn'],
      ['网格信息', 'Grid', 'grid', 'Blue', 'views/halvet/grid/buildingList', 'signedIn'],
      ['实有人口', 'Residents', 'people', 'Purple', 'views/citydata/shiyourenkou/syrk/syrkIndex', 'signedIn'],
    ],
    'ROLE_WORK',
  )
  homeTiles(
    '工作台',
    [['工作日志', 'Diary', 'diary', 'Pink', 'views/core/workLog/index', 'signedIn']],
    'ROLE_WORK,ROLE_ADMIN',
  )
}
