/*
 * Adds the calls with which people look up, change and close their own account and bind it to
 * WeChat. Proving a phone takes two calls: one sends a code for a purpose and a number, a later
 * one uses it with the same two, so the purpose must be spelled alike in both. The login code is
 * used where sessions are opened, not here. Calls under `server.open` do without a signed-in user;
 * the others get theirs as `user` and change that account directly.
 */
import type { MemberRecord } from '../../../src/api/cityservice/memberinfo'
import { closeSessions, type Session } from '../../core/live'
import type { Account } from '../../core/accounts'
import { newPassword, passwordFits } from '../../core/passwords'
import { refuse } from '../../core/refusal'
import type { Server } from '../../core/server'
import { department } from '../../city/departments'

interface PasswordChoice {
  newpassword1: string
  newpassword2: string
}

/**
 * Refuses a missing password first, then two that differ; only then does `newPassword` turn the
 * choice into what is stored on the account.
 */
function chosenPassword({ newpassword1, newpassword2 }: Partial<PasswordChoice>, request: Request): string {
  if (!newpassword1) throw refuse('请填写新密码')
  if (newpassword1 !== newpassword2) throw refuse('两次输入的密码不一致')
  return newPassword(newpassword1, request)
}

/** What people do with their own account, and the codes that prove whose phone it is. */
export default (server: Server) => {
  const { accounts, codes } = server
  const members = server.table<MemberRecord>('cityservice/memberinfo')
  const guessed = server.table<{ userId: number; times: number }>('wrongPasswords')
  // With `user` given, their own number is refused with its own text; `isTaken` alone would blame
  // another account for it.
  const freePhone = (phone: string, user?: Account) => {
    if (phone && user?.phone === phone) throw refuse('该手机号与当前绑定的手机号相同')
    if (accounts.isTaken(phone)) throw refuse('该手机号已被其他账号使用')
  }
  const knownPhone = (phone: string) => {
    if (!accounts.isTaken(phone)) throw refuse('该手机号未注册')
  }
  /** On every other phone; on this one the app signs out by itself. */
  const signOutElsewhere = (account: Account, here?: Session) =>
    closeSessions((session) => session.userId === account.userId && session !== here)

  server.get('admin/user/info', ({ user }) => {
    const own = department(user.deptId)
    const above = department(own?.parentId)
    const roles = accounts.rolesOf(user).map(({ roleId }) => roleId)
    // Taken out so that the password does not go into the answer.
    const { password: _, ...account } = user
    return {
      sysUser: { ...account, roles },
      sysDept: own && { deptId: own.deptId, name: own.name, deptLevel: own.deptLevel },
      sysOrga: above && { deptId: above.deptId, name: above.name },
      roles,
    }
  })

  server.open.get('admin/mobile/:phone', ({ params }) => {
    knownPhone(params.phone)
    codes.send('login', params.phone)
  })
  server.open.get('admin/mobile/register/:phone', ({ params }) => {
    freePhone(params.phone)
    codes.send('register', params.phone)
  })
  server.open.get('admin/mobile/retrieve/:phone', ({ params }) => {
    knownPhone(params.phone)
    codes.send('retrieve', params.phone)
  })
  server.get('admin/mobile/bindPhone/:phone', ({ params, user }) => {
    freePhone(params.phone, user)
    // The way to the page on which it is typed leads through here: who comes again has it at hand.
    if (!codes.isNew('bindPhone', params.phone)) codes.send('bindPhone', params.phone)
  })
  server.get('admin/mobile/unBindWX/:phone', ({ params, user }) => {
    if (params.phone !== user.phone) throw refuse('请使用账号绑定的手机号')
    codes.send('unBindWX', params.phone)
  })
  // Answers 1 or 0 and refuses neither, unlike the calls that send codes.
  server.open.get('admin/user/checkPhoneIsReserve/:phone', ({ params }) => (accounts.isTaken(params.phone) ? 1 : 0))

  server.put('admin/user/editphone', ({ body, user }) => {
    const { phone = '', smsCode } = body<{ phone: string; smsCode: string }>()
    // Sent again with another code, since the answer was lost.
    if (phone && phone === user.phone) return
    // Checked again, since somebody else may have taken the number after the code was sent.
    freePhone(phone)
    codes.use('bindPhone', phone, smsCode)
    const own = accounts.renumber(user, phone)
    // Member records hold the number as well, so what `renumber` returns is copied into each
    // record of this user.
    for (const member of members.rows.filter(({ userId }) => userId === user.userId)) Object.assign(member, own)
    server.push(user.userId, { type: 'member' })
  })
  server.put('admin/user/editavatar', ({ body, user }) => {
    const { avatar = '' } = body<{ avatar: string }>()
    // Takes only the path of an uploaded file, not an address elsewhere; an empty one is refused,
    // too.
    if (!avatar.startsWith('/admin/sys-file/')) throw refuse('请先上传头像')
    user.avatar = avatar
  })
  server.put('admin/user/editpass', ({ body, user, session, request }) => {
    const form = body<PasswordChoice & { password: string }>()
    // It holds already where the answer to the change was lost.
    if (passwordFits(user, form.newpassword1 ?? '')) return
    if (!passwordFits(user, form.password ?? '')) throw refuse('原密码错误')
    user.password = chosenPassword(form, request)
    signOutElsewhere(user, session)
  })
  server.open.put('admin/user/findpass', ({ body, request }) => {
    const form = body<PasswordChoice & { phone: string; smsCode: string }>()
    const phone = form.phone ?? ''
    // Comes before the code is used, so a typing mistake in the new password is refused first.
    const password = chosenPassword(form, request)
    codes.use('retrieve', phone, form.smsCode)
    const account = accounts.byPhone(phone)
    if (!account) throw refuse('该手机号未注册')
    account.password = password
    // Nobody who has the phone need guess any more.
    for (const guess of guessed.having('userId', account.userId)) guess.times = 0
    // Without a session to spare, all sessions of the account end.
    signOutElsewhere(account)
  })
  server.put('admin/user/editlockFlag', ({ body, user }) => {
    // As text, so that both 9 and "9" are accepted.
    if (String(body().lockFlag) !== '9') throw refuse('只能注销自己的账号')
    // What nobody else takes over comes to them, and nobody in the app can appoint another one.
    const [admin, ...others] = accounts.having('ROLE_ADMIN')
    // With a single administrator `others` is empty and closing is refused; with two it holds one
    // and either may leave.
    if (admin?.userId === user.userId && !others.length) throw refuse('您是唯一的系统管理员，请先增加其他管理员再注销')
    accounts.close(user)
    // Ends the session of this call as well, unlike a change of password.
    closeSessions(({ userId }) => userId === user.userId)
  })

  const openIds = { WX: 'wxOpenid', MINI: 'miniOpenid' } as const
  // Chooses the account field by the kind of binding; any other kind is refused, so no other field
  // can be written.
  const openIdField = (state = '') => {
    if (state !== 'WX' && state !== 'MINI') throw refuse('无法识别的绑定类型')
    return openIds[state]
  }
  server.post('admin/social/bind', ({ body, user }) => {
    const { state, code } = body<{ state: string; code: string }>()
    const field = openIdField(state)
    if (!code) throw refuse('没有取得微信身份')
    // One identity belongs to one account, since signing in with it takes the first account found.
    // Binding one's own again passes.
    if (accounts.all.some((other) => other !== user && other[field] === code)) throw refuse('该微信已绑定其他账号')
    user[field] = code
    return true
  })
  server.post('admin/social/unbind', ({ body, user }) => {
    const { state, code } = body<{ state: string; code: string }>()
    const field = openIdField(state)
    // `code` means two things: for WX the texted code sent to the user's phone, for MINI the bound
    // identity itself. If the latter differs, the answer is false and nothing changes.
    if (field === 'wxOpenid') codes.use('unBindWX', user.phone, code)
    else if (user[field] !== code) return false
    user[field] = ''
    return true
  })
}
