import type { HotlineHandleRecord } from '../../../src/api/cityservice/livelihoodproblemhandle'
import type { LivelihoodProblem } from '../../../src/api/cityservice/livelihoodprobleminfo'
import { department, deptOf, pathTo } from '../../city/departments'
import { daysFrom } from '../../core/time'
import type { Sample, units } from './samples'

export type Problem = LivelihoodProblem & { workflowBmId: number | null }

const cadres = ['高建平', '贺晓琳', '金志刚', '孟庆华', '牟春燕', '裴卫东']
const citizens = ['老赵', '钱阿姨', '宋师傅', '吴大姐', '尤先生']

export function problemOf(
  { area, office, stage, daysAgo, types, text, rating }: Sample,
  place: number,
  accept: (form: Problem, by: string, isDone: boolean, daysAgo: number) => number,
): Problem {
  const eventDeptId = deptOf(area)
  const handler = deptOf(office)
  const isDone = stage === 'solved' || stage === 'unsolved'
  const unit = pathTo(eventDeptId)[2]!
  const [first = '', second = '', third = ''] = types
  const row = {
    createTime: daysFrom(-daysAgo),
    problemName: cadres[place % cadres.length]!,
    problemTel: `139000042${String(place).padStart(2, '0')}`,
    problemDeptId: place % 4 ? unit.deptId : handler,
    problemDeptName: place % 4 ? unit.name : office,
    problemWorkDept: '群众工作科',
    problemWorkDuties: place % 2 ? '科员' : '副科长',
    problemIdentity: place % 3 ? '党员干部' : '群众',
    eventDeptId,
    eventDeptName: area,
    eventTypeFirstName: first,
    eventTypeSecondName: second,
    eventTypeThirdName: third,
    eventTypeFourthName: '',
    problemEventTime: daysFrom(-daysAgo - 2).slice(0, 10),
    problemEventAddress: `${department(eventDeptId)?.deptAddress}`,
    problemEventDescribe: text,
    problemPersonResponsible: '分管副区长',
    problemCompleteTime: daysFrom(30 - daysAgo).slice(0, 10),
    peopleName: citizens[place % citizens.length]!,
    peopleTel: `139000043${String(place).padStart(2, '0')}`,
    divideManageProcess: stage === 'new' ? '否' : '是',
    isHistoryLegacy: stage === 'unsolved' ? '是' : '否',
    isEstablishRules: '否',
    problemEventAnnex: /垃圾/.test(text) ? '/admin/sys-file/sample/litter.jpg' : '',
    problemEventState: { new: '待受理', running: '办理中', late: '办理中' }[stage as string] ?? '已办结',
    workflowId: null as number | null,
    workflowBmId: stage === 'new' ? null : handler,
    solveState: { solved: 1, unsolved: 2 }[stage as string] ?? 0,
    solveRyname: isDone ? '石文斌' : '',
    solveDeptId: isDone ? handler : null,
    solveDeptName: isDone ? office : '',
    solveTime: isDone ? daysFrom(12 - daysAgo) : '',
    solveSituation: isDone ? (stage === 'solved' ? '已现场处理并回访' : '条件暂不具备，已向群众说明') : '',
    appraiseSatisfaction: rating ?? '',
    appraiseContent: rating === '不满意' ? '问题还在，希望继续跟进' : '',
  } as Problem
  if (stage !== 'new') row.workflowId = accept(row, 'official', isDone, daysAgo)
  return row
}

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

export function callsOf([name, type, since, today]: (typeof units)[number]): HotlineHandleRecord {
  const back = (calls: number) => Math.round(calls * 0.6)
  return {
    name,
    type,
    zjzsljs: since,
    zjjsjd: since - back(since),
    zjhtblzs: back(since),
    zjbjfkjs: back(since) - 6,
    zjhp: since % 3,
    zjcq: since % 5,
    zjbmy: since % 7,
    dqzsljs: today,
    dqjsjd: today - back(today),
    dqhtblzs: back(today),
    dqbjfkjs: Math.max(back(today) - 1, 0),
    dqhp: 0,
    dqcq: 0,
    dqbmy: 0,
  }
}
