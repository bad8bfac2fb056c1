/*
 * Lets people claim published activities in the name of a team, a party organisation or their
 * department, and write a record afterwards. A claim is checked against the activity and against
 * `namesOf`, then both sides are told; a record is accepted only from somebody who has a claim on
 * that activity. The number of claims is not stored but counted from the claims table whenever an
 * activity is shown. When an account closes, its open activities pass to a successor and its
 * claims on open activities are taken out.
 */
import type { SocialWorkClaim } from '../../../src/api/cityservice/socialworkhdmanage'
import type { SocialWorkRecord } from '../../../src/api/cityservice/socialworkhdrecord'
import type { PageAddress } from '../../../src/config/pageTable'
import { department, deptOf } from '../../city/departments'
import { userOf } from '../../city/people'
import type { Account } from '../../core/accounts'
import { refuse } from '../../core/refusal'
import type { Server } from '../../core/server'
import { pageOf } from '../../core/table'
import { daysFrom, now } from '../../core/time'
import { tell } from '../messages/tell'
import { holderNow } from '../workflow/handlers'
import { activities as samples, organisations, type PublishedActivity, teams } from './samples'

type Activity = PublishedActivity
type Claim = SocialWorkClaim & { id: number; createUserId: number; createTime: string }

const base = 'cityservice/socialworkhdmanage'
const pages = 'views/cityservice/socialwork'

/** Departments offer activities; staff take them on for their community or team and tell what came of them. */
export default (server: Server) => {
  server.menu(
    '社会工作',
    [
      ['活动认领', 'volunteer', 'green', `${pages}/activityclaim/index`, 'signedIn'],
      ['已认领活动', 'calendar', 'orange', `${pages}/activityrecords/index`, 'signedIn'],
    ],
    { city: true },
  )

  // Membership goes by username, not by userId, because the samples list usernames.
  const isMember = ({ members }: { members: string[] }, { username }: Account) => members.includes(username)
  const ownTeams = (user: Account) => teams.filter((team) => isMember(team, user))
  const ownOrganisations = (user: Account) => organisations.filter((organisation) => isMember(organisation, user))
  server.get('cityservice/socialworkvolunteerteammanage/myList', ({ user }) => ownTeams(user))
  server.get('cityservice/socialworkpartyorga/myList', ({ user }) => ownOrganisations(user))

  /** In whose names somebody may claim, by the kind of claim. */
  const namesOf = (user: Account): Record<string, { id: number; name?: string }[]> => ({
    1: ownTeams(user).map(({ id, ranksName: name }) => ({ id, name })),
    2: ownOrganisations(user).map(({ id, dangorgaName: name }) => ({ id, name })),
    3: [{ id: user.deptId, name: department(user.deptId)?.name }],
  })

  /** Tells whoever has published an activity what others do for it. */
  function inform({ createUserId }: Activity, { userId }: Account, text: string, page: PageAddress) {
    // Somebody who claims or records their own activity gets no message about it as its publisher.
    if (createUserId !== userId) tell(server, createUserId, '社会工作', text, page)
  }

  // Times are texts with the year first, so comparing the texts compares the times. An activity
  // that ends this very second counts as over.
  const isOpen = ({ hdJsTime }: Activity) => hdJsTime > now()
  const claims = server.table<Claim>('cityservice/socialworkhdclaim', {
    see: 'city',
    add: 'city',
    adding(claim, { user }) {
      // `activities` and `claimsOf` are declared further down, so this may run only after the
      // whole setup has passed them; an earlier call would throw.
      const activity = activities.find(claim.hdId)
      if (!activity) throw refuse('该活动不存在或已被删除')
      if (!isOpen(activity)) throw refuse('活动已结束，不能认领')
      // The limit is one claim per account, whatever the name used. A second member of the same
      // team can still claim, which is why the shown number counts names and not rows.
      if (claimsOf(activity, user).length) throw refuse('您已认领该活动')
      // The kind picks the list and the id has to be in it, so nobody can claim for a team they
      // don't belong to. An unknown kind finds no list and is refused too.
      const name = namesOf(user)[claim.rlTypeId]?.find(({ id }) => id === Number(claim.rlDeptId))
      if (!name) throw refuse('请选择认领身份')
      // The names are taken from the server's own data and replace whatever was sent.
      Object.assign(claim, { hdId: activity.id, hdName: activity.hdName, rlDeptName: name.name })
      const { nickname, phone, userId } = user
      // `as const` keeps the type of the address as a pattern; widened to a plain string it would
      // no longer fit `PageAddress`.
      const page = `${pages}/activityclaim/claimDialog?id=${activity.id}` as const
      inform(activity, user, `${name.name}认领了“${activity.hdName}”，联系人${nickname}（${phone}）`, page)
      const next = `您已代表${name.name}认领“${activity.hdName}”，活动后请填写纪实`
      tell(server, userId, '社会工作', next, `${pages}/activityrecords/seeDialog?id=${activity.id}`)
    },
    rows: [
      { hdId: 2, createUserId: userOf('director'), rlTypeId: 3, rlDeptId: deptOf('杨柳社区') },
      { hdId: 3, createUserId: userOf('worker'), rlTypeId: 1, rlDeptId: 1 },
      { hdId: 3, createUserId: userOf('staff21'), rlTypeId: 3, rlDeptId: deptOf('荷塘社区') },
      { hdId: 5, createUserId: userOf('worker'), rlTypeId: 3, rlDeptId: deptOf('杨柳社区') },
    ],
  })
  // Without a user it gives the claims of everybody on the activity, with one only their own.
  const claimsOf = ({ id }: Activity, user?: Account) =>
    claims.having('hdId', id).filter(({ createUserId }) => !user || createUserId === user.userId)

  const activities = server.table<Activity>(base, {
    see: 'city',
    like: ['hdName'],
    // Activity 3 starts with claims under the keys of team 1 and of one department, so `rlsl` is
    // 2. A teammate claiming for team 1 as well adds a row but no new key, and it stays 2.
    shows: (activity, user) => ({
      ...activity,
      // Several members may claim for one team.
      rlsl: new Set(claimsOf(activity).map(({ rlTypeId, rlDeptId }) => `${rlTypeId}-${rlDeptId}`)).size,
      wdrl: user ? claimsOf(activity, user).length : 0,
    }),
    filters: {
      // '0' lets everything through, '1' the activities still running, and another value those
      // that are over. The time comparison is made before the `===`.
      dingsStatus: ({ hdJsTime }, status) => status === '0' || hdJsTime > now() === (status === '1'),
      // The samples store 0 here, so the filter has a meaning only for rows that `shows` has
      // filled in.
      wdrlOnOff: ({ wdrl }, on) => on !== 'true' || wdrl > 0,
    },
    rows: samples,
  })
  // Whoever has offered an activity is asked about it until its end, and has to know who will come.
  server.accounts.whenClosed(
    ({ userId }) => activities.rows.filter((activity) => activity.createUserId === userId && isOpen(activity)),
    (activity, { userId, nickname }) => {
      // A successor has to exist: without one the next line would throw. The contact's name and
      // phone are stored as text on the activity and must change together with the publisher.
      const next = holderNow(server, userId)!
      const contact = { hdContactsName: next.nickname, hdContactsTel: next.phone }
      Object.assign(activity, { createUserId: next.userId, ...contact })
      const news = `${nickname}已注销账号，请接手活动“${activity.hdName}”`
      tell(server, next.userId, '社会工作', news, `${pages}/activityclaim/claimDialog?id=${activity.id}`)
    },
  )
  server.accounts.whenClosed(
    ({ userId }) => claims.rows.filter(({ createUserId }) => createUserId === userId),
    ({ id, hdId }, user) => {
      const activity = activities.find(hdId)
      // A claim on an activity that is over stays as it is, so the number of those who took part
      // doesn't shrink later.
      if (!activity || !isOpen(activity)) return
      claims.remove(id)
      const news = `${user.nickname}已注销账号，不能参加“${activity.hdName}”，请另行安排`
      inform(activity, user, news, `${pages}/activityclaim/claimDialog?id=${activity.id}`)
    },
  )
  server.get(`${base}/appPage`, ({ query, user }) => pageOf(activities.select(query, user), query))

  server.table<SocialWorkRecord>('cityservice/socialworkhdrecord', {
    see: 'city',
    add: 'city',
    change: 'owner',
    adding(record, { user }) {
      const activity = activities.find(record.hdId)
      // The end of the activity is not asked about here, because a record is usually written after
      // it. The writer's own claim is needed; one by a teammate isn't enough.
      if (!activity || !claimsOf(activity, user).length) throw refuse('请先认领该活动')
      Object.assign(record, { hdId: activity.id, hdName: activity.hdName })
      // The link holds the record's id, so the row must have its id before `adding` is called.
      const page = `${pages}/activityrecords/recordDetail?id=${record.id}` as const
      inform(activity, user, `${user.nickname}填写了“${activity.hdName}”的活动纪实`, page)
    },
    rows: [
      {
        hdId: 5,
        hdName: samples[4]!.hdName,
        hdRecordContent: '陪同12位独居老人体检，为行动不便的3位老人上门量了血压，并留下了联系卡。',
        hdRecordPicture: JSON.stringify([
          { url: '/admin/sys-file/velmora/health.jpg', originName: '体检现场.jpg', fileType: 'jpg' },
        ]),
        createUserId: userOf('worker'),
        createTime: daysFrom(-12, '16:20:00'),
      },
    ],
  })
}
