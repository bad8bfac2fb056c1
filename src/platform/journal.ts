const answered = <Result>(request: IDBRequest<Result>) =>
  new Promise<Result>((resolve, reject) => {
    request.onsuccess = () => resolve(request.result)
    request.onerror = () => reject(request.error)
  })

/**
 * Entries in the order in which they were added, each under a number of its own. They are on the phone's disk at once:
 * what `storage` takes gets there only some seconds later, which an app that the phone ends doesn't have.
 */
export function journal<Entry extends object>(name: string) {
  /** iPhones drop lines to the database while the app is in the background: each use has its own. */
  async function using<Result>(work: (entries: IDBObjectStore) => IDBRequest<Result>) {
    const opening = indexedDB.open(name)
    opening.onupgradeneeded = () => opening.result.createObjectStore('entries', { keyPath: 'no', autoIncrement: true })
    const database = await answered(opening)
    const transaction = database.transaction('entries', 'readwrite')
    // A full phone says so only at the end.
    const kept = new Promise<void>((resolve, reject) => {
      transaction.oncomplete = () => resolve()
      transaction.onabort = () => reject(transaction.error)
    })
    try {
      const [result] = await Promise.all([answered(work(transaction.objectStore('entries'))), kept])
      return result
    } finally {
      database.close()
    }
  }
  return {
    add: (entry: Entry) => using((entries) => entries.add(entry)),
    first: (count: number): Promise<(Entry & { no: number })[]> => using((entries) => entries.getAll(null, count)),
    /** All up to this number. */
    drop: (no: number) => using((entries) => entries.delete(IDBKeyRange.upperBound(no))),
  }
}
