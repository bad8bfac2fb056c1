/*
 * Sets up fire safety on the server: menu and tiles, a table of units, one of inspections, and the
 * two workflows that write to them. Changing or deleting a unit is refused while a handover or an
 * open inspection stands in the way; otherwise tellHolders informs the people concerned. The right
 * to read an inspection goes back to its unit through readsOf. Several callbacks use constants
 * declared further down, so they must not run before those lines have.
 */
import type { FireSafetyUnit } from '../../../src/api/citydata/dxjdrhdwgl'
import { isWithin } from '../../city/departments'
import type { Account } from '../../core/accounts'
import { means } from '../../core/holders'
import { isBy, period } from '../../core/period'
import { refuse } from '../../core/refusal'
import type { Server } from '../../core/server'
import { pageOf } from '../../core/table'
import { daysFrom } from '../../core/time'
import { sample } from '../workflow/sample'
import { inCharge } from './inCharge'
import { units as samples } from './samples'
import { handingOver, type Inspection, inspecting, type Reads } from './workflows'

const brigade = 'ROLE_FIRE'
/**
 * Ids arrive as numbers from tables and as text from requests; as strings, 7 and '7' are equal.
 */
const same = (one: unknown, other: unknown) => String(one) === String(other)
const isNear = ({ belongDeptId, deptId }: FireSafetyUnit, user: Account) =>
  isWithin(belongDeptId, user.deptId) || same(deptId, user.deptId)
/**
 * The whole department a unit belongs to counts as responsible, not just the officer and the grid
 * worker named in it.
 */
const isResponsible = (unit: FireSafetyUnit, user: Account) =>
  same(unit.policeUserId, user.userId) || means(unit, unit.gridmanTel, user) || same(unit.belongDeptId, user.deptId)

/** Whoever works where a unit stands, at its station or with the brigade reads what is going on there. */
const reads = (unit: FireSafetyUnit | undefined, user: Account) =>
  user.roles.includes(brigade) || (!!unit && (isNear(unit, user) || isResponsible(unit, user)))

/** Units that could burn, and who looks after them. */
export default (server: Server) => {
  const folder = 'views/citydata/jdrh'
  const units = `${folder}/transferdw/index` as const
  server.role({ roleId: 252, roleCode: brigade, roleName: '消防监督员' }, ['official'])
  server.menu(
    '消防安全',
    [
      ['消防单位', 'fire', 'red', `${units}?sign=gssq`, 'signedIn'],
      ['负责单位', 'company', 'orange', `${folder}/dwgl/index`, 'signedIn'],
      ['隐患排查', 'safety', 'gold', `${folder}/yhlhQuery/index`, 'signedIn'],
    ],
    { city: true },
  )
  // The right is the role code with DX in front: ROLE_GRID is granted DXROLE_GRID. The sign ends
  // up in the link, so each role opens the same list in its own way.
  function tile(sign: string, role: string) {
    server.grant(role, [`DX${role}`])
    server.homeTiles('工作台', [['消防单位', 'Fire safety', 'fire', 'Red', `${units}?sign=${sign}`, 'signedIn']], role)
  }
  tile('jdrh', 'ROLE_JDRH_SQMJ')
  tile('wgy', 'ROLE_GRID')
  tile('xfbm', brigade)

  server.dict('jdrh_unit_type', {
    1: '商场市场',
    2: '学校幼儿园',
    3: '养老医疗',
    4: '宾馆饭店',
    5: '生产加工',
    6: '其他',
  })

  const table = server.table<FireSafetyUnit>('citydata/dxjdrhdwgl', {
    see: 'city',
    add: 'city',
    change: 'city',
    delete: 'city',
    // The workflow alone hands a unit over.
    fixed: ['isXfdd', 'ywState', 'ywId', 'ywCode', 'ledTo'],
    persons: [
      ['policeUserId', 'policeUserName', 'policeTel'],
      ['gridmanName', 'gridmanTel'],
      ['headXm', 'tel'],
    ],
    like: ['unitMc'],
    filters: {
      // Accepts the parameter without narrowing the list.
      jdrhSign: () => true,
      gssqSign: (unit, _, user) => !!user && isNear(unit, user),
      // Takes in units already handed over and those whose handover is still running, which have a
      // ywId but isXfdd '0'.
      xfbmSign: ({ isXfdd, ywId }) => isXfdd === '1' || !!ywId,
      // The id asked for is ignored: what counts is whether the user who asks is responsible.
      createUserId: (unit, _, user) => !!user && isResponsible(unit, user),
    },
    // Overwrites whatever state was sent, so a new unit starts outside any handover. The empty
    // object means that nobody held a post before.
    adding(unit, { user }) {
      Object.assign(unit, { isXfdd: '0', ywState: '', ywId: null, ywCode: '' })
      tellHolders(user, {}, unit)
    },
    changing(unit, before, { user }) {
      // updateTime is left out, as a mere new time stamp must not count as a change to a unit that
      // is handed over.
      const fields = Object.keys(before).filter((name) => name !== 'updateTime') as (keyof FireSafetyUnit)[]
      if (before.ywId && fields.some((name) => !same(unit[name], before[name])))
        throw refuse('该单位已移交消防大队，不能修改')
      // Comes after the refusal, so nobody hears of a change that was not made.
      tellHolders(user, before, unit)
    },
    rows: samples,
  })
  // Gets a function and not the rows, so that units added later are found when an account closes.
  const tellHolders = inCharge(server, () => table.rows)
  server.delete('citydata/dxjdrhdwgl/:id', ({ params, user }) => {
    const unit = table.seen(params.id, user)
    if (unit.ywId) throw refuse('该单位已移交消防大队，不能删除')
    // An inspection blocks deletion until it is 已办结 or 已撤销, since its hand-in looks the unit up
    // again.
    if (
      inspections.rows.some(({ unitId, ywState }) => same(unitId, unit.id) && !['已办结', '已撤销'].includes(ywState))
    )
      throw refuse('该单位还有未办结的隐患排查，不能删除')
    // Copied first, because the message needs the name and phone numbers of a unit that is gone by
    // then.
    const before = { ...unit }
    table.delete(params.id, user)
    tellHolders(user, before)
    return true
  })

  // Asks for the city right and a tie to the unit. If the unit no longer exists, just the brigade
  // passes.
  const readsOf: Reads = (id, user) => server.can(user, 'DXROLE_CITY') && reads(table.find(id), user)
  const inspections = server.table<Inspection>('citydata/dxjdrhxfjg', {
    // Whoever began an inspection can still read it after moving to another department.
    see: ({ createUserId, unitId }, user) => createUserId === user.userId || readsOf(unitId, user),
    like: ['unitMc'],
    filters: {
      createUserId: () => true,
      ...period('ksTime', 'jsTime', 'createTime'),
      ...period('termKsTime', 'termJsTime', 'termTime'),
    },
  })
  /** When each unit was looked at, the latest time first. What has only begun, or was withdrawn, counts for nothing. */
  function inspectionTimes() {
    // Grouped once per request, so that filtering and counting need not go through all inspections
    // for each unit. Pushing keeps the order of the rows.
    const times = new Map<string, string[]>()
    for (const { unitId, createTime, inspectStatus, ywState } of inspections.rows) {
      if (!inspectStatus || ywState === '已撤销') continue
      const known = times.get(String(unitId))
      if (known) known.push(createTime)
      else times.set(String(unitId), [createTime])
    }
    return ({ id }: FireSafetyUnit) => times.get(String(id)) ?? []
  }
  server.post('citydata/dxjdrhxfjg/getJdrhAppPage', ({ body, user }) => {
    // These three ask about inspections, so they are taken out before the rest goes to the filters
    // of the units table.
    const { isXfjc, inspectTimeq, inspectTimez, ...asked } = body<Record<string, string>>()
    const timesOf = inspectionTimes()
    const found = table.select(asked, user).filter((unit) => {
      // The last entry is the earliest inspection. Without any, '' lies before every lower bound
      // and '~' sorts after all digits, so a unit never inspected drops out once either bound is
      // given.
      const first = timesOf(unit).at(-1)
      return (
        (!isXfjc || same(isXfjc, 1) === !!first) &&
        (!inspectTimeq || (first ?? '') >= inspectTimeq) &&
        (!inspectTimez || isBy(first ?? '~', inspectTimez))
      )
    })
    const page = pageOf(found, asked)
    // Counts are added to copies, after paging, so they never get into the stored units.
    return { ...page, records: page.records.map((unit) => ({ ...unit, count: timesOf(unit).length })) }
  })

  handingOver(server, table, brigade, readsOf)
  inspecting(server, inspections, table, brigade, readsOf)
  // Taken by position: another order of the sample units would give these parts to other units.
  const [market, , kindergarten] = table.rows
  const handed = { ...kindergarten, photo: [], file: [], reason: '厨房隐患多次整改不到位' }
  sample(server, 'jdrh_transfer_xiaofang', 'police', handed, ['official'], 2)
  // termTime lies four days ahead because the first step refuses a hazard whose time is already
  // up.
  const found = {
    unitId: market!.id,
    unitMc: market!.unitMc,
    hazard: '有隐患',
    termTime: daysFrom(4, '18:00:00'),
    findDescribe: '东侧疏散通道堆放货物，两具灭火器过期。',
  }
  sample(server, 'jdrh_fire_supervision', 'worker', found, ['worker'], 3)
}
