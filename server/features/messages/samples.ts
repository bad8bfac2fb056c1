/*
 * Fills a new server with sample conversations by sending each line through the same write that
 * real messages use, so copies, sessions and previews arise in the usual way. The talks are plain
 * data with times relative to today. Groups are given by name there and get their id only when
 * written, so the groups must exist on the server before this runs.
 */
import type { ImConversation } from '../../../src/api/core/immsg'
import { friendKey } from '../../../src/core/conversations'
import { userOf } from '../../city/people'
import type { Server } from '../../core/server'
import { daysFrom } from '../../core/time'
import { groupsOf } from './conversations'
import { sessionOf, sessionsOf, write } from './deliver'

type Key = Pick<ImConversation, 'receiveType' | 'receiveCode'>
/**
 * The sender is a username, which userOf turns into a user number.
 */
type Line = [sender: string, text: string | { picture: string }, time: string]

const between = (one: string, other: string) => ({
  receiveType: '好友聊天',
  receiveCode: friendKey(userOf(one), userOf(other)),
})
/**
 * The name holds the place of the group's id until the lines are written.
 */
const group = (groupname: string) => ({ receiveType: '自建群聊', receiveCode: groupname })

/**
 * Lines stand in order of time within a talk. Lists and previews follow the order of the rows, so
 * a line out of place would show in the wrong position whatever its time.
 */
const talks: [Key, Line[]][] = [
  [
    between('resident', 'worker'),
    [
      ['resident', '陈师傅，3号楼门口的路灯两天没亮了。', daysFrom(-4, '19:32:10')],
      ['worker', '收到，我明天一早去看。', daysFrom(-4, '19:40:02')],
      ['resident', '谢谢[emotion_014]', daysFrom(-4, '19:41:30')],
      ['worker', '您反映的路灯已经修好了。', daysFrom(-2, '10:05:00')],
    ],
  ],
  [
    group('杨柳社区居民群'),
    [
      ['neighbour', '广场的健身器材什么时候修？', daysFrom(-3, '08:12:00')],
      ['resident', '昨天看到有人在修了。', daysFrom(-3, '08:20:45')],
      ['director', '器材已经修好，大家可以放心使用。', daysFrom(-1, '16:02:00')],
      ['director', '周日上午9点，社区广场有便民义诊。', daysFrom(-1, '17:20:00')],
    ],
  ],
  [
    group('杨柳合唱队'),
    [
      ['neighbour', '周三晚上7点排练，还在二楼活动室。', daysFrom(-5, '18:30:00')],
      ['director', '音响已经借好了[emotion_011]', daysFrom(-5, '18:42:10')],
      ['resident', '好的，我把歌词打印出来。', daysFrom(-5, '19:03:00')],
    ],
  ],
  [
    group('柳荫街道平安巡逻'),
    [
      ['police', '今晚8点在街心广场集合。', daysFrom(-2, '15:10:00')],
      ['worker', '河边有人乱倒垃圾，请大家顺路看看。', daysFrom(-2, '20:16:30')],
      ['worker', { picture: 'litter' }, daysFrom(-2, '20:17:00')],
      ['director', '明早安排清理，谢谢[emotion_014]', daysFrom(-2, '20:31:00')],
    ],
  ],
  [
    between('resident', 'lawyer'),
    [
      ['lawyer', '合同我看过了，第三条要补上退押金的时间。', daysFrom(-6, '10:12:00')],
      ['resident', '明白了，谢谢何律师。', daysFrom(-6, '10:20:00')],
    ],
  ],
  [
    between('worker', 'mediator'),
    [
      ['mediator', '5号楼漏水的事，两家都同意明天下午见面谈。', daysFrom(-1, '11:25:00')],
      ['worker', '我去开活动室的门。', daysFrom(-1, '11:40:00')],
    ],
  ],
]

/**
 * A picture is given by name alone and becomes the address of a sample file; plain text leaves
 * msgType out.
 */
const contentOf = (text: Line[1]) =>
  typeof text === 'string'
    ? { msgContent: text }
    : { msgType: '图片', msgContent: `/admin/sys-file/sample/${text.picture}.jpg` }

/** What the sample accounts have written to each other. Unread is what came after one's own last word. */
export default (server: Server) => {
  const ids = new Map(groupsOf(server).rows.map(({ groupname, id }) => [groupname, id]))
  for (const [{ receiveType, receiveCode }, lines] of talks)
    for (const [sender, text, sendTime] of lines) {
      // Group names become ids; the code of a chat between two people is not in the map and stays
      // as it is.
      const conversation = { receiveType, receiveCode: ids.get(String(receiveCode)) ?? receiveCode }
      // The sender must have an account on the server, and sendTime overrides the moment of
      // writing.
      write(server, server.accounts.find(userOf(sender))!, conversation, { ...contentOf(text), sendTime })
      // Done after each line, so the sender's last one decides. In 杨柳社区居民群 the neighbour wrote the
      // first of four lines and keeps 3 unread, the resident 2, the director 0.
      sessionOf(server, userOf(sender), conversation)!.msgNum = 0
    }
  // Pins the group for each of its members who has a session.
  for (const session of sessionsOf(server).rows) if (session.receiveName === '杨柳社区居民群') session.msgIstop = 1
}
