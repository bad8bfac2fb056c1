/*
 * Takes in feedback from users and lets an administrator answer it. A new row is stripped of any
 * reply before it is kept; an answer then goes through changing, which saves the reply and sends a
 * message to whoever wrote. handledByItself gets the rows still without a reply and answers them
 * by the same feedback.change, so an automatic reply is stored and announced like one typed by
 * hand.
 */
import type { FeedbackRecord } from '../../../src/api/core/servicefeedback'
import { userOf } from '../../city/people'
import type { Account } from '../../core/accounts'
import { handledByItself } from '../../core/byItself'
import type { Server } from '../../core/server'
import { pageOf } from '../../core/table'
import { daysFrom, now } from '../../core/time'
import { tell } from '../messages/tell'

const categories = { 1: '功能异常', 2: '操作疑问', 3: '内容有误', 4: '服务建议', 5: '其他' }

/**
 * With a reply of nine days ago, daysFrom gets -9 for the question and -8 for the answer. Without
 * a reply the spread adds nothing, so the row counts as unanswered.
 */
const sample = (category: keyof typeof categories, daysAgo: number, content: string, reply?: string) => ({
  category: String(category),
  categoryName: categories[category],
  content,
  contact: '13800000002',
  attachments: '',
  createUserId: userOf('resident'),
  createTime: daysFrom(-daysAgo, '19:24:00'),
  isDel: '0',
  ...(reply && {
    replyUserId: userOf('admin'),
    replyUserName: '方正平',
    replyContent: reply,
    replyTime: daysFrom(1 - daysAgo, '09:12:00'),
  }),
})

/** What users think of the app, and what the administration answers. */
export default (server: Server) => {
  server.dict('feedback', categories)

  const feedback = server.table<FeedbackRecord>('core/servicefeedback', {
    see: 'admin',
    add: 'users',
    fixed: ['isDel', 'replyUserId', 'replyUserName', 'replyTime'],
    // Whoever answers; what was sent stays as it is.
    change: (_, user) => isClerk(user),
    adding: (row) => {
      delete row.replyContent
      row.isDel = '0'
    },
    // The reply is read first, because copying before over the row puts back the old value of
    // every field it holds, the reply included.
    changing: (row, before, { user }) => {
      const { replyContent } = row
      Object.assign(row, before, {
        replyContent,
        replyUserId: user.userId,
        replyUserName: user.nickname,
        replyTime: now(),
      })
      const page = `views/admin/about/feedbackDetails?id=${row.id}` as const
      tell(server, row.createUserId, '帮助与反馈', `您的反馈已有答复：${replyContent}`, page)
    },
    rows: [
      sample(4, 2, '希望在首页可以直接看到社区活动的报名时间。'),
      sample(
        1,
        9,
        '上报事件时，地图上的位置偏了一条街，只能手动拖过去。',
        '您好，新版本已改进定位，请在“关于”里检测更新后再试。如仍有偏差，请告诉我们手机型号。',
      ),
    ],
  })

  // The table's change rule calls this constant, so that rule must not run before this line.
  const isClerk = (user: Account) => server.can(user, 'DXROLE_ADMIN')
  handledByItself(
    server,
    feedback,
    isClerk,
    ({ replyContent }) => !replyContent,
    ({ id }, call) => feedback.change(call, { id, replyContent: '您好，感谢您的反馈，已转给相关人员参考。' }),
  )

  // The filter comes before pageOf, so pages and totals count the user's own rows, even for an
  // administrator who can see others.
  server.get('core/servicefeedback/my', ({ query, user }) =>
    pageOf(
      feedback.select(query, user).filter(({ createUserId }) => createUserId === user.userId),
      query,
    ),
  )
}
