/*
 * Carries a burning plan through its steps: the lists, the groups of form rows for each stage, the
 * sums of the areas and the button that submits a step. Planned and actual areas are handled by
 * the same functions, which pick their fields by the prefix 'plan' or 'actual'. A change to a part
 * rewrites the total in the record, and `doubt` reads that total before a submission. `submits`
 * offers its button only while the plan still stands at the given step; a plan without a step code
 * counts as standing there.
 */
import { strawburnApi, type StrawburnPlan } from '@/api/cityservice/strawburnywmain'
import { date, longText, must, photos, text } from '@/components/form/rowKinds'
import type { FormLine, StateTag } from '@/components/form/rows'
import type { PageButton } from '@/components/page/press'
import type { RecordList } from '@/components/page/recordList'
import type { PagePath } from '@/config/pageTable'
import { navTo } from '@/core/navigation'

type Plan = StrawburnPlan
/**
 * Without an id the call still goes out, with an empty one.
 */
export const load = ({ id = '' }) => strawburnApi.getObj(id)

type Step = 0 | 40 | 50
/** Whether a plan has left a step, as it may have since a message told of it. */
export const isPast =
  (step: Step) =>
  ({ stepCode = step }: Partial<Plan>) =>
    Number(stepCode) !== step

/**
 * Keyed by `blState`; a state not listed here leaves the tag without a type.
 */
const colours: Record<string, StateTag['type']> = { 待批复: 'warning', 已批复: 'default', 已归档: 'success' }

/** Plans with the page that a tap on one opens. */
export const planList = (
  title: string,
  parameters: object,
  details: PagePath,
  more: Partial<RecordList<Plan>> = {},
): RecordList<Plan> => ({
  call: strawburnApi.fetchList,
  title,
  parameters: { yxbz: 1, ...parameters },
  card: {
    title: 'deptName',
    // The tag's words come from the step, its colour from the state of handling, so one step can
    // appear in several colours.
    state: ({ stepName, blState }) => ({ text: stepName, type: colours[blState] }),
    lines: [
      { label: '上报人：', value: 'sbUserName' },
      { label: '计划烧除总量：', value: ({ planZlNum = 0 }) => `${planZlNum}亩` },
      { label: '计划残茬烧除面积：', value: ({ planCcNum = 0 }) => `${planCcNum}亩` },
      { label: '计划岗地、洼地烧除面积： ', value: ({ planGdwdNum = 0 }) => `${planGdwdNum}亩` },
      { label: '上报日期： ', value: 'sbTime' },
      { label: '市局批复烧除时间： ', value: 'burnTime', dateformat: 'YYYY-MM-DD' },
    ],
    // What `more` holds is spread after this and replaces whole settings: `parameters` given there
    // would drop `yxbz` as well, whereas those passed as `parameters` are merged with it.
    open: ({ id }) => navTo(details, { id }),
  },
  ...more,
})

// ---- What a plan says, in groups

const hundredths = (value: unknown) => Math.round(Number(value) * 100) || 0
/** Stubble and fields together, in whole hundredths: 1.1 and 2.2 are 3.3. */
export function addUp(plan: Partial<Plan>, kind: 'plan' | 'actual') {
  // Adding hundredths avoids sums like 0.1 + 0.2 = 0.30000000000000004. A part that is missing or
  // no number counts as 0, so '12,5' and 3 give a total of 3 until the entry is corrected.
  plan[`${kind}ZlNum`] = (hundredths(plan[`${kind}CcNum`]) + hundredths(plan[`${kind}GdwdNum`])) / 100
}
/** Areas begin at 0: a tap on a form that nobody has filled in must not report that. */
export const doubt = (kind: 'plan' | 'actual') => (plan: Partial<Plan>) =>
  plan[`${kind}ZlNum`] ? undefined : `${kind === 'plan' ? '计划' : '实际'}烧除总量为0亩，确定提交吗？`
/**
 * Settings for the two parts of an area. The total has no such settings, as it is only ever
 * computed.
 */
const adds = (kind: 'plan' | 'actual') => ({
  inputType: 'digit',
  // Some keyboards write 12,5.
  rules: { type: 'double', errorMessage: '请用数字填写面积，如12.5', passNull: true },
  start: 0,
  // `kind` must match the prefix of the field's name, or a change would recompute the other total.
  changed: (plan: Partial<Plan>) => addUp(plan, kind),
})
const read = { viewMode: true }

/**
 * The total is locked but starts at 0 like its parts, so the three agree before anything is typed.
 */
export const areas: FormLine<Plan>[] = [
  text('计划烧除总量(亩)', 'planZlNum', read, { start: 0 }),
  text('计划残茬烧除面积(亩)', 'planCcNum', must, adds('plan')),
  text('计划岗地、洼地烧除面积(亩)', 'planGdwdNum', must, adds('plan')),
  longText('备注', 'remarks'),
]
export const plan: FormLine<Plan>[] = [
  text('上报部门', 'deptName'),
  text('上报人员', 'sbUserName'),
  text('上报时间', 'sbTime'),
  text('上报年份', 'sbYear'),
  text('业务编号', 'ywNumber'),
  ...areas,
]
export const approved = date<Plan>('市局批复烧除时间', 'burnTime', read)
/**
 * The actual total has no starting value. Until a part changes it may be undefined, which `doubt`
 * treats like 0 and asks about.
 */
export const completion: FormLine<Plan>[] = [
  text('实际烧除总量(亩)', 'actualZlNum', read),
  text('实际残茬烧除面积(亩)', 'actualCcNum', must, adds('actual')),
  text('实际岗地、洼地烧除面积(亩)', 'actualGdwdNum', must, adds('actual')),
  longText('完成情况说明', 'completeExplain', { maxlength: 200 }),
  photos('完成情况附件', 'completeAttachment', { division: ',', count: 3, inputs: { type: 'image' } }),
]
/**
 * The same limits as for the completion above: 200 characters and three pictures, kept in one
 * field with commas between them.
 */
export const confirmation: FormLine<Plan>[] = [
  longText('完成情况审核说明', 'auditExplain', { maxlength: 200 }),
  photos('完成情况审核附件', 'auditAttachment', { division: ',', count: 3, inputs: { type: 'image' } }),
]
export const progress: FormLine<Plan>[] = [
  { heading: '流程信息', viewMode: true },
  text('办理步骤', 'stepName'),
  text('办理状态', 'blState'),
]

/** Takes a plan from this step to the next. */
export const submits = (step: Step, text: string, call: PageButton<Plan>['call']) =>
  ({ text, call, done: '提交成功', when: (plan) => !isPast(step)(plan) }) as PageButton<Plan>
