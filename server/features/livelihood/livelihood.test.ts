// @vitest-environment node
import { expect, it } from 'vitest'
import type { StatViewRow } from '../../../src/api/cityservice/livelihoodprobleminfo'
import { type Figure, ranked, valueIn } from '../../../src/components/board/board'
import {
  archives,
  districts,
  handledInDistricts,
  handledInOffices,
  reports,
} from '../../../src/views/cityservice/livelihood/cockpit/parts/groups'
import { callsTo } from '../../core/callsTo'
import { buildServer } from '../../core/server'
import workflow from '../workflow'
import livelihood from '.'

/**
 * Both features are needed, because the livelihood samples are accepted through the workflow.
 */
const { fetch, server } = buildServer([workflow, livelihood])
const call = callsTo<StatViewRow[]>(() => fetch)
/**
 * Asks as the official unless told otherwise, the same account that later fetches the lists;
 * another would see other rows.
 */
const view = async (code: string, as = 'official') =>
  (await call(as, 'POST core/datastgatherconf/data', { code: `view_livelihood_problem_info_${code}` })).data

/**
 * Keyed by the last part of the page path that a figure opens, with the endpoint that page reads
 * from.
 */
const lists: Record<string, string> = {
  dataPage: 'cityservice/livelihoodprobleminfo/query',
  lsylwtdaPage: 'cityservice/livelihoodproblemmswtptlsylwtda/cockpit/page',
  tzxjzxwtdaPage: 'cityservice/livelihoodproblemmswtpttzxjzxwtda/cockpit/page',
}

// Takes the client's own definitions of the groups, follows the link of each figure and compares
// the number shown with the total of the list behind it.
it('counts what a tap on a figure lists', async () => {
  const [offices, officeReports] = [await view('2_2'), await view('1_2')]
  const groups = [
    reports('党员干部', await view('1_1'), officeReports, '市本级'),
    handledInDistricts(districts(await view('2_1'), offices)),
    handledInOffices(offices),
    archives('历史遗留问题', await view('3_1'), 'lsylwtdaPage'),
    archives('体制性机制性问题', await view('4_2'), 'tzxjzxwtdaPage'),
  ]
  // Filled in step, one entry each per figure. The name is part of the text so that a mismatch
  // tells which figure is off.
  const [shown, listed]: [string[], string[]] = [[], []]
  for (const { title, rows = [], table = [], box = [] } of groups)
    for (const row of rows as StatViewRow[])
      for (const figure of [...table, ...box.flatMap(({ figures }) => figures)] as Figure<StatViewRow>[]) {
        // A figure that opens nothing gives no page and is skipped.
        const [page, query = {}] = figure.opens?.(row) || []
        if (!page) continue
        const asked = new URLSearchParams(query as Record<string, string>)
        const { data } = await call<{ total: number }>('official', `GET ${lists[page.split('/').at(-1)!]}?${asked}`)
        const name = `${title} ${row.category} ${figure.label}`
        shown.push(`${name} ${valueIn(row, figure.value)}`)
        listed.push(`${name} ${data.total}`)
      }
  // Guards against an empty pass: if no figure opened a list, two empty arrays would be equal.
  expect(shown.length).toBeGreaterThan(30)
  expect(shown).toEqual(listed)
})

it('tells residents nothing, nor an official what is said of him', async () => {
  expect(await view('1_1', 'resident')).toBeNull()
  // Added before any count is taken, so the director's total includes it and the official's must
  // be exactly one lower.
  server.table('cityservice/livelihoodprobleminfo').add({ problemEventDescribe: '王立群 拖着不办' })
  const asked = [lists.dataPage, 'cityservice/livelihoodprobleminfo/getLivelNum']
  // One endpoint answers with total and the other with sbzs. For a resident the list is there but
  // empty, giving 0, while the totals are withheld, giving undefined.
  const told = async (as: string) =>
    (await Promise.all(asked.map((path) => call<{ total: number; sbzs: number }>(as, `GET ${path}`)))).map(
      ({ data }) => data?.total ?? data?.sbzs,
    )
  const [all] = await told('director')
  expect([await told('resident'), await told('official'), await told('director')]).toEqual([
    [0, undefined],
    [all! - 1, all! - 1],
    [all, all],
  ])
})

it('ranks equal values alike and skips the next rank', () => {
  // One rate is a string on purpose: '95' and 95 must tie. Both take rank 2 and keep their order,
  // and 90 comes out at rank 4, not 3.
  const rows = [90, '95', 98, 95].map((rate, id) => ({ id, rate }))
  expect(ranked(rows, 'rate')?.map(({ id, rank }) => [id, rank])).toEqual([
    [2, 1],
    [1, 2],
    [3, 2],
    [0, 4],
  ])
})
