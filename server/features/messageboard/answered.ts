/*
 * Keeps residents' messages and the replies to them in two tables, and tells each side when the
 * other has acted. A new message takes its sender's department, and from that follows which staff
 * are asked and who may see it, answer it or delete it. The rule called answers decides this
 * everywhere: for asking, for the staff's page, for replying and for handing over. A reply sets
 * the status of its message to '1', after which no second reply is accepted and the message is no
 * longer handed on.
 */
import type { CitizenMessage } from '../../../src/api/cityservice/dxmessageboard'
import type { MessageReply } from '../../../src/api/cityservice/dxmessagereply'
import { isWithin } from '../../city/departments'
import { people } from '../../city/people'
import { type Account, isNamedIn } from '../../core/accounts'
import { refuse } from '../../core/refusal'
import type { Server } from '../../core/server'
import { pageOf } from '../../core/table'
import { daysFrom } from '../../core/time'
import { near } from '../events/workflows'
import { tell } from '../messages/tell'

interface Message extends CitizenMessage {
  deptId: number
}

const base = 'cityservice/dxmessageboard'
const folder = 'views/cityservice/messageboard'

/**
 * Here days counts backwards: 8 means eight days ago. The username must exist in people, or
 * destructuring the missing person throws while the server is being built.
 */
const sample = (by: string, days: number, type: string, content: string, status = ''): Partial<Message> => {
  const { userId, nickname, phone, deptId } = people.find(({ username }) => username === by)!
  const createTime = daysFrom(-days, '19:36:00')
  return { userId, userName: nickname, tel: phone, deptId, type, content, status, createTime }
}

/** The beginning of what was written, so that one message can be told from another. */
export const quote = (content: string) => `“${content.length > 20 ? `${content.slice(0, 20)}…` : content}”`

/** Residents leave messages, which the staff of their part of the city answer once. */
export function answered(server: Server) {
  server.dict('zq_lylx', { 1: '咨询', 2: '建议', 3: '投诉', 4: '求助', 5: '表扬' })
  server.menu('社区生活', [['留言板', 'message', 'teal', `${folder}/dxmessageboard/index`, 'signedIn']])
  server.menu('日常工作', [['留言管理', 'message', 'teal', `${folder}/dxmessagereply/index`, 'signedIn']], {
    city: true,
  })

  /** Neither the sender nor whom a complaint names. */
  const answers = ({ userId, deptId, type, content }: Message, user: Account) =>
    userId !== user.userId &&
    server.can(user, 'DXROLE_CITY') &&
    isWithin(deptId, user.deptId) &&
    !(type === '3' && isNamedIn(content, user))

  const answering = (message: Message) => near(server, 'ROLE_WORK', message.deptId, (user) => answers(message, user))
  // The staff can be passed in, so that those who take over an open message get the same text and
  // page as those asked at first.
  function ask(message: Message, staff = answering(message)) {
    const page = `${folder}/dxmessagereply/add?id=${message.id}` as const
    for (const { userId } of staff)
      tell(server, userId, '留言板', `${message.userName}留言${quote(message.content)}，请回复`, page)
  }

  const concerns = (message: Message, user: Account) => message.userId === user.userId || answers(message, user)
  const messages = server.table<Message>(base, {
    owner: 'userId',
    see: concerns,
    add: 'users',
    change: 'owner',
    delete: concerns,
    fixed: ['deptId', 'userName', 'tel', 'status'],
    adding(message, { user }) {
      if (!message.content?.trim()) throw refuse('请填写留言内容')
      // Overwrites whatever the request sent for these fields. It has to come before ask, which
      // finds the staff by deptId and puts userName into the text.
      Object.assign(message, { userName: user.nickname, tel: user.phone, deptId: user.deptId, status: '' })
      ask(message)
    },
    rows: [
      sample('resident', 1, '2', '柳荫街人行道上的共享单车常常挡住盲道，希望划出停放区域。'),
      sample('neighbour', 2, '4', '3号楼楼道的灯坏了一周，老人晚上下楼不方便。'),
      sample('resident', 8, '1', '社区食堂周末开放吗？', '1'),
      sample('newcomer', 10, '5', '感谢社区工作人员雪天清扫小区道路。', '1'),
    ],
  })
  // Answered messages are left out, as nothing remains to be done about them when a member of
  // staff goes.
  server.accounts.whenFollowed(
    (user) => messages.rows.filter((message) => message.status !== '1' && answers(message, user)),
    answering,
    ask,
  )
  // The own id comes after the query, so a userId in the query cannot replace it. Without it,
  // staff would also find here the messages they may answer, since concerns lets them see those.
  server.get(`${base}/page`, ({ query, user }) =>
    pageOf(messages.select({ ...query, userId: user.userId }, user), query),
  )
  server.delete(`${base}/:id`, ({ params, user }) => {
    // Sender and content are taken before the row is deleted, because the notice needs both.
    // Senders who delete their own message get no notice.
    const { userId, content } = messages.seen(params.id, user)
    messages.delete(params.id, user)
    if (userId !== user.userId)
      tell(server, userId, '留言板', `您的留言${quote(content)}已被工作人员删除`, `${folder}/dxmessageboard/index`)
    return true
  })
  // The select also yields messages that the user has sent; the filter drops them, and does so
  // before paging so that pages are cut from the final list.
  server.city.get(`${base}/managerPage`, ({ query, user }) =>
    pageOf(
      messages.select(query, user).filter((message) => answers(message, user)),
      query,
    ),
  )

  // A reply is visible to exactly those who can see its message. The sample replies belong to
  // messages 3 and 4, the two samples with status '1'.
  const replies = server.table<MessageReply>('cityservice/dxmessagereply', {
    see: ({ boardId }, user) => messages.having('id', boardId).some((message) => messages.sees(message, user)),
    add: 'city',
    adding(reply, { user }) {
      const message = messages.seen(reply.boardId, user)
      // Seeing is not enough: senders see their own message, too, but may not answer it.
      if (!answers(message, user)) throw refuse('您没有权限回复该留言')
      if (message.status === '1') throw refuse('该留言已回复')
      if (!reply.rcontant?.trim()) throw refuse('请填写回复信息！！')
      message.status = '1'
      // Takes the id from the stored message, because getByboardId compares with ===. Had the
      // request sent "3" as text, the reply would not be found under the number 3.
      reply.boardId = message.id
      tell(
        server,
        message.userId,
        '留言板',
        `您的留言${quote(message.content)}已回复：${reply.rcontant}`,
        `${folder}/dxmessagereply/view?id=${message.id}`,
      )
    },
    rows: [
      { boardId: 3, rcontant: '您好，社区食堂周六开放午餐，周日休息。' },
      { boardId: 4, rcontant: '谢谢您的鼓励，我们会继续努力。' },
    ],
  })
  // Goes through seen first, so the reply is looked up only for a message this user may see; null
  // means that there is no reply yet.
  server.post('cityservice/dxmessagereply/getByboardId', ({ body, user }) => {
    const { id } = messages.seen(body<MessageReply>().boardId, user)
    return replies.rows.find(({ boardId }) => boardId === id) ?? null
  })
}
