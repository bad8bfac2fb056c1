// @vitest-environment node
import { mkdtempSync, readFileSync, rmSync, writeFileSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { Disk } from './disk'
import { refuse } from './refusal'
import { buildServer, type Feature, type Server } from './server'

interface Wish {
  id: number
  title: string
  readers: number[]
  place: { street?: string }
}

/**
 * Has no id, so the table gives it `lastId + 1`: the four samples get 1 to 4. A test that pushes
 * into `rows` itself has to name the id.
 */
const wish = (title: string) => ({ title, readers: [1], place: { street: '柳荫街道' } })
const wishes = (server: Server) => server.table<Wish>('wishes')
const others = (server: Server) => server.table<Wish>('others')

let folder: string
let running: ReturnType<typeof buildServer>
let todo: (server: Server) => void

/**
 * Stands for a restart: the folder stays the same within a test, so the new server finds what the
 * former one stored. That one is closed first, so that it lets go of the file.
 */
function start(...features: Feature[]) {
  running?.close()
  const act: Feature = (server) => server.open.post('act', () => todo(server))
  const samples: Feature = (server) =>
    void server.table('wishes', { see: 'nobody', rows: ['甲', '乙', '丙', '丁'].map(wish) })
  running = buildServer([samples, act, ...features], new Disk(join(folder, 'city.sqlite')))
}
async function act(work: typeof todo) {
  todo = work
  return (await running.fetch(new Request('http://x/api/act', { method: 'POST' }))).status
}
/**
 * The round trip through JSON makes a copy, so what a test has noted stays as it was while the
 * live rows change.
 */
const known = () => JSON.parse(JSON.stringify([wishes(running.server).rows, others(running.server).rows]))

beforeEach(() => {
  folder = mkdtempSync(join(tmpdir(), 'velmora-'))
  start()
})
afterEach(() => {
  running.close()
  rmSync(folder, { recursive: true })
})

// Each change runs twice from the same state, first in a call that is refused and then in one that
// is kept.
it.each<[string, (server: Server) => void]>([
  ['a field', (server) => (wishes(server).rows[1]!.title = '新')],
  ['what lies deep in a record', (server) => wishes(server).rows[2]!.readers.push(5)],
  ['a field that is gone', (server) => delete wishes(server).find(1)!.place.street],
  [
    'new records at both ends',
    (server) => (wishes(server).add(wish('新')), wishes(server).rows.push({ id: 9, ...wish('戊') })),
  ],
  ['the place of a removed record', (server) => (wishes(server).remove(1), wishes(server).add(wish('新')))],
  ['another order', (server) => wishes(server).rows.reverse()],
  ['an emptied table', (server) => (wishes(server).rows = [])],
  [
    'what one record takes from another, which goes its own way',
    (server) => {
      // `add` spreads the record, which copies only its top level, and `place` then comes from a
      // third party to both. Whatever the two records hold after the call, the file has to agree
      // with memory.
      const [one, other] = wishes(server).rows
      others(server).add(one!).place = other!.place
      other!.place.street = '望湖街道'
    },
  ],
])('keeps %s over a restart, and nothing of it when the call is refused', async (_, change) => {
  const before = known()
  const refused = await act((server) => {
    change(server)
    throw refuse('不行', 400)
  })
  expect([refused, known()]).toEqual([400, before])

  expect(await act(change)).toBe(200)
  const after = known()
  // A change that did nothing would pass all the other checks.
  expect(after).not.toEqual(before)
  start()
  expect(known()).toEqual(after)
})

it('lays samples only into tables that a newer release brings, and gives no number twice', async () => {
  await act((server) => void wishes(server).add(wish('新')))
  await act((server) => wishes(server).remove(5))
  const kept = known()[0]
  start((server) => {
    server.table('wishes').add(wish('新样本'))
    server.table('others').add(wish('样本'))
  })
  expect(known()).toEqual([kept, [{ id: 1, ...wish('样本') }]])
  // The wish with id 5 is gone, but `lastId` was stored with the table and is still 5, so the next
  // one gets 6.
  expect(wishes(running.server).add(wish('新')).id).toBe(6)
})

it('lets a record that was laid into a second table go its own way there', async () => {
  const [kept] = known()
  await act((server) => void others(server).rows.push(wishes(server).rows[0]!))
  expect(await act((server) => (others(server).rows[0]!.place.street = '望湖街道'))).toBe(200)
  start()
  expect(known()).toMatchObject([kept, [{ ...kept[0], place: { street: '望湖街道' } }]])
})

it('does what happens by itself for each record alone, whatever becomes of another', async () => {
  // Only the timer that starts a round is faked; the queue of calls goes on in real time.
  vi.useFakeTimers({ toFake: ['setInterval'] })
  const failed = vi.spyOn(console, 'error').mockReturnValue()
  const removed: Wish[] = []
  start((server) =>
    server.every(
      15,
      () => wishes(server).rows,
      (one) => {
        one.title += '！'
        if (one.id === 2) throw new Error('malformed')
        if (one.id !== 3) return
        removed.push(one)
        wishes(server).remove(3)
      },
    ),
  )
  vi.advanceTimersByTime(15_000)
  await vi.waitFor(() => expect(known()[0]).toHaveLength(3))
  await act(() => (removed[0]!.title = '丙'))
  vi.useRealTimers()
  start()
  // Record 2 had its mark before it threw, so its own call is undone. Record 3 is gone, and the
  // title set on it afterwards doesn't bring it back. The others keep one mark each from the
  // single round.
  expect(known()[0].map(({ title }: Wish) => title)).toEqual(['甲！', '乙', '丁！'])
  expect(failed).toHaveBeenCalledOnce()
})

it('finds records by a value that they keep, however the list has changed', async () => {
  const found = () =>
    wishes(running.server)
      .having('title', '甲')
      .map(({ id }) => id)
  expect(found()).toEqual([1])
  await act((server) => {
    wishes(server).add(wish('甲'))
    wishes(server).rows.push({ id: 9, ...wish('甲') })
  })
  // The list is now 5, 1, 2, 3, 4, 9, and `having` counts from its end. The pushed record is a new
  // last row, so the index built by the first `found()` has to begin anew.
  expect(found()).toEqual([9, 1, 5])
  await act((server) => wishes(server).remove(1))
  await act((server) => (wishes(server).find(9)!.readers = [7]))
  start()
  expect([found(), wishes(running.server).find(9)!.readers]).toEqual([[9, 5], [7]])
})

it('shows a list also where one of its records is malformed', async () => {
  const failed = vi.spyOn(console, 'error').mockReturnValue()
  start((server) => {
    wishes(server).options.see = ({ title }) => title.startsWith('丁')
    Object.assign(wishes(server).rows[0]!, { title: null })
  })
  // The rule throws a TypeError on the title that is null; `select` passes over that record and
  // logs it, which leaves the fourth. A rule that is a function allows nothing without a user,
  // hence the account.
  expect(wishes(running.server).select({}, running.server.accounts.byName('worker'))).toHaveLength(1)
  expect(failed).toHaveBeenCalled()
})

it('refuses what can only be kept in memory', async () => {
  expect(await act((server) => Object.assign(wishes(server).rows[0]!, { readers: new Set([1]) }))).toBe(500)
})

it('leaves a file alone that is not its own, also when it is to begin anew', () => {
  const path = join(folder, 'photo.jpg')
  writeFileSync(path, 'a photo'.repeat(1000))
  for (const fresh of [false, true]) expect(() => new Disk(path, fresh)).toThrow(/photo\.jpg is no data of this server/)
  expect(readFileSync(path, 'utf8')).toHaveLength(7000)
})

it('refuses what a full disk has no room for, and goes on reading', async () => {
  // With this the first undo passes over the table, so `refuse` tries to write the new wish again.
  // When that fails too, the second undo has to take it back.
  wishes(running.server).outlastsRefusal = true
  const before = known()
  vi.spyOn(console, 'error').mockReturnValue()
  // A commit without changes still succeeds, as on a full disk that can be read. If the wish were
  // left waiting, the commit at the start of the next call would fail.
  const write = vi.spyOn(Disk.prototype, 'write').mockImplementation((changes) => {
    if (changes.length) throw new Error('full')
  })
  expect(await act((server) => void wishes(server).add(wish('新')))).toBe(500)
  expect([await act(known), known()]).toEqual([200, before])
  write.mockRestore()
})
