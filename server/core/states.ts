import type { Account } from './accounts'
import { refuse } from './refusal'
import type { Rule } from './table'

type State = string | number
type Some<Value> = Value | Value[]

/** One thing that somebody may do with a record. */
export interface Move<Row> {
  /** The states in which it can be done; left out, it makes a new record. */
  from?: Some<State>
  /** Where it leads. Left out, the record stays in its state; "gone" deletes it. */
  to?: Some<State>
  /** "staff" and "city" decide on the records of others, never on their own. */
  by: Rule<Row>
  /** What the body may set; whatever else it carries is passed over. */
  sets?: readonly (string & keyof Row)[]
  /** What the server sets itself. */
  adds?: (row: Row, user: Account) => Partial<Row>
  /** What those it concerns are told; nothing when empty. */
  tell?: string | ((row: Row, user: Account, before: Row) => string)
}

/**
 * The life of a record that several people take from state to state. Whatever no move allows is refused.
 *
 *   states: {
 *     field: 'reservationStatus',
 *     moves: [
 *       { to: 0, by: 'users', sets: ['name', 'caseContent'] },
 *       { from: [0, 1], to: 2, by: lawyer, sets: ['reserveHandleDate', 'lawyerTel'], tell: '律师已接受您的预约' },
 *       { from: 3, to: 4, by: 'owner' },
 *     ],
 *   }
 */
export interface States<Row> {
  field: string & keyof Row
  moves: Move<Row>[]
  /** Takes the text of a move to those it concerns; `user` has made it. */
  notify?: (row: Row, text: string, user: Account) => void
}

const list = <Value>(some: Some<Value> | undefined) => (some === undefined ? [] : ([some].flat() as Value[]))
const has = (some: Some<State> | undefined, state: unknown) => list(some).some((one) => String(one) === String(state))

/** The moves that make a new record. Where it can begin in one state only, a body need not name that. */
function beginnings<Row>(moves: Move<Row>[], to: unknown) {
  const first = moves.filter(({ from }) => from === undefined)
  const states = new Set(first.flatMap((move) => list(move.to)))
  return to == null || states.size < 2 ? first : first.filter((move) => has(move.to, to))
}

/**
 * The move that a body asks for. One that names a state asks to come there, also when the record is there already. Who
 * could do it in another state is told that somebody was quicker.
 */
export function moveFor<Row extends object>(
  { field, moves }: States<Row>,
  before: Row | undefined,
  to: unknown,
  allows: (rule: Rule<Row>) => boolean,
): Move<Row> {
  const leads = (move: Move<Row>) => (to == null ? move.to === undefined : has(move.to, to))
  const possible = before ? moves.filter((move) => has(move.from, before[field]) && leads(move)) : beginnings(moves, to)
  const move = possible.find(({ by }) => allows(by))
  if (move) return move
  const isThere = before && String(before[field]) === String(to)
  const isOver = !possible.length || isThere
  if (before && moves.some((one) => one.from !== undefined && leads(one) && (isOver || allows(one.by))))
    throw refuse('该记录的状态已改变，请返回后重新打开')
  throw refuse(possible.length ? '您没有权限进行此操作' : '该记录现在不能这样修改')
}

/** What a move makes of the fields that a body brings. */
export function fieldsOf<Row extends object>(
  { field }: States<Row>,
  { to, sets = [], adds }: Move<Row>,
  before: Row,
  given: Partial<Row>,
  user: Account,
): Partial<Row> {
  const taken = Object.entries(given).filter(([name]) => (sets as readonly string[]).includes(name))
  const state = list(to).find((one) => has(one, given[field])) ?? list(to)[0] ?? before[field]
  const fields = { ...Object.fromEntries(taken), [field]: state } as Partial<Row>
  return { ...fields, ...adds?.({ ...before, ...fields }, user) }
}
