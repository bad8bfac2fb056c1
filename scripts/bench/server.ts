/*
 * Compares the server's answers on the sample city with those on a database grown to about 100,000
 * records per kind. Both rounds use one database file in a temporary folder: the first server
 * fills it, then it is grown, then a second server starts on it. Each round signs in, asks every
 * listed call several times and then lets 200 phones connect together. The calls go straight to
 * the server without a browser.
 */
import { mkdtempSync, rmSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import Database from 'libsql'
import { WebSocket } from 'ws'
import { clientCredentials, passwordKey, samplePassword } from '../../src/config/standIn.ts'
import { encryption } from '../../src/utils/encryption.ts'
import { startServer } from '../../tests/support/server.ts'

const many = 100_000
const phones = 200

/** What grows with a city, and the numbers by which these records name each other. */
const growing: [table: string, links: string[]][] = [
  ['cityservice/eventinfo', ['id', 'mainId']],
  ['core/workflowywmain', ['id']],
  ['core/workflowywstream', ['id', 'pid', 'ywId']],
  ['imMessages', ['id']],
  ['citydata/dxbasepeople', ['id']],
  ['accounts', ['userId']],
]

/** Repeats the records of the sample city until there are so many; of workflows those that carry events. */
function grow(path: string) {
  const file = new Database(path)
  const read = file.prepare('SELECT record FROM records WHERE name = ? ORDER BY place').raw()
  const put = file.prepare('INSERT INTO records VALUES (?, ?, ?)')
  const of = (table: string) => (read.all(table) as [string][]).map(([text]) => JSON.parse(text))
  const events = of(growing[0]![0])
  const carries = new Set(events.map(({ mainId }) => mainId))
  // One transaction for all, since a commit for each of so many inserts would take far longer.
  file.exec('BEGIN')
  for (const [table, links] of growing) {
    const all = of(table)
    const own = all.filter(({ id, ywId }) => !table.startsWith('core/workflow') || carries.has(ywId ?? id))
    // Workflows are repeated as often as events, not until they reach the number themselves, so
    // that each copied event finds the workflow copied in the same round. With 50 events that
    // makes 2,000 rounds, of which the originals are the first.
    const rounds = Math.ceil(many / (table.startsWith('core/workflow') ? events.length : own.length))
    // The copies go on after the existing places, so the originals stay first in the order by
    // place.
    let place = all.length
    for (let round = 1; round < rounds; round++)
      for (const record of own) {
        const copy = { ...record }
        // The same shift for all links keeps a round's records together: id 12 and mainId 7 become
        // 30012 and 30007 in round 3. Original numbers must stay below 10,000, or rounds would
        // overlap. A link of 0 or null stays as it is.
        for (const link of links) if (copy[link]) copy[link] += round * 10_000
        // Copies get names of their own, so the accounts that sign in here keep theirs to
        // themselves.
        if (table === 'accounts') Object.assign(copy, { username: `${copy.username}-${round}`, phone: '', roles: [] })
        put.run(table, place++, JSON.stringify(copy))
      }
  }
  file.exec('COMMIT')
  file.close()
}

async function signIn(address: string, username: string) {
  const sent = encryption({ data: { username, password: samplePassword }, key: passwordKey, param: ['password'] })
  const reply = await fetch(`${address}/api/auth/oauth/token?grant_type=password`, {
    method: 'POST',
    headers: { Authorization: `Basic ${clientCredentials}` },
    body: new URLSearchParams({ ...sent, code: '' }),
  })
  return ((await reply.json()) as { access_token: string }).access_token
}

/**
 * The names become rows of the table. None may contain "phones", which chooses the other goal
 * there.
 */
const calls: Record<string, [username: string, call: string, body?: object]> = {
  'events of a district': ['official', 'GET cityservice/eventinfo/page?appsearch=0'],
  'events that wait for me': ['worker', 'GET cityservice/eventinfo/page?appsearch=2'],
  'events with a word': ['resident', 'GET cityservice/eventinfo/page?description=路灯'],
  'what I have to do': ['worker', 'GET core/workflowywstream/myprocessingworkflow'],
  conversations: ['resident', 'GET core/immsg/mymsglist'],
  'a conversation': ['resident', 'GET core/immsg/mymsginfolist?receiveType=好友聊天&receiveCode=2_5'],
  'sending a message': [
    'resident',
    'POST core/immsg/sendchat',
    { receiveType: '好友聊天', receiveCode: '2_5', msgType: '文本', msgContent: '路灯修好了吗？' },
  ],
  persons: ['worker', 'GET citydata/dxbasepeople/pageHjrkList'],
  'persons with a word': ['worker', 'GET citydata/dxbasepeople/pageHjrkList?fullName=毕'],
  'sending a feedback': ['resident', 'POST core/servicefeedback', { content: '路灯不亮' }],
}

async function ask(address: string, token: string, call: string, body?: object) {
  // The call is cut at spaces and only two parts are kept, so a path must not contain one.
  const [method, path] = call.split(' ')
  const started = performance.now()
  const reply = await fetch(`${address}/api/${path}`, {
    method,
    headers: { Authorization: `Bearer ${token}` },
    body: body && JSON.stringify(body),
  })
  const { code, msg } = (await reply.json()) as { code: number; msg: string }
  // A refused call is often answered quickly and would pass for a good time, so it ends the run.
  if (code) throw new Error(`${call}: ${msg}`)
  return performance.now() - started
}

/** The middle one of several tries. */
async function measureCalls(address: string) {
  const found: Record<string, number> = {}
  for (const [name, [username, call, body]] of Object.entries(calls)) {
    const token = await signIn(address, username)
    const times: number[] = []
    for (let time = 0; time < 9; time++) times.push(await ask(address, token, call, body))
    // The fifth of nine sorted times, so up to four slow tries, such as the first, don't matter.
    found[name] = times.toSorted((one, other) => one - other)[4]!
  }
  return found
}

/** So many phones at once, each with its open channel: how long the slowest one waits for an answer. */
async function measurePhones(address: string) {
  const tokens = await Promise.all(['resident', 'worker', 'official', 'neighbour'].map((name) => signIn(address, name)))
  // All phones start together, 50 for each of the four accounts; within one phone the five
  // questions follow each other.
  const waits = await Promise.all(
    Array.from({ length: phones }, async (_, index) => {
      const token = tokens[index % tokens.length]!
      const started = performance.now()
      const channel = new WebSocket(`${address.replace('http', 'ws')}/api/core/ws/info?access_token=${token}`)
      await new Promise((resolve, reject) => channel.once('open', resolve).once('error', reject))
      const opened = performance.now() - started
      const answered: number[] = []
      for (let time = 0; time < 5; time++) answered.push(await ask(address, token, 'GET core/immsg/mymsglist'))
      return { channel, longest: Math.max(opened, ...answered) }
    }),
  )
  // Only now, so that no channel closes while other phones still ask.
  for (const { channel } of waits) channel.terminate()
  return Math.max(...waits.map(({ longest }) => longest))
}

/** How long the server takes for a page of a list in the sample city, and where much has happened. */
export async function measureServer() {
  const folder = mkdtempSync(join(tmpdir(), 'velmora-'))
  const path = join(folder, 'city.sqlite')
  const measure = async (): Promise<Record<string, number>> => {
    const { address, stop, ended } = await startServer(path)
    try {
      return {
        ...(await measureCalls(address)),
        [`${phones} phones at once, the slowest`]: await measurePhones(address),
      }
    } finally {
      stop()
      // The file is grown or removed next, so the server must have let go of it.
      await ended
    }
  }
  try {
    const small = await measure()
    grow(path)
    const large = await measure()
    return Object.entries(large).map(([call, ms]) => ({
      call,
      'sample city ms': Math.round(small[call]!),
      [`${many} records ms`]: Math.round(ms),
      ratio: Math.round(ms / small[call]!),
      'goal ms': call.includes('phones') ? 2000 : 50,
    }))
  } finally {
    rmSync(folder, { recursive: true })
  }
}
