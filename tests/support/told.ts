/**
 * Runs in the app, before it starts. A toast is gone after a moment, in which a busy machine may not look: what it said
 * stays to be read in `.told` until the next tap.
 */
export function keepTold() {
  if (window !== top) return
  const kept = document.createElement('div')
  kept.className = 'told'
  kept.hidden = true
  let isPast = false

  new MutationObserver(() => {
    const text = document.querySelector('.feedback-toast')?.textContent.trim()
    if (text === undefined ? !isPast : text === kept.textContent) return
    kept.textContent = text ?? ''
    isPast = false
  }).observe(document, { subtree: true, childList: true, characterData: true })
  addEventListener(
    'pointerdown',
    () => {
      isPast = true
      if (!document.querySelector('.feedback-toast')) kept.textContent = ''
    },
    true,
  )
  addEventListener('DOMContentLoaded', () => document.body.append(kept))
}

/** Runs in the app, before it starts: what was touched and what the browser made of it, to be read when a test fails. */
export function keepTouches() {
  const touches: string[] = (window.touches = [])
  for (const type of ['pointerdown', 'pointerup', 'pointercancel', 'contextmenu', 'click'])
    addEventListener(
      type,
      ({ target, timeStamp }) => {
        const text = target instanceof Element ? target.textContent.trim().slice(0, 20) || target.className : ''
        touches.push(`${Math.round(timeStamp)} ms ${type} ${text}`)
      },
      true,
    )
}

declare global {
  interface Window {
    touches: string[]
  }
}
