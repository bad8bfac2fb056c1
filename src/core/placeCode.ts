/*
 * Turns a scanned place code into a new inspection form filled with the data of that place. A scan
 * needs a stored token; without one, `signIn` draws service accounts until one is granted a token.
 * A refused token is removed and the scan starts over, which ends at the latest when the accounts
 * run out.
 */
import { type PlaceRecord, placeCodeApi } from '@/api/epidemiccontrol/dxplacecode'
import { settings } from '@/config/settings'
import { on } from '@/platform/events'
import { showToast } from '@/platform/feedback'
import { topPage } from '@/platform/pages'
import { storage } from '@/platform/storage'
import { succeeded } from '@/utils/request'
import { startWorkflow, workflowPage } from './workflow'

const tokenKey = 'dxplacecode_access_token'
const workflow = 'cvra_csxj'

/** Each service account is tried once a run. One that got no answer has not been tried. */
let untried: string[]
/**
 * A copy, because `signIn` takes accounts out of the list and the settings must keep theirs.
 */
const begin = () => (untried = [...(settings.placeServer?.accounts ?? [])])
begin()
on('restart', begin)

async function signIn(): Promise<boolean> {
  while (untried.length) {
    // Taken out before the call is awaited, so two scans at once can't draw the same account. With
    // three accounts and a random 0.5, index 1 is drawn.
    const [account] = untried.splice(Math.floor(Math.random() * untried.length), 1)
    const { body } = await placeCodeApi.signIn(account!).catch((failure) => {
      untried.push(account!)
      throw failure
    })
    if (body.access_token) {
      storage.set(tokenKey, body.access_token)
      return true
    }
  }
  showToast('系统错误！')
  return false
}

function openWorkflow(place: PlaceRecord) {
  // The first id that is filled in wins; `||` passes over empty strings and 0 too.
  const deptId = place.sqBmId || place.jdBmId || place.xsqBmId || place.placeCityId
  const formData = { ...place, id: undefined, deptId }
  const top = topPage()
  // If the page of this very workflow is already in front, the form is created there instead of
  // opening the page again.
  if (top?.path === workflowPage && top.exposed?.dataConfig?.appCode === workflow) {
    top.exposed.create({ wfCode: workflow, formData })
  } else {
    startWorkflow(workflow, { formData })
  }
}

/** Starts the inspection of the place that a scanned place code names, unless its user has left the page meanwhile. */
export async function scanPlaceCode(id: string, page = topPage()): Promise<void> {
  if (!storage.get(tokenKey) && !(await signIn())) return
  const { status, body } = await placeCodeApi.getObj(id, storage.get(tokenKey))
  if (status === 424 && String(body.code) === '1') {
    storage.remove(tokenKey)
    // Hands on the page of the first call; the default would take whichever is in front by now.
    return scanPlaceCode(id, page)
  }
  if (topPage() !== page) return
  if (succeeded(body) && body.data) openWorkflow(body.data)
  else showToast(`${status}获取场所码信息失败！`)
}
