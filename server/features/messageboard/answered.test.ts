// @vitest-environment node
import { expect, it } from 'vitest'
import { userOf } from '../../city/people'
import { callsTo } from '../../core/callsTo'
import { buildServer } from '../../core/server'
import { messagesOf } from '../messages/deliver'
import { answered } from './answered'

/**
 * Only this feature is built in, so every message counted below comes from it.
 */
const { fetch, server } = buildServer([answered])
const call = callsTo<{ id: number }>(() => fetch, 'cityservice/')
/**
 * Sorted, so that the expectations do not depend on the order in which staff are told.
 */
const told = () =>
  messagesOf(server)
    .rows.map(({ userId, msgContent }) => [userId, msgContent])
    .toSorted()

it('a message reaches those who work nearest to its sender, and a sender hears when it is deleted', async () => {
  const { data } = await call('refused', 'POST dxmessageboard/', { id: 0, type: '4', content: '路灯不亮' })
  const asked = '周大勇留言“路灯不亮”，请回复'
  expect(told()).toEqual([
    [userOf('staff21'), asked],
    [userOf('staff22'), asked],
  ])
  // With both colleagues who were asked gone, the open question has to pass to somebody else, here
  // staff25.
  for (const name of ['staff21', 'staff22']) server.accounts.close(server.accounts.byName(name)!)
  expect(told()).toContainEqual([userOf('staff25'), asked])
  // A refused call answers code 1 and leaves the message in place, which is why staff25 can still
  // delete it afterwards.
  for (const stranger of ['worker', 'mediator', 'resident'])
    expect((await call(stranger, `DELETE dxmessageboard/${data.id}`)).code, stranger).toBe(1)
  expect((await call('staff25', `DELETE dxmessageboard/${data.id}`)).code).toBe(0)
  expect(told()).toContainEqual([userOf('refused'), '您的留言“路灯不亮”已被工作人员删除'])
})
