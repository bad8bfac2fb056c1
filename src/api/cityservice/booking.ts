/** The states of a lawyer's booking, as `reservationStatus` has them. */
export const booking = { asked: 0, seen: 1, accepted: 2, refused: 3, withdrawn: 4 } as const
