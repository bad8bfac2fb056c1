/**
 * Turns seconds into clock text; fractions are dropped and minutes run past 59, so 3600 gives
 * "60:00".
 */
const twoDigits = (value: number) => String(Math.floor(value)).padStart(2, '0')

/** Minutes and seconds, "01:05". */
export const clockTime = (seconds: number) => `${twoDigits(seconds / 60)}:${twoDigits(seconds % 60)}`
