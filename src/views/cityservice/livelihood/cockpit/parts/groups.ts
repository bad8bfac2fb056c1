/*
 * Turns rows of statistics into groups for a board, with figures that may open the list of
 * problems or archives behind them. The fields `value` to `value7` have no fixed meaning: each
 * source counts different things in them, so a figure is only right together with the source it
 * was written for. `districts` bridges two of these layouts by recounting the offices as one more
 * district row. Rows that are still undefined stay undefined on their way to `group`, which keeps
 * them apart from an empty list.
 */
import dayjs from 'dayjs'
import type { HotlineHandleRecord } from '@/api/cityservice/livelihoodproblemhandle'
import type { StatViewRow } from '@/api/cityservice/livelihoodprobleminfo'
import {
  type BoardGroup,
  type Figure,
  type FigureSet,
  group,
  percent,
  shareOf,
  sumOf,
  type Target,
} from '@/components/board/board'
import { readJson } from '@/utils/readJson'

type Rows = StatViewRow[] | undefined
type Value = Exclude<keyof StatViewRow, 'category' | 'category2'>

const folder = 'views/cityservice/livelihood/cockpit'
/** The rows that sum up the city have no department behind them, and lead nowhere. */
const problems =
  (query: (id: string | number) => object) =>
  ({ category2 }: StatViewRow): Target | undefined =>
    category2 && Number(category2) ? [`${folder}/dataPage`, query(category2)] : undefined

/**
 * Without `query` the figure only shows its number. With it, a tap opens the problems filtered by
 * the row's `category2`, unless that is missing, 0 or not a number.
 */
const count = (label: string, value: Value, query?: (id: string | number) => object): Figure<StatViewRow> => ({
  label,
  value,
  opens: query && problems(query),
})
const rate = (label: string, value: Value): Figure<StatViewRow> => ({
  label,
  value: (row) => percent(row[value]),
})

// ---- Reports of party members and cadres

export function reports(title: string, rows: Rows, offices: Rows, city: string): BoardGroup {
  // The city's rate is the share of the two sums, not the mean of the offices' rates: 1 of 10 and
  // 45 of 90 make 46 of 100, whereas the mean of 10% and 50% would be 30%.
  const [value, value2] = [sumOf(offices, 'value'), sumOf(offices, 'value2')]
  return group<StatViewRow>({
    title,
    rows: rows && offices && [{ category: city, value, value2, value3: shareOf(value2, value) }, ...rows],
    name: 'category',
    table: [
      count('党员\n干部数', 'value'),
      count('上报问题\n总数', 'value2', (problemDeptId) => ({ problemDeptId })),
      rate('问题\n上报率', 'value3'),
    ],
  })
}

// ---- Accepted problems and what became of them

const [running, finished] = ['办理中', '已办结']
/**
 * Added to the filters of the districts' figures only; the offices' lists are opened without it.
 */
const accepted = { workflowState: '已受理' }
/**
 * Problems struck off are finished ones with a `solveState` of '2'. Both boards share this filter.
 */
const struckOff = (solveDeptId: string | number) => ({ solveDeptId, problemEventState: finished, solveState: '2' })

/** In one line with the districts stand the city's own offices, which count under other names. */
export function districts(rows: Rows, offices: Rows): Rows {
  // Both sources must have arrived, or the line would stand there for a moment without the city or
  // without the districts.
  if (!rows || !offices) return undefined
  // In the offices' rows `value2` is the total and `value4` what is finished; a district row keeps
  // these in `value` and `value3`. Offices with 10 and 30 accepted and 5 and 25 finished give the
  // city 40 and 30.
  const [all, done] = [sumOf(offices, 'value2'), sumOf(offices, 'value4')]
  const city = {
    category: '市本级',
    value: all,
    value2: sumOf(offices, 'value3'),
    value3: done,
    value4: shareOf(done, all),
    value5: sumOf(offices, 'value6'),
    value6: sumOf(offices, 'value7'),
  }
  // The city's row carries no `category2`, so its figures open nothing.
  return [city, ...rows]
}

/**
 * Reads the layout of the district rows: `value` is the total, `value2` running, `value3`
 * finished. The figures in `brief` have no query and can't be tapped; those in the box can.
 */
export const handledInDistricts = (rows: Rows) =>
  group<StatViewRow>({
    title: '全市民生问题受理办理情况',
    rows,
    name: 'category',
    brief: [count(running, 'value2'), count(finished, 'value3'), count('累计受理', 'value')],
    box: [
      {
        figures: [
          count(running, 'value2', (eventDeptId) => ({ eventDeptId, problemEventState: running, ...accepted })),
          count(finished, 'value3', (eventDeptId) => ({ eventDeptId, problemEventState: finished, ...accepted })),
          rate('办结率', 'value4'),
          count('逾期', 'value5', (workflowBmId) => ({ workflowBmId, blDq: '1', ...accepted })),
          count('销号', 'value6', struckOff),
        ],
      },
    ],
  })

/**
 * Here `value` counts the items on the list of duties, so the other figures sit one field further
 * on than in the districts' rows. Feeding one board with the other's rows would show wrong numbers
 * without any error.
 */
export const handledInOffices = (rows: Rows) =>
  group<StatViewRow>({
    title: '市本级部门(单位)民生问题受理办理情况',
    rows,
    name: 'category',
    brief: [count(running, 'value3'), count(finished, 'value4'), count('累计受理', 'value2')],
    box: [
      {
        total: count('民生问题职责清单事项数量', 'value'),
        figures: [
          count(running, 'value3', (workflowBmId) => ({ workflowBmId, problemEventState: running })),
          count(finished, 'value4', (solveDeptId) => ({ solveDeptId, problemEventState: finished })),
          rate('办结率', 'value5'),
          count('逾期', 'value6', (workflowBmId) => ({ workflowBmId, blDq: '1' })),
          count('销号', 'value7', struckOff),
        ],
      },
    ],
  })

// ---- Archives

export function archives(title: string, rows: Rows, page: 'lsylwtdaPage' | 'tzxjzxwtdaPage') {
  // A department without archives opens nothing, so nobody lands on an empty list. The same
  // function serves the row and its number, and the `deptId` it passes is what `archiveList` looks
  // for in the query.
  const opens = ({ category2: deptId, value }: StatViewRow): Target | undefined =>
    Number(deptId) && Number(value) ? [`${folder}/${page}`, { deptId }] : undefined
  return group<StatViewRow>({
    title,
    rows,
    name: 'category',
    opens,
    table: [{ label: '档案数量', value: 'value', opens }],
  })
}

// ---- The mayor's telephone office

const calls = (heading: string, total: string, since: 'zj' | 'dq'): FigureSet<HotlineHandleRecord> => ({
  heading,
  total: { label: total, value: `${since}zsljs` },
  figures: [
    { label: '接诉即答', value: `${since}jsjd` },
    { label: '后台办理总数', value: `${since}htblzs` },
    { label: '办结(反馈)件数', value: `${since}bjfkjs` },
    { label: '红牌', value: `${since}hp` },
    { label: '超期', value: `${since}cq` },
    { label: '不满意', value: `${since}bmy` },
  ],
})

/**
 * No snapshot leaves the rows undefined, while a snapshot whose `handle` yields no data gives an
 * empty list. The two boxes read the same record through field prefixes: 'zj' with 'hp' is `zjhp`,
 * 'dq' with 'hp' is `dqhp`.
 */
export const telephoneOffice = (snapshot?: { handle?: string }) =>
  group<HotlineHandleRecord>({
    title: '市长电话室民生问题受理办理情况统计',
    rows: snapshot && (readJson<{ data?: HotlineHandleRecord[] }>(snapshot.handle)?.data ?? []),
    name: 'name',
    brief: [{ label: '', value: 'type' }],
    box: [
      calls(`${dayjs().year()}年01月01日至今日累计受理情况`, '至今总受理数', 'zj'),
      calls('当日受理情况', '当日总受理数', 'dq'),
    ],
  })
