import { topPage } from '@/platform/pages'

/**
 * Answers whether the user has gone back since, if only to the step before, or has closed the sheet they were in: nothing
 * is done then that they waited for. `tell` hears of it at once.
 */
export function watchBack(tell?: () => void) {
  const page = topPage()
  const ways = [page?.hooks.back, page?.sheets.at(-1)]
  let hasGone = false
  function note() {
    hasGone = true
    tell?.()
  }
  ways.forEach((way) => way?.add(note))
  return () => {
    ways.forEach((way) => way?.delete(note))
    return hasGone || topPage() !== page
  }
}
