import type { EnterpriseAppeal } from '../../../src/api/cityservice/dxwechatquestionco'
import { beginningOf } from '../../core/beginning'
import { type Account, isNamedIn } from '../../core/accounts'
import { means } from '../../core/holders'
import type { Server } from '../../core/server'
import { now } from '../../core/time'
import { confidants, isConfidant } from '../confidants/people'
import { tell } from '../messages/tell'
import type { Change, Instance } from '../workflow/definition'
import { solutionOf } from '../workflow/handled'

export const isAdmin = ({ roles }: Account) => roles.includes('ROLE_ADMIN')

export const base = 'cityservice/dxwechatquestionco'
export const appealsOf = (server: Server) => server.table<EnterpriseAppeal>(base)

/** Whether somebody is the confidant of the enterprise. Administrators look after those that have none. */
export const looksAfter = (appeal: EnterpriseAppeal, user: Account) =>
  appeal.confidentTel ? means(appeal, appeal.confidentTel, user) : isAdmin(user)

/** Confidants and administrators; nobody is given a complaint about themselves. */
export const ableFor = ({ accounts }: Server, { coProblemOther }: Partial<EnterpriseAppeal> = {}) =>
  [...accounts.named(confidants.map(({ userId }) => userId)), ...accounts.having('ROLE_ADMIN')].filter(
    (user) => accounts.isInUse(user.userId) && !isNamedIn(coProblemOther, user),
  )

const keeperOf = (server: Server, appeal: EnterpriseAppeal) =>
  ableFor(server, appeal).find((user) => looksAfter(appeal, user))

/** Where its confidant has left, is complained of, or has another number than the enterprise knows, it is not lost. */
export function arrange(server: Server, appeal: EnterpriseAppeal) {
  const able = ableFor(server, appeal)
  const next = able.find(({ nickname }) => nickname === appeal.confidentName) ?? able.find(isConfidant) ?? able[0]
  Object.assign(appeal, { confidentName: next?.nickname, confidentTel: next?.phone })
  tellConfidant(server, appeal)
}

function tellConfidant(server: Server, appeal: EnterpriseAppeal) {
  const confidant = keeperOf(server, appeal)
  const news = `${appeal.coName}有新的诉求：${beginningOf(appeal.coProblemOther)}，请受理`
  const page = `views/cityservice/wechat/appealreporting/detail?id=${appeal.id}` as const
  if (confidant) tell(server, confidant.userId, '企业服务', news, page)
}

/** A new appeal is its confidant's to accept. */
export function arrive(server: Server, appeal: Partial<EnterpriseAppeal>) {
  const state = { submittedState: '未受理', examineState: '', coSolutionState: 0, workflowId: null }
  const row = appealsOf(server).add({ ...appeal, ...state, id: undefined, createTime: now() })
  if (keeperOf(server, row)) tellConfidant(server, row)
  else arrange(server, row)
  return row
}

/** What enterprises have trouble with; the cockpit counts by it. */
export const problemKinds = ['资金融资', '审批许可', '用工招聘', '水电气暖', '道路交通', '政策咨询', '其他']

/** What an appeal takes over from the instance that carries it. */
export function progressOf(instance: Instance<object>, change: Change): Partial<EnterpriseAppeal> {
  const examineState = instance.main.ywState
  const solution = solutionOf(instance, change)
  if (!solution) return { examineState }
  const { solveState: coSolutionState, solveSituation: coSolution, solveDeptId: _, ...solved } = solution
  return { examineState, coSolutionState, coSolution, ...solved }
}
