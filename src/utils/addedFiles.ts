import { showModal } from '@/platform/feedback'
import { dropKeptFile, findKeptFile, keepFile } from '@/platform/keptFiles'
import { type AddedFile, fillsIn, keep, type OpenPage } from '@/platform/pages'

/** A photo taken in a form may lie nowhere else: the phone keeps each file until the server has it. */

/** Of this run: their field has them already. */
const known = new WeakSet<AddedFile>()

const without = (files: AddedFile[] = [], gone: AddedFile[]) => {
  const left = files.filter((one) => !gone.includes(one))
  return left.length ? left : undefined
}

/** Answers how to let go of the file. */
export function keepAdded(page: OpenPage, field: string, file: File, reDate?: string) {
  const added: AddedFile = { path: '', name: file.name, field, reDate }
  known.add(added)
  page.files = [...(page.files ?? []), added]
  const unlike = `${Date.now()}-${page.files.length}-${file.name}`
  const kept = keepFile(new File([file], unlike, { type: file.type })).then(
    (path) => {
      added.path = path
      keep()
      return path
    },
    () => '',
  )
  return () => {
    // The same page, built anew after a sign-in, goes on with it.
    if (!page.files?.includes(added)) return
    page.files = without(page.files, [added])
    // By now the record names it, also where the app went on in the background.
    keep()
    void kept.then((path) => (path ? dropKeptFile(path) : undefined)).catch(() => undefined)
  }
}

/** What was added to a field before the phone ended the app. */
export async function takeAdded(page: OpenPage, field: string) {
  const left = page.files?.filter((one) => one.field === field && !known.has(one)) ?? []
  if (!left.length) return []
  page.files = without(page.files, left)
  fillsIn(page)
  const found = await Promise.all(
    left.map(async ({ path, name, reDate }) => {
      const kept = path ? await findKeptFile(path).catch(() => undefined) : undefined
      if (kept) void dropKeptFile(path).catch(() => undefined)
      return kept ? [{ file: new File([kept], name, { type: kept.type }), reDate }] : []
    }),
  )
  if (found.some(({ length }) => !length))
    void showModal({ title: '提示', content: '有照片或附件没有上传完，请重新添加', showCancel: false })
  return found.flat()
}
