/*
 * Keeps the reports on roads, greenery and street lights, and shows how far each department has
 * got with them. The samples become rows of one table, and those already accepted also get a
 * workflow instance, whose id the row keeps as `workflowId`. Through that id `follow` later brings
 * each change of the workflow back to the row. The figures at the end are counted from the same
 * table on each request, so they move along with it. The table and the flow must exist before the
 * samples are added.
 */
import type { CityProblem, CityProblemDeptStat } from '../../../src/api/cityservice/cityproblemreporting'
import { deptOf, isWithin } from '../../city/departments'
import { city } from '../../city/places'
import type { Server } from '../../core/server'
import { share } from '../../core/share'
import { workedAt } from '../../core/time'
import { handled, solutionOf } from '../workflow/handled'

const types: Record<string, string> = { road: '道路设施', green: '园林绿化', lamp: '路灯照明' }

/**
 * `type` has to be a key of `types`, from which the row takes its type name, and `area` is turned
 * into a department by `deptOf`.
 */
type Sample = [type: string, thing: string, area: string, fault: string, daysAgo: number, more?: string]
/** `more`: "done" is finished, "new" not accepted yet; a picture by its name. */
const samples: Sample[] = [
  ['road', '中心大街井盖 JG-0214', '湖滨区', '井盖松动，车过有响声', 24, 'done manhole'],
  ['road', '学府路人行道', '湖滨区', '地砖翘起三处', 11],
  ['road', '站前路护栏', '东岭区', '护栏被撞断两米', 6],
  ['road', '青禾镇主街路面', '青禾县', '路面坑洼积水', 15, 'done'],
  ['road', '滨河南路雨水箅子', '市政设施科', '箅子缺失一块', 1, 'new'],
  ['green', '望湖公园行道树 HL-118', '湖滨区', '树枝压住电线', 9],
  ['green', '梅岭广场草坪', '东岭区', '草坪被车碾压', 19, 'done litter'],
  ['green', '人民路绿化带', '市政设施科', '绿篱缺株', 4],
  ['lamp', '荷塘社区路灯 LD-0307', '湖滨区', '入夜不亮', 13, 'done lamp'],
  ['lamp', '清泉路路灯 LD-0512', '东岭区', '灯杆倾斜', 8, 'done'],
  ['lamp', '石桥村口路灯', '青禾县', '白天常亮', 3],
  ['lamp', '友谊路路灯 LD-0633', '市政设施科', '灯罩脱落', 2],
]

const office = '市政设施科'
const inspector = '骆志新'
/**
 * The inspector stands in here twice, so going round the list gives him half of the reports.
 */
const reporters = [inspector, '安秀兰', inspector, '包小宁']

/** Roads, greenery and street lights: what is reported of them, and how each department deals with it. */
export default (server: Server) => {
  server.menu('数据看板', [['道路绿化照明', 'city', 'green', 'views/cityservice/cityproblem/index', 'signedIn']], {
    city: true,
  })
  server.dict('city_problem_type', types)

  const table = server.table<CityProblem>('cityservice/cityproblemreporting', {
    see: 'city',
    filters: {
      deptId: ({ deptId }, id) => isWithin(deptId, id),
      // "未办结" is no stored state but stands for whatever is set and not "已办结". A report not
      // accepted yet has an empty state and is found under neither.
      workflowState: ({ workflowState }, state) =>
        state === '未办结' ? !!workflowState && workflowState !== '已办结' : workflowState === state,
    },
  })
  const flow = handled<CityProblem>(server, {
    code: 'cityproblemreporting',
    name: '城市部件问题办理',
    title: ({ moduleName }) => moduleName ?? '城市部件问题',
    column: [
      { type: 'input', prop: 'moduleName', label: '部件名称' },
      { type: 'textarea', prop: 'reportPosition', label: '上报描述' },
      { type: 'input', prop: 'reportAddress', label: '上报地点' },
    ],
    // The workflow is the source of the state: both state fields of the row are overwritten,
    // together with what `solutionOf` gives. An instance without a row is passed over.
    follow(instance, change) {
      const { id, ywState } = instance.main
      const row = table.rows.find(({ workflowId }) => workflowId === id)
      if (row) Object.assign(row, { workflowState: ywState, problemEventState: ywState }, solutionOf(instance, change))
    },
  })

  // The oldest come first, so rows and instances are added in order of time. `place` counts in
  // that order and shifts the time: the first of the 12 samples, 24 days old, becomes 24.13 days,
  // the last, 1 day old, about 1.01.
  for (const [place, sample] of samples.toSorted((one, other) => other[4] - one[4]).entries()) {
    const [type, moduleName, area, fault, days, more = ''] = sample
    // Each at a time of day of its own.
    const daysAgo = days + 0.13 * (1 - place / samples.length)
    const isDone = more.includes('done')
    const reporter = reporters[place % reporters.length]!
    // What is left after the mark is the name of the picture: "done manhole" gives "manhole",
    // while "done" or "new" alone gives an empty text and so no picture.
    const picture = more.replace(/done|new/, '').trim()
    // The phone number ends in the reporter's first position in `reporters`, so the inspector, who
    // is in it twice, keeps one number. The address drops what follows the first space of the
    // thing's name, and puts the city in place of the office, which is no district.
    const row = {
      createTime: workedAt(-24 * daysAgo),
      moduleName,
      moduleTypeCode: type,
      moduleTypeName: types[type],
      deptId: deptOf(area),
      deptName: area,
      moduleDirector: '杨立新',
      moduleDirectorTel: '13800000039',
      moduleManagementUnit: office,
      moduleInspectionPeople: inspector,
      moduleServicePeople: '平大勇',
      reportType: reporter === inspector ? '巡检人员' : '群众',
      reportPeopleName: reporter,
      reportPeopleTel: `139000044${String(reporters.indexOf(reporter)).padStart(2, '0')}`,
      reportAddress: `${area === office ? city : area}${moduleName.replace(/ .*/, '')}`,
      reportPosition: fault,
      reportPicture: picture && `/admin/sys-file/sample/${picture}.jpg`,
      problemEventState: isDone ? '已办结' : '办理中',
      solveState: isDone ? 1 : 0,
      ...(isDone && {
        solveRyname: '杨立新',
        solveDeptName: office,
        solveSituation: '已修复并复查',
        evaluateSatisfaction: '满意',
        evaluateContent: '处理及时',
      }),
    } as CityProblem
    const isNew = more.includes('new')
    // The third argument is the solution for a finished report and false for one still in hand. A
    // new report gets no instance, hence no `workflowId` and an empty state below.
    const main = isNew ? undefined : flow.accept(row, 'staff39', isDone && row.solveSituation, daysAgo)
    table.add({
      ...row,
      workflowId: main?.id ?? null,
      workflowState: isNew ? '' : row.problemEventState,
      solveTime: main?.bjTime ?? '',
    })
  }

  const base = 'cityservice/cityproblemreporting'
  server.city.get(`${base}/getModuleNum`, () => {
    // Whoever is not "群众" counts as an inspector, so the two parts add up to the total: the
    // samples alone give 12, 6 and 6.
    const qzsb = table.rows.filter(({ reportType }) => reportType === '群众').length
    return { ljsb: table.rows.length, qzsb, xjsb: table.rows.length - qzsb }
  })
  /** For each type the departments that have reports of it; a count is as long as the list that it opens. */
  server.city.post(`${base}/getByModuleTypeCode`, ({ body, user }) => {
    const codes = (body<{ text: string }>().text ?? '').split(',')
    const departments = [...new Set(table.rows.map(({ deptId }) => deptId))]
    const figuresOf = (moduleTypeCode: string) =>
      departments.map((deptId): CityProblemDeptStat => {
        // Counting goes through `select` with the user and the table's own filters, "未办结"
        // included, rather than through a count of its own.
        const count = (workflowState: string) => table.select({ moduleTypeCode, deptId, workflowState }, user).length
        const [blz, ybj] = [count('未办结'), count('已办结')]
        // The total is the sum of the two counts, so a report that is not accepted yet is in none
        // of the figures.
        return { deptId, zs: blz + ybj, blz, ybj, bjl: share(ybj, blz + ybj) }
      })
    return Object.fromEntries(codes.map((code) => [code, figuresOf(code)]))
  })
}
