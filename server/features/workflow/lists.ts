/*
 * Serves the paged lists of instances, steps and copies, and the totals of one workflow. Three
 * tables are registered with their owner column and filters, and the routes below draw on the
 * first two. A list route picks its candidate rows, lets `select` apply the query for the user,
 * sorts by a time column and cuts out one page. The helper `steps` builds both step lists, which
 * differ in the time they sort by and in the test a row must pass.
 */
import type { WorkflowTotals } from '../../../src/api/core/workflowywstream'
import { partOf } from '../../../src/utils/partOf'
import { isWithin } from '../../city/departments'
import type { Account } from '../../core/accounts'
import { period } from '../../core/period'
import type { Server } from '../../core/server'
import { share } from '../../core/share'
import { plain } from '../../core/guard'
import { latestFirst, pageOf } from '../../core/table'
import { now } from '../../core/time'
import { mayStandIn } from './standIn'
import { copies, isKeptFrom, type KeptMain, type KeptStream } from './store'

const isOwn = ({ blRyId }: KeptStream, { userId }: Account) => blRyId === userId
const own = { see: 'owner' } as const

/** What a user has started, has to do, has done, and was told of. */
export function lists(server: Server) {
  const started = server.table<KeptMain>('core/workflowywmain', {
    ...own,
    owner: 'fqRyId',
    filters: period('startTimeByFqTime', 'endTimeByFqTime', 'fqTime'),
  })
  const handled = server.table<KeptStream>('core/workflowywstream', {
    ...own,
    owner: 'blRyId',
    // Has to stay below `...own`, whose `see` it replaces: besides the handler, whoever may stand
    // in for him sees the step.
    see: (step, user) => isOwn(step, user) || mayStandIn(server, step, user),
    filters: period('startTimeByFqTime', 'endTimeByFqTime', 'ksTime'),
  })
  server.table('core/workflowywcopyinfo', {
    ...own,
    owner: 'jsRyId',
    filters: {
      ...period<ReturnType<typeof copies>['rows'][number]>('startTimeByJsTime', 'endTimeByJsTime', 'jsTime'),
      // Every copy in the list is the user's own.
      keyWord: ({ ywMainCode, ywTitle, wfName }, text, user) =>
        [ywMainCode, ywTitle, wfName, user?.nickname].some(partOf(text)),
      // Keeps a copy when both sides agree: `isNull` gives those not yet read, another value those
      // that have been. An unread copy under another value compares false with true and drops out.
      cyType: ({ cyTime }, type) => (type === 'isNull') === (cyTime === null),
    },
  })

  const list = 'core/workflowywstream'
  // The form data is taken off after paging, so only the rows of this page are copied.
  server.get(`${list}/mystartworkflow`, ({ query, user }) => {
    const page = pageOf(latestFirst(started.select(query, user), 'fqTime'), query)
    return { ...page, records: page.records.map(({ formData, ...row }) => row) }
  })
  const steps = (path: string, time: 'ksTime' | 'jsTime', holds: (step: KeptStream, user: Account) => boolean) =>
    server.get(`${list}/${path}`, ({ query, user }) => {
      // With `colleagues` the candidates are other people's steps, found by going through all
      // rows, and `select` gets the user to decide on them. Otherwise the lookup by `blRyId`
      // yields just his own.
      const isOthers = ({ blRyId }: KeptStream) => blRyId !== user.userId
      const among = query.colleagues
        ? handled.rows.filter((row) => holds(plain(row), user) && isOthers(plain(row)))
        : handled
            .having('blRyId', user.userId)
            .filter((row) => holds(plain(row), user))
            .toReversed()
      return pageOf(latestFirst(handled.select(query, user, among), time), query)
    })
  // Counts the instances of all starters. A `deptId` of 0 or none takes in every department.
  // Revoked instances count in `zs` but not in `ybj`: of 10 with 4 finished and 1 revoked, `zs` is
  // 10, `ybj` 4, and the share is taken of 4 in 10. `jrzs` compares the first ten characters of
  // the current time, the day.
  server.post(`${list}/getBigScreenTj`, ({ body }): WorkflowTotals[] => {
    const { wfCode, deptId } = body<{ wfCode: string; deptId: number }>()
    const all = started.rows.filter((row) => row.wfCode === wfCode && (!deptId || isWithin(row.fqBmId, deptId)))
    const ybj = all.filter(({ ywState }) => ywState === '已办结').length
    const jrzs = all.filter(({ fqTime }) => fqTime.startsWith(now().slice(0, 10))).length
    return [{ zs: all.length, ybj, zbjl: share(ybj, all.length), jrzs }]
  })
  // Open steps have no `jsTime` yet, so they sort by when they began.
  steps('myprocessingworkflow', 'ksTime', ({ jsTime }) => !jsTime)
  // The last test looks at whoever asks, even for a colleague's step, so an instance kept from him
  // stays out of his list.
  steps(
    'myalreadyworkflow',
    'jsTime',
    ({ jsTime, endedBy, ywId }, user) => !!jsTime && !endedBy && !isKeptFrom(server, ywId, user),
  )
}
