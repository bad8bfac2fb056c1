// @vitest-environment node
import { expect, it } from 'vitest'
import { userOf } from '../../city/people'
import { callsTo } from '../../core/callsTo'
import { buildServer } from '../../core/server'
import { messagesOf } from '../messages/deliver'
import socialwork from '.'
import type { PublishedActivity } from './samples'

const { fetch, server } = buildServer([socialwork])
const call = callsTo<PublishedActivity>(() => fetch, 'cityservice/socialworkhdmanage')

it('an activity outlasts those who have offered it, and they hear who will not come', async () => {
  // Asks the server anew at each call, because closing an account changes the row in between.
  const activity = async () => (await call('director', 'GET /3')).data
  const leave = (name: string) => server.accounts.close(server.accounts.byName(name)!)
  leave('staff26')
  // Activity 3 was offered by staff26. Its two claims are for different names, a team and a
  // department, hence 2.
  expect(await activity()).toMatchObject({ createUserId: userOf('staff25'), rlsl: 2 })
  leave('worker')
  const { createUserId, hdContactsName, rlsl } = await activity()
  // The worker's claim for the team is gone and the department's is left, hence 1. The contact has
  // to match the account that now holds the activity.
  expect([hdContactsName, rlsl]).toEqual([server.accounts.find(createUserId)!.nickname, 1])
  const told = messagesOf(server).rows.filter(({ userId }) => userId === createUserId)
  expect(told.map(({ msgContent }) => msgContent)).toContain('陈建国已注销账号，不能参加“旧衣物换绿植”，请另行安排')
})
