/*
 * Sets up the table of work reports on key persons, with the states a report passes through and
 * who hears of each step. A report that is handed in goes to a reviewer, who judges it, and the
 * verdict goes back to its author; until then it can be edited or removed. Who may see, judge or
 * receive a report is decided by the functions of the Reporting object passed in.
 */
import type { WorkReport } from '../../../src/api/citydata/dxwwworklog'
import type { Account } from '../../core/accounts'
import type { Server } from '../../core/server'
import { tell } from '../messages/tell'
import { type Reporting, tellGone } from './reporting'
import { workReports } from './samples'

const base = 'citydata/dxwwworklog'
const folder = 'views/citydata/socialSafetyCtrl/workReport'
/**
 * The fields that a user may fill in, both when handing in a report and when editing one that
 * still waits.
 */
const form = [
  ...(['zrPeopleId', 'zrPeopleName', 'bbgzId', 'bbgzName', 'workDetail', 'lng', 'lat', 'detailAddress'] as const),
  ...(['photo', 'importId', 'name', 'idcard', 'peopleTypeId', 'baoIds', 'gzRemarks'] as const),
]

/** What somebody has done for a key person, and how it was judged. */
export function work(server: Server, { sees, isReviewer, reviewerFor, check, movesTo, note }: Reporting) {
  const judges = (row: WorkReport, user: Account) => isReviewer(row, row.importId, user)
  const handedIn = ({ zrPeopleName, name }: WorkReport) => `${zrPeopleName}提交了${name}的工作报告，请审核`
  // Reads psPerson at the moment of the call, so a new reviewer must be stored in the row before
  // this runs.
  const ask = (report: WorkReport) =>
    tell(server, report.psPerson, '工作报告', handedIn(report), `${folder}/reportSH?id=${report.id}&isSend=1`)
  const table = server.table<WorkReport>(base, {
    see: (row, user) => sees(row, row.importId, user),
    like: ['name'],
    // Each of those who may judge it finds it among the own.
    shows: (row, user) => (user && judges(row, user) ? { ...row, psPerson: user.userId } : row),
    // The result of check is not used, so it can refuse only by throwing. It stands first so that
    // a refused report leaves no note.
    adding(row, { user }) {
      check(row.importId, user)
      note(row, row.importId, '工作报告', row.workDetail ?? '')
    },
    // Each change is noted. The second argument is the report as it was, so the old and new
    // importId can be compared; only if movesTo says yes is the reviewer asked again.
    changing(row, { importId }, { user }) {
      note(row, row.importId, '工作报告', row.workDetail ?? '')
      if (movesTo(row, row.importId, importId, user)) ask(row)
    },
    states: {
      field: 'status',
      // Removal is handled first and returns, because the reviewer must not be asked to judge a
      // report that is gone. A judged report is announced to its author with the text of the move;
      // otherwise the reviewer is asked.
      notify(report, text, user) {
        const { id, status, createUserId } = report
        if (status === 'gone') {
          note(report, report.importId, '工作报告')
          return tellGone(server, report, user, '工作报告', text, `${folder}/index`)
        }
        if (status === '已评审') tell(server, createUserId, '工作报告', text, `${folder}/reportSee?id=${id}`)
        else ask(report)
      },
      moves: [
        {
          to: '待评审',
          by: 'users',
          sets: [...form, 'isLog'],
          // The reviewer is chosen by the server from the person and the author; psPerson is not
          // among the fields taken from the form.
          adds: ({ importId }, user) => ({ psPerson: reviewerFor(importId, user.userId) }),
          tell: handedIn,
        },
        { from: '待评审', by: 'owner', sets: form },
        {
          from: '待评审',
          to: 'gone',
          by: 'users',
          tell: ({ name }, { nickname }) => `${nickname}删除了${name}的工作报告`,
        },
        {
          from: '待评审',
          to: '已评审',
          by: judges,
          sets: ['suggestion', 'score'],
          // Several accounts may be allowed to judge, so psPerson is overwritten with the one who
          // did.
          adds: (_, { userId }) => ({ psPerson: userId }),
          tell: ({ name }) => `您提交的${name}工作报告已审核`,
        },
      ],
    },
    rows: workReports,
  })
  // Reports waiting for a closed account get a reviewer chosen anew, and that one is asked. Judged
  // reports keep the name of their judge.
  server.accounts.whenClosed(
    ({ userId }) => table.rows.filter(({ status, psPerson }) => status === '待评审' && psPerson === userId),
    (report) => {
      report.psPerson = reviewerFor(report.importId, report.createUserId)
      ask(report)
    },
  )
  // Whoever changes a report sends it whole.
  server.put(base, (call) => {
    // Only the judged status is passed on as a wish to move. Any other status that comes along is
    // replaced by undefined, so that sending a waiting report back whole counts as an edit.
    const { status, ...body } = call.body<WorkReport>()
    return table.change(call, { ...body, status: status === '已评审' ? status : undefined })
  })
}
