/*
 * Runs the real navTo with page changes and the identity request mocked, and reads the outcome
 * from the question on screen, the toast and the mocked page calls. Each test starts as a visitor
 * with a fresh store, no open question and no toast. By default the identity request answers true,
 * which stands for a server that was reached.
 */
import { createPinia, setActivePinia } from 'pinia'
import { beforeEach, expect, it, vi } from 'vitest'
import type { UserInfo } from '@/api/auth'
import { pageFromData } from '@/config/pageTable'
import { dismissQuestion, shown } from '@/platform/feedback'
import { navigateTo, pages, redirectTo, setTabBadge, switchTab } from '@/platform/pages'
import { useUserStore } from '@/store/user'
import { renewIdentity } from './identity'
import { type Gate, navTo } from './navigation'

// Only the moves are replaced: topPage and the badges, which these tests also rely on, stay real.
vi.mock('@/platform/pages', async (load) => ({
  ...(await load<object>()),
  navigateTo: vi.fn(),
  redirectTo: vi.fn(),
  switchTab: vi.fn(),
}))

vi.mock('./identity', () => ({ renewIdentity: vi.fn(async () => true) }))

const signInAs = (...authorities: string[]) =>
  (useUserStore().userInfo = { id: 2, authorities: authorities.map((authority) => ({ authority })) } as UserInfo)
const asked = () => {
  // False without a modal; otherwise the word found in its text tells a sign-in question from a
  // verification one.
  const question = shown.questions[0]
  return question?.kind === 'modal' && /登录|实名/.exec(question.modal.content!)?.[0]
}

beforeEach(() => {
  while (dismissQuestion());
  vi.clearAllMocks()
  shown.toast = undefined
  setActivePinia(createPinia())
})

// A row without visitor or newcomer expects the gate to let that user through; 0 and false act
// like '0', 1 and true like '1'.
it.each<{ gate: Gate; visitor?: string; newcomer?: string }>([
  { gate: undefined },
  { gate: '' },
  { gate: '2' },
  ...(['0', 0, false] as const).map((gate) => ({ gate, visitor: '登录' })),
  ...(['1', 1, true] as const).map((gate) => ({ gate, visitor: '登录', newcomer: '实名' })),
])('gate $gate stops visitors for "$visitor", newcomers for "$newcomer"', async ({ gate, visitor, newcomer }) => {
  const tries = async (stoppedFor?: string) => {
    expect(navTo('views/core/task/list', null, gate)).toBe(stoppedFor ? undefined : true)
    // The verification question comes only after renewIdentity has answered, so the check has to
    // wait for it.
    await vi.waitFor(() => expect(asked()).toBe(stoppedFor ?? false))
    while (dismissQuestion());
  }
  await tries(visitor)
  signInAs('ROLE_3')
  await tries(newcomer)
  signInAs('DXROLE_REALNAME')
  await tries()
})

it('whom the server has verified without telling the phone goes on; without an answer nobody is asked to be verified', async () => {
  signInAs('ROLE_3')
  vi.mocked(renewIdentity).mockResolvedValueOnce(false)
  navTo('views/core/task/list', null, '1')
  await vi.waitFor(() => expect(shown.toast?.text).toContain('连接不上服务器'))
  // The renewal itself brings the role, so askToVerify calls goOn, which runs navTo again with the
  // same arguments.
  vi.mocked(renewIdentity).mockImplementationOnce(async () => !!signInAs('DXROLE_REALNAME'))
  navTo('views/core/task/list', null, '1')
  await vi.waitFor(() => expect(navigateTo).toHaveBeenCalledExactlyOnceWith('/views/core/task/list'))
  expect(asked()).toBe(false)
})

it('pushes or replaces pages, switches to tabs, and opens nothing without a path', () => {
  expect(navTo('views/core/task/list', { name: '甲&乙', no: 0, none: undefined })).toBe(true)
  expect(navigateTo).toHaveBeenCalledExactlyOnceWith('/views/core/task/list?name=%E7%94%B2%26%E4%B9%99&no=0')
  expect(navTo('views/core/task/list', null, '', 'redirectTo')).toBe(true)
  expect(redirectTo).toHaveBeenCalledExactlyOnceWith('/views/core/task/list')
  expect(navTo('pages/msg/index', { a: 1 })).toBe(true)
  expect(switchTab).toHaveBeenCalledExactlyOnceWith('/pages/msg/index')
  expect(navTo('')).toBe(false)
})

it('starts a mini-program where WeChat is', () => {
  // Text that starts with a brace is parsed as a mini-program; without an id nothing opens, so the
  // answer is not true.
  expect(navTo(pageFromData('{"path":"x"}'))).toBeUndefined()
  expect(shown.toast?.text).toBe('缺少必要参数')
  // Without WeChat the answer is still true, and only the toast tells the user.
  expect(navTo(pageFromData('{"id":"gh_1"}'))).toBe(true)
  expect(shown.toast?.text).toBe('没有找到微信')
  const launchMiniProgram = vi.fn()
  window.velmoraPhone = { weixin: { installed: true, launchMiniProgram, share: vi.fn(), signIn: vi.fn() } }
  navTo({ id: 'gh_1', path: 'x' })
  // The type was left out and falls back to 0.
  expect(launchMiniProgram).toHaveBeenCalledWith({ id: 'gh_1', type: 0, path: 'x' })
})

it('a badge ends at 99', () => {
  const badges = [0, -1, 7, 99, 100].map((count) => {
    setTabBadge(1, count)
    return pages.badges[1]
  })
  expect(badges).toEqual(['', '', '7', '99', '99+'])
})
