/*
 * Runs `scanPlaceCode` against a faked `fetch` that plays both the sign-in and the look-up of
 * places. The fake notes each request in `signIns` or `lookUps`, and the switches `accepts` and
 * `grants` decide its answers. Because the module under test remembers which accounts are spent,
 * tests load it anew through `freshStart` before they scan.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { placeServer } from '@/config/standIn'
import { storage } from '@/platform/storage'
// Read once ahead, so that no test waits for it.
import './placeCode'

const navTo = vi.hoisted(() => vi.fn())
vi.mock('./navigation', () => ({ navTo }))

/**
 * The empty `sqBmId` makes the choice of `deptId` fall through to `jdBmId`, hence the 31 expected
 * below.
 */
const place = { id: 3, placeName: '超市', sqBmId: '', jdBmId: 31, xsqBmId: 3, placeCityId: 2 }
/** What the server answers: sign-ins by user name, look-ups by token. */
let signIns: string[]
let lookUps: string[]
let accepts: (token: string) => boolean
let grants: boolean

beforeEach(() => {
  signIns = []
  lookUps = []
  accepts = () => true
  grants = true
  navTo.mockClear()
  vi.stubGlobal('fetch', async (address: string, { headers, body }: RequestInit) => {
    // Only a sign-in carries a body; a look-up is known by its lack of one.
    if (body) {
      signIns.push((body as URLSearchParams).get('username')!)
      return Response.json(grants ? { access_token: `of ${signIns.at(-1)}` } : {}, { status: grants ? 200 : 401 })
    }
    const token = (headers as Record<string, string>).Authorization!
    lookUps.push(`${address} ${token}`)
    // A 500 with code 1 must not pass for a refused token, which takes status 424 as well.
    if (address.includes('broken')) return Response.json({ code: 1 }, { status: 500 })
    return accepts(token) ? Response.json({ code: 0, data: place }) : Response.json({ code: 1 }, { status: 424 })
  })
})

/** The app as it starts: every service account still untried. */
async function freshStart() {
  // `settings` has to be filled before './placeCode' is imported, since that module copies the
  // accounts as it loads. `shown` also comes from the new set of modules, or it would not see the
  // toasts.
  vi.resetModules()
  const { settings } = await import('@/config/settings')
  settings.placeServer = placeServer
  const { shown } = await import('@/platform/feedback')
  return { ...(await import('./placeCode')), shown }
}

test('one sign-in serves all scans, and the place fills a new inspection', async () => {
  const { scanPlaceCode } = await freshStart()
  await scanPlaceCode('a/b')
  await scanPlaceCode('4')
  expect(signIns).toHaveLength(1)
  expect(lookUps[0]).toBe(`/place/epidemiccontrol/dxplacecode/a%2Fb Bearer of ${signIns[0]}`)
  const [page, query, gate] = navTo.mock.calls[0]!
  expect([page, gate, query.code]).toEqual(['views/core/workflow/workflowYwMain/workflowApply', '0', 'cvra_csxj'])
  // `toEqual` takes an undefined `id` for a missing one, and JSON leaves it out: the form must not
  // carry the id of the place.
  expect(JSON.parse(query.formData)).toEqual({ ...place, id: undefined, deptId: 31 })
})

test('a refused token is replaced through another account', async () => {
  const { scanPlaceCode } = await freshStart()
  storage.set('dxplacecode_access_token', 'old')
  accepts = (token) => token !== 'Bearer old'
  await scanPlaceCode('4')
  // Two look-ups, one with the old token and one with the new, but a single sign-in and a single
  // page opened.
  expect([lookUps.length, signIns.length, navTo.mock.calls.length]).toEqual([2, 1, 1])
})

test.each([
  ['offline', () => Promise.reject(new TypeError('offline'))],
  ['502', async () => new Response('Bad Gateway', { status: 502 })],
])('accounts that got no answer are tried again: %s', async (says, noAnswer) => {
  const { scanPlaceCode } = await freshStart()
  const answers = fetch
  vi.stubGlobal('fetch', noAnswer)
  // As many failures as there are accounts: if a failed call used its account up, none would be
  // left for the scan that follows.
  for (const id of placeServer.accounts) await expect(scanPlaceCode(id)).rejects.toThrow(says)
  vi.stubGlobal('fetch', answers)
  await scanPlaceCode('4')
  expect(navTo).toHaveBeenCalledOnce()
})

test('failures are told: no account left, a place that is not found', async () => {
  const { scanPlaceCode, shown } = await freshStart()
  grants = false
  await scanPlaceCode('4')
  // Accounts are drawn at random, so the names are sorted before they are compared; the configured
  // list has to be in sorted order itself.
  expect([signIns.toSorted(), shown.toast?.text]).toEqual([placeServer.accounts, '系统错误！'])
  // Imported only now, to reach the same event module on which the fresh './placeCode' listens for
  // 'restart'.
  const { emit } = await import('@/platform/events')
  emit('restart')
  await scanPlaceCode('4')
  expect(signIns).toHaveLength(2 * placeServer.accounts.length)
  storage.set('dxplacecode_access_token', 'good')
  await scanPlaceCode('broken')
  expect(shown.toast?.text).toBe('500获取场所码信息失败！')
})
