/*
 * Registers the activities, their types, enrolments and notes as tables on the server, together
 * with the menus and dictionaries that lead to them. Enrolments and activities depend on each
 * other: an enrolment is checked against its activity, and an activity shows its count of
 * enrolments and whether the reader is among them. These figures and the ended state are worked
 * out when an activity is shown, not stored.
 */
import type { Enrolment } from '../../../src/api/civora/dxdoingstyenroll'
import type { ActivityNote } from '../../../src/api/civora/dxdoingstynotes'
import type { ActivityType } from '../../../src/api/civora/dxdoingstytype'
import { isWithin } from '../../city/departments'
import { refuse } from '../../core/refusal'
import type { Server } from '../../core/server'
import { pageOf } from '../../core/table'
import { now } from '../../core/time'
import { activities, classes, enrolments, notes, type PlacedActivity, types } from './samples'

/** Activities of the communities, who takes part and what they write of them. */
export default (server: Server) => {
  const folder = 'views/civora/doings'
  server.menu('社区生活', [['社区活动', 'calendar', 'orange', `${folder}/typeIndex`, 'signedIn']])
  // Those of one's own area, with the room they have, for whoever works where there are some.
  server.menu('社区生活', [['活动报名', 'calendar', 'blue', `${folder}/enrollIndex`, 'signedIn']], {
    // The callbacks here and in the enrolment table name main before it is declared. That works
    // because they run later, once this function has finished.
    when: (user) => server.can(user, 'DXROLE_WORK') && main.rows.some(({ deptId }) => isWithin(user.deptId, deptId)),
  })
  server.menu('社区生活', [['我的活动', 'calendar', 'green', `${folder}/myIndex`, 'signedIn']])
  server.dict('hdlxty', classes)
  server.dict('doings_class', classes)

  const kinds = server.table<ActivityType>('civora/dxdoingstytype', {
    see: 'users',
    finds: { doingsMc: ['typeMc'] },
    rows: types,
  })

  const enrolled = server.table<Enrolment>('civora/dxdoingstyenroll', {
    see: 'owner',
    add: 'users',
    // Each check throws, so a refused enrolment isn't stored. The activity is looked up as the
    // user sees it, which leaves out those for other roles.
    adding(enrolment, { user }) {
      const activity = main.seen(enrolment.doingsId, user)
      const isOn = Number(activity.doingsStatus) === 10 && Number(activity.spStatus) === 1
      if (!isOn || activity.enrollKssj > now() || activity.enrollJssj < now()) throw refuse('现在不能报名该活动')
      if (isEnrolled(activity.id, user.userId)) throw refuse('您已报名该活动')
      // A limit of 0 or none at all counts as no limit. With 2 places and 2 enrolments, 2 >= 2
      // refuses the third.
      if (countOf(activity.id) >= (Number(activity.enrollNum) || Infinity)) throw refuse('报名人数已满')
    },
    rows: enrolments,
  })
  const isEnrolled = (id: number, userId: number) =>
    enrolled.having('doingsId', id).some(({ createUserId }) => createUserId === userId)
  // A closed account gives up its places in activities that have yet to end. Enrolments in past
  // ones stay, as do those whose activity is not found, since an empty end is never later than
  // now.
  server.accounts.whenClosed(
    ({ userId }) => enrolled.rows.filter(({ createUserId }) => createUserId === userId),
    ({ id, doingsId }) => {
      if ((main.find(doingsId)?.doingsJssj ?? '') > now()) enrolled.remove(id)
    },
  )
  const countOf = (id: number) => enrolled.having('doingsId', id).length

  const main = server.table<PlacedActivity>('civora/dxdoingstymain', {
    // Whoever has enrolled goes on seeing the activity, even if its type is not for their roles.
    see: ({ id, doingsTypeId }, user) =>
      server.accounts.isFor(kinds.find(doingsTypeId)?.roleIds, user) || isEnrolled(id, user.userId),
    like: ['doingsMc'],
    shows: (activity, user) => ({
      ...activity,
      // One that runs ends by itself.
      doingsStatus: Number(activity.doingsStatus) === 10 && activity.doingsJssj < now() ? 20 : activity.doingsStatus,
      ybmCount: countOf(activity.id),
      enrollUserId: user && isEnrolled(activity.id, user.userId) ? user.userId : 0,
    }),
    filters: {
      // State 0 keeps everything, 1 keeps what is running, and other values keep what is not. An
      // activity past its end counts as not running, though 10 is still stored for it.
      dingsStatus: ({ doingsStatus }, state) => state === '0' || (state === '1') === (Number(doingsStatus) === 10),
      upDeptId: ({ deptId }, dept) => isWithin(dept, deptId),
      // Asks whether the user has enrolled, and leaves nothing out.
      enrollUserId: () => true,
    },
    rows: activities,
  })
  server.get('civora/dxdoingstymain/myPage', ({ query, user }) => {
    const { doingsMc } = query
    // Only the name is passed on as a condition; the full query is kept for the paging. Those not
    // enrolled in show 0 as enrollUserId and drop out.
    return pageOf(
      main.select({ doingsMc }, user).filter(({ enrollUserId }) => enrollUserId),
      query,
    )
  })

  server.table<ActivityNote>('civora/dxdoingstynotes', {
    see: 'owner',
    add: 'users',
    change: 'owner',
    delete: 'owner',
    like: ['notesTitle'],
    rows: notes,
  })
}
