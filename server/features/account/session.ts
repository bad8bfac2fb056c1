/*
 * Opens, renews and ends sessions. Password, texted code and WeChat identity each have their own
 * way to find an account, then meet in `signIn`, which refuses or opens a session and answers with
 * its tokens. All three first check that the call carries the app's credentials. Wrong passwords
 * are counted per account in a table which the retrieval of a password shares and resets.
 */
import { clientCredentials } from '../../../src/config/standIn'
import type { Account } from '../../core/accounts'
import { closeSessions, openSession, renewAccess, sessionOf } from '../../core/live'
import { passwordFits, readPassword } from '../../core/passwords'
import { refuse } from '../../core/refusal'
import type { Call } from '../../core/routes'
import { bare, type Server } from '../../core/server'
import { department } from '../../city/departments'
import { puzzlesOf } from '../captcha/puzzles'

/** After as many wrong passwords in a row an account asks for the slider captcha. */
const guesses = 5

/** Signing in, staying signed in and signing out. */
export default (server: Server) => {
  const { accounts } = server
  const puzzles = puzzlesOf(server)
  const guessed = server.table<{ userId: number; times: number }>('wrongPasswords')
  // Must be set, for the count is written in calls which then end in a refusal.
  guessed.outlastsRefusal = true

  // Signing in and refreshing give the same answer. Roles and permissions share one list, told
  // apart by the prefix `ROLE_`; without a department `orgaId` is 0.
  function tokens(account: Account, accessToken: string, refreshToken: string) {
    const { userId, username, nickname, phone, avatar, sex, deptId, idcard, jobtitle } = account
    return bare({
      access_token: accessToken,
      refresh_token: refreshToken,
      token_type: 'bearer',
      user_info: {
        id: userId,
        username,
        nickname,
        phone,
        avatar,
        sex,
        deptId,
        idcard,
        jobtitle,
        orgaId: department(deptId)?.parentId ?? 0,
        tenantId: 1,
        authorities: [
          ...accounts.rolesOf(account).map(({ roleId }) => ({ authority: `ROLE_${roleId}` })),
          ...accounts.permissionsOf(account).map((authority) => ({ authority })),
        ],
      },
    })
  }

  // These refusals are shown on the login page: 401, 424 and 426 would lay the session dialogs over it.
  function signIn(account: Account | undefined, refusal: string, status: number) {
    // An unknown name and a wrong password both arrive as undefined, so the answer does not tell
    // which it was.
    if (!account) throw refuse(refusal, status)
    if (account.lockFlag !== '0') throw refuse('该账号已注销，无法登录', status)
    const { accessToken, refreshToken } = openSession(account.userId)
    return tokens(account, accessToken, refreshToken)
  }

  function refresh(refreshToken: string) {
    // An unknown token gives no session and hence no account, and is refused like a closed
    // account. Otherwise only the access token is new; the refresh token stays the same.
    const session = sessionOf('refresh', refreshToken)
    const account = session && accounts.find(session.userId)
    if (!account || account.lockFlag !== '0') throw refuse('登录状态已过期', 424)
    return tokens(account, renewAccess(session), refreshToken)
  }

  const fromApp = ({ request }: Pick<Call, 'request'>) => {
    if (request.headers.get('authorization') !== `Basic ${clientCredentials}`) throw refuse('应用未获授权', 500)
  }

  server.open.post('auth/oauth/token', (call) => {
    fromApp(call)
    const { grant_type, refresh_token = '' } = call.query
    if (grant_type === 'refresh_token') return refresh(refresh_token)
    const { username = '', password, code } = call.body<{ username: string; password: string; code: string }>()
    const account = accounts.byNameOrPhone(username)
    const wrong = guessed.rows.find(({ userId }) => userId === account?.userId)
    // A code that is sent must hold, needed or not. Without one the count decides: the fifth wrong
    // password in a row makes it 5, so the sixth try is asked for the slider, even with the right
    // password.
    if (code ? !puzzles.proves(code) : wrong && wrong.times >= guesses)
      return bare({ code: 1, msg: '请先完成滑块验证', data: 'blockPuzzle' }, 500)
    const typed = readPassword(password)
    const right = account && typed !== undefined && passwordFits(account, typed)
    // The right password starts the count again at 0. Names without an account are not counted.
    if (wrong) wrong.times = right ? 0 : wrong.times + 1
    else if (account && !right) guessed.add({ userId: account.userId, times: 1 })
    return signIn(right ? account : undefined, '用户名或密码错误', 500)
  })

  server.open.post('auth/mobile/token/sms', (call) => {
    fromApp(call)
    const { mobile = '' } = call.body<{ mobile: string }>()
    // `SMS@13800000003:1234` gives the phone 13800000003 and the code 1234; any other form leaves
    // both empty.
    const [, phone = '', code = ''] = /^SMS@(\d+):(.*)$/.exec(mobile) ?? []
    server.codes.use('login', phone, code, 401)
    return signIn(accounts.byPhone(phone), '用户不存在', 401)
  })

  server.open.post('auth/mobile/token/wx', (call) => {
    fromApp(call)
    const [, kind, id] = /^(WX|MINI)@(.+)$/.exec(call.body<{ mobile: string }>().mobile ?? '') ?? []
    const field = kind === 'MINI' ? 'miniOpenid' : 'wxOpenid'
    // Without an id nothing is searched, as undefined could match accounts that were never bound.
    // The pattern wants at least one character, so the empty text left by unbinding does not match
    // either.
    const account = id ? accounts.all.find((one) => one[field] === id) : undefined
    return signIn(account, '未绑定登录账号，请使用密码登录后绑定', 401)
  })

  // Open, for a session that has ended already is no reason to ask for a new one.
  server.open.delete('auth/token/logout', ({ session }) => {
    // Ends this very session; others of the same account go on.
    if (session) closeSessions((other) => other === session)
    return true
  })
}
