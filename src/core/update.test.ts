/*
 * Drives the update flow with a fake phone whose kept files live in a map, and with a mocked
 * version API. `offered` plays one check against the server, `startUpdate` the tap on the button,
 * and `question` and `answer` read and settle the dialog that opens. The reactive `update` object,
 * the tab links and the phone's storage belong to modules and outlive a test, so the order of
 * calls inside a test matters.
 */
import { createPinia, setActivePinia } from 'pinia'
import { beforeEach, expect, test, vi } from 'vitest'
import { mobileVersionApi, type UpdateRecord } from '@/api/core/mobileversion'
import { serverUrl } from '@/config'
import { shown } from '@/platform/feedback'
import { type OpenPage, pages } from '@/platform/pages'
import { storage } from '@/platform/storage'
import { checkForUpdate, closeUpdate, prompting, startUpdate, update } from './update'

vi.mock('@/api/core/mobileversion', () => ({ mobileVersionApi: { checkApp: vi.fn() } }))
/**
 * `vi.mock` is lifted above the imports, so its factory can use just what `vi.hoisted` has created
 * by then.
 */
const restartApp = vi.hoisted(() => vi.fn())
vi.mock('./startUp', () => ({ restartApp }))

/** "abc" and its digest. */
const arriving = new File(['abc'], 'app.wgt')
/**
 * Upper case on purpose: `md5` yields lower case, and `isGenuine` has to lower the announced
 * digest before it compares.
 */
const fileMd5 = '900150983CD24FB0D6963F7D28E17F72'

const kept = new Map<string, File>()
const installPackage = vi.fn()
const download = vi.fn(async (_address: string) => arriving)

beforeEach(() => {
  setActivePinia(createPinia())
  kept.clear()
  vi.clearAllMocks()
  shown.questions = []
  // With `percent` left at 100, the next offer could pass for a package already fetched.
  Object.assign(update, { record: undefined, shown: false, percent: 0 })
  window.velmoraPhone = {
    installPackage,
    download,
    keptFiles: {
      // The comma expression stores the file and returns its name, which then serves as the path
      // for `find` and `drop`.
      keep: async (file) => (kept.set(file.name, file), file.name),
      find: async (path) => kept.get(path),
      drop: async (path) => void kept.delete(path),
    },
  }
})

async function offered(record: Partial<UpdateRecord> | undefined, asked = false) {
  const full = { isForcedUpdate: 0, packageType: 'wgt', packageUrl: '/app.wgt', versionNum: '2.0', fileMd5, ...record }
  vi.mocked(mobileVersionApi.checkApp).mockResolvedValue({ code: 0, data: record ? (full as UpdateRecord) : null })
  await checkForUpdate(asked)
}

const question = () => (shown.questions[0]?.kind === 'modal' ? shown.questions[0].modal.content : undefined)
/**
 * `startUpdate` hangs on its dialog until this answer. Waiting for `busy` to fall matters because
 * a call made earlier returns at once without doing anything.
 */
async function answer(confirm: boolean) {
  shown.questions[0]!.answer({ confirm, content: '' } as never)
  await vi.waitFor(() => expect(update.busy).toBe(false))
}

test('without a newer version only the one who asked hears of it', async () => {
  await offered(undefined)
  expect(question()).toBeUndefined()
  // Not awaited: `checkForUpdate` ends only after its dialog is answered, which nobody does here.
  void offered(undefined, true)
  await vi.waitFor(() => expect(question()).toContain('最新版本，无需更新'))
})

test('a refusal is told to the one who asked', async () => {
  vi.mocked(mobileVersionApi.checkApp).mockResolvedValue({ code: 1, msg: '系统维护中', data: null })
  await checkForUpdate()
  expect(shown.toast).toBeUndefined()
  await checkForUpdate(true)
  expect(shown.toast?.text).toBe('系统维护中')
})

test.each([
  ['of the users choice', { isForcedUpdate: 0 }, true, true],
  ['forced', { isForcedUpdate: '1' }, true, false],
  ['silent', { isForcedUpdate: 2 }, false, false],
])('an update %s', async (_, record, dialog, closable) => {
  await offered(record)
  expect([update.shown, update.shown && update.closable]).toEqual([dialog, closable])
  // A forced update points the second and third tabs at the home page, so their links equal the
  // first one's.
  if (record.isForcedUpdate === '1') expect(pages.tabLinks[2]).toBe(pages.tabLinks[0])
  // The silent one is installed without a word and without a restart.
  if (!dialog) await vi.waitFor(() => expect(installPackage).toHaveBeenCalledWith(arriving, 'wgt'))
  expect(restartApp).not.toHaveBeenCalled()

  // An answer without a record withdraws the earlier offer: the dialog closes and the tabs get
  // their own links back.
  await offered(undefined)
  expect([update.shown, pages.tabLinks[2] === pages.tabLinks[0]]).toEqual([false, false])
})

test.each([
  ['waits for it', () => undefined, 1],
  ['has closed the prompt', closeUpdate, 0],
  ['has gone on to another page', () => (pages.stack = []), 0],
])('whoever %s is interrupted by a restart or not', async (_, meanwhile, restarts) => {
  pages.stack = [{} as OpenPage]
  prompting.add(pages.stack[0]!)
  await offered({ isForcedUpdate: 1 })
  const installed = startUpdate()
  // `startUpdate` has so far run only to its first `await`, so this happens before the
  // installation. `install` looks at the prompt and the top page afterwards, and the package is
  // installed in all three cases.
  meanwhile()
  await installed
  expect([installPackage.mock.calls.length, restartApp.mock.calls.length]).toEqual([1, restarts])
})

test('a package that is not what the server announced is refused, and the button comes back', async () => {
  await offered({ fileMd5: '0'.repeat(32), isForcedUpdate: 1 })
  void startUpdate()
  await vi.waitFor(() => expect(question()).toContain('不完整'))
  await answer(true)
  // The digest is compared before `keepFile`, so a wrong package is neither installed nor kept.
  expect([installPackage.mock.calls.length, kept.size]).toEqual([0, 0])
})

test('a browser that cannot install a forced update lets the user go on', async () => {
  delete window.velmoraPhone!.installPackage
  await offered({ isForcedUpdate: 1 })
  void startUpdate()
  await vi.waitFor(() => expect(question()).toContain('浏览器中不能安装'))
  await answer(true)
  expect([update.closable, pages.tabLinks[2] === pages.tabLinks[0], download.mock.calls.length]).toEqual([
    true,
    false,
    0,
  ])
})

test('without a digest only a safe address or the own server counts', async () => {
  await offered({ fileMd5: '', packageUrl: 'http://a.example/app.wgt' })
  void startUpdate()
  await vi.waitFor(() => expect(question()).toContain('无法确认更新包的来源'))
  await answer(true)
  expect(download).not.toHaveBeenCalled()
})

test('a package that the phone holds already is installed without fetching it again', async () => {
  await offered({ packageType: 'apk' })
  void startUpdate()
  await vi.waitFor(() => expect(question()).toBe('最新安装包下载完成！'))
  expect(download.mock.calls[0]![0]).toBe(`${serverUrl}/app.wgt`)
  // Declining ends the run but leaves the file and its stored path, so the second start finds the
  // package, checks its digest and skips the download.
  await answer(false)

  void startUpdate()
  await vi.waitFor(() => expect(question()).toBe('最新安装包下载完成！'))
  await answer(true)
  expect([download.mock.calls.length, installPackage.mock.calls.length, storage.get('appUpdatefilePath')]).toEqual([
    1,
    1,
    'app.wgt',
  ])
})

test.each([
  ['the same package is offered again without fetching it', '2.0', '最新安装包下载完成！'],
  ['a newer one waits for a tap', '2.1', undefined],
])('after an installation was put off %s', async (_, versionNum, asks) => {
  const record = { packageType: 'apk', fileMd5: '' } as const
  await offered(record)
  void startUpdate()
  await vi.waitFor(() => expect(question()).toBe('最新安装包下载完成！'))
  // A declined installation leaves `percent` at 100. The next offer counts as fetched only if
  // address and version match too: 2.0 after 2.0 asks again, 2.1 does not.
  await answer(false)

  await offered({ ...record, versionNum }, true)
  // A fixed pause, since `waitFor` can't show that a question stays away: it would succeed before
  // one had time to open.
  await new Promise((resolve) => setTimeout(resolve, 20))
  expect([question(), download.mock.calls.length]).toEqual([asks, 1])
  if (asks) await answer(false)
})
