import type { LawyerProfile } from '../../../src/api/cityservice/legalservicelawyer'
import type { LawyerReservation } from '../../../src/api/cityservice/legalservicereserve'
import { deptOf } from '../../city/departments'
import { idNumber, userOf } from '../../city/people'
import type { Account } from '../../core/accounts'
import type { Server } from '../../core/server'
import { daysFrom } from '../../core/time'

const lawyer = (userId: number, name: string, groups: string[], serviceExpertise: string): Partial<LawyerProfile> => ({
  userId,
  deptId: deptOf('法律援助中心'),
  name,
  phone: `138000000${String(userId).padStart(2, '0')}`,
  businessExpertise: JSON.stringify(groups.map((group) => [group, `${group}01`])),
  serviceExpertise,
})

const reservation = (reservationStatus: number, caseContent: string, more = {}): Partial<LawyerReservation> => ({
  name: '林晓雯',
  tel: '13800000002',
  certificateType: '身份证',
  certificateNumber: idNumber('1990-01-01', 1, '女'),
  lawyerId: userOf('lawyer'),
  lawyerName: '何静',
  expectedHandleDate: daysFrom(2, '09:30:00'),
  caseContent,
  reservationStatus,
  createUserId: userOf('resident'),
  createTime: daysFrom(-reservationStatus - 1, '10:00:00'),
  ...more,
})

const isLawyer = ({ lawyerId }: LawyerReservation, { userId }: Account) => Number(lawyerId) === userId
const request = [
  'name',
  'tel',
  'certificateType',
  'certificateNumber',
  'caseContent',
  'lawyerId',
  'lawyerName',
  'lawyerTel',
  'lawyerDeptId',
  'expectedHandleDate',
] as const
const answer = ['reserveHandleDate', 'reserveHandleLocation', 'lawyerTel', 'reply'] as const

export default (server: Server) => {
  server.role({ roleId: 6, roleCode: 'ROLE_LAWYER', roleName: '律师' })
  const page = 'views/cityservice/legalservice/lawyer/index'
  server.menu('办事服务', [['律师查询', 'lawyer', 'purple', page]])
  server.homeTiles('法律服务', [['律师查询', 'Lawyers', 'lawyer', 'Purple', page]])
  server.dict('lawyer_business', {
    '01': '民事',
    '02': '刑事',
    '0101': '婚姻家庭',
    '0102': '劳动纠纷',
    '0201': '刑事辩护',
  })
  server.dict('lawyer_refuse_reason', { 1: '时间冲突', 2: '不属于本人业务范围' })

  server.table<LawyerProfile>('cityservice/legalservicelawyer', {
    see: 'everyone',
    add: 'nobody',
    change: 'nobody',
    filters: {
      searchName: ({ name, phone, serviceExpertise }, text) => `${name} ${phone} ${serviceExpertise}`.includes(text),
      businessExpertise: (row, codes) =>
        row.businessExpertise.includes(`"${codes.split(',').at(-1)!.replaceAll('"', '')}"`),
    },
    rows: [
      lawyer(userOf('lawyer'), '何静', ['01'], '婚姻家庭、劳动争议'),
      lawyer(userOf('staff34'), '任志远', ['01', '02'], '刑事辩护、交通事故'),
    ],
  })

  server.table<LawyerReservation>('cityservice/legalservicereserve', {
    see: (row, user) => row.createUserId === user.userId || isLawyer(row, user),
    states: {
      field: 'reservationStatus',
      moves: [
        { to: 0, by: 'users', sets: request },
        { from: 0, to: 1, by: isLawyer },
        { from: [0, 1], to: [2, 3], by: isLawyer, sets: answer },
        { from: 3, to: 4, by: 'owner' },
      ],
    },
    rows: [
      reservation(0, '房东提前收回房屋并拒绝退还押金，想咨询如何要回押金和搬家费用。'),
      reservation(2, '公司拖欠三个月工资，准备申请劳动仲裁，需要律师协助整理材料。', {
        reserveHandleDate: daysFrom(1, '14:30:00'),
        reserveHandleLocation: '法律援助中心二楼',
        lawyerTel: '13800000007',
      }),
      reservation(3, '邻居装修造成我家墙面开裂漏水，对方不愿意承担维修费用。', { reply: '1' }),
    ],
  })
}
