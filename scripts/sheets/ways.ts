import type { Found } from './explore.ts'

/**
 * Pages that tapping about doesn't come to, or not with a record: how somebody opens them in the sample city. Sorted by
 * path.
 */
export const ways: Found[] = []
