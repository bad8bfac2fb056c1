/*
 * Carries a request to a police station from application through inspection to an answer and its
 * evaluation. The field step drives the moves, while flags such as serviceInspect and
 * serviceFeedback are set alongside it for display. The asker applies, may withdraw at step 0 and
 * evaluates at step 2; the station's clerks do what lies between. Each side's action is told to
 * the other.
 */
import type { ServiceRequest } from '../../../src/api/citydata/dxjdrhserviceinfo'
import type { Account } from '../../core/accounts'
import { handledByItself } from '../../core/byItself'
import { refuse } from '../../core/refusal'
import type { Server } from '../../core/server'
import { now } from '../../core/time'
import { department } from '../../city/departments'
import { tell } from '../messages/tell'
import { clerksAt, isClerkAt } from './officers'
import { requests as samples } from './samples'

/** `step`: 0 waits for the station, 1 was looked into, 2 answered. */
export type Request = ServiceRequest & { step: number }

export const serviceKinds: Record<string, string> = {
  1: '户籍咨询',
  2: '上门服务',
  3: '求助帮扶',
  4: '法律咨询',
  5: '其他',
}
const named = ({ applyTypeCode }: Request) => `“${serviceKinds[applyTypeCode] ?? '警务服务'}”`

const base = 'citydata/dxjdrhserviceinfo'
/**
 * What an applicant may set. The flags and the names of the clerks are added by the moves, not
 * taken from the form.
 */
const form = [
  ...(['applyName', 'applyTitle', 'applyIdcard', 'applyIdentityCode', 'applyIdentityName', 'applyTypeCode'] as const),
  ...(['applyTypeName', 'acceptDeptId', 'applyContent', 'applyFile', 'applyVoice', 'applyAddress'] as const),
  'applyTerminal' as const,
]

/** What people ask of a police station. */
export function requests(server: Server) {
  const page = 'views/citydata/jdrh/serviceinfo/seeDialog'
  const isClerk = (account: Account, { acceptDeptId }: Request) => isClerkAt(server, acceptDeptId, account)
  // Moves pass the row first, handledByItself the account first, so the same test is needed in
  // both orders.
  const byClerk = (row: Request, user: Account) => isClerk(user, row)
  const table = server.table<Request>(base, {
    see: (row, user) => row.createUserId === user.userId || isClerk(user, row),
    like: ['applyName'],
    // A department that does not exist stops the request before it is stored. The name is copied
    // from the department found, so it matches the id whatever was sent.
    adding(row) {
      const station = department(row.acceptDeptId)
      if (!station) throw refuse('请选择接收部门')
      row.acceptDeptName = station.name
    },
    states: {
      field: 'step',
      notify({ id, createUserId, acceptDeptId }, text, user) {
        const station = clerksAt(server, acceptDeptId).map(({ userId }) => userId)
        // The receiver depends on who acts, not on the step: what the asker does goes to every
        // clerk, what anybody else does goes to the asker.
        for (const userId of user.userId === createUserId ? station : [createUserId])
          tell(server, userId, '服务信息', text, `${page}?id=${id}`)
      },
      moves: [
        {
          to: 0,
          by: 'users',
          sets: form,
          // Starts all three flags at 0; the moves to 1 and 2 each raise one of them, and the
          // asker's evaluation fills the last.
          adds: () => ({ serviceInspect: 0, serviceFeedback: 0, serviceEvaluate: 0 }),
          tell: (row) => `${row.applyName}申请了${named(row)}`,
        },
        { from: 0, to: 'gone', by: 'owner' },
        {
          from: 0,
          to: 1,
          by: byClerk,
          sets: ['serviceSign', 'serviceReason'],
          adds: (_, { nickname }) => ({ serviceInspect: 1, inspectUserName: nickname, inspectTime: now() }),
          // A serviceSign of '0', or none, reads as invalid. The step becomes 1 either way, so
          // even such a request can still be answered.
          tell: (row) => `您申请的${named(row)}${Number(row.serviceSign) ? '已核查' : '经核查无效'}`,
        },
        {
          from: 1,
          to: 2,
          by: byClerk,
          sets: ['feedbackContent', 'feedbackFile'],
          adds: (_, { nickname, phone }) => ({
            serviceFeedback: 1,
            feedbackUserName: nickname,
            feedbackTel: phone,
            feedbackTime: now(),
          }),
          tell: (row) => `您申请的${named(row)}已有反馈，请查看并评价`,
        },
        {
          from: 2,
          by: 'owner',
          sets: ['serviceEvaluate'],
          // Only a 9 is worded as dissatisfaction for the station; other values give no text. The
          // move names no target, so the request stays at step 2.
          tell: (row) => (Number(row.serviceEvaluate) === 9 ? `${row.applyName}对${named(row)}的反馈不满意` : ''),
        },
      ],
    },
    rows: samples,
  })
  const waits = ({ step }: Request) => step < 2
  // The step is taken out before the first change, so one run moves a request one step at most: 0
  // to 1 now, 1 to 2 in a later run.
  handledByItself(server, table, isClerk, waits, ({ id, step }, call) => {
    if (step === 0) table.change(call, { id, step: 1, serviceSign: 1, serviceReason: '信息属实，已受理。' })
    if (step === 1) table.change(call, { id, step: 2, feedbackContent: '社区民警将在两个工作日内与您联系。' })
  })

  server.post(`${base}/serviceEvaluate`, (call) => {
    // Passes on these two fields alone; whatever else the body holds is dropped.
    const { id, serviceEvaluate } = call.body<Request>()
    return table.change(call, { id, serviceEvaluate })
  })
}
