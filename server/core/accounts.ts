import { pathTo } from '../city/departments'
import { plain } from './guard'
import { refuse } from './refusal'
import type { Table } from './table'

/** A person who can sign in. What else is known of residents lies in the tables of the features. */
export interface Account {
  userId: number
  /** The name to sign in with. */
  username: string
  nickname: string
  phone: string
  /** Codes of the roles; what they allow says the role. */
  roles: string[]
  deptId: number
  sex: string
  idcard: string
  avatar: string
  jobtitle: string
  /** WeChat identities, of the app and of the mini-program. */
  wxOpenid: string
  miniOpenid: string
  /** "0" in use, "9" closed by its owner. */
  lockFlag: string
  /** Salted digest; without one the password of the sample accounts holds. */
  password?: string
}

export interface Role {
  roleId: number
  roleCode: string
  roleName: string
}

/** They have a desk in the app, but do not work for the city: what it records of its people is closed to them. */
const independent = new Set(['ROLE_LAWYER', 'ROLE_MEDIATOR', 'ROLE_NOTARY'])

/** Nobody reads or handles what is said of them, however their name is spaced. */
export const isNamedIn = (text: string | undefined, { nickname }: Account) =>
  !!text?.replaceAll(/\s/g, '').includes(nickname.replaceAll(/\s/g, ''))

const inUse = (account?: Account) => account !== undefined && account.lockFlag !== '9'

/** Roles everywhere and in each department above the own: "ROLE_GRID ", "ROLE_GRID 2". */
const postsOf = (account: Account, role?: string) =>
  [...new Set(plain(account).roles)]
    .filter((one) => !role || one === role)
    .flatMap((one) => ['', ...pathTo(account.deptId).map(({ deptId }) => deptId)].map((place) => `${one} ${place}`))

type Leaving = (account: Account, phone?: string) => void

/** Who may sign in, and what the roles allow. */
export class Accounts {
  readonly roles: Role[] = []
  private granted = new Map<string, Set<string>>()
  /** By the roles that give them. */
  private permissions = new Map<string, Set<string>>()
  private holders: { username: string; roleCode: string }[] = []
  private leavings: Record<'number' | 'account', Leaving[]> = { number: [], account: [] }

  constructor(private table: Table<Account>) {
    table.options = { see: 'nobody', key: 'userId' }
  }

  /** Everybody who uses their account: what directories, choices, notices and counts are made of. */
  get all() {
    return this.table.all.filter((account) => inUse(plain(account)))
  }

  isInUse = (userId: unknown) => inUse(this.find(userId))

  /** Whom a directory lists, without a number that may soon be another's once they have left. */
  inDirectory = <Row extends { userId: number; phone: string }>(row: Row): Row =>
    this.isInUse(row.userId) ? row : { ...row, phone: '' }

  /** Somebody like this who has closed the account. */
  former = (isLike: (account: Account) => boolean) =>
    this.table.all.find((account) => !inUse(plain(account)) && isLike(account))

  /**
   * What is in the hands of somebody who closes the account passes on to others, or ends with a word to those who wait:
   * `left` finds it, `passOn` is called for each by itself.
   */
  whenClosed = <One>(left: (account: Account) => readonly One[], passOn: (one: One, account: Account) => void) =>
    void this.leavings.account.push((account) => {
      for (const one of left(account)) {
        try {
          passOn(one, account)
        } catch (error) {
          console.error(error)
        }
      }
    })

  /** Of what waits for somebody who closes the account, those hear who are in charge of it only since then. */
  whenFollowed = <One>(
    waiting: (account: Account) => readonly One[],
    inCharge: (one: One) => Account[],
    tell: (one: One, next: Account[]) => void,
  ) => {
    let left: [One, Account[]][] = []
    this.whenNumberLeft((account, phone) => {
      const found = phone === undefined && this.can(account, 'DXROLE_WORK') ? waiting(account) : []
      left = found.map((one) => [one, inCharge(one)] as [One, Account[]]).filter(([, all]) => all.includes(account))
    })
    this.whenClosed(
      () => left,
      ([one, before]) => {
        const next = inCharge(one).filter((other) => !before.includes(other))
        if (next.length) tell(one, next)
      },
    )
  }

  /** Before somebody has another phone number, or none; see `followHolders`. */
  whenNumberLeft = (act: Leaving) => void this.leavings.number.push(act)

  renumber(account: Account, phone: string) {
    for (const act of this.leavings.number) act(account, phone)
    // Who registered signs in with the number, which may soon be somebody else's.
    const own = account.username === account.phone ? { phone, username: phone } : { phone }
    Object.assign(account, own)
    return own
  }

  close(account: Account) {
    for (const act of this.leavings.number) act(account)
    Object.assign(account, { lockFlag: '9', wxOpenid: '', miniOpenid: '' })
    for (const act of this.leavings.account) act(account)
  }

  /** Also beside the accounts that were kept: those that came with a newer release, with their new roles. */
  addSamples(people: readonly (Partial<Account> & Pick<Account, 'username' | 'userId'>)[]) {
    for (const person of people)
      if (!this.find(person.userId) && !inUse(this.byName(person.username))) this.add(structuredClone(person))
    // The numbers below are for the people of later releases.
    this.table.lastId = Math.max(this.table.lastId, 1000)
    for (const { username, roleCode } of this.holders) {
      const roles = this.byName(username)?.roles
      if (roles && !roles.includes(roleCode)) roles.push(roleCode)
    }
  }

  /** A role, and the names of those who have it besides the ones whose account says so. */
  role = (role: Role, people: string[] = []) => {
    this.roles.push(role)
    // By this right the app knows its holders: it shows them the tiles of their work.
    this.grant(role.roleCode, [`DX${role.roleCode}`])
    this.holders.push(...people.map((username) => ({ username, roleCode: role.roleCode })))
    this.addSamples([])
  }

  /** Rights of a role; several features may add to the same one. */
  grant = (roleCode: string, permissions: string[]) => {
    this.permissions.clear()
    this.granted.set(roleCode, new Set([...(this.granted.get(roleCode) ?? []), ...permissions]))
  }

  /** Also somebody who has closed the account since. */
  find = (userId: unknown) => this.table.find(userId)

  /** Those whom a text of numbers names ("5,8"), or a list: each once, however often somebody has written them down. */
  named = (ids: unknown) => [...new Set(String(ids ?? '').split(','))].flatMap((id) => this.find(id) ?? [])

  /** Names and numbers of closed accounts may be taken anew: of several holders it is the one who still signs in. */
  private holder(value: string, ...fields: ('username' | 'phone')[]) {
    const holders = value
      ? fields.flatMap((field) => this.table.all.filter((account) => plain(account)[field] === value))
      : []
    return holders.find(inUse) ?? holders[0]
  }
  byPhone = (phone: string) => this.holder(phone, 'phone')
  byName = (name: string) => this.holder(name, 'username')
  /** One signs in with either. */
  byNameOrPhone = (text: string) => this.holder(text, 'username', 'phone')
  isTaken = (phone: string) => inUse(this.byPhone(phone))

  /** Holders of roles as they were found at a version of the table: lists ask for each of their records. */
  private held = { version: -1, by: new Map<string, Account[]>() }
  /** Who has a role, everywhere or in a department and those below it. */
  having = (role: string, within: unknown = ''): Account[] => {
    const { kept } = this.table
    const post = `${role} ${within}`
    const isHolder = (one: Account) => inUse(plain(one)) && postsOf(one, role).includes(post)
    // What the present call has changed may still be taken back.
    const touched = kept.touched()
    if (!touched) return this.all.filter(isHolder)
    if (this.held.version !== kept.version) {
      const by = new Map<string, Account[]>()
      for (const one of this.all)
        for (const each of postsOf(one)) (by.get(each) ?? by.set(each, []).get(each)!).push(one)
      this.held = { version: kept.version, by }
    }
    const known = this.held.by.get(post) ?? []
    if (!touched.length) return [...known]
    return [...new Set([...known, ...touched])].filter((one) => !touched.includes(one) || isHolder(one))
  }

  /** Who takes care of something: of those found for it the ones who may, or administrators where none of them is left. */
  orAdmins = (found: readonly Account[], may: (account: Account) => boolean = () => true) => {
    const able = found.filter((one) => inUse(plain(one)) && may(one))
    return able.length ? able : this.having('ROLE_ADMIN').filter(may)
  }

  add(account: Partial<Account> & Pick<Account, 'username'>): Account {
    if (inUse(this.byName(account.username))) throw refuse('该账号已存在')
    const added = this.table.withId({
      nickname: account.username,
      phone: '',
      roles: [],
      deptId: 1,
      sex: '',
      idcard: '',
      avatar: '',
      jobtitle: '',
      wxOpenid: '',
      miniOpenid: '',
      lockFlag: '0',
      ...account,
    })
    const { row } = this.table.kept.guard(added)
    this.table.rows.push(row)
    return row
  }

  /** Whom somebody may know by name: those at work. Who else lives in the city is nobody's business but the city's. */
  knows = (user: Account, other: Account) =>
    user === other || this.can(other, 'DXROLE_WORK') || this.can(user, 'DXROLE_CITY')

  rolesOf = (account: Account) => this.roles.filter((role) => account.roles.includes(role.roleCode))
  /** Whether something for roles with these ids, joined by ",", is for this account; without any it is for everybody. */
  isFor = (roleIds: string | null | undefined, account: Account | undefined) =>
    !roleIds || (!!account && this.rolesOf(account).some(({ roleId }) => roleIds.split(',').includes(String(roleId))))
  permissionsOf = ({ roles }: Account) => {
    const given = new Set(roles.flatMap((role) => [...(this.granted.get(role) ?? [])]))
    if (given.has('DXROLE_WORK') && !roles.some((role) => independent.has(role))) given.add('DXROLE_CITY')
    return [...given]
  }
  can = (account: Account | undefined, permission: string) => {
    if (!account) return false
    // Lists ask for each of their records.
    const roles = String(account.roles)
    const known = this.permissions.get(roles) ?? new Set(this.permissionsOf(account))
    this.permissions.set(roles, known)
    return known.has(permission)
  }
}
