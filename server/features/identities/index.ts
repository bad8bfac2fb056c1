import { userOf } from '../../city/people'
import { handledByItself } from '../../core/byItself'
import type { Account } from '../../core/accounts'
import { refuse } from '../../core/refusal'
import type { Server } from '../../core/server'
import { daysFrom, now } from '../../core/time'
import { tell } from '../messages/tell'
import { identities, volunteer } from './samples'

interface Application {
  id: number
  benefitsId: number
  /** 0 under review, 1 approved, 9 rejected. */
  status: number
  reason: string
  fieldFormat: string
  fieldJson: string
  createUserId: number
  createTime: string
}

/** Identities that grant members more rights, and what they have applied for. */
export default (server: Server) => {
  const volunteers = server.table<{ createUserId: number; zyzlx: string }>('civora/sqspzyzgl')
  volunteers.add({ createUserId: userOf('resident'), zyzlx: '1' })
  volunteers.add({ createUserId: userOf('neighbour'), zyzlx: '2' })
  const registrationOf = (userId: number) => volunteers.rows.find(({ createUserId }) => createUserId === userId) ?? null
  server.get('civora/sqspzyzgl/getMyOneInfo', ({ user }) => registrationOf(user.userId))

  const applications = server.table<Application>('cityservice/memberbenefitsapply', {
    change: (_, user) => server.can(user, 'DXROLE_WORK'),
    changing({ benefitsId, status, reason, createUserId }, before) {
      if (status === before.status) return
      if (benefitsId === volunteer && status === 1 && !registrationOf(createUserId))
        volunteers.add({ createUserId, zyzlx: '1' })
      const name = identities.find(({ id }) => id === benefitsId)!.name
      const text = status === 1 ? `您已成为${name}` : `您申请的“${name}”未通过：${reason}`
      tell(server, createUserId, '会员身份', text, 'views/cityservice/member/benefits/index?appId=people')
    },
  })
  const isClerk = ({ username }: Account) => username === 'director'
  handledByItself(server, applications, isClerk, ({ id, status }, call) => {
    if (status === 0) applications.change(call, { id, status: 1 })
  })
  const sample = (benefitsId: number, status: number, reason = '') =>
    applications.add({
      benefitsId,
      status,
      reason,
      createUserId: userOf('resident'),
      createTime: daysFrom(-30),
    })
  sample(2, 1)
  sample(3, 9, '本楼栋已有楼栋长，可申请其他身份')

  /** New ones come first. */
  const latest = (userId: number, benefitsId: number) =>
    applications.rows.find((one) => one.createUserId === userId && one.benefitsId === benefitsId)

  server.get('cityservice/memberbenefits/myList', ({ query, user }) => {
    if (query.appCode !== 'people') return []
    return identities.map(({ id, name, remark, icon, isDefault, fieldFormat, check, buttons }) => {
      const { status = null, reason = '' } = latest(user.userId, id) ?? {}
      return {
        id,
        name,
        remark,
        icon,
        status,
        reason,
        is_default: isDefault,
        field_format: fieldFormat,
        url: check ?? '',
        btns: JSON.stringify(buttons),
      }
    })
  })
  const points = server.table<{ ascriptionUserId: number }>('civora/dxbaseintegraldetailed')
  server.get('cityservice/memberbenefits/hasPoints', ({ user }) =>
    points.rows.some(({ ascriptionUserId }) => ascriptionUserId === user.userId) ? 1 : 0,
  )
  server.get('cityservice/memberbenefits/:id', ({ params }) => {
    const found = identities.find(({ id }) => String(id) === params.id)
    if (!found) throw refuse('没有找到该身份')
    const { check, fieldFormat } = found
    return { url: check ?? '', fieldFormat: fieldFormat === '{}' ? null : fieldFormat }
  })

  server.post('cityservice/memberbenefitsapply', ({ body, user }) => {
    const { benefitsId, fieldFormat = '', fieldJson = '' } = body<Application>()
    const found = identities.find(({ id }) => id === Number(benefitsId))
    if (!found || found.fieldFormat === '{}') throw refuse('这个身份不需要申请')
    const status = latest(user.userId, found.id)?.status
    if (status === 0) throw refuse('身份审核中，请勿重复申请！')
    if (status === 1) throw refuse('您已拥有该身份')
    applications.add({
      benefitsId: found.id,
      status: 0,
      reason: '',
      fieldFormat,
      fieldJson,
      createUserId: user.userId,
      createTime: now(),
    })
  })
  server.get('cityservice/memberbenefitsapply/getoverrule', ({ user }) =>
    applications.rows.filter(({ createUserId, status }) => createUserId === user.userId && status === 9),
  )
}
