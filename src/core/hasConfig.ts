import { shallowRef } from 'vue'
import { mobileConfigApi } from '@/api/core/mobileconfig'
import { get } from '@/config'
import { type Switches, switchesOf } from '@/config/deployments'
import { emit, on } from '@/platform/events'
import { turnGrey } from '@/platform/grey'
import { appId } from '@/platform/runtime'
import { storage } from '@/platform/storage'
import { readJson } from '@/utils/readJson'

export type { Switches }

const storageKey = 'mobileConfigJson'

const parse = (text: string) => readJson<Partial<Switches>>(text) ?? {}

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

function buildSwitches(server: Partial<Switches>): Switches {
  const { platform, terminal, platformSub } = get('platformSystem')
  return { platform, terminal, platformSub, ...switchesOf(platform, platformSub), ...server }
}

/** What this deployment switches on and off. Replaced when the server's switches arrive: read it at each use. */
export const hasConfig = shallowRef({} as Switches)

let listening = false

export function loadSwitches() {
  if (!listening) on(storageKey, (text: string) => (hasConfig.value = { ...hasConfig.value, ...parse(text) }))
  listening = true
  hasConfig.value = buildSwitches(storedSwitches())
}
