import type { ImConversation } from '../../../src/api/core/immsg'
import { deptOf } from '../../city/departments'
import { userOf } from '../../city/people'
import type { Server } from '../../core/server'
import { daysFrom } from '../../core/time'
import { sessionsOf, write } from './deliver'

type Line = [sender: string, text: string, time: string]

const community: Pick<ImConversation, 'receiveType' | 'receiveCode'> = {
  receiveType: '部门群聊',
  receiveCode: deptOf('杨柳社区'),
}

const talks: [typeof community, Line[]][] = [
  [
    { receiveType: '好友聊天', receiveCode: '2_5' },
    [
      ['resident', '陈师傅，3号楼门口的路灯两天没亮了。', daysFrom(-4, '19:32:10')],
      ['worker', '收到，我明天一早去看。', daysFrom(-4, '19:40:02')],
      ['resident', '谢谢[emotion_014]', daysFrom(-4, '19:41:30')],
      ['worker', '您反映的路灯已经修好了。', daysFrom(-2, '10:05:00')],
    ],
  ],
  [
    community,
    [
      ['neighbour', '广场的健身器材什么时候修？', daysFrom(-3, '08:12:00')],
      ['resident', '昨天看到有人在修了。', daysFrom(-3, '08:20:45')],
      ['director', '器材已经修好，大家可以放心使用。', daysFrom(-1, '16:02:00')],
      ['director', '周六上午9点，社区广场有便民义诊。', daysFrom(-1, '17:20:00')],
    ],
  ],
]

/** What the sample accounts have written to each other. Unread is what came after one's own last word. */
export default (server: Server) => {
  for (const [conversation, lines] of talks)
    for (const [sender, msgContent, sendTime] of lines)
      write(server, server.accounts.find(userOf(sender))!, conversation, { msgContent, sendTime })
  for (const session of sessionsOf(server).rows) if (session.receiveType === '部门群聊') session.msgIstop = 1
}
