/*
 * Serves the appeals of enterprises: the desk where confidants accept them, the workflow that
 * carries them and the figures of the cockpit. An appeal comes in by POST and goes to its
 * confidant, or to somebody else able to take it. Starting the workflow ties the two together by
 * workflowId, and from then on changes of the instance are copied to the appeal. Lists and figures
 * select from the same table with the asking user, so both leave out what that user may not see.
 */
import type {
  AppealDeptStat,
  AppealTotals,
  AppealTypeStat,
  EnterpriseAppeal,
} from '../../../src/api/cityservice/dxwechatquestionco'
import { childrenOf, deptOf } from '../../city/departments'
import { type Account, isNamedIn } from '../../core/accounts'
import { beginningOf } from '../../core/beginning'
import { followHolders } from '../../core/holders'
import { refuse } from '../../core/refusal'
import { bare, type Server } from '../../core/server'
import { share } from '../../core/share'
import { type Fields, pageOf } from '../../core/table'
import { daysFrom, now } from '../../core/time'
import { isConfidant } from '../confidants/people'
import { handled, solvedOrNot } from '../workflow/handled'
import { arrange, arrive, base, isAdmin, looksAfter, progressOf } from './appeals'
import { samples } from './samples'

export default (server: Server) => {
  const { menu, city } = server
  const pages = 'views/cityservice/wechat'
  menu('企业服务', [['诉求管理', 'company', 'orange', `${pages}/appealreporting/index`, 'signedIn']], {
    when: (user) => isConfidant(user) || isAdmin(user),
  })
  menu('企业服务', [['企业诉求看板', 'chart', 'blue', `${pages}/cockpit/index`, 'signedIn']], { city: true })

  const appeals = server.table<EnterpriseAppeal>(base, {
    // Being named in a complaint hides it from that user everywhere the table is read on their
    // behalf, figures included.
    see: ({ coProblemOther }, user) => server.can(user, 'DXROLE_CITY') && !isNamedIn(coProblemOther, user),
    like: ['coName'],
    filters: {
      // Any state other than yes asks for appeals without a confidant.
      confidentState: ({ confidentTel }, state) => (state === 'yes') === !!confidentTel,
      // The value is not looked at: whenever sbState is given, only appeals created today remain,
      // by the first ten characters of the time.
      sbState: ({ createTime }) => createTime.startsWith(now().slice(0, 10)),
      // The state is kept as a number and asked for as text, so 1 has to become '1' before they
      // are compared.
      cosolutionState: ({ coSolutionState }, state) => String(coSolutionState) === state,
    },
    // The enterprise's words stay as they are. Its workflow alone accepts them, and hears of it once more from the phone.
    states: { field: 'submittedState', moves: [{ from: '已受理', to: '已受理', by: looksAfter }] },
  })

  // An appeal knows its confidant by phone number alone, so a changed number has to be written
  // into it too.
  followHolders(
    server.accounts,
    () => appeals.rows,
    ({ confidentTel }) => confidentTel,
    (appeal, phone) => (appeal.confidentTel = phone),
  )

  // Only appeals still to be accepted are handed on and announced to somebody new. Accepted ones
  // already have a workflow and are left as they are.
  server.accounts.whenClosed(
    (user) => appeals.rows.filter((appeal) => appeal.submittedState === '未受理' && looksAfter(appeal, user)),
    (appeal) => arrange(server, appeal),
  )

  // Enterprises write in WeChat, whose service brings it here.
  server.post(base, ({ user, body }) => {
    if (!server.can(user, 'DXROLE_ADMIN')) throw refuse('您没有权限进行此操作')
    return arrive(server, body<EnterpriseAppeal>())
  })
  // The sort comes before the query, so a sort in the query takes its place.
  const newest = (query: Fields, user: Account) => appeals.select({ sort: 'createTime', ...query }, user)
  // A desk holds its confidant's own, whichever phone number comes along: first what is still to be accepted.
  city.get(`${base}/page`, ({ query: { confidentTel: _, ...query }, user }) => {
    const own = newest(query, user).filter((row) => looksAfter(row, user))
    return pageOf(
      own.toSorted((one, other) => Number(!!one.workflowId) - Number(!!other.workflowId)),
      query,
    )
  })

  const flow = handled<EnterpriseAppeal>(server, {
    code: 'enterprise_appeals',
    name: '企业诉求办理',
    starts: ['Task_09wvu9z', 'Task_0z05me8'],
    told: ({ coProblemOther }) => coProblemOther,
    title: ({ coName, coProblemOther }) => `${coName}：${beginningOf(coProblemOther)}`,
    column: [
      { type: 'input', prop: 'coName', label: '企业名称' },
      { type: 'input', prop: 'coContacts', label: '企业联系人' },
      { type: 'input', prop: 'coTel', label: '企业联系方式' },
      { type: 'input', prop: 'coProblems', label: '问题分类' },
      { type: 'textarea', prop: 'coProblemOther', label: '具体描述' },
      { component: 'v-avue-files', prop: 'pictureGather', label: '诉求图片' },
    ],
    may({ id }, user) {
      const row = appeals.find(id)
      // Refuses a second start as well as a start by somebody who doesn't look after the appeal. A
      // form whose id matches no appeal passes.
      if (row && (row.workflowId || !looksAfter(row, user))) throw refuse('该诉求已经受理，或不由您受理')
    },
    settling: solvedOrNot,
    // The first change, started, finds the appeal by the id in the form and notes the workflow on
    // it. Later changes find it by that workflowId. As the note is made before the second search,
    // the starting change already copies its progress. An instance that belongs to no appeal
    // changes nothing.
    follow(instance, change) {
      const { id: workflowId, ywMainCode: workflowCode } = instance.main
      const begun = change.kind === 'started' && appeals.find(instance.form.id)
      if (begun) Object.assign(begun, { submittedState: '已受理', workflowId, workflowCode })
      const row = appeals.rows.find((appeal) => appeal.workflowId === workflowId)
      if (row) Object.assign(row, progressOf(instance, change))
    },
  })

  for (const { row, isNew, isDone, daysAgo, by } of samples) {
    // The instance comes first, because the appeal stored next needs its id and end time. A
    // running sample passes false in place of a result, and a new one has no instance at all.
    const main = isNew ? undefined : flow.accept(row, by, isDone && `【已解决】${row.coSolution}`, daysAgo)
    appeals.add({ ...row, workflowId: main?.id ?? null, solveTime: main?.bjTime ?? '' })
  }
  // Kept in a table of its own, so that invalid appeals don't enter the lists and shares of the
  // others; the totals give their number separately.
  const invalid = server.table<EnterpriseAppeal>('invalidAppeals')
  for (const coProblemOther of ['测试', '内容与企业经营无关'])
    invalid.add({
      coName: '兴业五金商行',
      coContacts: '褚先生',
      coTel: '13900004799',
      coPost: '负责人',
      coOrganizationCode: '92153003MA00008800',
      coTradeType: '零售',
      coPeoples: 4,
      coProblems: '其他',
      coProblemOther,
      createTime: daysFrom(-50),
      xsqBmName: '东岭区',
      jdBmName: '站前街道',
      sqBmName: '新华社区',
      confidentName: '',
      confidentTel: '',
    })

  city.get(`${base}/appPage`, ({ query, user }) => pageOf(newest(query, user), query))
  city.post(`${base}/getViewQuestionTotalPage`, ({ body, user }) => {
    const query = body()
    const { records, ...page } = pageOf(newest(query, user), query)
    // Names lose their capitals in the records only, so coName becomes coname, while the paging
    // fields around them stay as they are.
    const lower = (row: object) =>
      Object.fromEntries(Object.entries(row).map(([name, value]) => [name.toLowerCase(), value] as const))
    return { ...page, records: records.map(lower) }
  })
  city.get(`${base}/getDxQuestionCoInvalidPage/page`, ({ query }) => pageOf(invalid.rows, query))
  city.get(`${base}/getByInvalidId/:id`, ({ params }) => invalid.find(params.id) ?? null)

  // ---- Figures. Each is the length of the list that a tap on it opens.

  city.get(`${base}/getViewQuestionTotal`, ({ user }) => {
    const count = (query: Fields = {}) => appeals.select(query, user).length
    // Only state 1 counts as solved. An appeal that ended with 2 is in the total but not among the
    // solved. With the samples alone that is 5 of 11, about 45 percent.
    const [ljsb, ljjj] = [count(), count({ cosolutionState: '1' })]
    const data: AppealTotals = {
      yzxr: count({ confidentState: 'yes' }),
      wzxr: count({ confidentState: 'no' }),
      yzxrdrsb: count({ confidentState: 'yes', sbState: 'today' }),
      wzxrdrsb: count({ confidentState: 'no', sbState: 'today' }),
      ljsb,
      ljjj,
      zbjl: share(ljjj, ljsb),
    }
    // The number of invalid appeals stands beside data, not in it, so the whole reply is written
    // out here.
    return bare({ code: 0, msg: 'success', data, pra: { sl: invalid.rows.length } })
  })
  // Gives one row for each district shown in the tree, with a count for each named query.
  // Districts without appeals stay in the list with zeros. Appeals are matched by the district's
  // name, so the names stored in them must be those of the departments.
  const byDistrict = (path: string, figures: Record<string, Fields>) =>
    city.get(`${base}/${path}`, ({ user }) =>
      childrenOf(deptOf('澜川市'))
        .filter(({ deptShowTree }) => deptShowTree)
        .map(({ name: dept_name }): AppealDeptStat => {
          const counts = Object.entries(figures).map(([name, query]) => [
            name,
            appeals.select({ ...query, xsqBmName: dept_name }, user).length,
          ])
          return { dept_name, ...Object.fromEntries(counts) }
        }),
    )
  byDistrict('getViewQuestionEchart', { clz: { examineState: '办理中' }, ybj: { examineState: '已办结' } })
  byDistrict('getViewQuestionConfident', { yzxr: { confidentState: 'yes' }, wzxr: { confidentState: 'no' } })
  city.get(`${base}/getViewQuestionType`, ({ user }) => {
    const all = appeals.select({}, user)
    // The kinds come from the appeals themselves, so each has at least one and no share is taken
    // of nothing.
    return [...new Set(all.map(({ coProblems }) => coProblems))]
      .map((mc): AppealTypeStat => {
        const found = all.filter(({ coProblems }) => coProblems === mc)
        // A share within the kind, whereas zbl is the kind's share of all. In the samples 道路交通 has
        // 2 of 11 appeals, one of them 已办结, so bjl is half. Appeals not yet accepted have an empty
        // state and count only in the total.
        const inState = (state: string) =>
          share(found.filter(({ examineState }) => examineState === state).length, found.length)
        return {
          mc,
          sbsl: found.length,
          zbl: share(found.length, all.length),
          bjl: inState('已办结'),
          gql: inState('挂起中'),
        }
      })
      .toSorted((one, other) => other.sbsl - one.sbsl)
  })
}
