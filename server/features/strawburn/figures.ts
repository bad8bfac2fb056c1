/*
 * Answers the requests for areas and counts of stubble burning, for one village and for the board.
 * Nothing is stored here: the rows of the two tables passed in are read at each request, so an
 * answer follows the latest step of a plan. Figures by district go through `ofDistricts`, which
 * splits plans and ledgers by department and lets the caller work out the columns.
 */
import type {
  StrawburnArea,
  StrawburnPlan,
  StrawburnTotals,
  VillageLedger,
} from '../../../src/api/cityservice/strawburnywmain'
import { departments, isWithin } from '../../city/departments'
import type { Server } from '../../core/server'
import { share } from '../../core/share'
import type { Table } from '../../core/table'
import { now } from '../../core/time'
import { areas, type Ledger } from './samples'

type Plan = StrawburnPlan

const base = 'cityservice/strawburnywmain'

/**
 * A missing area counts as 0, and areas kept as text are turned into numbers. Rounding to two
 * decimals removes the rest that adding fractions leaves: 0.1 and 0.2 give 0.3 and not
 * 0.30000000000000004.
 */
const sum = <Row>(rows: Row[], area: (row: Row) => unknown) =>
  Math.round(rows.reduce((total, row) => total + Number(area(row) ?? 0), 0) * 100) / 100

/** What was planned and burned, for a village and on the board. */
export function figures(server: Server, plans: Table<Plan>, villages: Table<Ledger>) {
  const burned = ({ actualZlNum }: Plan) => actualZlNum
  // A plan gets its burn time on approval; before that the left side is undefined and doesn't
  // match.
  const isToday = ({ burnTime }: Plan) => burnTime?.slice(0, 10) === now().slice(0, 10)
  const inState = (rows: Plan[], state: string) => rows.filter(({ blState }) => blState === state).length
  // A district without plans or ledgers still gets its row, as `read` is then called with empty
  // lists.
  const ofDistricts = <Row>(read: (plans: Plan[], ledgers: Ledger[]) => Row) =>
    departments
      .filter(({ deptLevel, deptShowTree }) => deptLevel === 3 && deptShowTree)
      .map(({ deptId, name: deptName }) => {
        const isIn = (row: { deptId: unknown }) => isWithin(row.deptId, deptId)
        return { deptId, deptName, ...read(plans.rows.filter(isIn), villages.rows.filter(isIn)) }
      })

  server.city.post('cityservice/strawburnvillageledger/getLedgerData', ({ body }): VillageLedger | null => {
    const { sqId } = body<{ sqId: number }>()
    const ledger = villages.rows.find(({ deptId }) => deptId === Number(sqId))
    // Null tells the caller that the village has no ledger, which differs from a ledger with
    // nothing planned or burned yet.
    if (!ledger) return null
    const own = plans.rows.filter(({ deptId }) => Number(deptId) === ledger.deptId)
    return {
      total: ledger.cc,
      typeJH: sum(own, ({ planZlNum }) => planZlNum),
      typeSJ: sum(own, burned),
      ledgerId: ledger.id,
      ledgerJson: { ...ledger },
    }
  })
  server.city.post('cityservice/strawburnvillageledger/getLedgerTotal', () => areas(villages.rows))

  server.city.post(`${base}/getReplyTotal`, (): StrawburnTotals => {
    // The states stand in the order of the names on the left; changing one side alone would swap
    // the counts. The cast is needed because `map` loses the fixed length.
    const [dpfCount, ypfCount, ygdCount] = ['待批复', '已批复', '已归档'].map((state) =>
      inState(plans.rows, state),
    ) as [number, number, number]
    const today = plans.rows.filter(isToday)
    return {
      yscSum: sum(plans.rows, burned),
      dpfCount,
      ypfCount,
      ygdCount,
      pfl: share(ypfCount + ygdCount, plans.rows.length),
      todayPl: sum(today, ({ planZlNum }) => planZlNum),
      todayAct: sum(today, burned),
    }
  })
  server.city.get(`${base}/getViewStrawburnJgczqk`, () =>
    ofDistricts((rows) => ({
      dpf: inState(rows, '待批复'),
      ypf: inState(rows, '已批复'),
      yscmj: sum(rows, burned),
    })),
  )
  server.city.get(`${base}/getViewStrawburnJgdrsb`, () => ofDistricts((rows) => ({ sl: rows.filter(isToday).length })))
  server.city.get(`${base}/getViewStrawburnJgsctj`, (): StrawburnArea[] =>
    ofDistricts((rows, below) => {
      const { total: zmj, cc: ccmj, gdwd: gdwdmj } = areas(below)
      return { zmj, ccmj, gdwdmj, yscmj: sum(rows, burned) }
    }),
  )
}
