// @vitest-environment node
import { expect, it } from 'vitest'
import { callsTo } from '../../core/callsTo'
import { buildServer } from '../../core/server'
import dataApps from '.'

const { fetch } = buildServer([dataApps])
const call = callsTo<{ id: number; appInfo: string }>(() => fetch, 'core/')

// Each row holds what the worker sends, which fields the worker says were changed, and what must
// be stored afterwards. In the first, even the new place is not taken over.
it.each([
  // While a colleague names another keeper, the phone of the one before is set right.
  [{ keeper: '陈建国', tel: '13800000055', place: '二层' }, 'tel,place', { keeper: '刘淑芬', place: '一层' }],
  [{ keeper: '曹丽娜', tel: '13800000005' }, 'keeper', { keeper: '刘淑芬', tel: '13800000010' }],
  [{ keeper: '刘淑芬', tel: '13800000011' }, 'keeper,tel', { keeper: '刘淑芬', tel: '13800000011' }],
  [{ keeper: '陈建国', tel: '13800000005', place: '二层' }, 'place', { keeper: '刘淑芬', place: '二层' }],
])('a phone goes with the name beside which it was entered: %o', async (given, changed, kept) => {
  const fields = { name: '灭火器', keeper: '陈建国', tel: '13800000005', place: '一层' }
  const { id } = (await call('worker', 'POST dataappinfo', { appCode: 'xfss_sb', appInfo: JSON.stringify(fields) }))
    .data
  // Sends the full set of fields, so a save also carries old values that its sender never touched.
  const change = (as: string, query: string, more: object) =>
    call(as, `PUT dataappinfo${query}`, { id, appInfo: JSON.stringify({ ...fields, ...more }) })
  // From here on the worker's copy is out of date: it still has the first keeper and phone.
  await change('director', '', { keeper: '刘淑芬', tel: '13800000010' })
  // Only `changed` tells the worker's own edits from stale values.
  await change('worker', `?changed=appInfo,${changed}`, given)
  const { appInfo } = (await call('worker', `GET dataappinfo/${id}`)).data
  expect(JSON.parse(appInfo)).toMatchObject(kept)
})
