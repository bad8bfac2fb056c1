import type { Information } from '../../../src/api/core/informationtop'
import type { MobileNotice } from '../../../src/api/core/mobilenotice'
import { refuse } from '../../core/refusal'
import type { Server } from '../../core/server'
import { administered } from '../../core/table'
import { testing } from '../../core/testing'

interface Notice extends MobileNotice {
  /** A draft, which only those see who know its key. */
  temporaryKey?: string
}

const published: Partial<Notice>[] = [
  {
    title: '供暖季温馨提示',
    content: `<p><img src="/admin/sys-file/sample/heating.webp" width="1050" height="450"></p><p>供暖自10月15日开始。</p>
      <p>室温低于18℃时，可在“事件上报”中反映，维修人员会在24小时内上门。</p>`,
    duration: 3,
    canCancel: 1,
  },
  {
    title: '新增便民服务',
    content: '<p>现在可以在首页直接预约视频接待、申请法律援助，也可以查看身边的便民地图。</p>',
    canCancel: 1,
  },
]

const draft: Partial<Notice> = {
  title: '停水通知（草稿）',
  content: '<p>杨柳社区周六9:00至12:00检修管道，期间停水。</p>',
  duration: 5,
  canCancel: 1,
  temporaryKey: 'water',
}

/** What the administration tells the users of the app: notices, each shown to everybody once, and the information at every start. */
export default (server: Server) => {
  // Published ones would stand before everything that is tried out.
  const notices = server.table<Notice>('core/mobilenotice', {
    see: 'admin',
    ...administered,
    rows: [draft, ...(testing ? [] : published)],
  })
  const readings = server.table<{ noticeId: number | string; userId: number }>('noticeReadings')
  const hasRead = (userId: number, notice: unknown) =>
    readings.having('userId', userId).some(({ noticeId }) => String(noticeId) === String(notice))

  server.get('core/mobilenotice/mobileInfo', ({ user }) =>
    notices.rows.filter(({ id, temporaryKey }) => !temporaryKey && !hasRead(user.userId, id)),
  )
  // A draft may be tried out by somebody who is not signed in.
  server.open.get('core/mobilenotice/read/:id', ({ params, user }) => {
    if (user && !hasRead(user.userId, params.id)) readings.add({ noticeId: params.id, userId: user.userId })
  })
  server.open.get('core/mobilenotice/getTemporary/:key', ({ params }) => {
    const notice = notices.rows.find(({ temporaryKey }) => temporaryKey === params.key)
    if (!notice) throw refuse('该通知不存在或已发布')
    return notice
  })

  const information = server.table<Information>('core/informationtop', { see: 'everyone', ...administered })
  server.open.get('core/informationtop/getinfo', () => information.rows[0] ?? null)
}
