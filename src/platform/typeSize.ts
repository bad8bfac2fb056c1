/**
 * Phones show the type of every app as large as their owner has set it; lengths don't grow with it. The style variable
 * `--type` tells how much larger it is, for whatever has to hold a line of text.
 */
function measure() {
  const text = document.createElement('i')
  text.style.cssText = 'position: absolute; font-size: 100px'
  document.body.append(text)
  const scale = parseFloat(getComputedStyle(text).fontSize) / 100 || 1
  text.remove()
  document.documentElement.style.setProperty('--type', `${scale}`)
}

/** Somebody who comes back may have changed it meanwhile. */
export function followTypeSize() {
  measure()
  document.addEventListener('visibilitychange', () => document.hidden || measure())
}

/** How much larger than usual all type is. */
export const typeSize = () => Number(document.documentElement.style.getPropertyValue('--type')) || 1
