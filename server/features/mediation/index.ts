import type {
  DisputeAgent,
  DisputeParty,
  MediationApplication,
  MediationOrganization,
  MediatorProfile,
} from '../../../src/api/cityservice/legalservicedisputemediation'
import { deptOf, isWithin } from '../../city/departments'
import { userOf } from '../../city/people'
import type { Account } from '../../core/accounts'
import { refuse } from '../../core/refusal'
import type { Server } from '../../core/server'
import type { Fields, Table } from '../../core/table'
import { daysFrom, now } from '../../core/time'

const base = 'cityservice/legalservicedispute'
const inSnakeCase = (row: object) =>
  Object.fromEntries(
    Object.entries(row).map(([name, value]) => [
      name.replaceAll(/[A-Z]/g, (letter) => `_${letter.toLowerCase()}`),
      value,
    ]),
  )

const organization = (name: string, organizationType: string, dept: string): Partial<MediationOrganization> => ({
  name,
  organizationType,
  deptId: deptOf(dept),
  tel: '0471-5550201',
  address: `${dept}中心街8号`,
})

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
  'mediationOrganizationName',
  'mediationOrganizationDeptId',
  'tiaojieDanweiId',
] as const
const outcome = ['lawyerFeedbackState', 'defuseMode', 'solution', 'failReason', 'reasonDescribe'] as const

export default (server: Server) => {
  server.role({ roleId: 230, roleCode: 'ROLE_MEDIATOR', roleName: '人民调解员' })
  const page = 'views/cityservice/legalservice/disputemediation/people/index'
  server.menu('法律服务', [['人民调解', 'mediation', 'teal', page]])
  server.homeTiles('法律服务', [['人民调解', 'Mediation', 'mediation', 'Green', page]])
  server.dict('TiaoJieZhuanChang', { 1: '婚姻家庭', 2: '邻里纠纷', 3: '劳动争议' })
  server.dict('zdsjgm', { 1: '5人以下', 2: '5至10人', 3: '10人以上' })
  server.dict('zddsrlb', { 1: '居民', 2: '企业职工', 3: '其他' })
  server.dict('danweiinfo_type_certificate', { 1: '居民身份证', 2: '护照', 3: '军官证' })
  server.dict('tjbcgyy', { 1: '双方分歧过大', 2: '一方拒绝到场', 3: '其他' })
  server.dict('zdhjfs', { 1: '口头协议', 2: '书面协议' })

  server.table<MediationOrganization>(`${base}organization`, {
    see: 'everyone',
    change: 'nobody',
    add: 'nobody',
    like: ['name'],
    filters: {
      deptId: (row, dept) => isWithin(row.deptId, dept),
      peopleDeptId: (row, dept) => isWithin(row.deptId, dept),
    },
    rows: [
      organization('杨柳社区人民调解委员会', '2', '杨柳社区'),
      organization('柳荫街道人民调解委员会', '2', '柳荫街道'),
      organization('澜川市劳动争议调解中心', '1', '人民调解指导中心'),
    ],
  })
  const mediators = server.table<MediatorProfile>(`${base}mediator`, {
    see: 'everyone',
    change: 'nobody',
    add: 'nobody',
    like: ['name'],
    filters: { organizationId: (row, id) => row.organizationId.split(',').includes(id) },
    rows: [{ userId: userOf('mediator'), name: '吴国栋', phone: '13800000008', organizationId: '1,2' }],
  })

  // Directors take the applications to the organisations of their own department.
  const isManager = (row: MediationApplication, user: Account) =>
    /主任/.test(user.jobtitle) && Number(row.mediationOrganizationDeptId) === user.deptId
  const isMediator = ({ mediatorId }: MediationApplication, user: Account) =>
    mediatorId !== undefined && mediators.find(mediatorId)?.userId === user.userId
  const isRegistrar = ({ isOnline, createUserId }: MediationApplication, user: Account) =>
    Number(isOnline) === 0 && createUserId === user.userId && server.can(user, 'DXROLE_WORK')
  const sees = (row: MediationApplication, user: Account) =>
    row.createUserId === user.userId || isManager(row, user) || isMediator(row, user)

  const parties = {
    applicats: server.table<DisputeParty>(`${base}applicat`),
    respondents: server.table<DisputeParty>(`${base}respondent`),
    agents: server.table<DisputeAgent>(`${base}agent`),
  }
  const kinds = Object.entries(parties) as unknown as [keyof typeof parties, Table<Fields>][]

  const applications = server.table<MediationApplication>(`${base}mediation`, {
    see: sees,
    like: ['disputeDescribe', 'mediatorName', 'mediationOrganizationName'],
    filters: {
      // With state 2 the mediator asks for the own cases.
      createUserId: (row, id, user, { state }) =>
        String(row.createUserId) === id || (String(state) === '2' && !!user && isMediator(row, user)),
      mediationOrganizationId: (row, id, user) =>
        id === '-1' ? !!user && isManager(row, user) : String(row.mediationOrganizationId) === id,
    },
    adding: (row) => {
      row.occurTime ||= now()
      for (const [kind, table] of kinds)
        row[kind] = (row[kind] ?? []).map((party) =>
          table.add({ ...party, mediationId: row.id, id: undefined }),
        ) as never
    },
    states: {
      field: 'state',
      moves: [
        { to: 0, by: 'users', sets: application },
        {
          from: [0, 1],
          to: 2,
          by: isManager,
          sets: ['reserveTime', 'reserveLocation', 'mediatorId', 'mediatorName', 'mediatorTel'],
        },
        { from: [0, 1], to: 3, by: isManager, sets: ['unqualified', 'other'] },
        { from: 0, to: [5, 6], by: isRegistrar, sets: outcome },
        { from: 2, to: [5, 6], by: sees, sets: outcome },
        { from: [5, 6], by: isManager, sets: ['evaluationOpinion'] },
      ],
    },
  })
  applications.add({
    isOnline: 1,
    state: 0,
    disputeType: '2',
    disputeDescribe: '楼上卫生间漏水泡坏了我家吊顶，双方对赔偿金额谈不拢。',
    evidenceName: '漏水照片',
    evidenceAttachments: '[]',
    applicats: [parties.applicats.add({ name: '林晓雯', tel: '13800000002', residenceDetails: '杨柳社区3号楼201' })],
    respondents: [parties.respondents.add({ name: '孙玉珍', tel: '13800000004' })],
    agents: [],
    mediationOrganizationId: 1,
    mediationOrganizationName: '杨柳社区人民调解委员会',
    mediationOrganizationDeptId: deptOf('杨柳社区'),
    createUserId: userOf('resident'),
    createTime: daysFrom(-1, '16:20:00'),
  })

  server.get(`${base}mediation/getMediationById/:id`, ({ params, user }) => {
    const row = applications.seen(params.id, user)
    const rows = Object.fromEntries(kinds.map(([kind]) => [kind, (row[kind] ?? []).map(inSnakeCase)]))
    return { ...row, ...rows, isManager: Number(isManager(row, user)), isMediator: Number(isMediator(row, user)) }
  })
  for (const [kind, table] of kinds)
    server.get(`${table.name}/:id`, ({ params, user }) => {
      const party = table.find(params.id)
      const of = applications.rows.find((row) => row[kind]?.some(({ id }) => id === party?.id))
      if (!party || !of || !sees(of, user)) throw refuse('该记录不存在或已被删除')
      return party
    })
}
