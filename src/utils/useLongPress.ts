const patience = 500
const slack = 10

/** Handlers for `v-on="…"`: a finger that rests on the spot. The tap that ends it is not taken for one. */
export function useLongPress(pressed: () => void) {
  let timer: ReturnType<typeof setTimeout> | undefined
  let start = { x: 0, y: 0 }
  let done = false

  const end = () => clearTimeout(timer)

  return {
    pointerdown({ clientX: x, clientY: y }: PointerEvent) {
      end()
      start = { x, y }
      done = false
      timer = setTimeout(() => {
        done = true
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
    clickCapture(event: Event) {
      if (done) event.stopImmediatePropagation()
      done = false
    },
  }
}
