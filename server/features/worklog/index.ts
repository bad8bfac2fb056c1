import type { NewWorkLog, WorkLog } from '../../../src/api/core/worklog'
import { userOf } from '../../city/people'
import type { Account } from '../../core/accounts'
import { refuse } from '../../core/refusal'
import type { Server } from '../../core/server'
import { happened, now } from '../../core/time'
import { tell } from '../messages/tell'

type Log = Omit<WorkLog, 'flag'> & { createUserId: number }
type Sample = [writer: string, name: string, days: number, text: string, to: string]

const samples: Sample[] = [
  ['director', '刘淑芬', 0, '晨会布置小区停车位划线，安排两名网格员走访独居老人四户。', 'worker'],
  ['worker', '陈建国', -1, '巡查杨柳社区3号楼至9号楼，清理楼道杂物两处，登记租户一户。', 'director'],
  ['worker', '陈建国', -2, '协助市政人员修复路灯，回访反映人林女士。', 'director'],
]

/** What staff did on a day; those who got a copy read it too. */
export default (server: Server) => {
  const page = 'views/core/workLog/index'
  server.menu('日常工作', [['工作日志', 'diary', 'purple', page, 'signedIn']], { staff: true })
  server.homeTiles('工作台', [['工作日志', 'Diary', 'diary', 'Pink', page, 'signedIn']], 'ROLE_WORK,ROLE_ADMIN')

  const isCopied = ({ toIds }: Log, { userId }: Account) => toIds.split(',').includes(String(userId))
  const isOwn = ({ createUserId }: Log, { userId }: Account) => createUserId === userId
  const logs = server.table<Log>('core/worklog', {
    see: (log, user) => isOwn(log, user) || isCopied(log, user),
    rows: samples.map(([writer, name, days, logDetail, to]) => ({
      createUserId: userOf(writer),
      logTitle: `${name}的工作日报`,
      logDetail,
      toIds: String(userOf(to)),
      createTime: happened(-days, days ? '17:30:00' : '08:30:00'),
    })),
  })

  server.post('core/worklog/createLog', ({ body, user }) => {
    if (!server.can(user, 'DXROLE_WORK')) throw refuse('您没有权限填写工作日志')
    const { log = '', logTitle = '', toIds = '' } = body<NewWorkLog>()
    if (!log.trim() || !logTitle.trim() || !toIds) throw refuse('请将日志填写完整')
    const { userId: createUserId, avatar: userAvatar } = user
    const { id } = logs.add({ createUserId, logTitle, logDetail: log, toIds, userAvatar, createTime: now() })
    for (const { userId } of server.accounts.named(toIds).filter((reader) => reader !== user))
      tell(server, userId, '工作日志', `${user.nickname}抄送了“${logTitle}”`, `views/core/workLog/seeWorkLog?id=${id}`)
  })
  server.post('core/worklog/getAppLogPage', ({ body, user }) => {
    const { createTime: day = '' } = body<{ createTime: string }>()
    return logs
      .select({}, user)
      .filter(({ createTime }) => createTime.startsWith(day.slice(0, 10)))
      .map((log) => ({ ...log, ...(!isOwn(log, user) && { flag: 'other' }) }))
  })
  server.post('core/worklog/getWorkLinkData', ({ user }) => {
    const own = logs.rows.filter((log) => isOwn(log, user))
    return own.toSorted((one, other) => other.createTime.localeCompare(one.createTime))[0]?.logDetail ?? ''
  })
}
