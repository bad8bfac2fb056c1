/*
 * Makes up sample data for straw burning: a ledger of burnable areas for villages and communities,
 * and a list of plans at different steps. The ledgers are worked out once, on load, whereas
 * `plans` is a function that reckons its dates when it is called. `at` turns a step code into the
 * fields a plan carries for that step.
 */
import type { StrawburnPlan } from '../../../src/api/cityservice/strawburnywmain'
import { departments, deptOf } from '../../city/departments'
import { people } from '../../city/people'
import { pick } from '../../city/plan'
import { daysFrom, happened } from '../../core/time'

/** What a village could burn: stubble, upland and lowland, in mu. */
export interface Ledger {
  id: number
  deptId: number
  deptName: string
  cc: number
  gdwd: number
}

/** In the middle of the town nobody has fields. */
const townspeople = ['晨光社区', '书院社区', '站前社区', '铁路社区', '新华社区']

export const ledgers = departments
  .filter(({ deptLevel, deptShowTree, name }) => deptLevel === 5 && deptShowTree && !townspeople.includes(name))
  .map(({ deptId, name }): Ledger => {
    const isVillage = name.endsWith('村')
    // If 7 were picked, a village would come to 4200 + 70 = 4270, and its gdwd to 4270 / 4 =
    // 1067.5, rounded to 1068.
    const cc = (isVillage ? 4200 : 600) + 10 * pick(isVillage ? 300 : 60, deptId)
    return { id: deptId, deptId, deptName: name, cc, gdwd: Math.round(cc / 4) }
  })

export const areas = (rows: Ledger[]) => {
  const [cc, gdwd] = [rows.reduce((sum, row) => sum + row.cc, 0), rows.reduce((sum, row) => sum + row.gdwd, 0)]
  return { total: cc + gdwd, cc, gdwd }
}

/**
 * Codes 40 and 50 share one blState, so only stepCode and stepName tell them apart.
 */
const steps = {
  0: { stepName: '乡镇审核', blState: '待批复' },
  40: { stepName: '村级烧除', blState: '已批复' },
  50: { stepName: '完成审核', blState: '已批复' },
  100: { stepName: '已归档', blState: '已归档' },
}
type Step = keyof typeof steps
export const at = (stepCode: Step) => ({ stepCode, ...steps[stepCode] })

type Sample = [village: string, daysAgo: number, step: Step, stubble: number, land: number, remarks?: string]
const samples: Sample[] = [
  ['石桥村', 0, 0, 420.5, 80, '东大堰以北地块，已清出防火隔离带。'],
  ['杨柳社区', 1, 0, 60, 12.5, '河滩地残茬，安排4人看守。'],
  ['白杨村', 1, 0, 380, 0],
  ['大湾村', 1, 40, 510, 120, '分两片烧除，镇消防队到场。'],
  ['杨柳社区', 1, 40, 85, 20],
  ['松涛社区', 1, 40, 140, 35],
  ['杏花村', 2, 50, 460, 90],
  ['渔港社区', 2, 50, 95.5, 10],
  ['上河村', 6, 100, 620, 150],
  ['南街社区', 7, 100, 75, 0],
  ['沙河村', 9, 100, 540, 60],
  ['荷塘社区', 12, 100, 110, 25],
]

/**
 * Fields pile up with the step: past 0 there is a burnTime, the day after the report (reported 6
 * days ago, 1 - 6 = -5), past 40 the actual areas, equal to the planned ones, and at 100 the
 * audit's words.
 */
export const plans = () =>
  samples.map(([village, daysAgo, step, planCcNum, planGdwdNum, remarks = ''], index): Partial<StrawburnPlan> => {
    const deptId = deptOf(village)
    const reporter = people.find((one) => one.deptId === deptId && one.roles?.includes('ROLE_WORK'))
    const sbTime = happened(daysAgo, '08:40:00')
    const planZlNum = planCcNum + planGdwdNum
    // The rows run from newest to oldest, so counting down gives later plans higher ids: the first
    // of the 12 gets 12, the last 1. Padded to 0012, the id also keeps the ywNumber of plans from
    // one day apart.
    const id = samples.length - index
    return {
      id,
      deptId,
      deptName: village,
      sbUserId: reporter?.userId ?? 0,
      sbUserName: reporter?.nickname ?? (village.endsWith('村') ? '村委会' : '居委会'),
      sbTime,
      sbYear: sbTime.slice(0, 4),
      ywNumber: `JG${sbTime.slice(0, 10).replaceAll('-', '')}${String(id).padStart(4, '0')}`,
      planCcNum,
      planGdwdNum,
      planZlNum,
      remarks,
      ...at(step),
      ...(step > 0 && { burnTime: daysFrom(1 - daysAgo, '00:00:00') }),
      ...(step > 40 && {
        actualCcNum: planCcNum,
        actualGdwdNum: planGdwdNum,
        actualZlNum: planZlNum,
        completeExplain: '按计划烧除完毕，明火已全部熄灭。',
        completeAttachment: '/admin/sys-file/velmora/field.jpg',
      }),
      ...(step === 100 && { auditExplain: '现场核查无误。' }),
    }
  })
