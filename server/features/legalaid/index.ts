import type { LegalAidApplication, LegalAidPoint } from '../../../src/api/cityservice/legalserviceassistance'
import { deptOf } from '../../city/departments'
import { idNumber, userOf } from '../../city/people'
import type { Account } from '../../core/accounts'
import type { Server } from '../../core/server'
import { daysFrom, now } from '../../core/time'
import { deliver } from '../messages/deliver'

const office = deptOf('法律援助中心')
const isStaff = (_: LegalAidApplication, { deptId }: Account) => deptId === office
const isClosed = ({ isAssign }: LegalAidApplication) => Number(isAssign) === 1
const handles = (row: LegalAidApplication, user: Account) => isStaff(row, user) && !isClosed(row)

const form = [
  'name',
  'idcard',
  'tel',
  'subsidyType',
  'isSpecificapplicant',
  'specificapplicantType',
  'attachments',
] as const
const point = ['orgaId', 'orgaName', 'phone', 'address'] as const

const application = (assistanceStatus: number, more = {}): Partial<LegalAidApplication> => ({
  name: '林晓雯',
  idcard: idNumber('1990-01-01', 1, '女'),
  tel: '13800000002',
  subsidyType: 1,
  isSpecificapplicant: '0',
  specificapplicantType: '',
  attachments: '[]',
  assistanceStatus,
  createUserId: userOf('resident'),
  createTime: daysFrom(-assistanceStatus - 2, '09:00:00'),
  ...more,
})

const points: LegalAidPoint[] = [
  { id: 1, name: '澜川市法律援助中心', phone: '0471-5550101', address: '人民路12号' },
  { id: 2, name: '柳荫街道法律援助工作站', phone: '0471-5550102', address: '柳荫街3号' },
]

export default (server: Server) => {
  const page = 'views/cityservice/legalservice/assistance/index'
  server.menu('法律服务', [['法律援助', 'law', 'blue', page]])
  server.homeTiles('法律服务', [['法律援助', 'Legal aid', 'law', 'Blue', page]])
  server.dict(
    'lawyer_ziliao',
    ['享受居民最低生活保障的', '残疾人、老年人无固定生活来源的', '其他特定人员'].map((label) => ({
      value: label,
      label,
    })),
  )
  server.get('cityservice/legalserviceaidpoints/all', () => points)

  const applications = server.table<LegalAidApplication>('cityservice/legalserviceassistance', {
    see: (row, user) => row.createUserId === user.userId || isStaff(row, user),
    filters: {
      assistanceStatus: (row, state) => (state === '-2' ? isClosed(row) : String(row.assistanceStatus) === state),
    },
    states: {
      field: 'assistanceStatus',
      notify: ({ id, createUserId }, msgContent) =>
        deliver(server, createUserId, {
          receiveType: '系统通知',
          receiveCode: '法律援助',
          receiveName: '法律援助',
          msgType: '法律援助',
          msgContent,
          businessId: id,
        }),
      moves: [
        { to: [-1, 0], by: 'users', sets: form },
        { from: [-1, 3], to: 0, by: 'owner', sets: form },
        { from: [-1, 3], to: 0, by: isStaff, sets: form },
        {
          from: 0,
          to: 1,
          by: isStaff,
          sets: ['auditContent', 'reserveDate', ...point],
          adds: ({ id }) => ({ isAssign: 0, assistanceCode: `FY${now().slice(0, 4)}${String(id).padStart(4, '0')}` }),
          tell: '您的法律援助申请已审核通过',
        },
        { from: 0, to: 2, by: isStaff, sets: ['auditContent'], tell: '您的法律援助申请不予受理' },
        { from: 0, to: 3, by: isStaff, sets: ['auditContent'], tell: '您的法律援助申请需要补充材料' },
        { from: 1, by: handles, sets: ['isAssign', ...point] },
      ],
    },
    rows: [application(0), application(3, { auditContent: '请补充经济状况证明' }), application(-1)],
  })
  // Changes the point or closes the case; the state that comes along asks for nothing.
  server.put('cityservice/legalserviceassistance/editById', (call) =>
    applications.change(call, { ...call.body<LegalAidApplication>(), assistanceStatus: undefined }),
  )
}
