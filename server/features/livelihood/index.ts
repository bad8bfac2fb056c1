/*
 * Serves the dashboard of livelihood problems: the list of problems, two archives, and the figures
 * counted from them. Problems are seeded through the workflow, which afterwards writes state,
 * holding office and solution back into the row. Figures are not stored; they run the same filters
 * as the lists, for the same user, so a figure and its list agree and both leave out what that
 * user may not see. A change to a filter therefore changes the lists and the figures together.
 */
import type { StatViewRow } from '../../../src/api/cityservice/livelihoodprobleminfo'
import type { ProblemArchive } from '../../../src/api/cityservice/livelihoodproblemmswtpttzxjzxwtda'
import { childrenOf, deptOf, isWithin } from '../../city/departments'
import { isNamedIn } from '../../core/accounts'
import type { Server } from '../../core/server'
import { share } from '../../core/share'
import { pageOf, type Table } from '../../core/table'
import { now } from '../../core/time'
import { handled, solutionOf, solvedOrNot } from '../workflow/handled'
import { archiveOf, type Problem, problemOf } from './records'
import { legacies, problems, rules } from './samples'

/**
 * Makes a filter that compares by containment, not equality: asking for a district also finds rows
 * that lie in a community below it.
 */
const lies = (field: 'problemDeptId' | 'eventDeptId' | 'workflowBmId' | 'solveDeptId') => (row: Problem, id: string) =>
  isWithin(row[field], id)

export default (server: Server) => {
  const { city } = server
  const cockpit = 'views/cityservice/livelihood/cockpit/index'
  server.menu('数据看板', [['民生问题看板', 'chart', 'orange', cockpit, 'signedIn']], { city: true })

  const table = server.table<Problem>('cityservice/livelihoodprobleminfo', {
    // Nor do they count it, whom a complaint names.
    see: ({ problemEventDescribe }, user) => server.can(user, 'DXROLE_CITY') && !isNamedIn(problemEventDescribe, user),
    filters: {
      problemDeptId: lies('problemDeptId'),
      eventDeptId: lies('eventDeptId'),
      workflowBmId: lies('workflowBmId'),
      solveDeptId: lies('solveDeptId'),
      // Accepted means having a workflowId. Any value other than 已受理 selects the rows without one.
      workflowState: ({ workflowId }, state) => (state === '已受理') === !!workflowId,
      // The value asked for is ignored; naming the filter is enough. Both sides are YYYY-MM-DD
      // strings, so comparing them as text follows the calendar, and a problem due today isn't
      // late yet.
      blDq: ({ problemEventState, problemCompleteTime }) =>
        problemEventState === '办理中' && problemCompleteTime < now().slice(0, 10),
      appSatisfiedBoard: ({ appraiseSatisfaction }) => !!appraiseSatisfaction,
      // An unrated row passes too, as its empty rating differs from the one given. Combine it with
      // appSatisfiedBoard to count rated rows alone.
      notAppraiseSatisfaction: ({ appraiseSatisfaction }, rating) => appraiseSatisfaction !== rating,
    },
  })
  server.get('cityservice/livelihoodprobleminfo/query', ({ query, user }) => pageOf(table.select(query, user), query))

  const flow = handled<Problem>(server, {
    code: 'livelihood_problem',
    name: '民生问题办理',
    title: ({ problemEventDescribe }) => problemEventDescribe ?? '民生问题',
    told: ({ problemEventDescribe }) => problemEventDescribe,
    column: [
      { type: 'textarea', prop: 'problemEventDescribe', label: '问题描述' },
      { type: 'input', prop: 'eventDeptName', label: '事发区域' },
      { type: 'input', prop: 'problemEventAddress', label: '问题地点' },
    ],
    settling: solvedOrNot,
    // Carries a change in the workflow over to the problem it belongs to, found by workflowId. An
    // instance without a row in the table is passed over, which covers a problem that has been
    // accepted but not yet added.
    follow(instance, change) {
      const { main, streams } = instance
      const row = table.rows.find(({ workflowId }) => workflowId === main.id)
      // It counts for the office that has it.
      const workflowBmId = server.accounts.find(streams.at(-1)!.blRyId)?.deptId
      if (row) Object.assign(row, { problemEventState: main.ywState, workflowBmId }, solutionOf(instance, change))
    },
  })
  // Oldest first, so that the rows and their workflow instances are created in the order of time.
  // The place in this sorted order also picks the reporter and phone number in problemOf, so
  // adding a sample shifts those of the later ones.
  for (const [place, one] of problems.toSorted((one, other) => other.daysAgo - one.daysAgo).entries())
    table.add(problemOf(one, place, flow.accept))

  // Both archives differ in name and content alone. The returned table is what the figures count,
  // while the route pages through the same rows with the same filter.
  const archives = (name: string, samples: string[][]) => {
    const rows = samples.map(archiveOf)
    const kept = server.table<ProblemArchive>(name, {
      rows,
      see: 'city',
      filters: { deptId: ({ deptId }, id) => isWithin(deptId, id) },
    })
    server.get(`${name}/cockpit/page`, ({ query, user }) => pageOf(kept.select(query, user), query))
    return kept
  }
  const ofLegacy = archives('cityservice/livelihoodproblemmswtptlsylwtda', legacies)
  const ofRules = archives('cityservice/livelihoodproblemmswtpttzxjzxwtda', rules)

  // ---- Figures. Each is the length of the list that a tap on it opens.

  const places = childrenOf(deptOf('澜川市'))
  // The direct children of the city are split by deptShowTree: those shown in the tree count as
  // districts, the rest as the city's own offices.
  const districts = places.filter(({ deptShowTree }) => deptShowTree)
  const offices = places.filter(({ deptShowTree }) => !deptShowTree)

  // A view gives the figures of one department in column order. The position is the meaning, since
  // it becomes value, value2 and so on.
  type View = (id: number, count: (query: object, of?: Table<never>) => number) => (number | undefined)[]
  const reports: View = (problemDeptId, count) => {
    // The headcount is derived from the id and merely stays the same between calls: id 10 gives 24
    // + 1 * 7 = 31.
    const [people, reported] = [24 + (problemDeptId % 9) * 7, count({ problemDeptId })]
    return [people, reported, share(reported, people)]
  }
  const struckOff = { problemEventState: '已办结', solveState: 2 }
  // Ratings count for the department that solved the problem. Good is whatever was rated other
  // than 不满意. The undefined holds the third column open so that the share lands in value4.
  const rated: View = (solveDeptId, count) => {
    const ratings = { solveDeptId, appSatisfiedBoard: '是', problemEventState: '已办结' }
    const bad = count({ ...ratings, appraiseSatisfaction: '不满意' })
    const good = count({ ...ratings, notAppraiseSatisfaction: '不满意' })
    return [bad, good, undefined, share(good, good + bad)]
  }
  // Keyed by the end of the code that the client sends. Each entry pairs the departments to list
  // with the way to count for one of them.
  const views: Record<string, [typeof places, View]> = {
    '1_1': [districts, reports],
    '1_2': [offices, reports],
    '2_1': [
      districts,
      (id, count) => {
        // Districts are counted by where the problem arose, but lateness goes by the office
        // holding it and struck-off cases by the one that solved them. The columns needn't add up.
        const accepted = { eventDeptId: id, workflowState: '已受理' }
        const [all, done] = [count(accepted), count({ ...accepted, problemEventState: '已办结' })]
        const running = count({ ...accepted, problemEventState: '办理中' })
        const late = count({ workflowBmId: id, blDq: '1', workflowState: '已受理' })
        const off = count({ solveDeptId: id, ...struckOff })
        return [all, running, done, share(done, all), late, off, count({ eventDeptId: id, workflowState: '未受理' })]
      },
    ],
    '2_2': [
      offices,
      (id, count) => {
        // Offices are counted by what they hold or have solved, not by place. The first column is
        // again a headcount derived from the id: id 8 gives 18 + 1 * 3 = 21.
        const running = count({ workflowBmId: id, problemEventState: '办理中' })
        const done = count({ solveDeptId: id, problemEventState: '已办结' })
        const late = count({ workflowBmId: id, blDq: '1' })
        const all = count({ workflowBmId: id })
        return [18 + (id % 7) * 3, all, running, done, share(done, all), late, count({ solveDeptId: id, ...struckOff })]
      },
    ],
    '3_1': [districts, (deptId, count) => [count({ deptId }, ofLegacy as never)]],
    '3_2': [offices, (deptId, count) => [count({ deptId }, ofLegacy as never)]],
    '4_1': [districts, (deptId, count) => [count({ deptId }, ofRules as never)]],
    '4_2': [offices, (deptId, count) => [count({ deptId }, ofRules as never)]],
    '6_1': [districts, rated],
    '6_2': [offices, rated],
  }
  city.post('core/datastgatherconf/data', ({ body, user }): StatViewRow[] => {
    // An unknown code yields an empty list instead of an error.
    const [of, figures] = views[String(body().code).replace('view_livelihood_problem_info_', '')] ?? [[], () => []]
    // Counts with the rights of the asking user. The query is copied, so the objects the views
    // reuse aren't handed to select themselves.
    const count = (query: object, rows: Table<never> = table as never) => rows.select({ ...query }, user).length
    return of.map(({ name, deptId }) => {
      // The first key has no number and the second is value2: three figures become value, value2
      // and value3.
      const values = figures(deptId, count).map((value, place) => [`value${place ? place + 1 : ''}`, value])
      return { category: name, category2: deptId, ...Object.fromEntries(values) }
    })
  })

  // ---- Totals and types

  const base = 'cityservice/livelihoodprobleminfo'
  city.get(`${base}/getLivelNum`, ({ user }) => {
    const all = table.select({}, user)
    // Whoever isn't marked 群众 falls into the remainder, hdsb.
    const qzsb = all.filter(({ problemIdentity }) => problemIdentity === '群众').length
    return { sbzs: all.length, qzsb, hdsb: all.length - qzsb }
  })
  // Joins the names down to the level: 市政设施, 道路管网, 路面破损 gives 市政设施-道路管网 at level 2. A name
  // containing a hyphen would break the splitting further down.
  const typeAt = (row: Problem, level: number) =>
    [row.eventTypeFirstName, row.eventTypeSecondName, row.eventTypeThirdName].slice(0, level).join('-')
  /** The largest first. */
  const byType = (rows: Problem[], level: number) =>
    [...new Set(rows.map((row) => typeAt(row, level)))]
      .map((type) => ({ type, found: rows.filter((row) => typeAt(row, level) === type) }))
      .toSorted((one, other) => other.found.length - one.found.length)

  // Grouping uses the joined path, so equal second-level names under different first levels stay
  // apart, though the label shows just the last part.
  city.post(`${base}/getHotEvent`, ({ user }) =>
    byType(table.select({}, user), 2)
      .slice(0, 10)
      .map(({ type, found }) => ({ category: type.split('-').at(-1), value: found.length })),
  )
  city.post(`${base}/getTypeTj`, ({ body, user }) => {
    const { typePid = 0, typeLevel = 1 } = body<{ typePid: number | string; typeLevel: number }>()
    // typePid is the tid returned one level up, that is the whole joined path. At level 1 it is
    // ignored and all visible rows count.
    const below = table.select({}, user).filter((row) => typeLevel <= 1 || typeAt(row, typeLevel - 1) === typePid)
    return byType(below, typeLevel).map(({ type: tid, found }) => {
      const done = found.filter(({ problemEventState }) => problemEventState === '已办结').length
      const tname = tid.split('-').at(-1)
      return { tid, tname, plevel: typeLevel, tzs: found.length, bjl: share(done, found.length) }
    })
  })
}
