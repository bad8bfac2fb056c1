import { inject, onMounted } from 'vue'
import { showModal } from '@/platform/feedback'
import { dropKeptFile, findKeptFile, keepFile } from '@/platform/keptFiles'
import { type AddedFile, fillsIn, keep, type OpenPage, pageKey } from '@/platform/pages'

export interface Added {
  file: File
  /** The length of a voice note. */
  reDate?: string
  /** The phone need not keep it any longer. */
  letGo?: () => unknown
}

/** Of this run: their field has them already. */
const known = new WeakSet<AddedFile>()

const release =
  (page: OpenPage, added: AddedFile, kept: Promise<unknown> = Promise.resolve()) =>
  async () => {
    // The same page, built anew after a sign-in, goes on with it.
    if (!page.files?.includes(added)) return
    const left = page.files.filter((one) => one !== added)
    page.files = left.length ? left : undefined
    // By now the record names it, also where the app went on in the background.
    keep()
    await kept
    if (added.path) await dropKeptFile(added.path).catch(() => undefined)
  }

function keepAdded(page: OpenPage, field: string, file: File, reDate?: string) {
  const added: AddedFile = { path: '', name: file.name, field, reDate }
  known.add(added)
  page.files = [...(page.files ?? []), added]
  const unlike = `${Date.now()}-${page.files.length}-${file.name}`
  const kept = keepFile(new File([file], unlike, { type: file.type })).then(
    (path) => {
      added.path = path
      keep()
    },
    () => undefined,
  )
  return release(page, added, kept)
}

async function takeAdded(page: OpenPage, field: string): Promise<Added[]> {
  const left = page.files?.filter((one) => one.field === field && !known.has(one)) ?? []
  if (!left.length) return []
  for (const added of left) known.add(added)
  fillsIn(page)
  const found = await Promise.all(
    left.map(async (added) => {
      const { path, name, reDate } = added
      const letGo = release(page, added)
      const kept = path ? await findKeptFile(path).catch(() => undefined) : undefined
      if (!kept) void letGo()
      return kept ? [{ file: new File([kept], name, { type: kept.type }), reDate, letGo }] : []
    }),
  )
  if (found.some(({ length }) => !length))
    void showModal({ title: '提示', content: '有照片或附件没有上传完，请重新添加', showCancel: false })
  return found.flat()
}

/**
 * A photo taken in a form may lie nowhere else: the phone keeps each file that goes through here until the field, if it
 * has a name, lets go of it. `goOn` takes what was left when the phone ended the app.
 */
export function useAdded(field: () => string | false | undefined, goOn: (left: Added[]) => unknown) {
  const page = inject(pageKey, undefined)
  onMounted(async () => {
    const name = field()
    const left = page && name ? await takeAdded(page, name) : []
    if (left.length) await goOn(left)
  })
  return function (file: File, reDate?: string): Added {
    const name = field()
    return { file, reDate, letGo: page && name ? keepAdded(page, name, file, reDate) : undefined }
  }
}
