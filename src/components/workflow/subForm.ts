import type {
  FlowGraph,
  StepConfig,
  WorkflowDefinition,
  YwAttachfile,
  YwMain,
  YwStream,
} from '@/api/core/workflowywmain'
import type { ServerFormOption } from '@/components/server-form/option'

/** "建立": not saved yet; "办理": the user holds a step of the instance. */
type WorkflowMode = '建立' | '办理' | '查看'

/** One form that a workflow shows. */
export interface SubFormEntry {
  name: string
  /** The path that the workflow's configuration names. */
  wfWinComponent?: string
  wfWinFormConfig?: ServerFormOption
}

interface ActingUser {
  orgaId?: number | string
  deptId?: number | string
  userId?: number | string
  userName?: string
  userJob?: string
  userRole?: number[]
  userJZ?: never[]
}
interface Starter {
  dwId?: number | string
  dwName?: string
  bmId?: number | string
  bmName?: string
  userId?: number | string
  userName?: string
}

/**
 * What the workflow page hands to each form that it hosts. All forms of a page fill in one and the same `formData`.
 *
 *   const props = defineProps<SubFormProps>()
 *   defineExpose<SubFormMethods>({ dataCalidate, formSubmit })
 */
export interface SubFormProps {
  config: SubFormEntry
  mode: WorkflowMode
  ywId?: number
  wfId?: number
  formData: Record<string, unknown>
  wfConfig: Partial<WorkflowDefinition>
  wfConfigLine?: FlowGraph
  wfConfigNode?: Record<string, StepConfig>
  wfConfigGateway?: object
  ywMain: Partial<YwMain>
  ywStream: YwStream[]
  ywStreamAll: YwStream[]
  ywAttachfile: YwAttachfile[]
  /** The step that the user acts on. */
  dqTask: Partial<StepConfig>
  dqYwStream: Partial<YwStream>
  dqRyInfo: ActingUser
  fqRyInfo: ActingUser | Starter
}

export interface SubFormMethods {
  /** Fails with an `Error` that holds the text to show. */
  dataCalidate: () => Promise<unknown>
  /** Puts the last values into `formData`; fails in the same way. */
  formSubmit?: () => Promise<unknown>
  /** Takes over what becomes known only now, beside what was entered. */
  take?: (fields: Record<string, unknown>) => void
}

/** All forms of a page fill in one record: each hands back only what has changed in it since it was taken over. */
export function changesSince(taken: object) {
  const texts = Object.entries(taken).map(([name, value]) => [name, JSON.stringify(value)] as const)
  const known = new Map<string, string | undefined>(texts)
  return (now: object) => {
    const changed = Object.entries(now).filter(([name, value]) => known.get(name) !== JSON.stringify(value))
    for (const [name, value] of changed) known.set(name, JSON.stringify(value))
    return Object.fromEntries(changed)
  }
}

/** What was entered at one step is nothing for the next. */
export const nameOf = ({ config, dqYwStream }: Pick<SubFormProps, 'config' | 'dqYwStream'>) =>
  `${config.name} ${dqYwStream.id ?? ''}`
