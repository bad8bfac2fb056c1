import { dismissQuestion } from '../feedback'
import { closeOverlay } from '../overlay'

const heightOf = (mask: HTMLElement) => Number(mask.style.zIndex)

/** Taps the mask behind the page's uppermost popup, as the user would. One that must be answered stays. */
function closePopup() {
  const mask = [...document.querySelectorAll<HTMLElement>('.van-overlay:not(.van-fade-leave-active)')]
    .filter((one) => one.getClientRects().length > 0)
    .toSorted((one, other) => heightOf(one) - heightOf(other))
    .at(-1)
  const closes = mask?.getAttribute('role') === 'button'
  if (closes) mask!.click()
  // A dialog hears of the step back by itself.
  return closes || mask?.nextElementSibling?.classList.contains('van-dialog') === true
}

/** Closes what lies over the page, the uppermost only: the phone's back key does this before it leaves the page. */
export const closeTop = () => dismissQuestion() || closeOverlay() || closePopup()
