/*
 * Keeps the record of the person behind an account and decides whether that person is verified.
 * Registration and a later application both pass through told, which checks the form, and then
 * through review, which queues the record. A timer picks up what is due and hands it to decide,
 * which copies the identity to the account if faultOf finds nothing. Name, identity number and
 * department thus exist in both the record and the account, and have to be changed together.
 */
import type { MemberRecord } from '../../../src/api/cityservice/memberinfo'
import { readJson } from '../../../src/utils/readJson'
import type { Account } from '../../core/accounts'
import type { SysFile } from '../../core/files'
import { means } from '../../core/holders'
import { newPassword } from '../../core/passwords'
import { refuse } from '../../core/refusal'
import type { Server } from '../../core/server'
import { department, deptOf, pathTo } from '../../city/departments'
import { isIdCard } from '../../../src/utils/idCard'
import { readIdNumber } from '../../city/people'
import { tell } from '../messages/tell'
import { readCard } from '../ocr'

/**
 * The least wait before a decision; the timer looks every half second, so it can take slightly
 * longer.
 */
const reviewSeconds = 2

/** The name under which the photo of the identity card is stored. */
const photoOf = ({ sfzfj }: Partial<MemberRecord>) => readJson<SysFile[]>(sfzfj)?.[0]?.fileName ?? ''

/** The path as text begins where the tree of the page does. */
const placeOf = (deptId: unknown, written = '') => {
  // An unknown department is refused too, since undefined is not 1.
  const found = department(deptId)
  if (found?.deptShowTree !== 1) throw refuse('请选择所属辖区')
  const path = pathTo(deptId)
  // The commas put before both texts make a match begin at a whole name: for the path "A,BC,D" the
  // text "BC,D" is kept, while "C,D" is replaced by the full path.
  const whole = path.map(({ name }) => name).join(',')
  // orgaId is the department of level 3 on the path, or the topmost where there is none.
  return {
    deptId: found.deptId,
    orgaId: path.find(({ deptLevel }) => deptLevel === 3)?.deptId ?? path[0]!.deptId,
    ssxq: written && `,${whole}`.endsWith(`,${written}`) ? written : whole,
  }
}

/** The person behind a resident's account, and whether that person has been verified. */
export default (server: Server) => {
  const { accounts, codes } = server
  const members = server.table<MemberRecord>('cityservice/memberinfo')
  // The last record of the user counts; without one the result is undefined, which callers have to
  // handle.
  const memberOf = (userId: unknown) => members.having('userId', userId).at(-1)

  /** Of staff, the department says where they work: their residence leaves it alone. */
  const isStaff = (account: Account) => server.can(account, 'DXROLE_WORK')
  const homeOf = (account: Account) => (isStaff(account) ? deptOf('杨柳社区') : account.deptId)

  // Copies the account into a new record without a photo. placeOf throws if the home department is
  // not one shown in the tree, so the account needs such a department.
  const recordOf = (account: Account, smrzState: MemberRecord['smrzState']): Partial<MemberRecord> => ({
    userId: account.userId,
    username: account.username,
    nickname: account.nickname,
    phone: account.phone,
    idcard: account.idcard,
    ...readIdNumber(account.idcard),
    ...placeOf(homeOf(account)),
    sfzfj: '',
    smrzState,
    rejectExplain: '',
  })

  for (const account of accounts.all.filter(({ roles }) => /PEOPLE|REALNAME/.test(roles.join()))) {
    const verified = account.roles.includes('ROLE_REALNAME')
    const member = members.add(recordOf(account, verified ? '认证成功' : '待认证'))
    // This sample account shows what a failed verification looks like.
    if (account.username === 'refused')
      Object.assign(member, { smrzState: '认证失败', rejectExplain: '证件照片不清晰，请重新上传' })
  }

  // Returns the first fault as the text the person will read, or an empty one if the record
  // passes. The order matters: the number is checked before the photo is read, and the photo
  // before other accounts are compared.
  function faultOf(member: MemberRecord) {
    if (!isIdCard(member.idcard)) return '身份证号有误，请核对后重新提交'
    const card = readCard(server, photoOf(member))
    if (!card) return '证件照片不清晰，请重新上传'
    // Number and name must match the card exactly. told has already put the number in capitals, so
    // a typed "x" does no harm.
    if (card.idcard !== member.idcard || card.name !== member.nickname) return '填写的信息与证件照片不符'
    const others = members.rows.filter((other) => other !== member && other.idcard === member.idcard)
    // Just verified records block a number, not pending or failed ones. Those of accounts with
    // lockFlag '9' do not block it, so the number can be used again.
    const taken = others.some(
      ({ smrzState, userId }) => smrzState === '认证成功' && accounts.find(userId)?.lockFlag !== '9',
    )
    return taken ? '该身份证号已在其他账号认证' : ''
  }

  /** The review that staff do elsewhere: here it is quick. */
  const reviews = server.table<{ id: number; userId: number; due: number }>('memberReviews')
  // Sending the form again while a review waits adds no second entry and keeps the first due time.
  // decide then judges the record as it stands at that moment.
  function review({ userId }: Account, member: MemberRecord) {
    Object.assign(member, { smrzState: '待认证', rejectExplain: '' })
    if (!reviews.having('userId', userId).length) reviews.add({ userId, due: Date.now() + reviewSeconds * 1000 })
  }
  function decide(account: Account, member: MemberRecord) {
    const rejectExplain = faultOf(member)
    if (!rejectExplain) {
      member.smrzState = '认证成功'
      // The account takes over the identity on success alone; after a failure just the record
      // changes.
      Object.assign(account, { nickname: member.nickname, idcard: member.idcard, sex: member.sex })
      if (!isStaff(account)) account.deptId = member.deptId
      // The set keeps the role from being listed twice.
      account.roles = [...new Set([...account.roles, 'ROLE_REALNAME'])]
    } else Object.assign(member, { smrzState: '认证失败', rejectExplain })
    // Sent after either outcome, so that open pages can show the new state.
    server.push(account.userId, { type: 'smrz' })
    const outcome = rejectExplain ? `您的实名认证未通过：${rejectExplain}` : '您已通过实名认证'
    tell(server, account.userId, '实名认证', outcome, 'views/cityservice/member/real/authInfo')
  }
  const isDue = ({ due }: { due: number }) => due <= Date.now()
  server.every(
    0.5,
    () => reviews.rows.filter(isDue),
    ({ id, userId }) => {
      // Removed before the decision, so an entry is not taken up again even if deciding throws.
      reviews.remove(id)
      decide(accounts.find(userId)!, memberOf(userId)!)
    },
  )

  // The parameter is text, hence the conversion. Other users' records are refused before any
  // lookup, whether they exist or not.
  const ownOf = (userId: string, user: Account) => {
    if (String(user.userId) !== userId) throw refuse('您没有权限查看该会员')
    return memberOf(userId)
  }
  server.get('cityservice/memberinfo/memberByUserId/:id', ({ params, user }) => ownOf(params.id, user) ?? null)
  // Unlike the route above, which answers null, this one treats a missing record as an error.
  server.get('cityservice/memberinfo/infoByUserId/:id', ({ params, user }) => {
    const member = ownOf(params.id, user)
    if (!member) throw refuse('未查询到会员信息')
    return member
  })
  // Of the teams that one is in, whose members call each other.
  const team = server.table<{ phone: string }>('citydata/dxhvqunfangduiwu')
  server.get('cityservice/memberinfo/infobyphones/:phones?', ({ params, user }) => {
    // Several numbers come separated by commas. They just narrow down the team members found for
    // the user, so a number outside those teams yields nothing.
    const phones = new Set((params.phones ?? '').split(','))
    const called = team.select({}, user).filter(({ phone }) => phones.has(phone))
    return accounts.all
      .filter((account) => called.some((member) => means(member, member.phone, account)))
      .filter(({ userId }) => memberOf(userId))
      .map(({ userId, nickname, phone }) => ({ userId, nickname, phone }))
  })

  /** What a person says of themselves; state, owner and login name are the server's. */
  function told(body: Partial<MemberRecord>) {
    // Builds a new object from the accepted fields, so others in the body, such as smrzState, are
    // dropped.
    const { nickname = '', phone = '', sfzfj } = body
    const idcard = (body.idcard ?? '').toUpperCase()
    if (!nickname.trim()) throw refuse('请输入姓名')
    // Checks the form alone: 15 digits, or 17 followed by a digit or X. The stricter isIdCard
    // comes with the review.
    if (!/^(\d{15}|\d{17}[\dX])$/.test(idcard)) throw refuse('身份证号不符合规范')
    return {
      nickname,
      idcard,
      phone,
      ...(sfzfj && { sfzfj }),
      ...readIdNumber(idcard),
      ...placeOf(body.deptId, body.ssxq),
    }
  }

  // The checks of the form come before the SMS code is used, so a typing mistake leaves the code
  // untouched. Account and record are added after that, when nothing more is to be refused.
  server.open.post('cityservice/memberinfo/newregister', ({ body, request }) => {
    const form = body<MemberRecord & { smsCode: string; password: string | null; cpassword: string | null }>()
    const person = told(form)
    if (accounts.isTaken(person.phone)) throw refuse('该手机号已注册')
    if (form.password && form.password !== form.cpassword) throw refuse('确认密码必须和密码一致')
    // A password is optional; without one the account is created with undefined.
    const password = form.password ? newPassword(form.password, request) : undefined
    const wxOpenid = form.wxOpenid ?? ''
    if (wxOpenid && accounts.all.some((other) => other.wxOpenid === wxOpenid)) throw refuse('该微信已绑定其他账号')
    codes.use('register', person.phone, form.smsCode)
    const { phone, nickname, deptId, idcard, sex } = person
    // The phone serves as login name. A new account starts with ROLE_PEOPLE, and ROLE_REALNAME is
    // added by decide.
    const account = accounts.add({
      username: phone,
      phone,
      nickname,
      deptId,
      idcard,
      sex,
      roles: ['ROLE_PEOPLE'],
      wxOpenid,
      password,
    })
    const member = members.add({
      ...person,
      userId: account.userId,
      username: phone,
      job: form.job,
      unity: form.unity,
      smrzState: '待认证',
      rejectExplain: '',
    })
    // Without a photo the record stays '待认证' and no review is queued; the person can apply later.
    if (photoOf(member)) review(account, member)
  })

  server.post('cityservice/memberinfo/shenheMemberInfo', ({ body, user }) => {
    const person = told(body<MemberRecord>())
    // No code proves another number than the bound one.
    if (user.phone) person.phone = user.phone
    else if (accounts.isTaken(person.phone)) throw refuse('该手机号已被其他账号使用')
    // An account without a record gets one from its own data first, which the form then
    // overwrites.
    const member = memberOf(user.userId) ?? members.add(recordOf(user, '待认证'))
    // From a page that was left open.
    if (member.smrzState === '认证成功') throw refuse('您已通过实名认证')
    // Both are merged because told leaves out a photo that was not sent: one uploaded earlier is
    // enough.
    if (!photoOf({ ...member, ...person })) throw refuse('请上传身份证照片')
    review(user, Object.assign(member, person))
  })

  server.put('cityservice/memberinfo/updateXiaquById', ({ body, user }) => {
    const member = memberOf(user.userId)
    if (!member) throw refuse('未查询到会员信息')
    const { deptId, ssxq } = body<MemberRecord>()
    // Throws for an unsuitable department before anything is written, so record and account stay
    // in step.
    const place = placeOf(deptId, ssxq)
    Object.assign(member, place)
    // Staff keep the department they work in; for others the account follows the new residence.
    // The state of verification is not touched.
    if (!isStaff(user)) user.deptId = place.deptId
    server.push(user.userId, { type: 'member' })
  })
}
