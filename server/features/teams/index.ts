/*
 * Lets the members of a neighbourhood team see and call one another. Both tables are filled from
 * `teams`, and a member row is matched to an account through its phone number. `isIn` does that
 * matching for the visibility of teams and members alike, and through `teamsOf` for the menu entry
 * and the list of a user's own teams.
 */
import type { MassPreventionMember, MassPreventionOrg } from '../../../src/api/citydata/dxhvqunfangzuzhi'
import { people } from '../../city/people'
import type { Account } from '../../core/accounts'
import { followHolders, means, type Naming } from '../../core/holders'
import type { Server } from '../../core/server'

/**
 * The order matters: a member's zuzhiId is the team's position plus one, which has to equal the id
 * of the organisation row made from the same keys.
 */
const teams: Record<string, string[]> = {
  杨柳社区平安巡逻队: ['worker', 'director', 'neighbour', 'police', 'mediator'],
  柳荫街道义务消防队: ['worker', 'mediator', 'resident', 'official'],
}
type Member = MassPreventionMember & Naming
const members = Object.values(teams).flatMap((names, index) =>
  names.map((username): Partial<Member> => {
    const { nickname, phone } = people.find((person) => person.username === username)!
    return { zuzhiId: index + 1, name: nickname, phone }
  }),
)

/** Neighbours and staff who look after their quarter together. */
export default (server: Server) => {
  const team = server.table<Member>('citydata/dxhvqunfangduiwu', {
    see: ({ zuzhiId }, user) => isIn(zuzhiId, user),
    fixed: ['ledTo'],
    // Whoever has closed the account is called no more: the number may be a stranger's by now.
    shows: (member) => (member.ledTo?.phone === member.phone ? { ...member, phone: '' } : member),
    rows: members,
  })
  followHolders(
    server.accounts,
    () => team.rows,
    ({ phone }) => phone,
    (member, phone) => (member.phone = phone),
  )
  // The `see` rule above refers to this before it is defined, which works because it is called
  // only once somebody reads the table.
  const isIn = (id: unknown, user: Account): boolean =>
    team.having('zuzhiId', id).some((member) => means(member, member.phone, user))
  const organisations = server.table<MassPreventionOrg>('citydata/dxhvqunfangzuzhi', {
    see: ({ id }, user) => isIn(id, user),
    rows: Object.keys(teams).map((groupName) => ({ groupName })),
  })
  const teamsOf = (user: Account) => organisations.rows.filter(({ id }) => isIn(id, user))
  server.menu('日常工作', [['联访呼叫', 'phone', 'teal', 'views/citydata/teamcall/index', 'signedIn']], {
    staff: true,
    when: (user) => teamsOf(user).length > 0,
  })
  server.get('citydata/dxhvqunfangzuzhi/myZuzhi', ({ user }) => teamsOf(user))
  // Looks up each member as this user may see them. One whose number belongs to no account is
  // dropped, so the answer can hold fewer ids than were asked for.
  server.get('citydata/dxhvqunfangduiwu/convertToUserId/:ids', ({ params, user }) =>
    params.ids
      .split(',')
      .map((id) => team.seen(id, user))
      .flatMap((member) => server.accounts.all.find((one) => means(member, member.phone, one))?.userId ?? [])
      .join(),
  )
}
