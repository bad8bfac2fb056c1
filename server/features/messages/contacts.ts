/*
 * Answers who a user can write to, lets them add friends and make groups, and takes complaints
 * about conversations. Friendships and groups are stored in tables that the conversations module
 * also reads, while colleagues are not stored but worked out at each request from department and
 * rights. What a user may pick for a group is checked against these same lists. A complaint needs
 * a conversation that the user has or had, and goes out as messages to those who can judge it. At
 * the end some sample friendships and groups are added.
 */
import type { ImComplaint } from '../../../src/api/core/imcomplaint'
import { compareIds, friendKey } from '../../../src/core/conversations'
import { toQuery } from '../../../src/utils/query'
import { department } from '../../city/departments'
import { userOf } from '../../city/people'
import type { Account } from '../../core/accounts'
import { firstLetter } from '../../core/letters'
import { refuse } from '../../core/refusal'
import { bare, type Server } from '../../core/server'
import { now } from '../../core/time'
import { near } from '../events/workflows'
import { friendships, friendsOf, groupsOf } from './conversations'
import { sessionOf } from './deliver'
import { partIn } from './part'
import { tell } from './tell'

const byLetter = (one: { firstPy: string }, other: { firstPy: string }) => one.firstPy.localeCompare(other.firstPy)

const sampleFriends: [string, string][] = [
  ['resident', 'worker'],
  ['resident', 'neighbour'],
  ['resident', 'director'],
  ['resident', 'lawyer'],
  ['neighbour', 'worker'],
  ['worker', 'police'],
  ['worker', 'mediator'],
  ['director', 'official'],
  ['lawyer', 'mediator'],
]

const groups: Record<string, string[]> = {
  杨柳合唱队: ['neighbour', 'resident', 'director'],
  柳荫街道平安巡逻: ['worker', 'police', 'director', 'mediator'],
  杨柳社区居民群: ['neighbour', 'resident', 'worker', 'director'],
}

/**
 * Applies to reason and description separately. The refusal below spells out the number in its
 * text, so the two have to be changed together.
 */
const mostCharacters = 180

/** Whom a user can write to: friends, colleagues and groups; and complaints about them. */
export default (server: Server) => {
  const { accounts } = server
  const friends = friendships(server)
  const ownGroups = groupsOf(server)
  const complaints = server.table<ImComplaint & { createTime: string }>('imComplaints')
  const isStaff = (account: Account) => server.can(account, 'DXROLE_WORK')

  // Says nothing about whether the asking user is staff. As the result contains phone numbers,
  // callers check isStaff(user) first.
  const colleaguesOf = (user: Account) =>
    accounts.all
      .filter((other) => other !== user && other.deptId === user.deptId && isStaff(other))
      .map(({ userId, nickname, phone, avatar }) => ({
        userId,
        nickname,
        phone,
        avatar,
        firstPy: firstLetter(nickname),
      }))
      .sort(byLetter)

  // Both lists are sorted by the first letter of the nickname. For residents pra is empty, so they
  // get neither department nor colleagues.
  server.get('core/imfriends/myfriends', ({ user }) => {
    const data = friendsOf(server, user).map(({ userId, nickname, avatar }) => ({
      friendUserId: userId,
      friendNickName: nickname,
      friendUserAvatar: avatar,
      firstPy: firstLetter(nickname),
    }))
    // Phone numbers of colleagues are for colleagues.
    const pra = isStaff(user) ? [{ 部门信息: department(user.deptId), 部门同事: colleaguesOf(user) }] : []
    return bare({ code: 0, msg: 'success', data: data.sort(byLetter), pra })
  })

  server.get('core/imfriends/addFriend/:phone', ({ params, user }) => {
    const other = accounts.byPhone(params.phone)
    if (!other || !accounts.isInUse(other.userId)) throw refuse('没有找到使用该手机号的用户')
    if (other === user) throw refuse('不能添加自己为好友')
    // One row stands for both directions, and friendsOf finds it from either side. This test
    // therefore also stops the other person from adding a second row for the same pair.
    if (friendsOf(server, user).includes(other)) throw refuse('对方已经是您的好友')
    friends.add({ users: [user.userId, other.userId] })
  })

  server.get('core/imgroup/mygroups', ({ user }) => {
    const data = ownGroups.rows
      .filter(({ members }) => members.includes(user.userId))
      .map(({ id, groupname, groupicon }) => ({ id, groupname, groupicon }))
    const pra = isStaff(user) ? [department(user.deptId)] : []
    return bare({ code: 0, msg: 'success', data, pra })
  })

  server.post('core/imgroup/addGroup', ({ body, user }) => {
    const { groupName, members = [] } = body<{ groupName?: string; members?: number[] }>()
    const groupname = String(groupName ?? '').trim()
    if (!groupname) throw refuse('请输入要创建的群组名称')
    // Residents can choose among their friends only, staff also among their colleagues.
    const known = [...friendsOf(server, user), ...(isStaff(user) ? colleaguesOf(user) : [])].map(({ userId }) => userId)
    // Ids may arrive as text, hence Number. Unknown ones are dropped silently, and the request is
    // refused only when none is left.
    const chosen = members.map(Number).filter((id) => known.includes(id))
    if (!chosen.length) throw refuse('请选择群组成员')
    // The maker always belongs to the group, and the Set removes repeated ids: if user 5 sends 7,
    // 7 and an unknown 9, the members are 5 and 7.
    ownGroups.add({ groupname, groupicon: '', members: [...new Set([user.userId, ...chosen])].sort(compareIds) })
  })

  server.post('core/imcomplaint/save', ({ body, user }) => {
    const { type = '', complaintUserId = '', reason = '', describes = '', evidence = '' } = body<ImComplaint>()
    const isPerson = type === '好友聊天'
    // In a chat between friends complaintUserId is the other person's id, and the code is built
    // from both ids. For other kinds it already is the code of the conversation.
    const receiveCode = isPerson ? friendKey(user.userId, complaintUserId) : complaintUserId
    const key = { receiveType: type, receiveCode }
    // Also of those whom the user has written with before.
    const own = partIn(server, user, key) ?? sessionOf(server, user.userId, key)
    if (!own) throw refuse('您不在该会话中')
    if (!reason) throw refuse('请输入原因')
    if (reason.length > mostCharacters || describes.length > mostCharacters) throw refuse('内容不能超过180个字')
    complaints.add({ type, userId: user.userId, complaintUserId, reason, describes, evidence, createTime: now() })
    // An empty description is filtered out, so the text does not end in a stray separator.
    const text = `${user.nickname}投诉“${own.receiveName}”：${[reason, describes].filter(Boolean).join('；')}`
    // Neither who complains nor the person complained about may judge. The second test is limited
    // to chats between friends, because otherwise complaintUserId is the code of a conversation,
    // which could happen to equal the id of an uninvolved user.
    const isJudge = ({ userId }: Account) => userId !== user.userId && !(isPerson && userId === Number(complaintUserId))
    const admins = accounts.having('ROLE_ADMIN').filter(isJudge)
    // Administrators come first. Only if none remains, for instance because the sole one is the
    // subject of the complaint, does it go to holders of ROLE_EVENT near the user's department.
    for (const { userId } of admins.length ? admins : near(server, 'ROLE_EVENT', user.deptId, isJudge)) {
      // Opens a chat between the judge and the complaining user, named after the latter, so that
      // the judge can ask back directly.
      const talk = { receiveType: '好友聊天', receiveCode: friendKey(userId, user.userId), receiveName: user.nickname }
      tell(server, userId, '投诉', text, `pages/msg/chat/index?${toQuery(talk)}`)
      // The evidence holds file paths joined by "|". Parts that are not stored files are skipped,
      // and each remaining one is told as a message of its own, since a message leads to one page.
      for (const filePath of evidence.split('|').filter(server.files.isStored))
        tell(server, userId, '投诉', '投诉附件', `views/admin/pdfviewer/index?${toQuery({ filePath })}`)
    }
  })

  // Usernames are turned into ids here, and members are sorted with compareIds just as in
  // addGroup, so samples look like groups that users have made.
  for (const [one, other] of sampleFriends) friends.add({ users: [userOf(one), userOf(other)] })
  for (const [groupname, members] of Object.entries(groups))
    ownGroups.add({ groupname, groupicon: '', members: members.map(userOf).sort(compareIds) })
}
