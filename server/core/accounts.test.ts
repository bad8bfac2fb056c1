// @vitest-environment node
import { expect, it } from 'vitest'
import { callsTo } from './callsTo'
import { refuse } from './refusal'
import { buildServer } from './server'

it('knows who holds a role, while a call changes that and after it was kept or refused', async () => {
  const { server, fetch } = buildServer([
    ({ open, accounts }) =>
      open.post('appoint/:name', ({ params }) => {
        accounts.byName(params.name)!.roles.push('ROLE_JUDGE')
        // Within the call that pushed the role, `having` must already count it. For the lawyer a
        // miss would end in this refusal, and the list would stay empty.
        if (!accounts.having('ROLE_JUDGE').some(({ username }) => username === params.name)) throw refuse('unknown')
        // Thrown after the push, so the role must be taken back: the first row expects nobody.
        if (params.name === 'police') throw refuse('not him')
      }),
  ])
  const judges = () => server.accounts.having('ROLE_JUDGE').map(({ username }) => username)
  for (const [name, known] of [
    ['police', []],
    ['lawyer', ['lawyer']],
  ] as const) {
    await callsTo(() => fetch)(undefined, `POST appoint/${name}`)
    expect(judges()).toEqual(known)
  }
  // Closing does not strip the role; `having` passes over the account because its `lockFlag` is
  // then "9".
  server.accounts.close(server.accounts.byName('lawyer')!)
  expect(judges()).toEqual([])
})

it.each([
  [['police', 'lawyer'], '', ['police', 'lawyer']],
  [['police', 'lawyer'], 'police', ['lawyer']],
  [['police', 'left'], 'police', ['admin']],
  [[], 'admin', []],
])('of %j something that is about “%s” comes to %j', (found, concerned, expected) => {
  const { accounts } = buildServer([]).server
  // Still found by name once closed, but not able: with the police concerned as well, the third
  // row falls to the administrator.
  accounts.close(accounts.add({ username: 'left' }))
  const able = accounts.orAdmins(
    found.map((name) => accounts.byName(name)!),
    ({ username }) => username !== concerned,
  )
  expect(able.map(({ username }) => username)).toEqual(expected)
})
