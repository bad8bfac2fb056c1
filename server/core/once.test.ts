// @vitest-environment node
import { mkdtempSync, rmSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { afterEach, expect, it, vi } from 'vitest'
import { callsTo } from './callsTo'
import { Disk } from './disk'
import { bare, buildServer, type Feature } from './server'

const folder = mkdtempSync(join(tmpdir(), 'velmora-'))
let isOpen = false
const office: Feature = (server) => {
  server.table('wish', { rows: [] })
  server.post('office', () => bare({ code: isOpen ? 0 : 1 }))
}
const start = () => buildServer([office], new Disk(join(folder, 'city.sqlite')))
let running = start()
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

  const ask = async () => (await call('resident', 'POST office?saveKey=b')).code
  expect(await ask()).toBe(1)
  isOpen = true
  expect(await ask()).toBe(0)

  vi.useFakeTimers({ toFake: ['Date'], now: Date.now() + 25 * 3_600_000 })
  expect(await save('resident')).toBe(3)
})
