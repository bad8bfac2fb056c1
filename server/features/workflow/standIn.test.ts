// @vitest-environment node
import { expect, it, vi } from 'vitest'
import { buildServer } from '../../core/server'
import { hoursFrom } from '../../core/time'
import { messagesOf } from '../messages/deliver'
import workflowFeature from '.'
import { workflowOf } from './definition'
import { passOn, sendBack } from './passing'
import { read } from './reading'
import { begin } from './saving'

// Only the interval is faked: the clock stays real, so a `dqTime` of an hour ago counts as late.
// It precedes `buildServer`, so that intervals set there are fake too.
vi.useFakeTimers({ toFake: ['setInterval'] })

it('what somebody who is ill has not looked at in time reaches a colleague near to them, once, who reads it ever after', async () => {
  const { server } = buildServer([workflowFeature])
  const [resident, worker] = ['resident', 'worker'].map((name) => server.accounts.byName(name)!)
  const { stream } = begin(server, workflowOf(server, { code: 'gzsp_szss' }), resident!, { matter: '井盖松动' })
  const choice = { task: { taskId: 'handle', taskName: '' }, selectUserList: String(worker!.userId), dqTime: '' }
  const nextInfo = [{ ...choice, UserList: [], moreTimeLimit: [] }]
  const [step] = passOn(server, resident!, { id: stream.id, nextInfo })
  step!.dqTime = hoursFrom(-1)
  for (let time = 0; time < 2; time++) vi.advanceTimersByTime(600_000)
  await vi.waitFor(() => expect(messagesOf(server).rows).not.toHaveLength(0))
  // The array must match in length, too. Of the two rounds of 600 seconds, the first sets
  // `offeredTo` and the second therefore passes the step over, which leaves one message.
  expect(messagesOf(server).rows).toMatchObject([
    { userId: 10, msgContent: '井盖松动，陈建国一直没有查阅，您可以接办“现场处置”', businessId: stream.ywId },
  ])
  // Sending back ends the step, so nobody can take it over any more; `offeredTo` stays on it, and
  // `sees` still admits whoever was told. The other colleague was not.
  const [director, colleague] = ['director', 'staff25'].map((name) => server.accounts.byName(name)!)
  sendBack(server, worker!, { streamId: step!.id, backId: stream.id, backText: '没有照片' })
  expect(read(server, director!, stream.ywId).standIn).toBeUndefined()
  expect(() => read(server, colleague!, stream.ywId)).toThrow('不存在')
})
