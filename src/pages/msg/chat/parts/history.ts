import type { ImMessage } from '@/api/core/immsg'
import { compareIds } from '@/core/conversations'

/**
 * Lays messages into those that show, oldest first in both. From the first to the last of them they replace what
 * stood there: a page, a missed stretch, one new message and one that has changed all find their place.
 */
export function withStretch(shown: ImMessage[], stretch: ImMessage[]): ImMessage[] {
  if (!stretch.length) return shown
  let end = shown.length
  while (end > 0 && compareIds(shown[end - 1]!.id, stretch.at(-1)!.id) > 0) end--
  let start = end
  while (start > 0 && compareIds(shown[start - 1]!.id, stretch[0]!.id) >= 0) start--
  return [...shown.slice(0, start), ...stretch, ...shown.slice(end)]
}

/** The record of whose messages only the newest counts. Of legal aid all are kept. */
const recordOf = ({ businessId, receiveCode }: ImMessage) =>
  businessId && receiveCode !== '法律援助' ? String(businessId) : undefined

/** Of the messages about one record only the newest. */
export function thinned(newestFirst: ImMessage[]): ImMessage[] {
  const told = new Set<unknown>()
  return newestFirst.filter((message) => {
    const record = recordOf(message)
    return !record || (!told.has(record) && told.add(record))
  })
}

/** Those that a newer message about their record leaves standing. */
export const withoutOld = (shown: ImMessage[], newer: ImMessage) =>
  recordOf(newer)
    ? shown.filter((one) => recordOf(one) !== recordOf(newer) || compareIds(one.id, newer.id) >= 0)
    : shown

const blockSize = 20

/**
 * Stretches for `rowsBlock`. They are counted from the message that was the first one when the conversation opened, so
 * that older ones before it leave them as they are.
 */
export function blocksOf(messages: ImMessage[], olderCount: number) {
  const blocks = []
  const first = (olderCount % blockSize || blockSize) - blockSize
  for (let start = first; start < messages.length; start += blockSize)
    blocks.push({
      key: start - olderCount,
      start: Math.max(start, 0),
      messages: messages.slice(Math.max(start, 0), start + blockSize),
    })
  return blocks
}
