/*
 * Turns the short samples into full records, problems on the one hand and archive entries on the
 * other. A problem gets its departments, reporter, dates and outcome from the sample and its place
 * in the list. Unless it is new, it is then handed to the accept callback, which opens a workflow
 * instance, and the id that comes back ties the two together. The caller adds the finished record
 * to its table.
 */
import type { LivelihoodProblem } from '../../../src/api/cityservice/livelihoodprobleminfo'
import { department, deptOf, pathTo } from '../../city/departments'
import { people } from '../../city/people'
import { daysFrom, workedAt } from '../../core/time'
import type { KeptMain } from '../workflow/store'
import type { Sample } from './samples'

/**
 * workflowBmId is the department that holds the problem now, null as long as nobody has accepted
 * it.
 */
export type Problem = LivelihoodProblem & { workflowBmId: number | null }

/** Of each office: who reports for it, in which post, and the account that settles what it accepts. */
const staff: Record<string, [cadre: string, post: string, handler: string]> = {
  湖滨区: ['高建平', '副科长', 'official'],
  东岭区: ['贺晓琳', '科员', 'staff31'],
  青禾县: ['金志刚', '副科长', 'staff34'],
  澜川市公安局: ['孟庆华', '科员', 'staff41'],
  澜川市司法局: ['牟春燕', '科员', 'staff26'],
  澜川市城市管理局: ['裴卫东', '副科长', 'staff39'],
}
const citizens = ['赵永福', '钱桂兰', '宋长江', '吴秀英', '尤志明']

/** People report on their own, or a member of an office that holds the matter does. */
function reporterOf(unit: string, place: number, citizen: Pick<Problem, 'peopleName' | 'peopleTel'>) {
  // Places 0, 3, 6 and so on are reported by the citizen; the others by the cadre of the handling
  // office, who alone brings a problemDeptId.
  if (!(place % 3)) return { problemName: citizen.peopleName, problemTel: citizen.peopleTel, problemIdentity: '群众' }
  // The unit must be a key of staff. One that is missing there throws here.
  const [problemName, problemWorkDuties] = staff[unit]!
  return {
    problemName,
    problemTel: `1390000420${Object.keys(staff).indexOf(unit)}`,
    problemIdentity: '党员干部',
    problemDeptId: deptOf(unit),
    problemDeptName: unit,
    problemWorkDept: '群众工作科',
    problemWorkDuties,
  }
}

/**
 * The place chooses citizen and phone number: place 7 takes the third of the five names and a
 * number ending in 07.
 */
export function problemOf(
  { area, office, stage, daysAgo, types, text, rating }: Sample,
  place: number,
  accept: (form: Problem, by: string, opinion: string | false, daysAgo: number) => KeptMain,
): Problem {
  const eventDeptId = deptOf(area)
  const handler = deptOf(office)
  // Both outcomes count as finished, and the solve fields below are filled for these two stages
  // alone.
  const isDone = stage === 'solved' || stage === 'unsolved'
  const settles = people.find(({ username }) => username === staff[office]![2])!
  // An area without a third step in its path, such as the city itself, has no district: the
  // address becomes 澜川市城区, and the title of the person responsible ends like the city's name,
  // 分管副市长.
  const [, city, district] = pathTo(eventDeptId)
  const [first = '', second = '', third = ''] = types
  const citizen = {
    peopleName: citizens[place % citizens.length]!,
    peopleTel: `139000043${String(place).padStart(2, '0')}`,
  }
  // Late isn't a state of its own: it is stored as 办理中 like running. The deadline lies 30 days
  // after the report, so 33 days ago is three days overdue and 6 days ago leaves 24.
  const row = {
    createTime: workedAt(-24 * daysAgo),
    ...reporterOf(office, place, citizen),
    eventDeptId,
    eventDeptName: area,
    eventTypeFirstName: first,
    eventTypeSecondName: second,
    eventTypeThirdName: third,
    eventTypeFourthName: '',
    problemEventTime: daysFrom(-daysAgo - 2).slice(0, 10),
    problemEventAddress: district ? department(eventDeptId)!.deptAddress : `${area}城区`,
    problemEventDescribe: text,
    problemPersonResponsible: `分管副${(district ?? city)!.name.at(-1)}长`,
    problemCompleteTime: daysFrom(30 - daysAgo).slice(0, 10),
    ...citizen,
    divideManageProcess: stage === 'new' ? '否' : '是',
    isHistoryLegacy: stage === 'unsolved' ? '是' : '否',
    isEstablishRules: '否',
    problemEventAnnex: /垃圾/.test(text) ? '/admin/sys-file/sample/litter.jpg' : '',
    problemEventState: { new: '待受理', running: '办理中', late: '办理中' }[stage as string] ?? '已办结',
    workflowId: null as number | null,
    workflowBmId: stage === 'new' ? null : handler,
    solveState: { solved: 1, unsolved: 2 }[stage as string] ?? 0,
    solveRyname: isDone ? settles.nickname : '',
    solveDeptId: isDone ? handler : null,
    solveDeptName: isDone ? office : '',
    solveSituation: isDone ? (stage === 'solved' ? '已现场处理并回访' : '条件暂不具备，已向群众说明') : '',
    appraiseSatisfaction: rating ?? '',
    appraiseContent: rating === '不满意' ? '问题还在，希望继续跟进' : '',
  } as Problem
  // A new problem gets no workflow instance and keeps workflowId null, which is what the filter
  // for 未受理 looks for.
  if (stage === 'new') return row
  // The opinion is false while the problem is in handling, and otherwise starts with the outcome
  // in brackets.
  const { id: workflowId, bjTime } = accept(
    row,
    settles.username,
    isDone && `【${stage === 'solved' ? '已解决' : '未解决'}】${row.solveSituation}`,
    daysAgo,
  )
  // The id exists only after accepting, so it is laid over the row here. Without an end time
  // solveTime stays empty.
  return { ...row, workflowId, solveTime: bjTime ?? '' }
}

/**
 * Reads its columns by position: area, force, lead, problem, measure. The area must be the name of
 * a department, as the figures find the entry by deptId. The remaining fields are the same for all
 * entries.
 */
export const archiveOf = ([area = '', force = '', lead = '', problem = '', measure = '']: string[]) => ({
  createTime: daysFrom(-90),
  deptId: deptOf(area),
  dwssqyName: area,
  gzzb: force,
  qtfzr: lead,
  zw: '组长',
  xgzrcs: `${area}相关科室`,
  blzt: '正在推进',
  clwt: problem,
  wtms: `${problem}，群众反映较多。`,
  jjcs: measure,
  jjmb: '年底前见到成效',
  dwtcld: '需要财政部门支持',
  qtfzrzp: '按计划推进',
  dzyj: '同意',
  jjcx: '已完成第一阶段',
  fjxx: '[]',
})
