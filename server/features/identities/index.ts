/*
 * Lets users apply for identities, has the applications decided, and reports which identities they
 * hold. An application moves from 0 to 1 or 9, and the user is told of the outcome. stateOf brings
 * two sources together, the latest application and the volunteer register, and both the list and
 * the check on new applications rely on it. Approval of a volunteer also writes to the register.
 */
import { userOf } from '../../city/people'
import { handledByItself } from '../../core/byItself'
import type { Account } from '../../core/accounts'
import { refuse } from '../../core/refusal'
import type { Server } from '../../core/server'
import { daysFrom } from '../../core/time'
import { tell } from '../messages/tell'
import { identities, volunteer } from './samples'

interface Application {
  id: number
  benefitsId: number
  /** 0 under review, 1 approved, 9 rejected. */
  status: number
  /**
   * Filled in on rejection and emptied when a new application is made.
   */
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
  // The last of several registrations counts; without one the answer is null.
  const registrationOf = (userId: number) => volunteers.having('createUserId', userId).at(-1) ?? null
  server.get('civora/sqspzyzgl/getMyOneInfo', ({ user }) => registrationOf(user.userId))

  const applications = server.table<Application>('cityservice/memberbenefitsapply', {
    see: 'city',
    adding(application, { user }) {
      // The id may arrive as text, so it is converted before the comparison.
      const found = identities.find(({ id }) => id === Number(application.benefitsId))
      // An empty form, written as "{}", marks an identity that cannot be applied for.
      if (!found || found.fieldFormat === '{}') throw refuse('这个身份不需要申请')
      // Only a pending or granted identity stands in the way, so after a rejection the user may
      // apply again.
      const status = stateOf(user.userId, found.id)?.status
      if (status === 0) throw refuse('身份审核中，请勿重复申请！')
      if (status === 1) throw refuse('您已拥有该身份')
      // Stores the id as a number, because latest, nameOf and changing compare it strictly.
      application.benefitsId = found.id
    },
    changing({ benefitsId, status, createUserId }) {
      // Checking the register first prevents a second entry for somebody who is registered
      // already.
      if (benefitsId === volunteer && status === 1 && !registrationOf(createUserId))
        volunteers.add({ createUserId, zyzlx: '1' })
    },
    states: {
      field: 'status',
      notify: ({ createUserId }, text) =>
        tell(server, createUserId, '会员身份', text, 'views/cityservice/member/benefits/index?appId=people'),
      moves: [
        { to: 0, by: 'users', sets: ['benefitsId', 'fieldFormat', 'fieldJson'], adds: () => ({ reason: '' }) },
        { from: 0, to: 1, by: 'city', tell: (application) => `您已成为${nameOf(application)}` },
        {
          from: 0,
          to: 9,
          by: 'city',
          sets: ['reason'],
          tell: (application) => `您申请的“${nameOf(application)}”未通过：${application.reason}`,
        },
      ],
    },
  })
  // Relies on each stored application having a known identity, which adding makes sure of for
  // those of users.
  const nameOf = ({ benefitsId }: Application) => identities.find(({ id }) => id === benefitsId)!.name
  // The director decides, except on the director's own application, which goes to the admin, so
  // neither decides on their own.
  const isClerk = ({ username }: Account, { createUserId }: Application) =>
    username === (createUserId === userOf('director') ? 'admin' : 'director')
  // Picks out applications under review and approves them through the table's own change, with the
  // clerk's call.
  handledByItself(
    server,
    applications,
    isClerk,
    ({ status }) => status === 0,
    ({ id }, call) => applications.change(call, { id, status: 1 }),
  )
  const sample = (benefitsId: number, status: number, reason = '') =>
    applications.add({
      benefitsId,
      status,
      reason,
      createUserId: userOf('resident'),
      createTime: daysFrom(-30),
    })
  // Gives the resident one approved and one rejected application, so both states can be seen from
  // the start.
  sample(2, 1)
  sample(3, 9, '本楼栋已有楼栋长，可申请其他身份')

  /** New ones come first. */
  const latest = (userId: number, benefitsId: number) =>
    applications.rows.find((one) => one.createUserId === userId && one.benefitsId === benefitsId)

  /** Whoever is registered as a volunteer need not apply. */
  const stateOf = (userId: number, id: number) =>
    latest(userId, id) ?? (id === volunteer && registrationOf(userId) ? { status: 1, reason: '' } : undefined)

  server.get('cityservice/memberbenefits/myList', ({ query, user }) => {
    // Identities are listed for this app alone; others get an empty list.
    if (query.appCode !== 'people') return []
    return identities.map(({ id, name, remark, icon, isDefault, fieldFormat, check, buttons }) => {
      // A null status means that the user has neither applied nor been registered.
      const { status = null, reason = '' } = stateOf(user.userId, id) ?? {}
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
  // Answers 1 or 0 for whether there is any entry, not the number of points.
  server.get('cityservice/memberbenefits/hasPoints', ({ user }) =>
    points.having('ascriptionUserId', user.userId).length ? 1 : 0,
  )
  server.get('cityservice/memberbenefits/:id', ({ params }) => {
    const found = identities.find(({ id }) => String(id) === params.id)
    if (!found) throw refuse('没有找到该身份')
    const { check, fieldFormat } = found
    // The empty form becomes null here, in line with the refusal in adding.
    return { url: check ?? '', fieldFormat: fieldFormat === '{}' ? null : fieldFormat }
  })

  // Lists every rejection of the user, even when a later application for the same identity exists,
  // whereas stateOf looks at the latest alone.
  server.get('cityservice/memberbenefitsapply/getoverrule', ({ user }) =>
    applications.rows.filter(({ createUserId, status }) => createUserId === user.userId && status === 9),
  )
}
