/*
 * Registers the menus, roles, grants and code lists of the cooperation pages, then lets reports,
 * published and requests add their tables and routes to the same server. The lists reportKinds and
 * serviceKinds come from the modules that also word their messages with them, so a label reads the
 * same in a form and in a message.
 */
import type { Server } from '../../core/server'
import { published } from './published'
import { reportKinds, reports } from './reports'
import { requests, serviceKinds } from './requests'

/**
 * Codes start at 1, so numbered('a', 'b') gives { 1: 'a', 2: 'b' }. Rows hold the code, not the
 * name: a new name belongs at the end, since one put in the middle would relabel existing rows.
 */
const numbered = (...names: string[]) => Object.fromEntries(names.map((name, index) => [index + 1, name]))

/** What the police and the people of a place do together. */
export default (server: Server) => {
  const folder = 'views/citydata/jdrh'
  server.menu('警民共治', [
    ['情报信息', 'police', 'blue', `${folder}/qingbaoInfo/index`, 'signedIn'],
    ['警务服务', 'message', 'teal', `${folder}/serviceinfo/index`, 'signedIn'],
  ])
  server.menu(
    '警民共治',
    [
      ['任务指令', 'task', 'orange', `${folder}/task/index`, 'signedIn'],
      ['报告通告', 'notice', 'purple', `${folder}/notify/index`, 'signedIn'],
    ],
    { city: true },
  )

  server.role({ roleId: 240, roleCode: 'ROLE_JDRH_ZZFJ', roleName: '专职辅警' }, ['staff26'])
  server.role({ roleId: 251, roleCode: 'ROLE_JDRH_JWZL', roleName: '警务助理' }, ['staff29'])
  server.grant('ROLE_JDRH_ZZFJ', ['DXROLE_JDRH_ZZFJ'])
  server.grant('ROLE_JDRH_JWZL', ['DXROLE_JDRH_JWZL'])
  server.grant('ROLE_WORK', ['DXROLE_STAFF'])

  server.dict('jdrh_publish_type', { 10: '专职辅警', 20: '警务助理', 30: '信息员', 40: '普通群众' })
  server.dict('jdrh_qbxx', reportKinds)
  server.dict('zl_task_type', numbered('隐患排查', '宣传防范', '信息核对', '巡逻防控'))
  server.dict('notify_publish_type', numbered('工作报告', '情况通报', '通知通告'))
  server.dict('jdrh_identity', numbered('本地居民', '外来务工人员', '企业负责人', '在校学生'))
  server.dict('jdrh_service_type', serviceKinds)

  reports(server)
  published(server)
  requests(server)
}
