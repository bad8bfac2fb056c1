/*
 * Compares the spelled-out span of two days, with joiners and no-break spaces normalised first.
 * Clock times don't count: 09:00 to 08:00 two days later is 2天.
 */
import { expect, it } from 'vitest'
import { daySpan } from './daySpan'

it.each([
  ['2024-03-01', '2024-03-04', '2024-03-01 周五 — 3天 — 2024-03-04 周一'],
  ['2024-05-06 09:00', '2024-05-08 08:00', '2024-05-06 周一 — 2天 — 2024-05-08 周三'],
  ['2024-05-06 09:00', '2024-05-06 18:00', '2024-05-06 周一 — 0天 — 2024-05-06 周一'],
])('from %s to %s: %s', (from, to, text) =>
  expect(daySpan(from, to).replaceAll('\u2060', '').replaceAll('\u00a0', ' ')).toBe(text),
)
