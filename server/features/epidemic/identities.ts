import type { Server } from '../../core/server'
import { daysFrom } from '../../core/time'
import { sample } from '../workflow/sample'
import { handlers, peopleWorkflow, type Steps } from './peopleWorkflow'

/** People under control become something else, by an application or by an order from above. */
export default (server: Server) => {
  const { district, proposed } = handlers(server)
  peopleWorkflow(server, {
    code: 'epidemic_identity',
    name: '身份转变',
    form: 'identity',
    steps: {
      sq: { name: '身份转变申请', start: true, handleButton: '提交申请', next: ['sh'] },
      sh: { name: '身份转变审核', who: district, handleButton: '审核通过' },
    },
    done(person, { ryType }, { kind }) {
      if (kind === 'finished' && ryType) person.identity = ryType
    },
  })
  sample(server, 'epidemic_identity', 'worker', { userList: [{ id: 5 }, { id: 9 }] }, [], 0)

  const order: Steps = {
    xd: { name: '下达身份变更', start: true, handleButton: '下达', next: ['ls'] },
    ls: { name: '社区落实', who: proposed, taskType: '会签', handleButton: '已落实' },
  }
  peopleWorkflow(server, {
    code: 'epidemic_identity_order',
    name: '身份变更通知',
    form: 'identity001',
    steps: order,
    done(person, { selectIdentity }, { kind }) {
      if (kind === 'finished' && selectIdentity) person.identity = selectIdentity
    },
  })
  const released = { selectIdentity: '已解除管控人员', identityDate: daysFrom(0, '08:00:00') }
  sample(server, 'epidemic_identity_order', 'official', { ...released, list: [{ id: 8 }, { id: 11 }] }, [], 0)
}
