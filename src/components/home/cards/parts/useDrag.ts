export interface Drag {
  /** Way of the finger in px, and how long it took in ms. */
  dx: number
  dy: number
  ms: number
  event: PointerEvent
}

/** Below this a finger that taps only trembles. */
const trembling = 4

/** Listeners (`v-on`) for an element that follows the finger. What lies in it can be tapped, but not while it is dragged. */
export function useDrag(on: {
  start?: (event: PointerEvent) => void
  move: (drag: Drag) => void
  /** Also after a tap. */
  end: (drag: Drag) => void
}) {
  let first: PointerEvent | undefined
  let dragged = false

  const dragTo = (event: PointerEvent): Drag => ({
    dx: dragged ? event.clientX - first!.clientX : 0,
    dy: dragged ? event.clientY - first!.clientY : 0,
    ms: event.timeStamp - first!.timeStamp,
    event,
  })

  function end(event: PointerEvent) {
    if (event.pointerId !== first?.pointerId) return
    on.end(dragTo(event))
    first = undefined
  }

  return {
    pointerdown(event: PointerEvent) {
      if (first || event.button > 0) return
      first = event
      dragged = false
      on.start?.(event)
    },
    pointermove(event: PointerEvent) {
      if (event.pointerId !== first?.pointerId) return
      if (!dragged) {
        if (Math.hypot(event.clientX - first.clientX, event.clientY - first.clientY) < trembling) return
        dragged = true
        ;(event.currentTarget as Element).setPointerCapture(event.pointerId)
      }
      on.move(dragTo(event))
    },
    pointerup: end,
    pointercancel: end,
    clickCapture(event: MouseEvent) {
      if (dragged) event.stopPropagation()
      dragged = false
    },
  }
}
