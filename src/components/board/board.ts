import type { PagePath } from '@/config/pageTable'
import type { From } from '../page/recordList'

/** The page that a tap opens, with its query. */
export type Target = readonly [page: PagePath, query?: object]

/** A number of a board and what it counts. */
export interface Figure<Row extends object> {
  label: string
  /** Of a count the digits are grouped; what is missing counts as 0. */
  value: From<Row>
  unit?: string
  /** Where a tap on it leads, unless it is 0; nothing where it is only read. */
  opens?: (row: Row) => Target | false | undefined
}

/** Figures of one row that stand together. */
export interface FigureSet<Row extends object> {
  heading?: string
  /** Above the others, in a line of its own. */
  total?: Figure<Row>
  figures: readonly Figure<Row>[]
}

/**
 * One list of a board, behind its title. Its rows are lines of a table, or stand below each other with their figures;
 * with `brief` each row is a box that opens, and says this much while it is closed.
 *
 *     group({
 *       title: '市直部门民生诉求满意率',
 *       rows: ranked(board.data.offices, 'myl'),
 *       name: 'deptName',
 *       figures: [{ label: '不满意', value: 'bmysl', opens: ({ id }) => ['views/…/dataPage', { dataId: id }] }, …],
 *     })
 */
export interface BoardGroup<Row extends object = object> {
  title: string
  /** A second line of the title. */
  note?: string
  rows?: readonly Row[]
  name: From<Row>
  /** Where the name leads. */
  opens?: Figure<Row>['opens']
  /** The columns beside the name; its own heading is "部门" unless told otherwise. */
  table?: readonly Figure<Row>[]
  heading?: string
  /** A row of the table unfolds those below it. */
  below?: (row: Row) => readonly Row[] | undefined
  figures?: readonly Figure<Row>[]
  brief?: readonly Figure<Row>[]
  /** What an open box shows. */
  box?: readonly FigureSet<Row>[]
}

/** Groups of different records stand in one list. */
export const group = <Row extends object>(definition: BoardGroup<Row>) => definition as unknown as BoardGroup

/** 1234567 as 1,234,567; numbers with decimals and texts stay as they are. */
export const grouped = (value: unknown) =>
  String(value ?? 0).replace(/^\d+$/, (digits) => digits.replace(/\B(?=(\d{3})+$)/g, ','))

export const valueIn = <Row extends object>(row: Row | undefined, from: From<Row>) =>
  row && (typeof from === 'function' ? from(row) : (row[from] as string | number | null | undefined))

/** A rate as servers send it: of nothing some send none. */
export const percent = (rate: unknown) => `${String(rate ?? 0)}%`

/** What is missing counts as 0. */
export const sumOf = <Row extends object>(rows: readonly Row[] | null | undefined, field: keyof Row) =>
  (rows ?? []).reduce((sum, row) => sum + Number(row[field] ?? 0), 0)

/** Of a whole, in percent with two decimals; "0" of nothing. */
export const shareOf = (part: number, whole: number) => (whole ? ((part / whole) * 100).toFixed(2) : '0')

/** The largest first. Equal ones share a rank, and the next one skips: 1, 2, 2, 4. */
export function ranked<Row extends object>(rows: readonly Row[] | undefined, by: keyof Row) {
  if (!rows) return undefined
  const inOrder = (rows as Row[]).toSorted((one, other) => Number(other[by] ?? 0) - Number(one[by] ?? 0))
  return inOrder.map((row) => ({
    ...row,
    rank: inOrder.findIndex((one) => Number(one[by] ?? 0) === Number(row[by] ?? 0)) + 1,
  }))
}
