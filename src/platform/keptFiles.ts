import { phone } from './phone'

declare module './phone' {
  interface Phone {
    keptFiles?: {
      /** Answers the path under which the file is found again, also after a restart. */
      keep(file: File): Promise<string>
      find(path: string): Promise<File | undefined>
      drop(path: string): Promise<void>
    }
  }
}

// A browser offers its cache only to pages with a safe address.
const cache = () => caches.open('kept-files')

const inBrowser: NonNullable<ReturnType<typeof phone<'keptFiles'>>> = {
  async keep(file) {
    const path = `/kept/${encodeURIComponent(file.name)}`
    await (await cache()).put(path, new Response(file))
    return path
  },
  async find(path) {
    const reply = await (await cache()).match(path)
    if (!reply) return undefined
    const content = await reply.blob()
    return new File([content], decodeURIComponent(path.split('/').at(-1)!), { type: content.type })
  },
  async drop(path) {
    await (await cache()).delete(path)
  },
}

const store = () => phone('keptFiles') ?? inBrowser

/** Files that the app itself keeps on the phone. */
export const keepFile = (file: File) => store().keep(file)
export const findKeptFile = (path: string) => store().find(path)
export const dropKeptFile = (path: string) => store().drop(path)
