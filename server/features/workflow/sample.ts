import type { Server } from '../../core/server'
import { later, now, workedAt } from '../../core/time'
import { workflowOf } from './definition'
import { nextSteps, passOn } from './passing'
import { begin, limitsOf, numberOf } from './saving'
import { settle } from './steps'
import { copies, type KeptStream, streamsOf } from './store'

/**
 * Sample data: an instance that began some days ago and has been passed on to these people since, in equal times. The
 * empty text stands for whoever can be chosen first.
 *
 *     sample(server, 'event_mssx', 'resident', { description: '路灯不亮' }, ['worker'], 3)
 */
export function sample(server: Server, code: string, by: string, form: object, hands: string[], daysAgo: number) {
  const account = (name: string) => server.accounts.byName(name)!
  const definition = workflowOf(server, { code })
  const { main, stream } = begin(server, definition, account(by), form)
  // With what later hands have filled in.
  main.formData = JSON.stringify(form)
  let held: KeptStream = stream
  for (const name of hands) {
    const { id, blRyId, taskId }: KeptStream = held
    const holder = server.accounts.find(blRyId)!
    const handleResult = definition.steps[taskId]!.handleResultType?.[0]?.value
    const nextInfo = nextSteps(server, holder, id, '', handleResult).map(({ TaskId, UserList, moreTimeLimit }) => ({
      task: { taskId: TaskId, taskName: '' },
      selectUserList: String(name ? account(name).userId : UserList?.[0]?.userId),
      UserList: [],
      moreTimeLimit: [],
      dqTime: moreTimeLimit?.[0]?.dqTime ?? '',
    }))
    held = passOn(server, holder, { id, nextInfo, pzText: held === stream ? '' : '已办理', handleResult })[0]!
  }
  const all = streamsOf(server, main.id)
  const age = (place: number) => 24 * daysAgo * (1 - place / (hands.length + 1))
  const at = (place: number) => (age(place) ? workedAt(-age(place)) : now())
  Object.assign(main, { fqTime: at(0), ...limitsOf(definition, daysAgo) })
  const ywMainCode = numberOf(main)
  main.ywMainCode = ywMainCode
  const places = new Map([[0, -1]])
  for (const one of all) {
    const place = places.get(one.pid)! + 1
    places.set(one.id, place)
    one.ywMainCode = ywMainCode
    one.ksTime = at(place)
    one.cyTime = one.jsTime || daysAgo ? at(place + 0.5) : null
    one.jsTime &&= at(place + 1)
    one.dqTime &&= later(one.dqTime, -age(place))
  }
  main.bjTime &&= all.at(-1)!.jsTime
  for (const copy of copies(server).rows)
    if (copy.ywId === main.id) Object.assign(copy, { ywMainCode, ksTime: main.fqTime, jsTime: at(1) })
  // The feature's own records have taken the times of before.
  settle(server, main, { kind: 'saved', step: all.at(-1)!.taskId, user: account(by) })
  return main
}
