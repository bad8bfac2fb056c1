const patience = 500
const slack = 10

function swallow(tap: Event) {
  tap.stopImmediatePropagation()
  tap.preventDefault()
}

/** Lifting the finger taps neither what it rested on nor what has come up under it. */
function swallowNextTap() {
  const free = () => removeEventListener('click', swallow, true)
  const once = { capture: true, once: true }
  addEventListener('click', swallow, true)
  addEventListener('pointerdown', free, once)
  for (const end of ['pointerup', 'pointercancel']) addEventListener(end, () => setTimeout(free, 100), once)
}

/** Handlers for `v-on="…"`: a finger that rests on the spot. */
export function useLongPress(pressed: () => void) {
  let timer: ReturnType<typeof setTimeout> | undefined
  let start = { x: 0, y: 0 }

  const end = () => clearTimeout(timer)

  return {
    pointerdown({ clientX: x, clientY: y }: PointerEvent) {
      end()
      start = { x, y }
      timer = setTimeout(() => {
        swallowNextTap()
        pressed()
      }, patience)
    },
    pointermove({ clientX: x, clientY: y }: PointerEvent) {
      if (Math.hypot(x - start.x, y - start.y) > slack) end()
    },
    pointerup: end,
    pointercancel: end,
    pointerleave: end,
    contextmenu: (event: Event) => event.preventDefault(),
  }
}
