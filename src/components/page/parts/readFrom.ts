/*
 * Reads one value of a row by key or by function; null and undefined become an empty text, while 0
 * stays.
 */
import type { From } from '../recordList'

export const readFrom = <Row extends object>(row: Row, from: From<Row>) =>
  (typeof from === 'function' ? from(row) : (row[from] as string | number | null | undefined)) ?? ''
