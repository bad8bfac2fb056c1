/*
 * Stores sign-ins and lets one for an activity through only if the user enrolled, the activity is
 * running and the place is near enough. The activities and enrolments are read from their own
 * tables, and checkActivity runs while a row is being added. Each failed test throws a refusal
 * with its own message.
 */
import type { Enrolment } from '../../../src/api/civora/dxdoingstyenroll'
import { kilometres, type Place } from '../../../src/utils/distance'
import { userOf } from '../../city/people'
import type { Account } from '../../core/accounts'
import { refuse } from '../../core/refusal'
import type { Server } from '../../core/server'
import { daysFrom, now } from '../../core/time'
import type { PlacedActivity } from '../activities/samples'

/**
 * The place and the activity are both optional, since a sign-in without doingsId is not tied to an
 * activity.
 */
interface SignIn extends Partial<Place> {
  id: number
  doingsId?: number
  signUserId: number
  signUserName: string
  signTime: string
  address?: string
}

/** A park is as long as that, and a phone may err. */
const kilometresAround = 1

/** Who was there: sign-ins at activities and at enterprises. */
export default (server: Server) => {
  const activities = server.table<PlacedActivity>('civora/dxdoingstymain')
  const enrolled = server.table<Enrolment>('civora/dxdoingstyenroll')

  // The order matters: enrolment and distance need the activity found first, and a user who is not
  // enrolled hears that before anything about time or place.
  function checkActivity({ doingsId, longitude, latitude }: SignIn, { userId }: Account) {
    const activity = activities.find(doingsId)
    if (!activity) throw refuse('没有找到该活动')
    if (!enrolled.having('doingsId', activity.id).some(({ createUserId }) => createUserId === userId))
      throw refuse('您没有报名该活动')
    // Times are compared as texts, which works only while both sides are written in the same form,
    // from year down to second.
    if (activity.doingsKssj > now()) throw refuse(`活动还没有开始，请在${activity.doingsKssj}后签到`)
    if (activity.doingsJssj < now()) throw refuse('活动已结束，不能签到')
    // Without both coordinates no distance can be worked out; a coordinate of 0 counts as missing
    // too.
    if (!longitude || !latitude) throw refuse('请选择签到地点。')
    const away = kilometres({ longitude, latitude }, activity)
    // Exactly one kilometre still passes. At 2.34 the message says 2.3.
    if (away > kilometresAround) throw refuse(`您离活动地点约${away.toFixed(1)}公里，请到现场签到`)
  }

  server.table<SignIn>('civora/dxdoingstysign', {
    owner: 'signUserId',
    see: 'owner',
    add: 'users',
    fixed: ['signUserName', 'signTime'],
    // The check comes first and throws, so a refused sign-in gets no name or time. Both are then
    // set from the account and the clock, over anything sent.
    adding(signIn, { user }) {
      if (signIn.doingsId) checkActivity(signIn, user)
      Object.assign(signIn, { signUserName: user.nickname, signTime: now() })
    },
    rows: [
      {
        doingsId: 5,
        signUserId: userOf('resident'),
        signUserName: '林晓雯',
        signTime: daysFrom(-20, '08:21:00'),
        address: '澜川市湖滨区柳荫河步道',
      },
    ],
  })
}
