import type { ReceivedNotice } from '../../../src/api/core/tzgltzjs'
import { people } from '../../city/people'
import type { Server } from '../../core/server'
import { pageOf } from '../../core/table'
import { daysFrom } from '../../core/time'

interface Received extends ReceivedNotice {
  jsYrid: number
}

const samples: [xxLyid: number, title: string, text: string, daysAgo: number, read: ReceivedNotice['isRead']][] = [
  [1, '杨柳社区本周六上午停水检修，请提前储水', '<p>周六9:00至12:00检修管道，期间停水，请提前储水。</p>', 1, '未读'],
  [2, '社区广场周日举办便民义诊', '<p>周日9:00开始，提供血压、血糖检测和用药咨询。</p>', 3, '未读'],
  [3, '关于更新居民联系方式的通知', '<p>请在“个人设置”中核对您的手机号码。</p>', 9, '已读'],
]
const receivers = ['resident', 'neighbour', 'worker', 'director']

/** Notices, one record for each who receives them. */
export default (server: Server) => {
  const notices = server.table<Received>('core/tzgltzjs', {
    owner: 'jsYrid',
    add: 'nobody',
    change: 'nobody',
    like: ['xxTitle'],
    filters: { ckry: ({ jsYrid }, _, user) => jsYrid === user?.userId },
    rows: people
      .filter(({ username }) => receivers.includes(username))
      .flatMap(({ userId, nickname = '' }) =>
        samples.map(([xxLyid, xxTitle, xxContet, daysAgo, isRead]) => ({
          xxLyid,
          xxTitle,
          xxContet,
          isRead,
          categoryId: 1,
          fbrName: '刘淑芬',
          fbTime: daysFrom(-daysAgo, '10:00:00'),
          jsYrid: userId,
          jsYrname: nickname,
          createTime: daysFrom(-daysAgo, '10:00:00'),
        })),
      ),
  })

  // The home page asks every minute, signed in or not.
  server.open.get('core/tzgltzjs/page', ({ query, user }) => pageOf(notices.select(query, user), query))
}
