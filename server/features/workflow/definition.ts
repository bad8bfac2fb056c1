import type {
  FlowGraph,
  ReleaseConfig,
  StepConfig,
  WorkflowButton,
  WorkflowConfig,
  YwAttachfile,
  YwMain,
  YwStream,
} from '../../../src/api/core/workflowywmain'
import type { ServerFormOption } from '../../../src/components/server-form/option'
import { type Account, isNamedIn } from '../../core/accounts'
import { refuse } from '../../core/refusal'
import type { Server } from '../../core/server'
import { diagramOf } from './diagram'

/** A running or finished instance as the feature behind its workflow sees it. */
export interface Instance<Form extends object = Record<string, unknown>> {
  main: YwMain
  form: Partial<Form>
  /** In the order in which they began. */
  streams: YwStream[]
  files: YwAttachfile[]
}

/** What has just happened to an instance; `step` is where. */
export interface Change {
  kind: 'started' | 'saved' | 'passed' | 'returned' | 'finished' | 'revoked' | 'restarted'
  step: string
  user: Account
  /** The opinion or reason that was given. */
  text?: string
  /** The name of what was decided: "同意". */
  result?: string
}

/** `result` is the name of what was decided at the step, as its `handleResultType` has it. */
type Next<Form extends object> =
  | string
  | { to: string; when: (form: Partial<Form>, result: string | undefined) => unknown }
  | { to: string; otherwise: true }

/**
 * Who may be chosen to handle a step; `handedOn`: by a button of its own, not as the way goes. Those who may not are left
 * out of the answer anyway: `may` is for whoever looks for others in their place.
 */
export type Who<Form extends object> = (
  instance: Instance<Form>,
  handedOn: boolean,
  may?: (user: Account) => boolean,
) => Account[]

/** A step; what the app reads of it stands here under the app's own names. */
export interface Step<Form extends object> extends Partial<Omit<StepConfig, 'taskId' | 'taskName'>> {
  name: string
  /** A new instance may begin here. */
  start?: true
  who?: Who<Form>
  /** Refuses to pass it on as it is filled in: `throw refuse('…')`. */
  check?: (form: Partial<Form>) => void
  /** The first of them gets it by himself: whoever passes it on is not asked. */
  assigned?: true
  /**
   * The steps that follow, each only when its condition holds, `otherwise` when no other one does; none ends the
   * instance. Where branches meet again, the last one opens the common step.
   */
  next?: Next<Form>[]
  /** Times that may be allowed for it, in hours. */
  hours?: number[]
  /** How far an instance has come that is here, for forms that tell steps apart by it. */
  progress?: number
}

/** For a step that ends in 同意 or 不同意: `decide: { name: '审批', ...yesOrNo }`. */
export const yesOrNo = {
  handleResult: true,
  handleResultDefault: '1',
  handleResultType: [
    { label: '同意', value: '1' },
    { label: '不同意', value: '0' },
  ],
}

/** Whoever finds something wrong at a step, or is the wrong one for it, can hand it back to an earlier one of these. */
export const backTo = (...steps: string[]) => ({ backSwitch: true, backList: steps })

/**
 * A workflow of the city, registered by the feature it belongs to:
 *
 *     workflow<Relief>(server, {
 *       code: 'minzheng_lsjz',
 *       name: '临时救助申请',
 *       form: option,
 *       title: ({ name }) => `${name}的临时救助申请`,
 *       steps: {
 *         apply: { name: '申请', start: true, handleButton: '提交申请', next: ['accept'] },
 *         accept: { name: '社区受理', who: () => staffOf(server, 'ROLE_GRID'), next: ['decide'] },
 *         decide: { name: '街道审批', who: () => … },
 *       },
 *       changed: ({ main, form }, { kind }) => { … },
 *     })
 */
export interface Workflow<Form extends object = Record<string, unknown>> {
  code: string
  name: string
  /** Who else finds its instances in a list and reads them, beside those who take part. */
  readers?: (user: Account, form: Partial<Form>) => boolean
  /** What somebody complains of: whom that names neither finds nor handles it. */
  told?: (form: Partial<Form>) => string | undefined
  /** Nobody handles what they have asked for themselves: of the steps that follow, others take care. */
  byOthers?: boolean
  /** Others wait for it from its start: colleagues read it before it is sent, and may take it over. */
  binds?: true
  /** What is filled in: a designed form, the app's own forms by their path, or the form of the data app of this code. */
  form?: ServerFormOption
  forms?: { name: string; component: string }[]
  dataApp?: string
  /** Texts that several who handle a step together may write at the same time: each adds to the others'. */
  notes?: string[]
  steps: Record<string, Step<Form>>
  /** Further buttons by step, beside those of the step itself. */
  buttons?: Record<string, WorkflowButton[]>
  /** Whoever has finished an instance may take it up again. */
  restartSwitch?: boolean
  /** Hours after the start at which the whole has to be done, and those at which its light turns yellow and red. */
  limit?: { due: number; yellow?: number; red?: number }
  title?: (form: Partial<Form>, starter: Account) => string
  /** The right without which nobody begins one: what the city records is not for residents to write. */
  needs?: 'DXROLE_CITY' | 'DXROLE_WORK'
  /** Refuses a start that this user may not make: `throw refuse('…')`. */
  may?: (form: Partial<Form>, starter: Account) => void
  /** Who gets a copy for information, from the first sending on. */
  copies?: (instance: Instance<Form>) => Account[]
  /** Tells of the end. Without it, whoever began an instance gets a message that opens it. */
  tellEnd?: (instance: Instance<Form>, outcome: string) => void
  /** After every change that is kept: where the feature keeps its own records in step. */
  changed?: (instance: Instance<Form>, change: Change) => void
}

// Definitions hold functions, which no table can keep. Instances name theirs by its code.
const registries = new WeakMap<Server, Map<string, Workflow>>()
function registry(server: Server) {
  const known = registries.get(server) ?? new Map<string, Workflow>()
  registries.set(server, known)
  return known
}

/** Whether somebody complains of this user. */
export const names = <Form extends object>({ told }: Workflow<Form>, form: Partial<Form>, user: Account) =>
  isNamedIn(told?.(form), user)

/** Nobody handles what is said of him, nor some of what he has asked for himself. */
export const mayHandle = <Form extends object>(
  definition: Workflow<Form>,
  { form, main }: Instance<Form>,
  user: Account,
) => !names(definition, form, user) && !(definition.byOthers && main.fqRyId === user.userId)

export function workflow<Form extends object>(server: Server, definition: Workflow<Form>) {
  const { code, binds, readers } = definition
  const handlersOf =
    (who?: Who<Form>): Who<Form> =>
    (instance, handedOn) => {
      const may = (user: Account) => mayHandle(definition, instance, user)
      return who?.(instance, handedOn, may).filter(may) ?? []
    }
  const steps = Object.entries(definition.steps).map(([id, { who, ...step }]) => [
    id,
    {
      // Whoever has begun something may drop it, where nobody else waits for it.
      ...(step.start && { revokeSwitch: !binds }),
      ...step,
      who: handlersOf(who),
    },
  ])
  registry(server).set(code, {
    ...definition,
    readers: readers && ((user: Account, form: Partial<Form>) => readers(user, form) && !names(definition, form, user)),
    steps: Object.fromEntries(steps),
  } as unknown as Workflow)
}

/** The number by which the app names a workflow; it stays the same whatever else is defined. */
export const idOf = (code: string) => [...code].reduce((id, sign) => (id * 31 + sign.charCodeAt(0)) % 2 ** 31, 7)

export function workflowOf(server: Server, { code, id }: { code?: string; id?: unknown }): Workflow {
  const known = registry(server)
  const found = code ? known.get(code) : [...known.values()].find((one) => String(idOf(one.code)) === String(id))
  if (!found) throw refuse('该流程不存在或已停用')
  return found
}

const target = (next: Next<Record<string, unknown>>) => (typeof next === 'string' ? next : next.to)

/** The flow as a diagram has it: a gateway stands where a step has several that may follow. */
function graphOf({ steps }: Workflow): FlowGraph {
  const graph: FlowGraph = { StartTask: Object.keys(steps).filter((id) => steps[id]!.start) } as FlowGraph
  const element = (id: string, type: string) => (graph[id] ??= { type, incoming: [], outgoing: [] })
  const flow = (from: string, to: string) => {
    const id = `Flow_${from}_${to}`
    graph[id] = { sourceRef: from, targetRef: to }
    graph[from]!.outgoing!.push(id)
    graph[to]!.incoming!.push(id)
  }
  element('Start', 'startEvent')
  element('End', 'endEvent')
  for (const id of Object.keys(steps)) element(id, 'task')
  for (const id of graph.StartTask!) flow('Start', id)
  for (const [id, { next = [] }] of Object.entries(steps)) {
    const ways = next.map(target)
    // Where every way has its condition, none may hold.
    if (next.every((one) => typeof one !== 'string' && 'when' in one)) ways.push('End')
    const from = ways.length > 1 ? `Gateway_${id}` : id
    if (from !== id) {
      element(from, 'ExclusiveGateways')
      flow(id, from)
    }
    for (const way of ways) flow(from, way)
  }
  return graph
}

const kindOf = ({ forms, dataApp }: Workflow) => (forms ? '组件' : dataApp ? '数据应用' : '表单')

type DataApp = NonNullable<WorkflowConfig['dataconfig']>

/** The configuration as the app reads it: texts within texts. */
export function configOf(server: Server, definition: Workflow): WorkflowConfig {
  const { code, name, steps, form, forms, dataApp, buttons, restartSwitch } = definition
  const id = idOf(code)
  const nodes = Object.fromEntries(
    Object.entries(steps).map(([taskId, step]) => {
      const { name: taskName, start, who, check, assigned, next, hours, progress, ...rest } = step
      return [taskId, { taskId, taskName, taskType: '普通', handleButton: '提交', ...rest } satisfies StepConfig]
    }),
  )
  const release: ReleaseConfig = {
    wfConfigLine: JSON.stringify(graphOf(definition)),
    wfConfigNode: JSON.stringify(nodes),
    wfConfigGateway: null,
    wfInfoSvg: diagramOf(
      graphOf(definition),
      Object.fromEntries(Object.entries(steps).map(([id, step]) => [id, step.name])),
    ),
    wfWinConfig: kindOf(definition),
    wfWinFormConfig: form ? JSON.stringify(form) : null,
    wfWinComponent: forms ? JSON.stringify(forms) : null,
  }
  return {
    config: {
      id,
      wfCode: code,
      wfName: name,
      wfWinConfig: kindOf(definition),
      wfConfigBase: JSON.stringify({ buttonConfig: buttons, restartSwitch }),
    },
    release: { id, wfConfig: JSON.stringify(release) },
    dataconfig: dataApp
      ? server.table<DataApp>('core/dataappconfig').rows.find(({ appCode }) => appCode === dataApp)
      : null,
  }
}

/** The steps that follow a step with this form and decision. */
export function following({ steps }: Workflow, step: string, form: object, result?: string) {
  const { next = [] } = steps[step] ?? {}
  const holding = next.filter((one) => typeof one === 'string' || ('when' in one && one.when(form, result)))
  return (holding.length ? holding : next.filter((one) => typeof one !== 'string' && 'otherwise' in one)).map(target)
}

/** Whether the way from a step can still come to another one. */
export function leadsTo(definition: Workflow, step: string, goal: string, passed = new Set<string>()): boolean {
  if (passed.has(step)) return false
  passed.add(step)
  const next = (definition.steps[step]?.next ?? []).map(target)
  return next.includes(goal) || next.some((id) => leadsTo(definition, id, goal, passed))
}
