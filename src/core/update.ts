import { reactive } from 'vue'
import { registerThisPhone } from '@/api/core/mobileclient'
import { mobileVersionApi, type UpdateRecord } from '@/api/core/mobileversion'
import { get, serverUrl } from '@/config'
import { md5 } from '@/platform/digest'
import { showModal, showToast } from '@/platform/feedback'
import { download } from '@/platform/files'
import { dropKeptFile, findKeptFile, keepFile } from '@/platform/keptFiles'
import { type OpenPage, setTabLink, topPage } from '@/platform/pages'
import { appId, canInstall, installPackage, systemName, versionName } from '@/platform/runtime'
import { storage } from '@/platform/storage'
import { useUserStore } from '@/store/user'
import { type RequestFailure, succeeded } from '@/utils/request'
import { waitFor } from '@/utils/waitFor'
import { isWebAddress } from '@/utils/webAddress'
import { restartApp } from './startUp'

const pathKey = 'appUpdatefilePath'

/** One update for the whole app: every page with the prompt shows the same dialog and progress. */
export const update = reactive({
  record: undefined as UpdateRecord | undefined,
  shown: false,
  closable: false,
  busy: false,
  percent: 0,
  /** Bytes. */
  loaded: 0,
  total: 0,
})

/** The pages on which the prompt shows. */
export const prompting = new WeakSet<OpenPage>()

const isForced = ({ isForcedUpdate }: UpdateRecord) => Number(isForcedUpdate) === 1
const isSilent = ({ isForcedUpdate }: UpdateRecord) => Number(isForcedUpdate) === 2
const isInstallable = ({ packageType }: UpdateRecord) => packageType === 'apk' || canInstall()

/** Asks the server for a newer package. `asked`: the user wants an answer either way. */
export async function checkForUpdate(asked = false) {
  const { userId } = useUserStore()
  const check = mobileVersionApi.checkApp(systemName() || 'Web', appId(), versionName(), userId ?? '0')
  if (userId) registerThisPhone().catch(() => undefined)
  const answer = check.catch(({ errMsg }: RequestFailure) => ({ code: 1, msg: errMsg, data: null }))
  const reply = await (asked ? waitFor(answer) : answer)
  if (!reply) return
  if (!succeeded(reply)) {
    if (asked) showToast({ text: reply.msg || '检测更新失败，请稍后再试', duration: 2500 })
    return
  }
  const record = reply.data
  if (record) return offer(record, asked)
  // The one that was offered before may have been withdrawn.
  withdraw()
  if (asked) {
    const content = `当前版本：${versionName()}\n最新版本，无需更新`
    await showModal({ title: '版本信息', content, showCancel: false })
  }
}

/** Nothing but the home page, with the prompt on it, until the update is in place. */
function force(forced: boolean) {
  update.closable = !forced
  for (const tab of [1, 2]) setTabLink(tab, forced ? get('indexUrl') : get('tabBarLinks')[tab]!)
}

function offer(record: UpdateRecord, asked: boolean) {
  const { packageUrl, versionNum } = update.record ?? {}
  const isFetched = update.percent === 100 && record.packageUrl === packageUrl && record.versionNum === versionNum
  update.record = record
  force(isForced(record))
  if (isSilent(record) && !asked) {
    if (canInstall()) void startUpdate()
    return
  }
  update.shown = true
  // Whoever has put the installation off is asked again; nothing is fetched for that.
  if (isFetched) void keptFile().then((file) => file && startUpdate(file))
}

export const closeUpdate = () => (update.shown = false)

function withdraw() {
  Object.assign(update, { shown: false, percent: 0 })
  force(false)
}

const addressOf = ({ packageUrl }: UpdateRecord) =>
  isWebAddress(packageUrl) ? packageUrl : `${serverUrl}${packageUrl}`

async function isGenuine(file: File, { fileMd5 }: UpdateRecord) {
  return (await md5(file)) === fileMd5.toLowerCase()
}

async function keptFile() {
  const path = storage.get(pathKey)
  return path ? findKeptFile(path).catch(() => undefined) : undefined
}

async function keptPackage(record: UpdateRecord) {
  const file = record.fileMd5 ? await keptFile() : undefined
  return file && (await isGenuine(file, record)) ? file : undefined
}

/** No package to install. Nobody is told when it was fetched without asking. */
class FetchFailure extends Error {}

/** What arrives is installed only when it is what the server announced. */
async function fetchPackage(record: UpdateRecord) {
  const address = addressOf(record)
  if (!record.fileMd5 && !address.startsWith('https://') && !address.startsWith(`${serverUrl}/`)) {
    throw new FetchFailure('无法确认更新包的来源，已停止更新')
  }
  await forgetPackage()
  const file = await download(address, {
    onProgress: (percent, loaded, total) => Object.assign(update, { percent, loaded, total }),
  }).catch(() => {
    throw new FetchFailure('下载失败，请检查网络后重试')
  })
  if (record.fileMd5 && !(await isGenuine(file, record))) throw new FetchFailure('更新包不完整，已停止安装，请重试')
  // Without room for a copy the next try downloads again.
  storage.set(pathKey, await keepFile(file).catch(() => ''))
  return file
}

async function forgetPackage() {
  const path = storage.get(pathKey)
  storage.set(pathKey, '')
  if (path) await dropKeptFile(path).catch(() => undefined)
}

async function install(file: File, record: UpdateRecord) {
  if (record.packageType === 'apk') {
    const { confirm } = await showModal({ content: '最新安装包下载完成！', confirmText: '安装' })
    if (confirm) await installPackage(file, 'apk')
    return
  }
  await installPackage(file, 'wgt')
  await forgetPackage()
  // Whoever has closed or left the prompt, or never saw it, is busy with something else: it counts from the next start on.
  if (!update.shown || !prompting.has(topPage()!)) return withdraw()
  await restartApp()
  location.reload()
}

/** Fetches the offered package, unless the phone holds it already, and installs it. `fetched`: known to be that one. */
export async function startUpdate(fetched?: File) {
  const { record } = update
  if (!record || update.busy) return
  Object.assign(update, { busy: true, percent: 0, loaded: 0, total: 0 })
  try {
    if (!isInstallable(record)) throw new Error('浏览器中不能安装更新，请在手机应用中更新')
    const file = fetched ?? (await keptPackage(record)) ?? (await fetchPackage(record))
    update.percent = 100
    await install(file, record)
  } catch (error) {
    update.percent = 0
    if (!update.shown && error instanceof FetchFailure) console.error('silent update failed', error)
    else {
      await showModal({ title: '更新失败', content: (error as Error).message, showCancel: false })
    }
    // Who cannot update here may still use the app.
    if (!isInstallable(record)) force(false)
  } finally {
    update.busy = false
  }
}
