/*
 * Turns people under control into something else, at once or on a later day. Two workflows lead to
 * `become`, an application that the district approves and an order that the community carries out,
 * and each calls it from its last step. A change dated later waits in `person.decided`, until the
 * timer at the end passes it through `become` again.
 */
import type { Account } from '../../core/accounts'
import type { Server } from '../../core/server'
import { daysFrom, now } from '../../core/time'
import { tell } from '../messages/tell'
import { backTo } from '../workflow/definition'
import { sample } from '../workflow/sample'
import { answering, type Controlled, isReleased, people } from './people'
import { enter, handlers, peopleWorkflow, type Steps } from './peopleWorkflow'
import { health } from './records'

/** What counts and lists say of people who have become this; of all others, that they are under control. */
const shorter: Record<string, string> = {
  确诊人员: '确诊',
  无症状感染者: '无症状',
  抗原阳性: '自测阳性',
  初筛阳性人员: '阳性病例',
  复阳人员: '阳性病例',
  红管人员: '红管人员',
  密接人员: '密接',
  次密接人员: '次密接',
  治愈人员: '康复',
  已解除管控人员: '普通人员',
  死亡人员: '死亡',
}
function become(server: Server, person: Controlled, identity: string | undefined, by: Account, from = now()) {
  if (!identity) return
  // Whoever has fallen ill since it was asked for stays: the office sees to it.
  if (['已解除管控人员', '治愈人员'].includes(identity) && health(server, person) === 'ill') {
    // When the timer brought the person here, a decision left in place would be tried again, and
    // this news sent again, on every run.
    person.decided = null
    const news = `${person.name}出现症状，未变更为“${identity}”，仍在管控中`
    for (const userId of new Set([by.userId, ...answering(person)]))
      tell(server, userId, '重点人员', news, `views/halvet/peopleTransfer/index?id=${person.id}`)
    return
  }
  // A day equal to now counts as come, just as in the timer's filter, so a decision that is due
  // gets cleared here and is not picked up twice.
  person.decided = from > now() ? { identity, from, by: by.userId } : null
  if (person.decided) return
  Object.assign(person, { changedTo: identity, changedAt: now(), identity: shorter[identity] ?? '管控人员' })
  if (!['已解除管控人员', '死亡人员'].includes(identity)) return
  person.diagnosis = ''
  // An order may be given again after it has let somebody go.
  if (isReleased(person)) return
  // For somebody in 健康检测 who becomes 已解除管控人员, the identity is now 普通人员 and the state turns into
  // 解除检测; from 居家隔离 it would be 解除隔离.
  enter(server, person, person.state === '健康检测' ? '解除检测' : '解除隔离', by, {})
  // `enter` leaves the dates alone for these two states, so the end of control is set here: to the
  // day decided on, not to the moment the timer ran.
  person.stateJson = { ...person.stateJson, gl_jssj: { value: from } }
}

/** People under control become something else, by an application or by an order from above. */
export default (server: Server) => {
  const { district, proposed } = handlers(server)
  peopleWorkflow(server, {
    code: 'epidemic_identity',
    name: '身份转变',
    form: 'identity',
    steps: {
      sq: { name: '身份转变申请', start: true, handleButton: '提交申请', next: ['sh'] },
      sh: { name: '身份转变审核', who: district, handleButton: '审核通过', ...backTo('sq') },
    },
    done(person, { ryType, identityDate }, { step, user }) {
      if (step === 'sh') become(server, person, ryType, user, identityDate)
    },
  })
  sample(server, 'epidemic_identity', 'worker', { userList: [{ id: 5 }, { id: 9 }] }, [], 0)

  const order: Steps = {
    xd: { name: '下达身份变更', start: true, revokeSwitch: true, handleButton: '下达', next: ['ls'] },
    ls: { name: '社区落实', who: proposed, taskType: '会签', handleButton: '已落实', ...backTo('xd') },
  }
  peopleWorkflow(server, {
    code: 'epidemic_identity_order',
    name: '身份变更通知',
    form: 'identity001',
    steps: order,
    // Several people may handle this step, and `peopleWorkflow` calls this for those whom each one
    // settles.
    done(person, { selectIdentity, identityDate }, { step, user }) {
      if (step === 'ls') become(server, person, selectIdentity, user, identityDate)
    },
  })
  const released = { selectIdentity: '已解除管控人员', identityDate: daysFrom(0, '08:00:00') }
  sample(server, 'epidemic_identity_order', 'official', { ...released, list: [{ id: 11 }] }, [], 0)

  // Whoever is still in a workflow waits until it lets go of the person.
  server.every(
    15,
    () => people(server).rows.filter(({ decided, pointWfId }) => decided && decided.from <= now() && !pointWfId),
    (person) => {
      const { identity, from, by } = person.decided!
      become(server, person, identity, server.accounts.find(by)!, from)
    },
  )
}
