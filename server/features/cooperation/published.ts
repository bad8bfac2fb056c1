/*
 * Lets officers publish instructions and notices to chosen people and follows what becomes of
 * them. An instruction is stored as one row per receiver, each with its own status running from 0
 * to 3. A notice is a single row that lists its receivers and readers. Both go through
 * checkPublisher before anything is stored, and both tell the receivers by message. When an
 * account closes, its open instructions are reported back to the publisher, and those it had
 * published pass to another officer.
 */
import type { CooperationNotice } from '../../../src/api/citydata/dxjdrhnotify'
import type { TaskInstruction } from '../../../src/api/citydata/dxjdrhtaskfeedback'
import type { Account } from '../../core/accounts'
import { refuse } from '../../core/refusal'
import type { Server } from '../../core/server'
import { pageOf } from '../../core/table'
import { now } from '../../core/time'
import { near } from '../events/workflows'
import { markTold, tell } from '../messages/tell'
import { isOfficer, officer } from './officers'
import { instructions as sampleInstructions, notices as sampleNotices } from './samples'

/**
 * The rows of one publication share taskId, while id belongs to a single receiver's copy.
 */
export type Task = TaskInstruction & { taskId: number; createUserId: number; receiveUserId: number }
/**
 * The two lists of user ids stay on the server; shows empties them before a notice goes out.
 */
export type Notice = CooperationNotice & { createUserId: number; receivers: number[]; readers: number[] }

/** Wide punctuation needs no blank after it. */
const plain = (html = '') =>
  html
    .replaceAll(/(<[^>]*>|&nbsp;|\s)+/g, ' ')
    .replaceAll(/([，。；：！？]) /g, '$1')
    .trim()

/** What the police publish on a system of their own: instructions to follow, notices to read. */
export function published(server: Server) {
  // Gives back the accounts found, so callers work with real people and not with the ids sent. The
  // right to publish is checked first; a list in which nobody is found is refused.
  function checkPublisher(user: Account, receivers: unknown) {
    if (!isOfficer(user)) throw refuse('您没有权限发布')
    const found = server.accounts.named(receivers)
    if (!found.length) throw refuse('请选择接收人')
    return found
  }

  // ---- Instructions

  const received = 'citydata/dxjdrhtaskfeedback'
  // The task's id goes along as businessId, the same id that markTold is given below to settle the
  // message.
  const tellOf = ({ id: businessId }: Task, userId: number, text: string) =>
    tell(server, userId, '任务指令', text, { msgType: '任务指令', businessId })
  const tasks = server.table<Task>(received, {
    owner: 'receiveUserId',
    // The publisher may see the row too, though the moves below belong to the receiver alone.
    see: (task, { userId }) => task.receiveUserId === userId || task.createUserId === userId,
    states: {
      field: 'status',
      notify: (task, text) => tellOf(task, task.createUserId, text),
      moves: [
        { from: 0, to: 1, by: 'owner' },
        { from: [0, 1], to: 2, by: 'owner' },
        {
          from: 2,
          to: 3,
          by: 'owner',
          sets: ['feedbackContent', 'attachments'],
          adds: () => ({ feedbackTime: now() }),
          tell: ({ receiveUserName, title }) => `${receiveUserName}反馈了任务指令“${title}”`,
        },
      ],
    },
    // Any change the receiver makes shows that the instruction was noticed, so its message stops
    // counting as unread.
    changing: ({ id, receiveUserId }) => markTold(server, receiveUserId, '任务指令', id),
    rows: sampleInstructions,
  })
  // Status 3 means feedback was given; anything below is still owed, and the publisher has to find
  // somebody else.
  server.accounts.whenClosed(
    ({ userId }) => tasks.rows.filter(({ receiveUserId, status }) => receiveUserId === userId && status < 3),
    (task) => tellOf(task, task.createUserId, `${task.receiveUserName}已注销账号，不再反馈“${task.title}”，请另行安排`),
  )
  // Another officer reads the answers to what somebody who has left had published, and is called about it.
  server.accounts.whenClosed(
    ({ userId }) => tasks.rows.filter(({ createUserId }) => createUserId === userId),
    (task, { deptId }) => {
      // Name and phone are replaced together with the id, because rows hold copies of them. From
      // here on the new officer passes the see rule and gets the feedback messages.
      const { userId, nickname, phone } = near(server, officer, deptId)[0]!
      Object.assign(task, { createUserId: userId, createUserName: nickname, createUserPhone: phone })
    },
  )
  // Whoever published one reads it, but it is not among their own.
  server.get(`${received}/appPage`, ({ query, user }) => {
    // Asked for by id, a task opens for its publisher as well; without an id the list is cut down
    // to what the user has received.
    const found = tasks.select(query, user)
    return pageOf(query.id ? found : found.filter(({ receiveUserId }) => receiveUserId === user.userId), query)
  })
  server.post(`${received}/saveReceive`, (call) => tasks.change(call, call.body()))

  server.post('citydata/dxjdrhtask', ({ body, user }) => {
    const { receivers, title, taskType, taskContent, tattachments } = body<Task & { receivers: number[] }>()
    // Read once before the loop so that all copies share it: receivers 5 and 7 get two rows with
    // one taskId.
    const taskId = tasks.lastId + 1
    // The check runs before the first pass of the loop, so a refusal leaves no row and no message
    // behind.
    for (const { userId, nickname, phone } of checkPublisher(user, receivers)) {
      const task = tasks.add({
        taskId,
        title,
        taskType,
        taskContent,
        tattachments,
        taskConcentText: plain(taskContent),
        createUserId: user.userId,
        createUserName: user.nickname,
        createUserPhone: user.phone,
        createDeptId: user.deptId,
        publishTime: now(),
        status: 0,
        receiveUserId: userId,
        receiveUserName: nickname,
        receiveUserPhone: phone,
      })
      tellOf(task, userId, `${title}，请接收并反馈`)
    }
    return taskId
  })

  // ---- Notices

  const base = 'citydata/dxjdrhnotify'
  const notices = server.table<Notice>(base, {
    see: ({ receivers }, { userId }) => receivers.includes(userId),
    // A reader sees only their own state: 1 if they are among the readers, 0 if not. The emptied
    // lists keep them from learning who else received or read the notice.
    shows(notice, user) {
      const status = Number(notice.readers.includes(user!.userId))
      return { ...notice, status, feedbackStatus: status, receivers: [], readers: [] }
    },
    add: 'city',
    adding(notice, { user }) {
      const receivers = checkPublisher(user, notice.receivers).map(({ userId }) => userId)
      const publisher = { publishDeptId: user.deptId, publishUser: user.nickname, publishUserPhone: user.phone }
      const publishContentText = plain(notice.publishContent)
      // These values overwrite whatever the form sent, so nobody can publish in another's name or
      // with readers already filled in. The links sent next contain notice.id, which must be set
      // by now.
      Object.assign(notice, { ...publisher, publishContentText, publishTime: now(), receivers, readers: [] })
      for (const userId of receivers)
        tell(server, userId, '报告通告', notice.title, `views/citydata/jdrh/notify/notifyInfo?id=${notice.id}`)
    },
    rows: sampleNotices,
  })
  server.get(`${base}feedback/fetchMyNotifyList`, ({ query, user }) => pageOf(notices.select(query, user), query))
  server.get(`${base}feedback/readNotify/:id`, ({ params, user }) => {
    // Opening a notice again adds nothing, so each user stands in readers at most once.
    const { readers } = notices.seen(params.id, user)
    if (!readers.includes(user.userId)) readers.push(user.userId)
  })
  server.get(`${base}/getMergeByNotifyIdAndReceiveId`, ({ query, user }) =>
    notices.shown(notices.seen(query.id, user), user),
  )
}
