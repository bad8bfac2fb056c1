// @vitest-environment node
import { expect, it } from 'vitest'
import { userOf } from '../../city/people'
import { callsTo } from '../../core/callsTo'
import { buildServer } from '../../core/server'
import { messagesOf } from '../messages/deliver'
import dataApps from '.'

const { fetch, server } = buildServer([dataApps])
const call = callsTo<{ id: number; createUserName: string }>(() => fetch, 'core/')

it('a letter reaches the inspectors, except whom it names, and stays as it was written', async () => {
  const write = (title: string, marks: string, name?: string) =>
    call('resident', `POST dataappinfo?${marks}`, { appCode: 'qvtr_xcxx', appInfo: JSON.stringify({ title, name }) })
  // The reply to the first words was lost, and their writer would rather not be named.
  const first = await write('官员收取好处费', 'saveKey=a', '林晓雯')
  // Naming the former key makes this replace the first letter instead of adding a second, so the
  // id stays the same.
  const { data } = await write('王立群收取好处费', 'saveKey=b&former=a')
  expect(data.id).toBe(first.data.id)
  const reading = async (as: string) => (await call(as, `GET dataappinfo/${data.id}`)).code === 0
  const readers = ['resident', 'neighbour', 'worker', 'director', 'lawyer', 'official', 'staff40', 'admin']
  const read = await Promise.all(readers.map(reading))
  // The writer reads it as their own. Of the others only an inspector whom the text does not name
  // may, and while there is one, not even the admin gets it.
  expect(readers.filter((_, place) => read[place])).toEqual(['resident', 'staff40'])
  const msgContent = '匿名群众来信：王立群收取好处费'
  const told = { userId: userOf('staff40'), msgContent, msgParameter: expect.stringContaining(`id=${data.id}&`) }
  // Exactly one message: the one about the first words was rewritten, and the name given there is
  // gone from it.
  expect(messagesOf(server).having('userId', userOf('staff40'))).toEqual([expect.objectContaining(told)])
  const { data: letter } = await call('staff40', `GET dataappinfo/${data.id}`)
  expect([letter.createUserName, Object.keys(letter)]).toEqual([
    '匿名群众',
    expect.not.arrayContaining(['createUserId']),
  ])

  // Not even the writer may change or delete a letter, as apps with readers of their own refuse
  // both.
  for (const who of ['resident', 'staff40', 'official']) {
    expect((await call(who, `DELETE dataappinfo/${data.id}`)).code, who).toBe(1)
    expect((await call(who, 'PUT dataappinfo', { id: data.id, appInfo: '{}' })).code, who).toBe(1)
  }

  // Whoever follows hears of it.
  server.accounts.close(server.accounts.byName('staff40')!)
  // With the last inspector who could read it gone, the letter passes to the admin, who is told of
  // it with the same text.
  const heard = messagesOf(server).having('userId', userOf('admin'))
  expect(heard.map((message) => message.msgContent)).toContain(msgContent)
})
