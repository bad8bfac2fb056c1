/*
 * Takes in what people report to a police station and lets its clerks confirm it or send it back.
 * A report starts at infoStatus '0' and ends at '1' or '9'; each move words a message, and notify
 * picks who gets it. Who counts as a clerk is worked out anew from the station's current officers,
 * so rights follow as accounts come and go.
 */
import type { IntelligenceReport } from '../../../src/api/citydata/dxqingbaoinfo'
import { stationOf, stations } from '../../city/stations'
import type { Account } from '../../core/accounts'
import { handledByItself } from '../../core/byItself'
import { refuse } from '../../core/refusal'
import type { Server } from '../../core/server'
import { pageOf } from '../../core/table'
import { tell } from '../messages/tell'
import { clerksAt, isClerkAt, officersAt } from './officers'
import { reports as samples } from './samples'

type Report = IntelligenceReport

export const reportKinds: Record<string, string> = {
  1: '可疑车辆',
  2: '可疑人员',
  3: '矛盾纠纷',
  4: '涉嫌诈骗',
  5: '安全隐患',
  6: '其他情况',
}
/**
 * An unknown code falls back to the general name, so a message always has something to call the
 * report.
 */
const named = ({ typeCode }: Report) => `“${reportKinds[typeCode] ?? '情报信息'}”`

const base = 'citydata/dxqingbaoinfo'
/**
 * The fields a reporter may fill in. The outcome, validStatus and backReason, is absent because
 * only a clerk's move sets it.
 */
const form = [
  ...(['sbRyName', 'sbRyIdcard', 'sbRyTel', 'sbTime', 'sbRyJob', 'typeCode', 'deptId', 'policeId'] as const),
  ...(['policeName', 'lon', 'lat', 'address', 'voice', 'description', 'attachments'] as const),
]

/** What people tell the police, and what came of it. */
export function reports(server: Server) {
  const page = 'views/citydata/jdrh/qingbaoInfo/qingbaoInfoAdd'
  const isClerk = (account: Account, { deptId }: Report) => isClerkAt(server, deptId, account)
  // An officer chosen by the reporter is told alone, as long as the account is in use; otherwise
  // all clerks are. This only steers the message: any clerk of the station may still decide.
  const clerksFor = ({ deptId, policeId }: Report) =>
    policeId && server.accounts.isInUse(policeId)
      ? [Number(policeId)]
      : clerksAt(server, deptId).map(({ userId }) => userId)

  const table = server.table<Report>(base, {
    see: (row, user) => row.createUserId === user.userId || isClerk(user, row),
    like: ['description'],
    adding({ deptId }) {
      // Forms may send the id as text, hence the Number.
      if (!stations.some((station) => station.deptId === Number(deptId))) throw refuse('请选择上报部门')
    },
    states: {
      field: 'infoStatus',
      // At '0' the report has just come in and concerns the station; any other status is an answer
      // to the reporter.
      notify(row, text) {
        for (const userId of row.infoStatus === '0' ? clerksFor(row) : [row.createUserId])
          tell(server, userId, '情报信息', text, `${page}?id=${row.id}`)
      },
      moves: [
        { to: '0', by: 'users', sets: form, tell: (row) => `${row.sbRyName}上报了${named(row)}` },
        {
          from: '0',
          to: ['1', '9'],
          by: (row, user) => isClerk(user, row),
          sets: ['validStatus', 'backReason'],
          // Only '9' reads as sent back; the other status this move allows, '1', reads as checked.
          tell: (row) => `您上报的${named(row)}已${row.infoStatus === '9' ? '退回' : '核查'}`,
        },
      ],
    },
    rows: samples,
  })
  const waits = ({ infoStatus }: Report) => infoStatus === '0'
  // The automatic answer uses table.change like a clerk's, so it follows the same move from '0'
  // and brings the reporter the same message.
  handledByItself(server, table, isClerk, waits, ({ id }, call) => {
    const backReason = '情况属实，已安排民警处置，感谢您的支持。'
    table.change(call, { id, infoStatus: '1', validStatus: 1, backReason })
  })

  server.get(`${base}/appPage`, ({ query, user }) => pageOf(table.select(query, user), query))
  server.get(`${base}/getDeptIdBySysUser`, ({ user }) => stationOf(user.deptId).deptId)
  // Gives the form both of its choices at once: police is keyed by the station's deptId, and a
  // station without officers has an empty list there.
  server.get('citydata/dxjdrhtask/getPublishingUnits', () => ({
    unites: stations.map(({ deptId, name }) => ({ value: deptId, label: name })),
    police: Object.fromEntries(
      stations.map(({ deptId }) => [
        deptId,
        officersAt(server, deptId).map(({ userId, nickname }) => ({ value: userId, label: nickname })),
      ]),
    ),
  }))
}
