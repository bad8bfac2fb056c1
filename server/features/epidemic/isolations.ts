/*
 * Moves people to a place of isolation or a hospital in one workflow. The application branches by
 * `ryType` to the choice of a hospital or of an isolation point, and both ways meet again in the
 * transport. The state changes on the way and once more on arrival.
 */
import type { Server } from '../../core/server'
import { backTo } from '../workflow/definition'
import { sample } from '../workflow/sample'
import { enter, handlers, peopleWorkflow } from './peopleWorkflow'

const states: Record<string, string> = { 居家: '居家隔离', 集中隔离点: '集中隔离', '方舱/医院': '医学治疗' }

/** The older way to transfer people: all of them go to one kind of place. */
export default (server: Server) => {
  const { district, proposed } = handlers(server)
  peopleWorkflow(server, {
    code: 'epidemic_isolation',
    name: '隔离转运',
    form: 'point',
    steps: {
      sq: {
        name: '转运申请',
        start: true,
        progress: 10,
        handleButton: '提交申请',
        next: [
          { to: 'yl', when: ({ ryType }) => ryType === '阳性' },
          { to: 'gl', otherwise: true },
        ],
      },
      gl: { name: '确定隔离点', who: district, progress: 20, handleButton: '提交', next: ['zy'], ...backTo('sq') },
      yl: { name: '确定医院', who: district, progress: 20, handleButton: '提交', next: ['zy'], ...backTo('sq') },
      zy: {
        name: '转运',
        who: district,
        progress: 60,
        handleButton: '确认转运',
        next: ['qr'],
        backSwitch: true,
        backList: ['gl', 'yl'],
      },
      qr: { name: '接收', who: proposed, taskType: '会签', progress: 80, handleButton: '确认接收' },
    },
    // Passing gl or yl finds no state and changes nothing; zy gives 转运中, and qr with 居家 gives
    // 居家隔离. The empty object still counts as a new place for `enter`, so the former keeper doesn't
    // stay in charge.
    done(person, { selectPoint = '', pointObj }, { step, user }) {
      const state = { zy: '转运中', qr: states[selectPoint] }[step]
      if (state) enter(server, person, state, user, pointObj?.[person.id] ?? {})
    },
  })
  sample(server, 'epidemic_isolation', 'worker', { userList: [{ id: 6 }, { id: 7 }] }, [], 0)
}
