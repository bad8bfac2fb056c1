/*
 * Checks what `homeOf` reads from the type, number and path of a house, including numbers and
 * paths that name no flat.
 */
import { expect, test } from 'vitest'
import { homeOf } from './flat'

const path = '杨柳苑->3号楼->2单元'
const flat = (unit: string, floor: string) => ({ heading: '杨柳苑', flat: { building: '3号楼', unit, floor } })

// In "3-1502" four digits follow the dash, so the first two are the floor. "A0502" has no dash and
// does not start with a digit, so only the heading is left.
test.each([
  ['entity_house', '3-502', path, flat('3', '5')],
  ['entity_house', '3-1502', path, flat('3', '15')],
  ['entity_house', '030502', path, flat('03', '05')],
  ['entity_house', 'A0502', path, { heading: '杨柳苑', flat: undefined }],
  ['entity_house', '3-502', '杨柳苑->3号楼', {}],
  ['entity_single', '12号', '石桥村->12号', { heading: '石桥村' }],
  ['entity_building', '3号楼', path, {}],
])('%s %s', (typeCode, ywMc, ywMcPath, home) => {
  expect(homeOf({ typeCode, ywMc, ywMcPath })).toEqual(home)
})
