import type {
  AppealDeptStat,
  AppealTotals,
  AppealTypeStat,
  EnterpriseAppeal,
} from '../../../src/api/cityservice/dxwechatquestionco'
import { childrenOf, deptOf } from '../../city/departments'
import { bare, type Server } from '../../core/server'
import { share } from '../../core/share'
import { type Fields, pageOf } from '../../core/table'
import { daysFrom, now } from '../../core/time'
import { handled } from '../workflow/handled'
import { samples } from './samples'

export default (server: Server) => {
  const { menu, staff } = server
  menu(
    '企业服务',
    [
      ['诉求管理', 'company', 'orange', 'views/cityservice/wechat/appealreporting/index', 'signedIn'],
      ['企业诉求看板', 'chart', 'blue', 'views/cityservice/wechat/cockpit/index', 'signedIn'],
    ],
    { staff: true },
  )

  const base = 'cityservice/dxwechatquestionco'
  const appeals = server.table<EnterpriseAppeal>(base, {
    see: (_, user) => server.can(user, 'DXROLE_WORK'),
    like: ['coName'],
    filters: {
      confidentState: ({ confidentTel }, state) => (state === 'yes') === !!confidentTel,
      sbState: ({ createTime }) => createTime.startsWith(now().slice(0, 10)),
      cosolutionState: ({ coSolutionState }, state) => String(coSolutionState) === state,
    },
    // The enterprise's words stay as they are; its confidant accepts them, once.
    states: {
      field: 'submittedState',
      moves: [
        {
          from: '未受理',
          to: '已受理',
          by: ({ confidentTel }, { phone }) => confidentTel === phone,
          sets: ['examineState', 'workflowId', 'workflowCode'],
        },
      ],
    },
  })

  const flow = handled<EnterpriseAppeal>(server, {
    code: 'enterprise_appeals',
    name: '企业诉求办理',
    starts: ['Task_09wvu9z', 'Task_0z05me8'],
    title: ({ coName, coProblems }) => `${coName}：${coProblems}`,
    column: [
      { type: 'input', prop: 'coName', label: '企业名称' },
      { type: 'input', prop: 'coProblems', label: '问题分类' },
      { type: 'textarea', prop: 'coProblemOther', label: '具体描述' },
    ],
    follow: ({ main }) => {
      const row = appeals.rows.find(({ workflowId }) => workflowId === main.id)
      if (row) row.examineState = main.ywState
    },
  })

  for (const { row, isNew, isDone, daysAgo } of samples) {
    const workflowId = isNew ? null : flow.accept(row, 'official', isDone, daysAgo)
    appeals.add({ ...row, workflowId })
  }
  const invalid = server.table<EnterpriseAppeal>('invalidAppeals')
  for (const coProblemOther of ['测试', '内容与企业经营无关'])
    invalid.add({
      coName: '兴业五金商行',
      coContacts: '褚先生',
      coTel: '13900004799',
      coProblems: '其他',
      coProblemOther,
      createTime: daysFrom(-50),
      xsqBmName: '东岭区',
      jdBmName: '站前街道',
      sqBmName: '新华社区',
      confidentName: '',
      confidentTel: '',
    })

  staff.get(`${base}/appPage`, ({ query, user }) => pageOf(appeals.select(query, user), query))
  staff.post(`${base}/getViewQuestionTotalPage`, ({ body, user }) => {
    const query = body()
    const { records, ...page } = pageOf(appeals.select(query, user), query)
    const lower = (row: object) =>
      Object.fromEntries(Object.entries(row).map(([name, value]) => [name.toLowerCase(), value] as const))
    return { ...page, records: records.map(lower) }
  })
  staff.get(`${base}/getDxQuestionCoInvalidPage/page`, ({ query }) => pageOf(invalid.rows, query))
  staff.get(`${base}/getByInvalidId/:id`, ({ params }) => invalid.find(params.id) ?? null)

  // ---- Figures. Each is the length of the list that a tap on it opens.

  staff.get(`${base}/getViewQuestionTotal`, ({ user }) => {
    const count = (query: Fields = {}) => appeals.select(query, user).length
    const data: AppealTotals = {
      yzxr: count({ confidentState: 'yes' }),
      wzxr: count({ confidentState: 'no' }),
      yzxrdrsb: count({ confidentState: 'yes', sbState: 'today' }),
      wzxrdrsb: count({ confidentState: 'no', sbState: 'today' }),
      ljsb: count(),
      ljjj: count({ cosolutionState: '1' }),
      zbjl: share(count({ examineState: '已办结' }), count()),
    }
    return bare({ code: 0, msg: 'success', data, pra: { sl: invalid.rows.length } })
  })
  const byDistrict = (path: string, figures: Record<string, Fields>) =>
    staff.get(`${base}/${path}`, ({ user }) =>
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
  staff.get(`${base}/getViewQuestionType`, () =>
    [...new Set(appeals.rows.map(({ coProblems }) => coProblems))]
      .map((mc): AppealTypeStat => {
        const found = appeals.rows.filter(({ coProblems }) => coProblems === mc)
        const inState = (state: string) =>
          share(found.filter(({ examineState }) => examineState === state).length, found.length)
        return {
          mc,
          sbsl: found.length,
          zbl: share(found.length, appeals.rows.length),
          bjl: inState('已办结'),
          gql: inState('挂起中'),
        }
      })
      .toSorted((one, other) => other.sbsl - one.sbsl),
  )
}
