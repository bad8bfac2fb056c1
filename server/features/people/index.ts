/*
 * Answers questions about other users and about roles, for lists and pickers. Requests read the
 * accounts afresh, narrow them by role, department or id, and reduce them to a brief form before
 * they leave. Phone numbers are not part of that form and are added only by the requests that need
 * them. Roles are likewise cut down to id, code and name.
 */
import type { Account } from '../../core/accounts'
import { firstLetter } from '../../core/letters'
import { refuse } from '../../core/refusal'
import type { Server } from '../../core/server'
import { pageOf } from '../../core/table'
import { department, isWithin, pathTo } from '../../city/departments'

/**
 * Missing text gives an empty list and empty parts are dropped, so '3,,7' becomes 3 and 7. The
 * parts stay strings, which is why ids are turned into text before they are compared.
 */
const listed = (text: unknown) =>
  String(text ?? '')
    .split(',')
    .filter(Boolean)

/** What others may know of a user. */
const brief = ({ userId, nickname, deptId, avatar, jobtitle, sex }: Account) => ({
  userId,
  nickname,
  deptId,
  deptName: department(deptId)?.name,
  avatar,
  jobtitle,
  sex,
})

/** Other users and the roles, as the pickers and lists ask for them. */
export default (server: Server) => {
  const { accounts } = server
  const isStaff = (account: Account) => server.can(account, 'DXROLE_WORK')
  // A function, not a list, so that accounts added, closed or given other roles later are taken
  // into account.
  const colleagues = () => accounts.all.filter(isStaff)
  const inDepts = (account: Account, ids: string[]) => ids.some((id) => isWithin(account.deptId, id))

  server.get('admin/user/page', ({ query, user }) => {
    // Asked before anything is gathered, because this list adds usernames and phone numbers to the
    // brief form.
    if (!isStaff(user)) throw refuse('您没有权限查看人员')
    const ids = listed(query.deptIds)
    // No departments given means no restriction; with several, being within one of them is enough.
    const found = colleagues().filter((account) => ids.length === 0 || inDepts(account, ids))
    return pageOf(
      found.map((account) => ({ ...brief(account), username: account.username, phone: account.phone })),
      query,
    )
  })

  server.get('admin/user/getUniAllUserByRoleCode', ({ query }) => {
    const { roleCode = 'ROLE_WORK', deptId, keyWord = '' } = query
    const chosen = listed(query.userIds)
    // The result is sorted by first letter, so users chosen earlier stand among the others and not
    // on top.
    return colleagues()
      .filter((account) => {
        // Somebody already chosen stays in the list whatever the role, department or keyword, so a
        // picker can still show them. They must be staff all the same, for the list starts from
        // colleagues.
        if (chosen.includes(String(account.userId))) return true
        // A query can carry the word null as text, which counts as no department.
        const here = !deptId || deptId === 'null' || isWithin(account.deptId, deptId)
        return here && account.roles.includes(roleCode) && account.nickname.includes(keyWord)
      })
      .map((account) => ({
        ...brief(account),
        zm: firstLetter(account.nickname),
        bk: '1',
        // Whoever is in charge of a unit is called.
        ...(roleCode === 'ROLE_JDRH_SQMJ' && { phone: account.phone }),
      }))
      .sort((one, other) => one.zm.localeCompare(other.zm))
  })

  server.get('admin/user/:id', ({ params, user }) => {
    const account = accounts.find(params.id)
    if (!account) throw refuse('该用户不存在或已注销')
    // Somebody the asker does not know is shown by picture alone, without a name or an error.
    return accounts.knows(user, account) ? brief(account) : { avatar: account.avatar }
  })
  server.get('admin/user/getuserbyids', ({ query, user }) => {
    // Records name people who have left, too.
    return accounts
      .named(query.ids)
      .filter((account) => accounts.knows(user, account))
      .map(brief)
  })
  /**
   * Colleagues with a role in a department or, where it has none, in the nearest one above it. Where those have left
   * too, it is whoever has the role elsewhere, or an administrator.
   */
  server.get('admin/user/getUserByRoleCodeAndDeptId', ({ query, user }) => {
    // The test passed along is false for the asker alone.
    const able = accounts.orAdmins(
      colleagues().filter(({ roles }) => roles.includes(query.roleCode ?? '')),
      (one) => one !== user,
    )
    // The path runs from the top down to the department asked for, so the last match is the
    // nearest. If a community has nobody with the role but its street does, the street is found.
    // Only a person's own department counts here, not those below it.
    const nearest = pathTo(query.deptId).findLast(({ deptId }) => able.some((one) => one.deptId === deptId))
    // With no match on the whole path, everybody able is returned instead of nobody.
    return able.filter(({ deptId }) => !nearest || deptId === nearest.deptId).map(brief)
  })
  server.city.get('admin/user/getPhoneInfo/:phone', ({ params }) =>
    accounts.all
      .filter(({ phone }) => phone === params.phone)
      .map((account) => ({ ...brief(account), phone: account.phone })),
  )

  const roleList = () => accounts.roles.map(({ roleId, roleCode, roleName }) => ({ roleId, roleCode, roleName }))
  server.open.post('admin/role/getRoleIdByRoleCodes', ({ body }) => {
    const codes = listed(body().roleCodes)
    // Unknown codes are left out without an error, and the answer follows the order of the roles,
    // not that of the codes asked for.
    return roleList().filter(({ roleCode }) => codes.includes(roleCode))
  })
  server.get('admin/role/list', roleList)
  server.city.get('admin/role/getUserIdRole/:userId', ({ params }) => {
    const account = accounts.find(params.userId)
    // An unknown user has no roles, so the answer is an empty list.
    return roleList().filter(({ roleCode }) => account?.roles.includes(roleCode))
  })
}
