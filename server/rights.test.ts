// @vitest-environment node
import { expect, it, vi } from 'vitest'
import { people, userOf } from './city/people'
import type { Account } from './core/accounts'
import { Refusal } from './core/refusal'
import type { Route } from './core/routes'
import { buildServer, type Feature } from './core/server'
import type { Fields, Table } from './core/table'
import { rights } from './rights'

// What can be done depends on the hour.
vi.hoisted(() => vi.setSystemTime('2027-07-16T22:30:00+08:00'))

const features = import.meta.glob<{ default: Feature }>('./features/*/index.ts', { eager: true })

/** From outside to inside, with the circles that begin there. */
const callers = ['visitor', 'resident', 'neighbour', 'lawyer', 'mediator', 'worker', 'official', 'admin']
const circles = { everyone: 0, users: 1, staff: 3, city: 5, admin: 7 }

/** A circle, also where one or two of it have nothing left that isn't their own; otherwise names. */
function named(who: Set<string>) {
  const some = callers.filter((one) => who.has(one))
  const [circle, from] = Object.entries(circles).findLast(([, from]) => from <= callers.indexOf(some[0]!)) ?? []
  if (!circle) return 'nobody'
  const all = callers.length - from!
  return some.length >= all - Math.floor(all / 3) ? circle : some.join(' and ')
}

/** Phone and identity numbers, not digits within a token. */
const numbers = /(?<!\w)(?:1[3-9]\d{9}|\d{17}[\dX])(?!\w)/g
const holdsUser = /(user|ry|yr|lawyer)id$|ids$|person$|readers|receivers/i
const isAbout = (row: Fields, { userId, phone, nickname, idcard }: Account) =>
  [phone, nickname, idcard].some((one) => JSON.stringify(row).includes(one)) ||
  Object.entries(row).some(([name, value]) => holdsUser.test(name) && String(value).split(',').includes(String(userId)))

/** The server with a mark in each record, by which an answer tells whose records are in it. */
function marked() {
  const { server, routes, tables, close } = buildServer(Object.values(features).map((one) => one.default))
  close()
  const all = [...tables.values()]
  for (const table of all) {
    if (!table.rows.length) table.add({})
    for (const [place, row] of table.rows.entries()) row.mark = `§${table.name} ${place}§`
    table.kept.settle(table.kept.changes()!)
  }
  const isTried = ({ path }: Route) => path.startsWith('/api/') && !/^\/api\/(test|admin\/dict)\//.test(path)
  const firsts = new Map(
    routes
      .filter(isTried)
      .toReversed()
      .map((route) => [route.method + route.path, route]),
  )
  return { server, all, routes: [...firsts.values()] }
}

/** Of a resident who does none of the calls. */
const { userId, idcard } = people.find(({ username }) => username === 'newcomer')!
const stranger: Fields = { id: userId, userId, idcard, idCard: idcard }

/** Calls with others' records in hand, as they are and asking for each state in which they could come; then by person. */
function* attempts({ method, path }: Route, table: Table | undefined, others: Fields[]) {
  const paramsOf = (row: Fields, key = 'id') =>
    Object.fromEntries([...path.matchAll(/:(\w+)/g)].map(([, name = '']) => [name, String(row[name] ?? row[key])]))
  const { key = 'id', states } = table?.options ?? {}
  const inEachState = states && [...new Map(others.map((row) => [row[states.field], row])).values()]
  const isSent = method === 'post' || method === 'put'
  const goals = (isSent && states?.moves.flatMap(({ to }) => to ?? [])) || []
  const step = Math.ceil(others.length / 4)
  for (const row of inEachState ?? others.filter((_, place) => place % step === 0))
    for (const goal of new Set([undefined, ...goals])) {
      const body = { ...row, ...(states && { [states.field]: goal }), mark: 'sent' }
      yield { params: paramsOf(row, key), query: isSent ? {} : { size: '1000' }, body: () => body }
    }
  yield { params: paramsOf(stranger), query: isSent ? {} : stranger, body: () => stranger }
}

it('shows and gives away of others only what the list of rights says', async () => {
  const { server, all, routes } = marked()
  const found = new Map<string, Record<'reads' | 'adds' | 'changes', Set<string>>>()

  for (const caller of callers) {
    const user = caller === 'visitor' ? undefined : server.accounts.find(userOf(caller))!
    const own = all.flatMap(({ rows }) => rows).filter((row) => user && isAbout(row, user))
    const ownMarks = new Set(own.map(({ mark }) => mark))
    const ownNumbers = new Set(JSON.stringify(own).match(numbers))

    for (const route of routes) {
      const path = route.path.slice(5)
      const resource = path.split('/').slice(0, 2).join('/')
      const table = all.find(({ name }) => name === resource)
      const others = table?.rows.filter(({ mark }) => !ownMarks.has(mark)) ?? []
      if (!found.has(resource)) found.set(resource, { reads: new Set(), adds: new Set(), changes: new Set() })
      const { reads, adds, changes } = found.get(resource)!

      for (const attempt of attempts(route, table, others)) {
        const sent = JSON.stringify(attempt.body())
        const call = { ...attempt, user, session: undefined, origin: '', request: new Request('http://x') }
        let answer = ''
        try {
          const reply = await route.answer(call as Parameters<Route['answer']>[0])
          answer = reply instanceof Response ? await reply.text() : (JSON.stringify(reply) ?? '')
        } catch (error) {
          for (const { kept } of all) kept.undo()
          if (error instanceof Refusal && error.status === 401) break
          continue
        }
        const marks = answer.match(/§[^§]+§/g) ?? []
        const told = (answer.match(numbers) ?? []).filter((one) => !ownNumbers.has(one) && !sent.includes(one))
        if (told.length || marks.some((mark) => !ownMarks.has(mark))) reads.add(caller)

        const touched = all.filter(({ kept }) => kept.hasChanged())
        for (const { kept } of touched) {
          const { gone, written } = kept.changes()!
          for (const { place, value } of [...gone, ...written.keys()])
            if (place === undefined) adds.add(caller)
            else if (!ownMarks.has((value as Fields).mark)) changes.add(caller)
          kept.undo()
        }
        if (touched.length || marks.length || told.length) break
      }
    }
  }

  const lists: Record<string, string[]> = {}
  for (const [resource, { reads, adds, changes }] of [...found].toSorted())
    if (reads.size + adds.size + changes.size)
      (lists[`read: ${named(reads)}, add: ${named(adds)}, change: ${named(changes)}`] ??= []).push(resource)
  expect(lists).toEqual(rights)
}, 60_000)
