import { deptOf } from '../../city/departments'
import type { Account } from '../../core/accounts'
import { bare, type Server } from '../../core/server'
import { deliver } from '../messages/deliver'

interface NotaryApplication {
  id: number
  createUserId: number
  applyState: number
  applyType: number
  name: string
  idcard: string
  tel: string
  reserveRegisterContent: string
  notarizationMatter: number
  notarizationType: number
  certificateReceivingMethod: number
  mailingAddress: string
  notarizationAttachments: string
  registerCode: string
  reserveCode: string
  reserveHandleDate: string
  certificateNumber: string
}

const base = 'cityservice/legalservicenotarization'
const registration = ['name', 'idcard', 'tel', 'reserveRegisterContent'] as const
const appointment = [
  'notarizationMatter',
  'notarizationType',
  'certificateReceivingMethod',
  'mailingAddress',
  'notarizationAttachments',
] as const

const office = deptOf('公证处')
const isNotary = (_: NotaryApplication, { deptId }: Account) => deptId === office

export default (server: Server) => {
  const page = 'views/cityservice/legalservice/gongzhengfuwu/index'
  server.menu('办事服务', [['公证服务', 'notary', 'red', page]])
  server.homeTiles('法律服务', [['公证服务', 'Notary', 'notary', 'Orange', page]])
  const applications = server.table<NotaryApplication>(base, {
    see: (row, user) => row.createUserId === user.userId || isNotary(row, user),
    states: {
      field: 'applyState',
      notify: ({ id, applyState, createUserId }, msgContent) =>
        deliver(server, createUserId, {
          receiveType: '系统通知',
          receiveCode: '公证预约',
          receiveName: '公证预约',
          msgType: '公证预约',
          msgContent,
          msgParameter: JSON.stringify({ id, applyState }),
        }),
      moves: [
        // Online it waits for the office; on site it is accepted at once.
        {
          to: [1, 3],
          by: 'users',
          sets: registration,
          adds: ({ applyState }) => ({ applyType: applyState === 3 ? 2 : 1 }),
        },
        { from: [3, 5, 8], by: 'owner', sets: registration },
        { from: [3, 5, 8], to: [4, 8], by: 'owner', sets: appointment },
        { from: 1, to: 2, by: isNotary, tell: '您的公证登记不予受理' },
        { from: 1, to: 3, by: isNotary, tell: '您的公证登记已受理' },
        { from: 4, to: 5, by: isNotary, tell: '您的公证预约需要补充资料' },
        { from: 4, to: 6, by: isNotary, sets: ['reserveCode', 'reserveHandleDate'], tell: '您的公证预约审核通过' },
        { from: 6, to: 7, by: isNotary, sets: ['certificateNumber'], tell: '您的公证业务已办结' },
        { from: 6, to: 9, by: isNotary, tell: '您的公证预约逾期未到' },
      ],
    },
  })

  // The new record's id is read from `pra`.
  server.post(`${base}/inputGongZhengInfo`, (call) => {
    const { id } = applications.create(call, { ...call.body<NotaryApplication>(), applyState: 1 })
    return bare({ code: 0, msg: 'success', data: null, pra: id })
  })
  server.post(`${base}/editGongZhengInfo`, (call) => {
    const { id, ...body } = call.body<NotaryApplication>()
    if (Number(id) < 0) return applications.create(call, { ...body, applyState: 3 })
    return applications.change(call, { ...body, id, applyState: undefined })
  })
  server.post(`${base}/submitGongZhengInfo`, (call) => applications.change(call, call.body()))
}
