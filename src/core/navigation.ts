import { get } from '@/config'
import { type PageAddress, pageFromData, type PageUrl } from '@/config/pageTable'
import { codeFor } from '@/platform/code'
import { masked, showModal, showToast } from '@/platform/feedback'
import { navigateTo, redirectTo, switchTab, topPage } from '@/platform/pages'
import { expiring } from '@/platform/storage'
import { launchMiniProgram, weixinInstalled } from '@/platform/weixin'
import { useUserStore } from '@/store/user'
import { inTime } from '@/utils/inTime'
import { toQuery } from '@/utils/query'
import { renewIdentity } from './identity'

export const checkLogin = () => Boolean(expiring.get('AccessToken'))

/** "0": whoever is signed in; "1": only with a verified identity. Anything else opens without a gate. */
export type Gate = '0' | '1' | 0 | 1 | boolean | string | null | undefined

interface MiniProgram {
  id?: string
  type?: number
  path?: string
}

async function askThenOpen(content: string, confirmText: string, page: PageUrl) {
  const { confirm } = await showModal({ title: '温馨提示', content, confirmText, cancelText: '再逛会' })
  if (confirm) void navigateTo(page)
  return confirm
}

/** Whether the user goes to sign in. */
export const askToSignIn = (content: string) => askThenOpen(content, '去登录', get('loginUrl'))

/** The server need not tell the phone whom it has verified: it is asked before anybody is sent there again. */
async function askToVerify(goOn: () => unknown) {
  const page = topPage()
  const isKnown = await masked(() => inTime(renewIdentity(), 10_000))
  const { userId, permissions } = useUserStore()
  if (!userId || topPage() !== page) return
  if (permissions.DXROLE_REALNAME) goOn()
  else if (!isKnown) showToast('连接不上服务器，请检查网络')
  else {
    const application = '/views/cityservice/member/real/authentication'
    void askThenOpen('你还没有进行实名认证，请进行实名认证。', '去认证', application)
  }
}

/**
 * Whether the gate lets the user through; if not, it says why and offers the way. `goOn` follows where only the server
 * knew that it does.
 */
export function passes(gate: Gate, goOn = () => {}): boolean {
  const level = typeof gate === 'boolean' ? Number(gate) : gate
  if (!['0', '1'].includes(String(level))) return true
  const { userId, permissions } = useUserStore()
  if (!userId) {
    void askToSignIn('你还没有登录，这个功能需要登录后才能使用')
    return false
  }
  if (String(level) === '1' && !permissions.DXROLE_REALNAME) {
    void askToVerify(goOn)
    return false
  }
  return true
}

function miniProgramOf(path: string | MiniProgram): MiniProgram | undefined {
  if (typeof path === 'object') return path
  if (!path.trimStart().startsWith('{')) return undefined
  try {
    return JSON.parse(path) as MiniProgram
  } catch {
    return undefined
  }
}

function openMiniProgram({ id, type = 0, path = '' }: MiniProgram) {
  if (!id) return showToast('缺少必要参数')
  if (!weixinInstalled()) showToast('没有找到微信')
  else launchMiniProgram({ id, type, path })
  return true
}

/** The scanner knows places, records and workflows: nobody waits for all that before scanning. */
const openScanner = async () => (await codeFor(() => import('./scan')))?.scan()

/**
 * The one way from page to page. Paths carry no leading "/". A tab is switched to and drops the query.
 * Answers true when something opened, nothing when the gate stopped it.
 */
export function navTo(
  path: PageAddress | '/scan' | '' | MiniProgram | undefined,
  query?: object | null,
  gate?: Gate,
  mode: 'navigateTo' | 'redirectTo' = 'navigateTo',
): boolean | void {
  if (!path) return false
  if (!passes(gate, () => navTo(path, query, gate, mode))) return
  const miniProgram = miniProgramOf(path)
  if (miniProgram) return openMiniProgram(miniProgram) || undefined
  if (path === '/scan') return void openScanner()
  if (get('tabBarLinks').includes(path as PageAddress)) {
    void switchTab(pageFromData(`/${path as string}`))
    return true
  }
  const search = toQuery(query ?? {})
  const open = { navigateTo, redirectTo }[mode]
  if (open) void open(pageFromData(`/${path as string}${search && `?${search}`}`))
  return true
}
