import { shallowRef } from 'vue'
import { mobileConfigApi } from '@/api/core/mobileconfig'
import { get } from '@/config'
import { deployments, platformBase } from '@/config/deployments'
import { emit, on } from '@/platform/events'
import { turnGrey } from '@/platform/grey'
import { appId } from '@/platform/runtime'
import { storage } from '@/platform/storage'

export interface Switches {
  platform: string
  terminal: string
  platformSub: string
  /** Parent of the root of the department pickers. */
  deptPid: number
  /** The deployment's own department. */
  deptId?: number
  watermasrkSwitch: boolean
  /** An empty id stands for all channels. */
  newsTypeList: { id: string; name: string }[]
  newsTypeModel: string
  /** Channels that run in the home page's notice ticker. */
  newsTypeNoticeIds?: number[]
  wxShare: boolean
  /** Rule set "高", "中" or "低"; anything else sets no rules. */
  passwordVerification: string
  codeLoginSwitch: boolean
  codeRegisterSwitch: boolean
  mainWebTopBoxSwitch: boolean
  passwordRetrievalPeople: boolean
  phoneReplacement: boolean
  /** Workflows with a header picture. */
  workflowTopImage?: string[]

  /** The next three are the server's alone: the home page's white mask in ms, masked personal data, grey interface. */
  mianMaskTime?: number | null
  isTm?: boolean | null
  globalGray?: boolean
}

const defaults: Omit<Switches, 'platform' | 'terminal' | 'platformSub'> = {
  deptPid: 0,
  watermasrkSwitch: false,
  newsTypeList: [
    { id: '', name: '全部新闻' },
    { id: '14', name: '公告通告' },
    { id: '15', name: '城市要闻' },
    { id: '17', name: '实时新闻' },
  ],
  newsTypeModel: '新闻联播',
  wxShare: false,
  passwordVerification: '高',
  codeLoginSwitch: false,
  codeRegisterSwitch: true,
  mainWebTopBoxSwitch: true,
  passwordRetrievalPeople: true,
  phoneReplacement: true,
}

const storageKey = 'mobileConfigJson'

function parse(text: string): Partial<Switches> {
  try {
    return (JSON.parse(text || '{}') as Partial<Switches> | null) ?? {}
  } catch {
    return {}
  }
}

async function fetchSwitches() {
  const reply = await mobileConfigApi.getByAppId(get('appid') || appId())
  if (!reply.data) return
  const text = reply.data.mobileJsonConfig ?? ''
  storage.set(storageKey, text)
  if (text) emit(storageKey, text)
  // Grey once is grey until the next start.
  if (parse(text).globalGray) turnGrey(true)
}

/** The server's switches as of the last run; fresh ones are on their way and announced by an event. */
function storedSwitches() {
  const switches = parse(storage.get(storageKey))
  turnGrey(Boolean(switches.globalGray))
  fetchSwitches().catch(() => undefined)
  return switches
}

/** Each layer replaces whole keys of the one before. */
export function buildSwitches(server: Partial<Switches>): Switches {
  const { platform, terminal, platformSub } = get('platformSystem')
  return {
    platform,
    terminal,
    platformSub,
    ...defaults,
    ...platformBase[platform],
    ...deployments[platform]?.[platformSub],
    ...server,
  }
}

/** What this deployment switches on and off. Replaced when the server's switches arrive: read it at each use. */
export const hasConfig = shallowRef({} as Switches)

let listening = false

export function loadSwitches() {
  if (!listening) on(storageKey, (text: string) => (hasConfig.value = { ...hasConfig.value, ...parse(text) }))
  listening = true
  hasConfig.value = buildSwitches(storedSwitches())
}
