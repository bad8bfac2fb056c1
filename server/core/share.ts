import { shareOf } from '../../src/components/board/board'

/** Of a whole, in percent with two decimals; 0 of nothing. */
export const share = (part: number, whole: number) => Number(shareOf(part, whole))
