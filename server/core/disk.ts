import { mkdirSync, rmSync } from 'node:fs'
import { dirname } from 'node:path'
import Database from 'libsql'
import type { Changes } from './kept'
import type { Table } from './table'

function open(path: string) {
  const file = new Database(path)
  // Two servers that each know only of their own changes would spoil the file.
  file.pragma('locking_mode = EXCLUSIVE')
  file.pragma('journal_mode = WAL')
  file.exec(`
    CREATE TABLE IF NOT EXISTS tables (name TEXT PRIMARY KEY, lastId INTEGER);
    CREATE TABLE IF NOT EXISTS records (name TEXT, place INTEGER, record TEXT, PRIMARY KEY (name, place)) WITHOUT ROWID;
    CREATE TABLE IF NOT EXISTS contents (digest TEXT PRIMARY KEY, bytes BLOB);`)
  return file
}

function openOrTell(path: string) {
  try {
    return open(path)
  } catch (error) {
    const { code, message } = error as { code?: string; message: string }
    if (code === 'SQLITE_BUSY') throw new Error(`${path} is in use: another server runs with it.`)
    throw new Error(`${path} can't be read (${message}). "npm start -- --fresh" begins anew.`)
  }
}

/** Opens nothing that another server holds. */
function clear(path: string) {
  try {
    open(path).close()
  } catch (error) {
    if ((error as { code?: string }).code === 'SQLITE_BUSY') return
  }
  for (const ending of ['', '-wal', '-shm']) rmSync(path + ending, { force: true })
}

/** The file in which a server keeps what it knows. All that one call changes is written in one transaction. */
export class Disk {
  private file: Database.Database
  /** Players ask for a recording piece by piece. */
  private latest?: { digest: string; bytes: Uint8Array<ArrayBuffer> }

  constructor(path: string, fresh = false) {
    mkdirSync(dirname(path), { recursive: true })
    if (fresh) clear(path)
    this.file = openOrTell(path)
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
    if (!known) return undefined
    const records = this.file.prepare('SELECT place, record FROM records WHERE name = ? ORDER BY place').raw()
    return { lastId: known[0], records: records.iterate(name) as IterableIterator<[number, string]> }
  }

  private begin() {
    if (!this.file.inTransaction) this.file.exec('BEGIN')
  }

  write(changes: [Table, Changes][]) {
    if (!changes.length && !this.file.inTransaction) return
    this.begin()
    const remove = this.file.prepare('DELETE FROM records WHERE name = ? AND place = ?')
    const put = this.file.prepare('INSERT OR REPLACE INTO records VALUES (?, ?, ?)')
    for (const [{ name, lastId }, { gone, written }] of changes) {
      this.file.prepare('INSERT OR REPLACE INTO tables VALUES (?, ?)').run(name, lastId)
      for (const place of gone) remove.run(name, place)
      for (const [{ value }, place] of written) put.run(name, place, JSON.stringify(value))
    }
    this.file.exec('COMMIT')
  }

  undo() {
    if (this.file.inTransaction) this.file.exec('ROLLBACK')
  }

  /** What is in files, each by its digest. */
  get(digest: string) {
    if (this.latest?.digest !== digest) {
      const found = this.file.prepare('SELECT bytes FROM contents WHERE digest = ?').raw().get(digest) as
        [Uint8Array<ArrayBuffer>] | undefined
      if (!found) return undefined
      this.latest = { digest, bytes: found[0] }
    }
    return this.latest.bytes
  }

  set(digest: string, bytes: Uint8Array<ArrayBuffer>) {
    this.begin()
    this.file.prepare('INSERT OR IGNORE INTO contents VALUES (?, ?)').run(digest, bytes)
  }
}
