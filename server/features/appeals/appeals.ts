import type { EnterpriseAppeal } from '../../../src/api/cityservice/dxwechatquestionco'
import { department } from '../../city/departments'
import { beginningOf } from '../../core/beginning'
import type { Account } from '../../core/accounts'
import type { Server } from '../../core/server'
import { now } from '../../core/time'
import { tell } from '../messages/tell'
import type { Change, Instance, Step } from '../workflow/definition'

export const base = 'cityservice/dxwechatquestionco'
export const appealsOf = (server: Server) => server.table<EnterpriseAppeal>(base)

/** Whether somebody is the confidant of the enterprise. Whoever has no phone number is nobody's. */
export const looksAfter = ({ confidentTel }: EnterpriseAppeal, { phone }: Account) => !!phone && confidentTel === phone

/** A new appeal is its confidant's to accept. */
export function arrive(server: Server, appeal: Partial<EnterpriseAppeal>) {
  const state = { submittedState: '未受理', examineState: '', coSolutionState: 0, workflowId: null }
  const row = appealsOf(server).add({ ...appeal, ...state, id: undefined, createTime: now() })
  const page = `views/cityservice/wechat/appealreporting/detail?id=${row.id}` as const
  const confidant = server.accounts.byPhone(row.confidentTel)
  if (confidant)
    tell(
      server,
      confidant.userId,
      '企业服务',
      `${row.coName}有新的诉求：${beginningOf(row.coProblemOther)}，请受理`,
      page,
    )
  return row
}

/** What enterprises have trouble with; the cockpit counts by it. */
export const problemKinds = ['资金融资', '审批许可', '用工招聘', '水电气暖', '道路交通', '政策咨询', '其他']

/** Whoever settles an appeal says whether that has solved it. */
export const solvedOrNot: Partial<Step<object>> = {
  handleResult: true,
  handleResultDefault: '1',
  handleResultType: [
    { label: '已解决', value: '1' },
    { label: '未解决', value: '2' },
  ],
}

/** What an appeal takes over from the instance that carries it. */
export const progressOf = (
  { main }: Instance<object>,
  { kind, text, result, user }: Change,
): Partial<EnterpriseAppeal> => ({
  examineState: main.ywState,
  ...(kind === 'finished' && {
    coSolutionState: result === '未解决' ? 2 : 1,
    coSolution: text ?? '',
    solveRyname: user.nickname,
    solveDeptName: department(user.deptId)?.name ?? '',
    solveTime: main.bjTime!,
  }),
})
