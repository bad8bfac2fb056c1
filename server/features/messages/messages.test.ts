// @vitest-environment node
import { beforeEach, expect, test } from 'vitest'
import type { ImDelivery, ImMessage, ImSession } from '../../../src/api/core/immsg'
import { deptOf } from '../../city/departments'
import { callsTo } from '../../core/callsTo'
import { buildServer } from '../../core/server'
import messages from '.'

/**
 * Replaced before each test, so no test sees messages or accounts changed by another.
 */
let fetch: ReturnType<typeof buildServer>['fetch']
let server: ReturnType<typeof buildServer>['server']
let sent: ImDelivery
/**
 * The code joins the two user numbers: 2 is the resident, 5 the worker.
 */
const chat = { receiveType: '好友聊天', receiveCode: '2_5' }

/**
 * Given a function instead of fetch itself, because fetch is still unset here and changes with
 * each new server.
 */
const call = callsTo(() => fetch, 'core/')
const read = async (as: string, { receiveType, receiveCode }: { receiveType: string; receiveCode: string }) =>
  (await call<ImMessage[]>(as, `GET immsg/mymsginfolist?receiveType=${receiveType}&receiveCode=${receiveCode}`)).data

// Every test starts with one message from the resident that the worker has not read.
beforeEach(async () => {
  ;({ fetch, server } = buildServer([messages]))
  ;({ data: sent } = await call<ImDelivery>('resident', 'POST immsg/sendchat', {
    ...chat,
    msgType: '文本',
    msgContent: '您好',
  }))
})

test('nobody else reads, answers or removes what two people write', async () => {
  // The sender's copy: id belongs to this copy alone, msgId is shared with the worker's.
  const { id, msgId } = sent.imMsgReceive
  const text = { msgType: '文本', msgContent: '在吗' }
  const complaint = { type: '好友聊天', complaintUserId: 99, reason: '骚扰' }
  // Reading a foreign conversation is not refused; it is just empty.
  expect(await read('neighbour', chat)).toEqual([])
  const replies = await Promise.all([
    call('neighbour', 'POST immsg/sendchat', { ...chat, ...text }),
    call('neighbour', `GET immsg/collectMsg/${msgId}`),
    call('neighbour', 'POST immsg/delMsg', { msgId: id, type: '删除' }),
    call('worker', 'POST immsg/delMsg', { msgId, type: '撤回' }),
    call('neighbour', 'POST imcomplaint/save', complaint),
    call('worker', 'POST immsg/sendchat', { receiveType: '自建群聊', receiveCode: 1, ...text }),
    call('resident', 'POST immsg/sendchat', { receiveType: '部门群聊', receiveCode: deptOf('杨柳社区'), ...text }),
  ])
  // Code 1 is a refusal, 0 a success. The worker's recall fails although he received the message,
  // since only its sender may recall it.
  expect(replies.map(({ code }) => code)).toEqual([1, 1, 1, 1, 1, 1, 1])
  // After all the attempts the worker's copy is still there and not recalled, which would show as
  // state 0.
  expect((await read('worker', chat))[0]).toMatchObject({ msgContent: '您好', msgState: '1' })
})

test('strangers learn neither each other’s name nor write to each other, until one of them has invited it', async () => {
  // 3 is the newcomer and 11 the user called refused.
  const stranger = { receiveType: '好友聊天', receiveCode: '3_11' }
  const text = { ...stranger, msgType: '文本', msgContent: '您好' }
  const details = 'GET immsg/mymsginfo?receiveType=好友聊天&receiveCode=3_11'
  // No receiveName at all: it is undefined on the server and so drops out of the JSON.
  expect((await call('newcomer', details)).data).toEqual({ showChat: false })
  expect((await call('newcomer', 'POST immsg/sendchat', text)).code).toBe(1)
  // An entry on one of the boards read by partIn, made by user 11 and open to being written to, is
  // what lets the newcomer write.
  server.table('cityservice/gslsupplyinfo').add({ createUserId: 11, isCommunicate: 1 })
  expect((await call('newcomer', 'POST immsg/sendchat', text)).code).toBe(0)
  // User 3 has posted nothing, yet the way back is open: the message just sent left a session,
  // which partIn accepts as well.
  expect((await call('refused', details)).data).toEqual({ receiveName: '赵明远', showChat: true })
})

test('who answers without having read what came meanwhile still has it unread', async () => {
  // Answering must not clear the count: the greeting sent before the test stays the one unread
  // message.
  await call('worker', 'POST immsg/sendchat', { ...chat, msgType: '文本', msgContent: '水管爆了' })
  const { data } = await call<ImSession[]>('worker', 'GET immsg/mymsglist')
  expect(data.find(({ receiveCode }) => receiveCode === chat.receiveCode)).toMatchObject({ msgNum: 1 })
})

test('the administration hears of a complaint; nobody is invited to write to somebody who has left', async () => {
  const details = 'GET immsg/mymsginfo?receiveType=好友聊天&receiveCode=2_5'
  expect((await call('resident', details)).data).toMatchObject({ showChat: true })
  // Two pieces of evidence joined by a bar, one stored on the server and one elsewhere. Only a
  // single attachment message is expected below.
  const evidence = `${server.files.add('a.png', new Uint8Array([1])).url}|https://example.com/a.png`
  const complaint = { type: '好友聊天', complaintUserId: 5, reason: '骚扰', evidence }
  await call('resident', 'POST imcomplaint/save', complaint)
  const told = await read('admin', { receiveType: '系统通知', receiveCode: '投诉' })
  // Newest first, so the attachment was sent after the text of the complaint.
  expect(told.map(({ msgContent }) => msgContent)).toEqual(['投诉附件', '林晓雯投诉“陈建国”：骚扰'])
  // About the only administrator somebody else hears.
  await call('resident', 'GET imfriends/addFriend/13800000001')
  // User 1 is the administrator, so this complaint goes to the official, whose list was without
  // the earlier one and therefore has length 1.
  await call('resident', 'POST imcomplaint/save', { ...complaint, complaintUserId: 1, evidence: '' })
  expect(await read('official', { receiveType: '系统通知', receiveCode: '投诉' })).toHaveLength(1)

  // Closed last, as the complaints above need the worker's account in use.
  server.accounts.close(server.accounts.byName('worker')!)
  expect((await call('resident', details)).data).toMatchObject({ receiveName: '陈建国（已注销）', showChat: false })
})

test.each([
  ['a card', { msgType: '审批信息', msgContent: '您的申请已通过' }],
  ['a file that was never stored', { msgType: '文件', msgContent: '/admin/sys-file/velmora/x.pdf' }],
  ['nothing', { msgType: '文本', msgContent: '' }],
])('users cannot send %s', async (_, message) => {
  // The chat itself is one the resident may write in, so the refusal comes from the message alone.
  expect((await call('resident', 'POST immsg/sendchat', { ...chat, ...message })).code).toBe(1)
})

test('a collected message goes with the one that is recalled, and is never unread', async () => {
  const { msgId } = sent.imMsgReceive
  const collection = { receiveType: '我的收藏', receiveCode: '我的收藏' }
  expect((await call('worker', `GET immsg/collectMsg/${msgId}`)).code).toBe(0)
  // The second attempt finds the copy already in the collection.
  expect((await call('worker', `GET immsg/collectMsg/${msgId}`)).msg).toBe('您已收藏过该消息')
  const { data } = await call<ImSession[]>('worker', 'GET immsg/mymsglist')
  expect(data.find(({ receiveType }) => receiveType === '我的收藏')).toMatchObject({ msgTitle: '您好', msgNum: 0 })
  await call('resident', 'POST immsg/delMsg', { msgId, type: '撤回' })
  // The array has to match in length too: exactly one collected copy, and the resident's recall
  // has reached it by the shared msgId.
  expect(await read('worker', collection)).toMatchObject([{ msgState: '0' }])
})
