/** Lengths in px; positions are those of the button's top left corner in the screen's. */
export interface Room {
  screen: { width: number; height: number }
  button: { width: number; height: number }
  xGap: number
  topGap: number
  bottomGap: number
}

export type Position = [x: number, y: number]

/** How much further a button goes that was dragged by `way` px within `ms`. */
export function throwOf(way: number, ms: number, strength: number) {
  const acceleration = ms > 0 ? (2 * way) / ms ** 2 : 0
  return Number((10 * Math.abs(acceleration)).toFixed(4)) < 0.01 ? 0 : (acceleration * strength ** 2) / 2
}

const clamp = (value: number, least: number, most: number) => Math.max(least, Math.min(value, most))

/** Where a button that was let go comes to rest. */
export function rest([x, y]: Position, type: string, { screen, button, xGap, topGap, bottomGap }: Room): Position {
  const right = screen.width - button.width - xGap
  const places: Record<string, number> = {
    left: xGap,
    right,
    'left-right': x > (screen.width - button.width) / 2 ? right : xGap,
    none: clamp(x, xGap, right),
  }
  return [places[type] ?? x, clamp(y, topGap, screen.height - button.height - bottomGap)]
}
