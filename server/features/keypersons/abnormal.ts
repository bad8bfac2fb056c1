/*
 * Keeps abnormal reports and leads them through their steps: `step` goes from 0 to 1 to 2, or an
 * open report goes away. `psPerson` is the account a report waits for: `reviewerFor` picks it at
 * the start, and whoever handles or reviews the report takes its place. The rules on who sees and
 * judges come from the shared `Reporting`, which also keeps the person's log in line with the
 * report. Each move has a text, and `notify` decides who gets it and what else is sent.
 */
import type { AbnormalReport } from '../../../src/api/citydata/dxwwerrorreport'
import { department } from '../../city/departments'
import type { Account } from '../../core/accounts'
import type { Server } from '../../core/server'
import { tell } from '../messages/tell'
import { type Reporting, responsibleFor, tellGone } from './reporting'
import { abnormalReports } from './samples'

/** `step`: 0 waits, 1 was handled, 2 reviewed. */
export type Abnormal = AbnormalReport & { step: number }

const base = 'citydata/dxwwerrorreport'
const folder = 'views/citydata/socialSafetyCtrl/errorReport'
/**
 * What can still be corrected while a report is open. `isLog` is taken only when it is made, so a
 * correction cannot switch the log on or off.
 */
const form = ['peopleId', 'peopleName', 'statusText'] as const

/** Something is wrong with a key person: it is handled, then reviewed. */
export function abnormal(server: Server, { people, sees, isReviewer, reviewerFor, check, movesTo, note }: Reporting) {
  const judges = (row: Abnormal, user: Account) => isReviewer(row, row.peopleId, user)
  // The message goes to the `psPerson` of the moment, so a new judge has to be set before this is
  // called.
  const ask = ({ id, psPerson }: Abnormal, flag: '处理' | '评审', what: string) =>
    tell(server, psPerson, '异常报告', what, `${folder}/reportSH?id=${id}&flag=${flag}&isSend=1`)
  const reported = ({ createUserName, peopleName }: Abnormal, flag = '处理') =>
    `${createUserName}上报了${peopleName}的异常情况，请${flag}`
  const table = server.table<Abnormal>(base, {
    see: (row, user) => sees(row, row.peopleId, user),
    like: ['fullName'],
    shows(row, user) {
      // If the person is no longer found, the name comes from the report itself and the other
      // details stay empty.
      const { fullName = row.peopleName, idcard = '', peopleType = '', deptId } = people.find(row.peopleId) ?? {}
      // Each of those who may judge it finds it among the own.
      const psPerson = user && judges(row, user) ? user.userId : row.psPerson
      return { ...row, psPerson, fullName, idcard, peopleType, respUnit: department(deptId)?.name ?? '' }
    },
    adding(row, { user }) {
      // The check comes first, so that a refused report leaves nothing in the log.
      check(row.peopleId, user)
      note(row, row.peopleId, '异常报告', row.statusText ?? '')
    },
    changing(row, { peopleId }, { user }) {
      note(row, row.peopleId, '异常报告', row.statusText ?? '')
      // `movesTo` chooses the new judge itself and is false when the person stays the same, so
      // correcting only the text sends no message.
      if (movesTo(row, row.peopleId, peopleId, user)) ask(row, '处理', reported(row))
    },
    states: {
      field: 'step',
      notify(report, text, user) {
        const { id, step, peopleId, peopleName, psPerson, createUserId } = report
        if (String(step) === 'gone') {
          // Without a text, `note` removes the entry.
          note(report, peopleId, '异常报告')
          return tellGone(server, report, user, '异常报告', text, `${folder}/index`)
        }
        const show = (userId: number, what: string) =>
          tell(server, userId, '异常报告', what, `${folder}/reportSee?id=${id}`)
        // A new report concerns only its judge; from here on whoever made it is told as well.
        if (!step) return ask(report, '处理', text)
        show(createUserId, text)
        if (step === 2) return
        // Whoever else answers for the person helps to carry it out, and how that went is judged.
        for (const userId of responsibleFor(people.find(peopleId) ?? {}).map((one) => Number(one.id)))
          if (userId !== createUserId && userId !== psPerson)
            show(userId, `${peopleName}的异常情况有了处理建议，请配合落实`)
        // This goes to `psPerson`, which is why the loop above leaves that account out.
        ask(report, '评审', `${peopleName}的异常情况已处理，落实后请评审`)
      },
      moves: [
        {
          to: 0,
          by: 'users',
          sets: [...form, 'isLog'],
          adds: ({ peopleId }, user) => ({
            status: '待处理',
            psState: '待评审',
            createUserName: user.nickname,
            psPerson: reviewerFor(peopleId, user.userId),
          }),
          tell: (row) => reported(row),
        },
        { from: 0, by: 'owner', sets: form },
        // Whoever finds an open report may take it away.
        {
          from: 0,
          to: 'gone',
          by: 'users',
          tell: ({ peopleName }, { nickname }) => `${nickname}删除了${peopleName}的异常报告`,
        },
        {
          from: [0, 1],
          to: 1,
          // Only whoever has handled it does so again: of two at the same time the second one is told.
          by: (row, user) => (row.step ? row.psPerson === user.userId : judges(row, user)),
          sets: ['clContent'],
          // Whoever handles the report becomes its `psPerson`, and the rule in `by` relies on
          // that: a second judge who comes too late no longer matches.
          adds: (_, { userId, nickname }) => ({ status: '已处理', dealName: nickname, psPerson: userId }),
          tell: ({ peopleName }) => `您上报的${peopleName}异常情况已处理`,
        },
        {
          from: 1,
          to: 2,
          by: judges,
          sets: ['psContent', 'score'],
          adds: (_, { userId, nickname }) => ({ psState: '已评审', psName: nickname, psPerson: userId }),
          tell: ({ peopleName }) => `您上报的${peopleName}异常情况已评审`,
        },
      ],
    },
    rows: abnormalReports,
  })
  server.accounts.whenClosed(
    ({ userId }) => table.rows.filter(({ step, psPerson }) => step < 2 && psPerson === userId),
    (report) => {
      // Comes before `ask`, which reads `psPerson`. The reporter is passed along so that the
      // report does not fall to its own author.
      report.psPerson = reviewerFor(report.peopleId, report.createUserId)
      const flag = report.step ? '评审' : '处理'
      ask(report, flag, reported(report, flag))
    },
  )
  server.put(base, (call) => {
    const { status, psState, ...body } = call.body<Abnormal>()
    // The review is tested first, because a reviewed report is still 已处理: 已处理 with 已评审 gives 2,
    // 已处理 with 待评审 gives 1. Anything else gives undefined, as for a plain correction.
    const step = psState === '已评审' ? 2 : status === '已处理' ? 1 : undefined
    return table.change(call, { ...body, step })
  })
}
