/*
 * Runs a board whose messages wait for a decision before they can be made public. Two tables carry
 * it: the kinds, which anybody may list, and the messages, which belong to their senders. A
 * message starts with spState 0, and a decision sets spState to 1 and records the outcome in
 * spResult, where 1 means passed. Here the decision is made by a callback given to
 * handledByItself, which passes the message and tells its sender. Once passed, a message is closed
 * to changes and deletion by its sender.
 */
import type { BoardMessage, BoardMessageType } from '../../../src/api/core/tymessageboardmain'
import { department } from '../../city/departments'
import { userOf } from '../../city/people'
import { handledByItself } from '../../core/byItself'
import type { Account } from '../../core/accounts'
import { refuse } from '../../core/refusal'
import type { Server } from '../../core/server'
import { administered } from '../../core/table'
import { daysFrom, now } from '../../core/time'
import { tell } from '../messages/tell'
import { quote } from './answered'

/**
 * The position counts: samples refer to a kind by its place starting from 1, so typeId 2 reads
 * types[1], 社区服务. Reordering the list changes what they belong to.
 */
const types = ['城市管理', '社区服务', '交通出行', '教育医疗', '其他建议']
const themeName = '我为城市建言'

/**
 * Unlike in the other board, days is signed: -9 is nine days ago. The decision is spread last so
 * that its spState 1 replaces the 0 above it.
 */
const sample = (typeId: number, days: number, lyContent: string, decided: Partial<BoardMessage>) => ({
  themeId: 1,
  themeName,
  typeId,
  typeName: types[typeId - 1],
  isOpen: 1,
  isAnonymous: 0,
  lyUserId: userOf('resident'),
  createTime: daysFrom(days, '19:20:00'),
  lyContent,
  spState: 0,
  ...decided,
})
/**
 * A result of 0 is a decision as well: by(0, -13) gives a message that was turned down, not one
 * that still waits.
 */
const by = (spResult: number, days: number): Partial<BoardMessage> => ({
  spState: 1,
  spResult,
  spUserName: '刘淑芬',
  spDeptName: '杨柳社区',
  spTime: daysFrom(days, '10:05:00'),
})

/** Messages that users leave for the city; staff decide which are made public. */
export function reviewed(server: Server) {
  server.menu('社区生活', [['城市建言', 'message', 'orange', 'views/core/messageboard/index', 'signedIn']])

  const kinds = server.table<BoardMessageType>('core/tymessageboardtype', {
    see: 'everyone',
    ...administered,
    rows: types.map((typeName) => ({ themeId: 1, typeName })),
  })
  server.open.get('core/tymessageboardtype/list/:theme', ({ params }) =>
    kinds.rows.filter(({ themeId }) => String(themeId) === params.theme),
  )

  // What has passed may be public already.
  const isOpen = (message: BoardMessage, { userId }: Account) => message.lyUserId === userId && message.spResult !== 1
  const messages = server.table<BoardMessage>('core/tymessageboardmain', {
    owner: 'lyUserId',
    see: 'owner',
    add: 'users',
    change: isOpen,
    delete: isOpen,
    fixed: ['themeName', 'typeName', 'spState', 'spResult', 'spUserName', 'spDeptName', 'spTime'],
    // The kind must exist, and its name is read from the table, so a typeName sent along has no
    // effect. Setting spState to 0 makes each new message wait.
    adding(message) {
      const kind = kinds.find(message.typeId)
      if (!kind || !message.lyContent?.trim()) throw refuse('请将留言填写完整')
      Object.assign(message, { themeName, typeName: kind.typeName, spState: 0 })
    },
    rows: [
      sample(2, -2, '建议社区活动室周末也开放。', {}),
      sample(1, -9, '湖滨步道的座椅能不能多装几把？', by(1, -8)),
      sample(3, -15, '早高峰请加开5路公交。', by(0, -13)),
    ],
  })
  // Tests for a passed message first, so that the refusal can name the reason. One that waits or
  // was turned down can still be deleted by its sender.
  server.delete('core/tymessageboardmain/:id', ({ params, user }) => {
    if (messages.seen(params.id, user).spResult === 1) throw refuse('该留言已通过审批，不能删除')
    return messages.delete(params.id, user)
  })
  // The director does not decide on messages of their own.
  const isClerk = ({ username, userId }: Account, { lyUserId }: BoardMessage) =>
    username === 'director' && userId !== lyUserId
  const waits = ({ spState }: BoardMessage) => !spState
  handledByItself(server, messages, isClerk, waits, (message, { user }) => {
    const spDeptName = department(user.deptId)?.name
    Object.assign(message, { spState: 1, spResult: 1, spUserName: user.nickname, spDeptName, spTime: now() })
    const text = `您的留言${quote(message.lyContent)}已通过审批`
    tell(server, message.lyUserId, '城市建言', text, `views/core/messageboard/seeDialog?id=${message.id}`)
  })
}
