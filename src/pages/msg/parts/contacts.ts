import type { ImConversation } from '@/api/core/immsg'
import { imFriendsApi } from '@/api/core/imfriends'
import { imGroupApi } from '@/api/core/imgroup'
import { friendKey } from '@/core/conversations'
import { useUserStore } from '@/store/user'

type Id = string | number

/** Somebody to write to, or a group. */
export interface Contact extends ImConversation {
  /** Of a person. */
  userId?: Id
  /** Under this letter it stands in the list. */
  letter?: string
  phone?: string
}

export interface ContactList {
  title: string
  contacts: Contact[]
  /** Only staff see whom it holds. */
  internal?: boolean
}

const person = (id: Id, receiveName: string, letter: string, phone?: string): Contact => ({
  receiveType: '好友聊天',
  receiveCode: friendKey(useUserStore().userId!, id),
  receiveName,
  userId: id,
  letter,
  phone,
})

/** The user's friends, then the colleagues of each department. */
export async function friendLists() {
  const { data, pra, ...reply } = await imFriendsApi.myFriends()
  const friends = (data ?? []).map((one) => person(one.friendUserId, one.friendNickName, one.firstPy))
  const colleagues = (pra ?? []).map(({ 部门信息: department, 部门同事: people }) => ({
    title: `${department.name}的同事`,
    contacts: (people ?? []).map((one) => person(one.userId, one.nickname, one.firstPy, one.phone)),
    internal: true,
  }))
  const lists: ContactList[] = [{ title: '我的好友', contacts: friends }, ...colleagues]
  return { ...reply, data: lists }
}

/** The groups of the user's departments, then the user's own. */
export async function groupLists() {
  const { data, pra, ...reply } = await imGroupApi.mygroups()
  const group = (receiveType: string, receiveCode: Id, receiveName: string) => ({
    receiveType,
    receiveCode,
    receiveName,
  })
  const lists: ContactList[] = [
    { title: '内部群组', contacts: (pra ?? []).map((one) => group('部门群聊', one.deptId, one.name)), internal: true },
    { title: '自建群组', contacts: (data ?? []).map((one) => group('自建群聊', one.id, one.groupname)) },
  ]
  return { ...reply, data: lists }
}
