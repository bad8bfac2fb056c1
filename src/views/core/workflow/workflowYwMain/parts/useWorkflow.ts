import { computed, reactive, ref, shallowReactive } from 'vue'
import {
  type ReleaseConfig,
  type StepConfig,
  workflowYwMainApi,
  type WorkflowConfig,
  type WorkflowInstance,
  type YwAttachfile,
  type YwStream,
} from '@/api/core/workflowywmain'
import { readOption } from '@/components/server-form/option'
import type { SubFormEntry, SubFormProps } from '@/components/workflow/subForm'
import { showToast } from '@/platform/feedback'
import { useTyped } from '@/platform/pages'
import { useUserStore } from '@/store/user'
import { readJson, readList } from '@/utils/readJson'
import { alike, type ApiResponse, replyTo, succeeded } from '@/utils/request'
import { now } from '@/utils/time'

/** All that the forms are given, and what only the page itself needs. */
export type Work = Omit<SubFormProps, 'config'> & {
  wfRelease: Partial<WorkflowConfig['release']>
  releaseConfig: ReleaseConfig
  dataConfig?: WorkflowConfig['dataconfig']
  dqTaskButtonConfig: NonNullable<StepConfig['buttonConfig']>
  /** The user may take up again what he has finished. */
  restartSwitch: boolean
  /** An open step that the user may take over from a colleague. */
  standIn?: YwStream
  /** Opinions may be taken from standard phrases. */
  phrases: boolean
  forms: SubFormEntry[]
  /** The files as the server has them. */
  savedFiles: YwAttachfile[]
}

export interface Start {
  wfCode?: string
  id?: string
  formData?: object
  taskId?: string
}

const noNews = '加载失败，请检查网络'

/** Part of a definition, which travels as text. */
const readPart = <Part>(text?: string | null) => alike(readJson<Part>(text))

const nothing = (): Work => ({
  mode: '查看',
  ywId: undefined,
  wfId: undefined,
  formData: reactive({}),
  wfConfig: {},
  wfRelease: {},
  releaseConfig: {},
  ywMain: {},
  ywStream: [],
  ywStreamAll: [],
  ywAttachfile: [],
  dqTask: {},
  dqYwStream: { ywId: 0, id: 0 },
  dqTaskButtonConfig: [],
  dqRyInfo: {},
  fqRyInfo: {},
  restartSwitch: false,
  standIn: undefined,
  phrases: true,
  forms: [],
  savedFiles: [],
})

/** Which workflow or instance the page shows, and what the user may do with it. */
export function useWorkflow() {
  const user = useUserStore()
  const work = shallowReactive(nothing())
  /** Counts what was loaded: forms are built anew each time. */
  const loaded = ref(0)
  /** Why there is nothing to show. */
  const failure = ref('')
  let latest = 0
  let again: () => Promise<void> = async () => undefined

  function take({ config, release, dataconfig }: WorkflowConfig): Partial<Work> {
    const releaseConfig = readPart<ReleaseConfig>(release.wfConfig) ?? {}
    const { userInfo, roles } = user
    const base = readPart<{ restartSwitch?: boolean; wfConfigScriptModel?: boolean }>(config.wfConfigBase)
    return {
      wfConfig: config,
      wfId: config.id,
      wfRelease: release,
      releaseConfig,
      dataConfig: config.wfWinConfig === '数据应用' ? dataconfig : undefined,
      wfConfigLine: readPart(releaseConfig.wfConfigLine),
      wfConfigNode: readPart(releaseConfig.wfConfigNode),
      wfConfigGateway: readPart(releaseConfig.wfConfigGateway),
      restartSwitch: !!base?.restartSwitch,
      phrases: base?.wfConfigScriptModel ?? true,
      dqRyInfo: {
        orgaId: userInfo?.orgaId,
        deptId: userInfo?.deptId,
        userId: userInfo?.id,
        userName: userInfo?.nickname,
        userJob: userInfo?.jobtitle,
        userRole: roles,
        userJZ: [],
      },
    }
  }

  /** Who loads another one meanwhile gets that. What is being filled in stays when the new one does not come. */
  async function load<Reply extends WorkflowConfig>(
    ask: () => Promise<ApiResponse<Reply | null>>,
    fill: (reply: Reply, next: Work) => void,
  ) {
    const mine = ++latest
    again = () => load(ask, fill)
    failure.value = ''
    const reply = await replyTo(ask())
    if (mine !== latest) return
    const next = nothing()
    const fault = succeeded(reply) && reply.data ? build(reply.data, fill, next) : reply.msg || noNews
    if (!fault) {
      Object.assign(work, next)
      loaded.value++
    } else if (loaded.value && work.mode !== '查看') showToast(fault)
    else {
      // How things stood before the user's last step would pass for the present.
      Object.assign(work, { ...nothing(), wfConfig: work.wfConfig })
      loaded.value = 0
      failure.value = fault
    }
  }

  /** Puts together what the page shows. Answers why it can't: with half a definition nobody goes to work. */
  function build<Reply extends WorkflowConfig>(
    reply: Reply,
    fill: (reply: Reply, next: Work) => void,
    next: Work,
  ): string | undefined {
    const { config, release } = reply
    if (!config || !release) return '该流程不存在或已停用'
    Object.assign(next, take(reply))
    fill(reply, next)
    next.forms = formsOf(next)
    if (next.wfConfigNode && next.forms.length && (next.mode === '查看' || next.dqTask.taskId)) return undefined
    return `“${config.wfName}”的流程设置有误，请联系管理员`
  }

  const create = (start: Start) =>
    load(
      () => workflowYwMainApi.getConfig({ wfCode: start.wfCode, id: start.id }),
      (_, next) => {
        next.mode = '建立'
        next.formData = reactive({ ...start.formData })
        next.fqRyInfo = next.dqRyInfo
        actOn(next, startOf(next, start.taskId))
      },
    )

  const open = (id: number | string) =>
    load(
      () => workflowYwMainApi.getYwConfig(id),
      (reply: WorkflowInstance, next) => {
        const { ywMain, ywStreams, ywStreamAll, ywAttachfiles } = reply
        next.ywId = ywMain.id
        next.ywMain = ywMain
        next.ywStream = ywStreams
        next.ywStreamAll = ywStreamAll
        next.ywAttachfile = ywAttachfiles
        next.savedFiles = ywAttachfiles
        next.standIn = reply.standIn
        next.formData = reactive(readJson<object>(ywMain.formData) ?? {}) as Work['formData']
        next.fqRyInfo = {
          dwId: ywMain.fqDwId,
          dwName: ywMain.fqDwName,
          bmId: ywMain.fqBmId,
          bmName: ywMain.fqBmName,
          userId: ywMain.fqRyId,
          userName: ywMain.fqRyName,
        }
        const isMine = (id: unknown) => String(id) === String(user.userId)
        if (reply.copyInfoList?.some(({ jsRyId, cyTime }) => isMine(jsRyId) && !cyTime))
          workflowYwMainApi.readCopyInfo(ywMain.id).catch(() => undefined)
        const held = ywStreams.find(({ jsTime, blRyId }) => !jsTime && isMine(blRyId))
        if (ywMain.ywState === '办理中' && held) {
          next.mode = '办理'
          next.dqYwStream = held
          actOn(next, held.taskId)
          if (held.cyTime) return
          workflowYwMainApi.readStream(held.id).catch(() => undefined)
          for (const stream of [held, ...ywStreamAll]) if (stream.id === held.id) stream.cyTime = now()
        }
      },
    )

  function actOn(next: Work, taskId = '') {
    const base = readPart<{ buttonConfig?: Record<string, Work['dqTaskButtonConfig']> }>(next.wfConfig.wfConfigBase)
    next.dqTask = next.wfConfigNode?.[taskId] ?? {}
    next.dqTaskButtonConfig = base?.buttonConfig?.[taskId] ?? []
  }

  /** The step at which this user begins. */
  function startOf({ wfConfigLine, wfConfigNode }: Work, asked?: string) {
    const starts = wfConfigLine?.StartTask ?? []
    if (starts.length === 1) return starts[0]
    if (asked) return asked
    const weight = (id: string) => wfConfigNode?.[id]?.rootNodeWeight ?? 0
    const byWeight = starts.toSorted((one, other) => weight(other) - weight(one))
    return (
      byWeight.find((id) => wfConfigNode?.[id]?.rootRole?.some((role) => user.roles.includes(Number(role)))) ??
      byWeight.at(-1)
    )
  }

  function formsOf({ wfConfig, releaseConfig, mode, dqTask, dataConfig }: Work): SubFormEntry[] {
    if (wfConfig.wfWinConfig !== '组件') {
      const option = dataConfig ? dataConfig.formConfig : releaseConfig.wfWinFormConfig
      return [{ name: '表单', wfWinFormConfig: option ? readOption(option) : undefined }]
    }
    const own = mode === '办理' && dqTask.wfWinComponent?.length ? dqTask.wfWinComponent : undefined
    const listed = own ?? readList<{ name: string; component: string }>(releaseConfig.wfWinComponent)
    const designed = releaseConfig.wfWinFormConfig ? readOption(releaseConfig.wfWinFormConfig) : undefined
    return listed.map(({ name, component }) => ({ name, wfWinComponent: component, wfWinFormConfig: designed }))
  }

  const acts = computed(() => work.mode !== '查看')
  /** The files that were added or taken out and not saved. They are the same ones once the first save has begun the instance. */
  const changed = computed(
    () =>
      loaded.value > 0 &&
      acts.value && {
        get files() {
          return work.ywAttachfile.filter(({ id }) => !id)
        },
        set files(files) {
          work.ywAttachfile = [...work.ywAttachfile.filter(({ id }) => id), ...files]
        },
        get gone() {
          const left = new Set(work.ywAttachfile.map(({ id }) => id))
          return work.savedFiles.flatMap(({ id }) => (id && !left.has(id) ? id : []))
        },
        set gone(ids) {
          work.ywAttachfile = work.ywAttachfile.filter(({ id }) => !id || !ids.includes(id))
        },
      },
  )
  useTyped(
    () => `附件 ${work.dqYwStream.id ?? ''}`,
    () => changed.value || undefined,
  )

  /** Brings times and steps up to date; what is being filled in stays. */
  async function refresh() {
    const { ywId } = work
    const reply = await workflowYwMainApi.getYwConfig(ywId!).catch(() => undefined)
    if (!reply?.data || ywId !== work.ywId) return
    const { ywStreams, ywStreamAll } = reply.data
    const { ywDqTime, ywDqYellowTime, ywDqRedTime } = reply.data.ywMain
    const dqYwStream = ywStreams.find(({ id }) => id === work.dqYwStream.id) ?? work.dqYwStream
    // What else is said there belongs to the form as it was opened.
    const ywMain = { ...work.ywMain, ywDqTime, ywDqYellowTime, ywDqRedTime }
    Object.assign(work, { ywMain, ywStream: ywStreams, ywStreamAll, dqYwStream })
  }

  return { work, loaded, failure, retry: () => again(), create, open, refresh }
}
