import { topPage } from '@/platform/pages'

/** Answers whether the user has gone back since, if only to the step before: nothing is done then that they waited for. */
export function watchBack() {
  const page = topPage()
  let hasGone = false
  const note = () => void (hasGone = true)
  page?.hooks.back.add(note)
  return () => {
    page?.hooks.back.delete(note)
    return hasGone || topPage() !== page
  }
}
