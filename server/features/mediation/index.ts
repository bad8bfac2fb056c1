/*
 * Sets up mediation of disputes: roles, menus, dictionaries, the directory of organisations and
 * mediators, and the table of cases with its rules. A case starts in state 0, goes to 2 when a
 * manager appoints a mediator or to 3 when it is turned down, and ends in 5 (success) or 6
 * (failure). The predicates from isManager to isConcerned decide who sees a case, who may move it
 * and who is told. Applicants, respondents and agents have tables of their own, filled by
 * storeParties whenever a case is entered. Closing an account puts its open cases back or cancels
 * them.
 */
import type {
  DisputeAgent,
  DisputeParty,
  MediationOrganization,
  MediatorProfile,
  TalkPoint,
} from '../../../src/api/cityservice/legalservicedisputemediation'
import { minuteText } from '../../../src/utils/time'
import { isWithin } from '../../city/departments'
import type { Account } from '../../core/accounts'
import { beginningOf } from '../../core/beginning'
import { docx } from '../../core/docx'
import { plain } from '../../core/guard'
import { followHolders, numberNow } from '../../core/holders'
import { refuse } from '../../core/refusal'
import type { Server } from '../../core/server'
import { type Fields, pageOf, type Table } from '../../core/table'
import { now } from '../../core/time'
import { tell } from '../messages/tell'
import { type Dispute, failures, forParty, isOwn, isParty, judged } from './parties'
import {
  disputes,
  kindsOfDispute,
  managers,
  mediatorNames,
  mediators,
  organizations,
  papers,
  talkPoints,
} from './samples'

const base = 'cityservice/legalservicedispute'
/**
 * Renames the keys of one level only: mediatorTel becomes mediator_tel, while the values stay as
 * they are.
 */
const inSnakeCase = (row: object) =>
  Object.fromEntries(
    Object.entries(row).map(([name, value]) => [
      name.replaceAll(/[A-Z]/g, (letter) => `_${letter.toLowerCase()}`),
      value,
    ]),
  )

/**
 * What an application brings along. The organisation's name and department are left out, because
 * adding takes them from the directory.
 */
const application = [
  'isOnline',
  'occurTime',
  'disputeType',
  'disputeScale',
  'disputeDescribe',
  'involvePeopleNumber',
  'involveOrganization',
  'longitude',
  'latitude',
  'address',
  'mapType',
  'evidenceName',
  'evidenceAttachments',
  'applicats',
  'respondents',
  'agents',
  'mediationOrganizationId',
] as const
const failure = ['failReason', 'reasonDescribe'] as const
const outcome = ['lawyerFeedbackState', 'defuseMode', 'solution', ...failure] as const

/**
 * States may arrive as text, hence Number. Whatever isn't 5 reads as a failure.
 */
const outcomeName = (state: unknown) => (Number(state) === 5 ? '调解成功' : '调解不成功')
const outcomeOf = ({ state, disputeDescribe }: Dispute) =>
  `${Number(state) === 5 ? '调解成功，请双方反馈' : '调解不成功'}：${disputeDescribe}`
/**
 * Tells the user's own verdict and not the state of the case, since the two sides may disagree.
 */
const feedbackOf = ({ verdicts, disputeDescribe }: Dispute, { userId, nickname }: Account) =>
  `${nickname}反馈${outcomeName(verdicts?.[userId])}：${disputeDescribe}`
const appointmentOf = ({ disputeDescribe, reserveTime, reserveLocation, mediatorName }: Dispute) =>
  `${beginningOf(disputeDescribe)}，调解时间：${minuteText(reserveTime)}，地点：${reserveLocation}，调解员：${mediatorName}`

export default (server: Server) => {
  // Some mediate beside their work for the city.
  const mediatorRole = 'ROLE_MEDIATES'
  const managerRole = 'ROLE_MEDIATION_MANAGER'
  const folder = 'views/cityservice/legalservice/disputemediation'
  // By the numbers 230 to 233 and 241 to 244 events know who mediates what: no other role may have one of them.
  server.role({ roleId: 230, roleCode: 'ROLE_MEDIATOR', roleName: '人民调解员' })
  server.role({ roleId: 235, roleCode: mediatorRole, roleName: '调解员' }, mediatorNames)
  server.role({ roleId: 231, roleCode: managerRole, roleName: '调解管理员' }, managers)
  server.menu('法律服务', [['人民调解', 'mediation', 'teal', `${folder}/people/index`]])
  server.menu('日常工作', [['调解登记', 'mediation', 'teal', `${folder}/work/index`, 'signedIn']], { staff: true })
  server.homeTiles('法律服务', [['人民调解', 'Mediation', 'mediation', 'Green', `${folder}/people/index`]])
  const assigned = `${folder}/work/appointment/yuyuelist?type=0` as const
  const waiting = `${folder}/work/appointment/zhipaiyuyue` as const
  server.homeTiles('工作台', [['我的调解', 'My cases', 'mediation', 'Green', assigned, 'signedIn']], mediatorRole)
  server.homeTiles('工作台', [['指派调解', 'Assign', 'mediation', 'Green', waiting, 'signedIn']], managerRole)
  server.dict('TiaoJieZhuanChang', kindsOfDispute)
  server.dict('zdsjgm', { 1: '5人以下', 2: '5至10人', 3: '10人以上' })
  server.dict('zddsrlb', { 1: '居民', 2: '企业职工', 3: '个体工商户', 4: '单位', 5: '其他' })
  server.dict('danweiinfo_type_certificate', { 1: '居民身份证', 2: '护照', 3: '军官证', 4: '营业执照' })
  server.dict('tjbcgyy', failures)
  server.dict('zdhjfs', { 1: '口头协议', 2: '书面协议', 3: '当场履行' })

  const directory = server.table<MediationOrganization>(`${base}organization`, {
    see: 'everyone',
    like: ['name'],
    filters: {
      // A street's committee is there for its communities, too.
      deptId: (row, dept) => isWithin(row.deptId, dept) || isWithin(dept, row.deptId),
      // One way only, unlike deptId: an organisation above the department asked for doesn't match.
      peopleDeptId: (row, dept) => isWithin(row.deptId, dept),
    },
    rows: organizations,
  })
  server.open.get(`${base}organization/list`, () =>
    directory.rows.map(({ id, name, deptId, address }) => ({ value: id, label: name, dept_id: deptId, address })),
  )
  const isThere = (one?: MediatorProfile) => server.accounts.isInUse(one?.userId)
  // organizationId can hold several ids with commas between them. They are compared whole, so 1
  // doesn't match 11.
  const worksFor = ({ organizationId }: MediatorProfile, id: string) => organizationId.split(',').includes(id)
  const people = server.table<MediatorProfile>(`${base}mediator`, {
    see: 'everyone',
    shows: server.accounts.inDirectory,
    like: ['name'],
    rows: mediators,
  })
  server.open.get(`${base}mediator/page`, ({ query, user }) => {
    // These two are dealt with here; the rest goes to the table's own filters.
    const { organizationId, disputeId, ...asked } = query
    // applications is declared further down. That works because this runs on a request, when the
    // set-up is done; a call during the set-up above that declaration would throw.
    const dispute = user && applications.find(disputeId)
    // Leaves out mediators who are in the dispute themselves, but only for someone who manages it.
    // For others the list stays whole and so doesn't hint at who is involved.
    const isInvolved = ({ userId }: MediatorProfile) =>
      !!dispute && isOwn(dispute, server.accounts.find(userId)!) && isManager(dispute, user)
    // isThere has to come first: isInvolved takes it for granted that the account exists.
    const able = people.rows.filter((one) => isThere(one) && !isInvolved(one))
    // Those of others help out where an organisation has nobody left who can take the dispute.
    const own = able.filter((one) => !organizationId || worksFor(one, organizationId))
    // Whether to fall back on others is settled before the search by name, so a name that nobody
    // in the organisation has gives an empty page and not strangers.
    return pageOf(people.select(asked, user, own.length ? own : able), query)
  })
  server.table<TalkPoint & { userId?: number }>('citydata/dxcsjcsjjcxx', {
    see: 'everyone',
    // Once the account behind a point is no longer in use, its contact's name and number are
    // blanked. Points without an account keep theirs.
    shows: (point) =>
      point.userId && !server.accounts.isInUse(point.userId) ? { ...point, fzrName: '', fzrTel: '' } : point,
    like: ['name'],
    filters: { deptIds: (row, ids) => ids.split(',').some((id) => isWithin(row.deptId, id)) },
    rows: talkPoints,
  })

  /** Those of the organisation who are not in the dispute themselves. */
  const managersOf = (row: Dispute) =>
    server.accounts.orAdmins(
      server.accounts.having(managerRole).filter(({ deptId }) => deptId === Number(row.mediationOrganizationDeptId)),
      (user) => !isOwn(row, user),
    )
  // The role alone isn't enough: managersOf has to name the user for this very case, which also
  // goes for administrators.
  const isManager = (row: Dispute, { userId, roles }: Account) =>
    [managerRole, 'ROLE_ADMIN'].some((role) => roles.includes(role)) &&
    managersOf(row).some((one) => one.userId === userId)
  // mediatorId is the id of a profile and not of an account, so the way to the user leads through
  // people.
  const isMediator = ({ mediatorId }: Dispute, user: Account) =>
    mediatorId !== undefined && people.find(mediatorId)?.userId === user.userId
  // isOnline 0 marks a case that staff entered at the office. Its creator works on it and isn't a
  // side in it, so several rules treat the two kinds of creator differently.
  const isRegistrar = ({ isOnline, createUserId }: Dispute, user: Account) =>
    Number(isOnline) === 0 && createUserId === user.userId && server.can(user, 'DXROLE_WORK')
  /** Both sides say how it went once it was held; a failure that the mediator recorded stands. */
  const mayJudge = (row: Dispute, user: Account) =>
    (isParty(row, user) || (row.createUserId === user.userId && !isRegistrar(row, user))) &&
    (Number(row.state) === 2 ? String(row.reserveTime) < now() : Number(row.lawyerFeedbackState) !== 6)
  /** The mediator adds the outcome also when the resident was quicker to say how it went. */
  const owesOutcome = (row: Dispute, user: Account) => isMediator(row, user) && !row.lawyerFeedbackState
  // Decides on the staff view: the link in a message and the sight of evaluationOpinion. A
  // resident who applied online is not among them.
  const isAtWork = (row: Dispute, user: Account) =>
    isManager(row, user) || isMediator(row, user) || isRegistrar(row, user)
  // These get the case without the cuts of forParty. Unlike isAtWork it takes in whoever created
  // the case, also a resident.
  const knowsAll = (row: Dispute, user: Account) =>
    row.createUserId === user.userId || isManager(row, user) || isMediator(row, user)
  // The widest circle: whoever may see the case at all and hears of its changes.
  const isConcerned = (row: Dispute, user: Account) => knowsAll(row, user) || isParty(row, user)

  const parties = {
    applicats: server.table<DisputeParty>(`${base}applicat`),
    respondents: server.table<DisputeParty>(`${base}respondent`),
    agents: server.table<DisputeAgent>(`${base}agent`),
  }
  // The keys of parties must equal the names of the lists in Dispute, because storeParties and the
  // routes below use them for both.
  const kinds = Object.entries(parties) as unknown as [keyof typeof parties, Table<Fields>][]

  /** Each party gets an id of its own. */
  function storeParties(row: Partial<Dispute>) {
    // Replaces the lists on the row itself. An id or ledTo that was sent along is dropped, so a
    // sender can't point at someone else's record.
    for (const [kind, table] of kinds)
      row[kind] = (row[kind] ?? []).map((party) => table.add({ ...party, id: undefined, ledTo: undefined })) as never
  }

  function tellAll(row: Dispute, text: string, user: Account) {
    for (const reader of server.accounts.all.map(plain)) {
      // The one who acted isn't told. The others are picked by the row as it is now, so changes
      // must be made to it before this is called.
      if (reader.userId === user.userId || !isConcerned(row, reader)) continue
      const page =
        `${folder}/common/appointment/detail?id=${row.id}${isAtWork(row, reader) ? '' : '&ispeople=true'}` as const
      tell(server, reader.userId, '人民调解', text, page)
    }
  }

  // The number in the directory goes before the one noted in the case, which serves only when the
  // profile is gone.
  function phoneOf({ mediatorId, mediatorTel }: Dispute) {
    const mediator = people.find(mediatorId)
    return mediator ? server.accounts.inDirectory(mediator).phone : mediatorTel
  }

  /** Whoever arranges the mediation reaches both sides, and they the mediator, also after one of them has a new number. */
  function reachable(row: Dispute, user: Account): Dispute {
    // The mediator's current number goes to everybody who sees the case, the current numbers of
    // the parties only to its manager and mediator.
    const reached = { ...row, mediatorTel: phoneOf(row) }
    if (!isManager(row, user) && !isMediator(row, user)) return reached
    const renewed = <Party extends { tel?: string }>(party: Party) => ({
      ...party,
      tel: numberNow(server.accounts, party, party.tel ?? ''),
    })
    // Works on copies: the stored parties keep the numbers they were given, and those are what the
    // other readers start from.
    const { applicats, respondents, agents } = row
    return {
      ...reached,
      applicats: applicats?.map(renewed),
      respondents: respondents?.map(renewed),
      agents: agents?.map(renewed),
    }
  }

  const applications = server.table<Dispute>(`${base}mediation`, {
    see: isConcerned,
    shows(row, user) {
      if (!user) return row
      const reached = reachable(row, user)
      // forParty gets the copy with the renewed number and not the stored row. The opinion is
      // blanked last, also for a resident who created the case and otherwise knows all.
      const told = knowsAll(row, user) ? reached : forParty(reached, user)
      // How the office rates its mediator is not for the parties.
      return isAtWork(row, user) ? told : { ...told, evaluationOpinion: '' }
    },
    like: ['disputeDescribe', 'mediatorName', 'mediationOrganizationName'],
    filters: {
      // Also where the resident was quicker, the outcome is still to be recorded.
      state: (row, state, user) =>
        String(row.state) === state || (state === '2' && !!user && Number(row.state) > 3 && owesOutcome(row, user)),
      // With state 2 mediators ask for the cases assigned to them.
      createUserId: (row, id, user, { state }) =>
        String(state) === '2'
          ? !!user && isMediator(row, user)
          : String(row.createUserId) === id || (String(user?.userId) === id && isParty(row, user!)),
      // -1 are the organisations that the user manages; records of all states hold the user's own work, too.
      mediationOrganizationId: (row, id, user, { state }) => {
        if (id !== '-1') return String(row.mediationOrganizationId) === id
        return !!user && (isManager(row, user) || (!state && (isMediator(row, user) || isRegistrar(row, user))))
      },
    },
    adding: (row) => {
      // Name and department come from the directory, whatever was sent. managersOf relies on this
      // department, so a case without a known organisation would have nobody to arrange it.
      const chosen = directory.find(row.mediationOrganizationId)
      if (!chosen) throw refuse('请选择调解单位')
      row.mediationOrganizationName = chosen.name
      row.mediationOrganizationDeptId = chosen.deptId
      row.occurTime ||= now()
      storeParties(row)
    },
    // For whom it failed, it did not succeed with the mediator's word; the reason stays, too.
    changing: (row, { state, mediatorId, lawyerFeedbackState, failReason, reasonDescribe }) => {
      // row holds the new values, the second argument the former ones. The mediator is checked
      // only on a change, so a case can still move on after its mediator's account is closed.
      if (row.mediatorId !== mediatorId) {
        const chosen = server.accounts.find(people.find(row.mediatorId)?.userId)
        if (!server.accounts.isInUse(chosen?.userId)) throw refuse('请选择调解员')
        if (isOwn(row, chosen!)) throw refuse('该调解员是纠纷当事人，请选择其他调解员')
      }
      // Example: a resident reported failure, state 6, before the mediator had said anything. The
      // mediator then records 5: lawyerFeedbackState keeps that 5, but state goes back to 6
      // together with the resident's reason.
      if (Number(state) === 6 && !lawyerFeedbackState && Number(row.lawyerFeedbackState) === 5)
        Object.assign(row, { state, failReason, reasonDescribe })
    },
    states: {
      field: 'state',
      notify: tellAll,
      moves: [
        { to: 0, by: 'users', sets: application, tell: ({ disputeDescribe }) => `新的调解申请：${disputeDescribe}` },
        {
          from: [0, 1],
          to: 2,
          by: isManager,
          sets: ['reserveTime', 'reserveLocation', 'mediatorId', 'mediatorName', 'mediatorTel'],
          tell: appointmentOf,
        },
        {
          from: [0, 1],
          to: 3,
          by: isManager,
          sets: ['unqualified', 'other'],
          tell: ({ disputeDescribe, unqualified }) => `调解申请不予受理：${unqualified}（${disputeDescribe}）`,
        },
        { from: 0, to: [5, 6], by: isRegistrar, sets: outcome, tell: outcomeOf },
        { from: [2, 5, 6], to: [5, 6], by: owesOutcome, sets: outcome, tell: outcomeOf },
        { from: [2, 5, 6], to: [5, 6], by: mayJudge, sets: failure, adds: judged, tell: feedbackOf },
        { from: [5, 6], by: isManager, sets: ['evaluationOpinion'] },
      ],
    },
  })
  // States 0 to 2 still wait for something to happen; 3, 5 and 6 are settled, and closing an
  // account leaves those alone.
  const isOpen = ({ state }: Dispute) => Number(state) < 3
  server.accounts.whenClosed(
    (user) => applications.rows.filter((row) => isOpen(row) && isConcerned(row, user)),
    (row, user) => {
      const { nickname } = user
      const matter = `：${beginningOf(row.disputeDescribe)}`
      // Nothing happens to a case for someone who is merely a party or manages it, nor for the
      // registrar of a case from the office: it goes on without them.
      if (isMediator(row, user)) {
        // Clears the whole appointment, since time and place were agreed with this mediator. Back
        // in state 0 the managers can appoint another.
        const none = { mediatorId: undefined, mediatorName: '', mediatorTel: '', reserveTime: '', reserveLocation: '' }
        Object.assign(row, { state: 0, wasAppointed: true, ...none })
        tellAll(row, `调解员${nickname}已注销账号，将重新安排调解${matter}`, user)
      } else if (row.createUserId === user.userId && Number(row.isOnline) !== 0) {
        // The object is built before it is assigned, so wasAppointed still reads the old state:
        // true if a date had been set.
        Object.assign(row, { state: 3, wasAppointed: Number(row.state) === 2, unqualified: '申请人已注销账号' })
        tellAll(row, `申请人已注销账号，调解取消${matter}`, user)
      }
    },
  )
  // Only cases that still wait for an appointment need a new manager to act; from state 2 on
  // nobody is told.
  server.accounts.whenFollowed(
    () => applications.rows.filter(({ state }) => Number(state) < 2),
    managersOf,
    (row, next) => {
      // Without ispeople, as those who follow are managers and need the staff view.
      const page = `${folder}/common/appointment/detail?id=${row.id}` as const
      for (const { userId } of next)
        tell(server, userId, '人民调解', `请安排调解：${beginningOf(row.disputeDescribe)}`, page)
    },
  )
  // Their numbers stay as they were given: a new one is not for the other side.
  followHolders(
    server.accounts,
    () =>
      applications.rows.flatMap(({ applicats = [], respondents = [], agents = [] }) => [
        ...applicats,
        ...respondents,
        ...agents,
      ]),
    ({ tel }) => tel,
  )
  for (const [name, lines] of Object.entries(papers)) server.files.add(`${lines[0]}.docx`, docx(lines), name)
  for (const sample of disputes) {
    // A copy, because storeParties puts new lists on the row and the samples should stay as they
    // are.
    const row = { ...sample }
    storeParties(row)
    applications.add(row)
  }

  server.get(`${base}mediation/getMediationById/:id`, ({ params, user }) => {
    const row = applications.shown(applications.seen(params.id, user), user)
    // Taken from the row as shown to this user, so whatever was cut or blanked for them stays so
    // under the new names.
    const rows = Object.fromEntries(kinds.map(([kind]) => [kind, (row[kind] ?? []).map(inSnakeCase)]))
    // One entry for each user who gave a verdict, the reason right behind it where there is one.
    const feedback = Object.entries(row.verdicts ?? {})
      .map(([id, state]) => `${server.accounts.find(id)?.nickname}：${outcomeName(state)}${row.reasons?.[id] ?? ''}`)
      .join('，')
    const rights = { isManager: Number(isManager(row, user)), isMediator: Number(isMediator(row, user)) }
    // rows comes after row and so replaces its lists with the renamed ones. The rights go out as 1
    // or 0.
    return { ...row, ...rows, feedback, ...rights }
  })
  for (const [kind, table] of kinds)
    server.get(`${table.name}/:id`, ({ params, user }) => {
      const party = table.find(params.id)
      // A party's record knows nothing of its case, so the case is looked up by the party's id;
      // the rights hang on the case.
      const of = applications.rows.find((row) => row[kind]?.some(({ id }) => id === party?.id))
      // The same answer for a missing record and a forbidden one, so it doesn't give away which
      // ids exist.
      if (!party || !of || !isConcerned(of, user)) throw refuse('该记录不存在或已被删除')
      const shown = applications.shown(of, user)[kind]!.find(({ id }) => id === party.id)
      // Those who know all get the stored record with the shown values on top, such as a renewed
      // number. A party gets just what the case shows them.
      return knowsAll(of, user) ? { ...party, ...shown } : shown
    })
}
