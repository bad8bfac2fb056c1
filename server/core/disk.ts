import { existsSync, mkdirSync, rmSync } from 'node:fs'
import { dirname } from 'node:path'
import Database from 'libsql'
import { type Bytes, Contents } from './contents'
import type { Changes } from './kept'
import type { Table } from './table'

const another = 'or name another file with VELMORA_DATA=….'
const reasons: [codes: RegExp, text: string][] = [
  [/BUSY/, 'is in use: another server runs with it.'],
  [/FOREIGN|NOTADB/, `is no data of this server, or was damaged. It was left as it is: move it away, ${another}`],
  [/FULL|ENOSPC/, 'has no room left on its disk. Nothing in it is lost: make room and start again.'],
  [
    /READONLY|CANTOPEN|PERM|EACCES|EROFS|ENOTDIR|EEXIST/,
    `can't be written. Nothing in it is lost: let this user write the file and its folder, ${another}`,
  ],
  [
    /CORRUPT|DAMAGED/,
    'is damaged. Put a copy of it back; or move it away to keep it, and the server begins with the sample city.',
  ],
]

/** Whoever runs the server learns what to do, and never to delete what may be good. */
function told(path: string, error: unknown) {
  const { code = 'DAMAGED', message } = error as { code?: string; message: string }
  const [, text = 'could not be used.'] = reasons.find(([codes]) => codes.test(code)) ?? []
  return new Error(`${path} ${text} (${message})`)
}

function open(path: string) {
  mkdirSync(dirname(path), { recursive: true })
  const file = new Database(path)
  const tables = file.prepare("SELECT name FROM sqlite_master WHERE type = 'table'").raw().all().flat()
  if (tables.length && !tables.includes('records'))
    throw Object.assign(new Error('it belongs to another program'), { code: 'FOREIGN' })
  // Two servers that each know only of their own changes would spoil the file.
  file.pragma('locking_mode = EXCLUSIVE')
  file.pragma('journal_mode = WAL')
  file.exec(`
    CREATE TABLE IF NOT EXISTS tables (name TEXT PRIMARY KEY, lastId INTEGER);
    CREATE TABLE IF NOT EXISTS records (name TEXT, place INTEGER, record TEXT, PRIMARY KEY (name, place)) WITHOUT ROWID;`)
  return file
}

const contentsOf = (path: string) => `${path}.files`

/** Only what is this server's own, and no other one's that runs. */
function clear(path: string) {
  if (existsSync(path)) open(path).close()
  for (const ending of ['', '-wal', '-shm']) rmSync(path + ending, { force: true })
  rmSync(contentsOf(path), { recursive: true, force: true })
}

/** The file in which a server keeps what it knows. All that one call changes is written in one transaction. */
export class Disk {
  private file: Database.Database
  readonly contents: Contents

  constructor(
    private path: string,
    fresh = false,
  ) {
    try {
      if (fresh) clear(path)
      this.file = open(path)
      this.contents = new Contents(contentsOf(path))
    } catch (error) {
      throw told(path, error)
    }
  }

  /** Files once lay among the records. */
  async moveContents() {
    if (!this.file.prepare("SELECT name FROM sqlite_master WHERE name = 'contents'").get()) return
    const digests = this.file.prepare('SELECT digest FROM contents').raw().all().flat()
    const bytes = this.file.prepare('SELECT bytes FROM contents WHERE digest = ?').raw()
    for (const digest of digests) await (await this.contents.receive('', bytes.get(digest) as [Bytes])).keep()
    this.file.exec('DROP TABLE contents')
  }

  /** Leaves one file that is free for the next server, at once. */
  close() {
    if (!this.file.open) return
    this.undo()
    try {
      this.file.pragma('journal_mode = DELETE')
      this.file.pragma('locking_mode = NORMAL')
      this.file.exec('SELECT name FROM tables')
    } catch (error) {
      // Without room the log stays beside the file, and the next server reads both.
      console.error((error as Error).message)
    }
    this.file.close()
  }

  read(name: string) {
    const known = this.file.prepare('SELECT lastId FROM tables WHERE name = ?').raw().get(name) as [number] | undefined
    return known && { lastId: known[0], records: this.records(name) }
  }

  private *records(name: string): Generator<[place: number, record: object]> {
    const records = this.file.prepare('SELECT place, record FROM records WHERE name = ? ORDER BY place').raw()
    try {
      for (const [place, text] of records.iterate(name) as Iterable<[number, string]>) yield [place, JSON.parse(text)]
    } catch (error) {
      throw told(this.path, error)
    }
  }

  write(changes: [Table, Changes][]) {
    if (!changes.length) return
    try {
      this.file.exec('BEGIN')
      const remove = this.file.prepare('DELETE FROM records WHERE name = ? AND place = ?')
      const put = this.file.prepare('INSERT OR REPLACE INTO records VALUES (?, ?, ?)')
      for (const [{ name, lastId }, { gone, written }] of changes) {
        this.file.prepare('INSERT OR REPLACE INTO tables VALUES (?, ?)').run(name, lastId)
        for (const { place } of gone) remove.run(name, place)
        for (const [{ value }, place] of written) put.run(name, place, JSON.stringify(value))
      }
      this.file.exec('COMMIT')
    } catch (error) {
      throw told(this.path, error)
    }
  }

  undo() {
    if (this.file.inTransaction) this.file.exec('ROLLBACK')
  }
}
