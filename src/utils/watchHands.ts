import { shown } from '@/platform/feedback'
import { isChoosing } from '@/platform/media'
import { isCovered } from '@/platform/overlay'
import { pages, topPage } from '@/platform/pages'

/** Whoever looks up from writing may only think; but not every phone leaves a field when something else is tapped. */
const rest = 15_000

/**
 * Answers whether the user has begun something since and is still at it: a choice, a question, a photo, a text. What
 * goes on by itself waits for the end of it, or it would lack what comes of it.
 */
export function watchHands() {
  const page = topPage()
  const sheet = page?.sheets.at(-1)
  const { loading } = shown
  const textNow = () => (document.activeElement as HTMLInputElement | null)?.value ?? ''
  let text = textNow()
  let since = 0
  function isWriting() {
    const now = textNow()
    if (now && now !== text) [text, since] = [now, Date.now()]
    return now !== '' && Date.now() - since < rest
  }
  /** On a page of its own, or on one that this leads to. */
  function isPicking() {
    const place = pages.stack.indexOf(page!)
    return place >= 0 && pages.stack.slice(place + 1).some(({ take }) => take)
  }
  return () =>
    isWriting() ||
    isPicking() ||
    page?.sheets.at(-1) !== sheet ||
    shown.questions.length > 0 ||
    (shown.loading !== loading && !!shown.loading?.mask) ||
    isCovered() ||
    isChoosing()
}
