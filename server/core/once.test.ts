// @vitest-environment node
import { mkdtempSync, rmSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { afterEach, expect, it, vi } from 'vitest'
import { callsTo } from './callsTo'
import { Disk } from './disk'
import { bare, buildServer, type Feature } from './server'

/**
 * One server runs on a database file, so that it can be closed and started again with what it
 * remembered. The single test goes through repeated, changed, refused and simultaneous calls under
 * save keys, and its steps build on each other: ids and visit counts carry on from earlier ones.
 */
const folder = mkdtempSync(join(tmpdir(), 'velmora-'))
let isOpen = false
const office: Feature = (server) => {
  server.table('wish', { see: 'users', add: 'users', rows: [] })
  const visits = server.table('visits')
  server.post('office', async () => {
    // Keeps the first call unfinished for a moment, so that a second one under the same key can
    // overtake it.
    await new Promise((resolve) => setTimeout(resolve))
    if (isOpen) visits.add({})
    return bare({ code: isOpen ? 0 : 1, data: visits.rows.length })
  })
  server.post('visits', () => visits.rows.length)
}
const start = () => buildServer([office], new Disk(join(folder, 'city.sqlite')))
let running = start()
/**
 * Looks up `running` at call time, so calls after the restart reach the new server.
 */
const call = callsTo<{ id: number }>(() => running.fetch)

afterEach(() => {
  vi.useRealTimers()
  running.close()
  rmSync(folder, { recursive: true })
})

it('does once what one user sends twice under a key, for a day; a refusal may be mended', async () => {
  const save = async (who: string) => (await call(who, 'POST wish?saveKey=a', { title: '路灯' })).data.id
  expect([await save('resident'), await save('resident'), await save('neighbour')]).toEqual([1, 1, 2])
  running.close()
  running = start()
  expect(await save('resident')).toBe(1)
  // Key `e` is new and `x` unknown, but `a` among the former keys has a stored answer, and this
  // route has no `goesOn`.
  const changed = await call('resident', 'POST wish?saveKey=e&former=x,a', { title: '路灯坏了' })
  expect(changed).toMatchObject({ code: 1, msg: expect.stringContaining('已经成功') })

  const ask = (path: string) => call<number>('resident', `POST ${path}`)
  expect((await ask('office?saveKey=b')).code).toBe(1)
  isOpen = true
  // The second comes while the first is still being answered.
  const both = await Promise.all([ask('office?saveKey=b'), ask('office?saveKey=b')])
  expect(both.map(({ data }) => data)).toEqual([1, 1])
  // What only asks is answered as things stand.
  expect((await ask('visits?saveKey=c')).data).toBe(1)
  await ask('office?saveKey=d')
  expect((await ask('visits?saveKey=c')).data).toBe(2)

  // Only `Date` is faked, so real timeouts still fire. After 25 hours the answer under `a` is too
  // old, and a third wish is stored.
  vi.useFakeTimers({ toFake: ['Date'], now: Date.now() + 25 * 3_600_000 })
  expect(await save('resident')).toBe(3)
})
