import type { NoticeCategory, NoticeRecord } from '../../../src/api/core/tzglnotice'
import type { ReceivedNotice } from '../../../src/api/core/tzgltzjs'
import { isWithin } from '../../city/departments'
import type { Account } from '../../core/accounts'
import { refuse } from '../../core/refusal'
import type { Server } from '../../core/server'
import { administered, pageOf } from '../../core/table'
import { now } from '../../core/time'
import { markTold, tell } from '../messages/tell'
import { holderNow } from '../workflow/handlers'
import { categories, notices as samples, received as sampleReceived } from './samples'

/** A publication, whether its receivers have it yet, and since when they are urged to read it. */
export type Notice = NoticeRecord & { published?: boolean; urgedTime?: string }
export type Received = ReceivedNotice & { jsYrid: number; urgedTime?: string }

const atOnce = 100
interface Portion<One> {
  notice: Notice
  some: One[]
  isLast: boolean
}

/** Some people at a time: nobody else waits while a whole city is told. */
function inPortions<One>(notice: Notice, all: One[]): Portion<One>[] {
  const count = Math.ceil(all.length / atOnce) || 1
  return Array.from({ length: count }, (_, index) => ({
    notice,
    some: all.slice(index * atOnce, (index + 1) * atOnce),
    isLast: index === count - 1,
  }))
}

/** By the time that the lists show; the last minute counts whole. */
const timeOf = ({ dsTime, createTime }: { dsTime?: string; createTime: string }) =>
  Date.parse(`${(dsTime || createTime).replace(' ', 'T')}+08:00`)
const between = {
  startTime: (row: Parameters<typeof timeOf>[0], from: string) => timeOf(row) >= Number(from),
  endTime: (row: Parameters<typeof timeOf>[0], to: string) => timeOf(row) < Number(to) + 60_000,
}

/** Notices, one record for each who receives them. */
export default (server: Server) => {
  server.menu('便民查询', [['通知公告', 'notice', 'red', 'views/core/tzgltzjs/tzglRelease/index', 'signedIn']])
  server.menu('日常工作', [['发布通知', 'notice', 'blue', 'views/core/tzgltzjs/tzglMy/index', 'signedIn']], {
    city: true,
  })
  server.menu('日常工作', [['通知记录', 'notice', 'teal', 'views/core/tzgltzjs/index', 'signedIn']], { staff: true })
  const kinds = server.table<NoticeCategory & { typeModel: string }>('core/tzglcategory', {
    see: 'everyone',
    ...administered,
    // The inbox has a tab for each of these.
    adding: (kind) => void (kind.typeModel ||= '系统'),
    rows: categories,
  })

  const notices = server.table<Notice>('core/tzglnotice', {
    see: 'owner',
    add: 'city',
    fixed: ['published', 'urgedTime'],
    like: ['xxTitle'],
    filters: between,
    shows: (notice) => ({ ...notice, unread: unreadOf(notice).length }),
    adding(notice) {
      if (!notice.xxTitle?.trim() || !notice.xxContet?.trim()) throw refuse('请填写标题和内容')
      // Without one it would stand on no tab.
      if (!kinds.find(notice.categoryId)) throw refuse('选择公告类别')
    },
    rows: samples,
  })
  const isPublisher = ({ xxLyid }: Received, { userId }: Account) => notices.find(xxLyid)?.createUserId === userId

  const received = server.table<Received>('core/tzgltzjs', {
    owner: 'jsYrid',
    see: (row, user) => row.jsYrid === user.userId || isPublisher(row, user),
    like: ['xxTitle'],
    filters: { ...between, ckry: ({ jsYrid }, _, user) => jsYrid === user?.userId, isDel: (_, value) => value === '0' },
    rows: sampleReceived,
  })

  // Of a task its message tells more than the inbox: by what it is judged.
  for (const { id, jsYrid, xxTitle, createTime, isRead, qtJson } of received.rows) {
    if (!qtJson) continue
    const businessId = String(id)
    tell(server, jsYrid, '任务派发', xxTitle, { msgType: '任务派发', businessId, sendTime: createTime })
    if (isRead === '已读') markTold(server, jsYrid, '任务派发', businessId)
  }

  const unreadOf = ({ id }: Notice): Received[] =>
    received.having('xxLyid', id).filter(({ isRead }) => isRead !== '已读')

  server.accounts.whenClosed(
    ({ userId }) => received.having('jsYrid', userId).filter(({ isRead }) => isRead !== '已读'),
    ({ id }) => received.remove(id),
  )
  // Questions about a notice, and who has not read it, are for a colleague from then on.
  server.accounts.whenClosed(
    ({ userId }) => notices.having('createUserId', userId),
    (notice, { userId, deptId }) => {
      const colleague = holderNow(server, userId)
      // Somebody of another office would send it to other people.
      if (!colleague || (colleague.deptId !== deptId && !notice.published)) return
      notice.createUserId = colleague.userId
      // Whose they are is indexed.
      notices.rows = [...notices.rows]
    },
  )

  server.post('core/tzglnotice/cuiban', ({ body, user }) => {
    const notice = notices.seen(body().id, user)
    notice.urgedTime = now()
    urge(urgingOf(notice)[0]!)
  })
  const urgingOf = (notice: Notice) =>
    inPortions(
      notice,
      unreadOf(notice).filter(({ urgedTime }) => urgedTime !== notice.urgedTime),
    )
  function urge({ notice, some, isLast }: Portion<Received>) {
    for (const row of some) {
      row.urgedTime = notice.urgedTime
      const businessId = String(row.id)
      // In place of what told of it first.
      markTold(server, row.jsYrid, '通知公告', businessId)
      tell(server, row.jsYrid, '通知公告', `请尽快阅读：${notice.xxTitle}`, { msgType: '通知公告', businessId })
    }
    if (isLast) delete notice.urgedTime
  }
  server.every(10, () => notices.rows.filter(({ urgedTime }) => urgedTime).flatMap(urgingOf), urge)

  /** Who is to receive a notice and has not yet. */
  function portionsOf(notice: Notice) {
    const { deptId, userId } = server.accounts.find(notice.createUserId)!
    const told = new Set([userId, ...received.having('xxLyid', notice.id).map(({ jsYrid }) => jsYrid)])
    const left = server.accounts.all.filter((one) => !told.has(one.userId) && isWithin(one.deptId, deptId))
    return inPortions(notice, left)
  }

  function publish({ notice, some, isLast }: Portion<Account>) {
    const publisher = server.accounts.find(notice.createUserId)!
    const { id: xxLyid, xxTitle, xxContet, xxFile, categoryId, isReceipt, isPraise, isComment, isCommentCheck } = notice
    const copied = { xxLyid, xxTitle, xxContet, xxFile, categoryId, isReceipt, isPraise, isComment, isCommentCheck }
    const fbTime = notice.dsTime || notice.createTime
    for (const { userId, nickname } of some) {
      const { id } = received.add({
        ...copied,
        fbrName: publisher.nickname,
        fbTime,
        createTime: fbTime,
        isRead: '未读',
        jsYrid: userId,
        jsYrname: nickname,
      })
      if (notice.isPush === '开')
        tell(server, userId, '通知公告', xxTitle, { msgType: '通知公告', businessId: String(id) })
    }
    if (isLast) notice.published = !portionsOf(notice)[0]!.some.length
  }

  const isDue = ({ published, dsTime }: Notice) => !published && (dsTime || '') <= now()
  server.every(10, () => notices.rows.filter(isDue).flatMap(portionsOf), publish)

  server.post('core/tzglnotice', (call) => {
    const notice = notices.create(call, call.body<Notice>())
    if (isDue(notice)) publish(portionsOf(notice)[0]!)
    return notice
  })

  // Every home page asks each minute: those of the whole city are not gone through.
  server.get('core/tzgltzjs/page', ({ query, user }) => {
    const { xxLyid } = query
    const among = xxLyid ? received.having('xxLyid', xxLyid) : received.having('jsYrid', user.userId)
    return pageOf(received.select(query, user, among.toReversed()), query)
  })

  /** By the id of the own record; a message may name the notice instead. */
  function own(id: unknown, { userId }: Account) {
    const mine = received.having('jsYrid', userId)
    const found = mine.find((row) => String(row.id) === id) ?? mine.find(({ xxLyid }) => String(xxLyid) === id)
    if (!found) throw refuse('该通知不存在或已被删除')
    return found
  }
  server.get('core/tzgltzjs/getObjByNotice/:id', ({ params, user }) => ({ data: own(params.id, user) }))
  server.get('core/tzgltzjs/getIsReadByCategoryId/:id', ({ params, user }) => ({
    data: received
      .having('jsYrid', user.userId)
      .some(({ categoryId, isRead }) => String(categoryId) === params.id && isRead === '未读'),
  }))
  function markRead(notice: Received) {
    if (notice.isRead !== '已读') Object.assign(notice, { isRead: '已读', jsTime: now() })
    markTold(server, notice.jsYrid, notice.qtJson ? '任务派发' : '通知公告', String(notice.id))
  }
  server.get('core/tzgltzjs/updateIsRead/:id', ({ params, user }) => {
    markRead(own(params.id, user))
    return { data: null }
  })
  server.get('core/tzgltzjs/gxck/:id', ({ params, user }) => {
    const notice = own(params.id, user)
    // Where a receipt is asked for, that alone counts.
    if (notice.isReceipt === '开') markTold(server, user.userId, '通知公告', String(notice.id))
    else markRead(notice)
    return { data: null }
  })
}
