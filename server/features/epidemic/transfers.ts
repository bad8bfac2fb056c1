import type { Destination, PeopleForm } from '../../../src/views/epidemiccontrol/workflow/parts/people'
import type { Server } from '../../core/server'
import { backTo, type Step } from '../workflow/definition'
import { sample } from '../workflow/sample'
import { mains } from '../workflow/store'
import { type Controlled, people } from './people'
import { enter, handlers, peopleWorkflow, type Steps } from './peopleWorkflow'

/** People under control are taken home, to an isolation point or to a hospital. */
export default (server: Server) => {
  const { district, proposed } = handlers(server)
  const decide = (name: string): Step<PeopleForm> => ({ name, who: district, handleButton: '研判完成' })
  /** Whoever finds a wrong place sends it back to where it was chosen. */
  const move = (name: string, ...decisions: string[]): Step<PeopleForm> => ({
    name,
    who: district,
    handleButton: '确认转运',
    ...backTo(...decisions),
  })
  /** A wrong application goes back to whoever has made it. */
  const toApplicant = backTo('申请')
  /** Each of them takes over his own persons. */
  const receive = (name: string): Step<PeopleForm> => ({
    name,
    who: proposed,
    taskType: '会签',
    handleButton: '确认接收',
  })
  /** Whom the last judgement sends to where they are not yet: those who are stay there. */
  const waiting =
    (answer: boolean, isThere: (person: Controlled, to?: Destination) => unknown) =>
    ({ peopleList = [], pointObj }: PeopleForm) =>
      peopleList.some(({ id }) => {
        const person = people(server).find(id)
        return !!pointObj?.[id]?.mz === answer && !(person && isThere(person, pointObj?.[id]))
      })
  const isHome = ({ state }: Controlled) => state === '居家隔离'
  const isAt = ({ state, lastPointId }: Controlled, to?: Destination) =>
    state === '集中隔离' && !!to?.id && String(lastPointId) === String(to.id)
  /** Whether the present period began with this transfer, which may just have ended. */
  const isNew = ({ stateJson, pointWfId, settledAt = '' }: Controlled) =>
    (stateJson?.gl_kssj?.value ?? '') >= (mains(server).find(pointWfId)?.fqTime ?? settledAt)
  const isIsolated = (person: Controlled) => person.state === '集中隔离' && isNew(person)
  const goHome = waiting(true, isHome)
  const others = waiting(false, isAt)
  const mode =
    (text: string) =>
    ({ ryType }: PeopleForm) =>
      ryType === text

  // Both kinds of transport write down their vehicles in one list: one follows the other.
  const steps: Steps = {
    申请: {
      name: '转运申请',
      start: true,
      handleButton: '提交申请',
      next: [
        { to: '研判方舱医院', when: mode('阳性病例转运') },
        { to: '研判隔离点或居家', when: mode('病例康复转运') },
        { to: '研判居中家或继续隔离', when: mode('隔离期满转运') },
        { to: '名单审核', otherwise: true },
      ],
    },
    研判方舱医院: { ...decide('研判医院'), ...toApplicant, next: ['阳性转运操作1'] },
    阳性转运操作1: { ...move('转运至医院', '研判方舱医院'), next: ['方舱医院确认'] },
    方舱医院确认: receive('医院接收'),

    名单审核: { name: '名单审核', who: district, handleButton: '审核通过', ...toApplicant, next: ['名单确认'] },
    名单确认: { ...receive('名单确认'), handleButton: '确认名单', ...toApplicant, next: ['研判居家或隔离点'] },
    研判居家或隔离点: {
      ...decide('研判居家或隔离'),
      next: [
        { to: '居家转运操作2', when: goHome },
        { to: '隔离转运操作2', when: (form) => !goHome(form) && others(form) },
      ],
    },
    居家转运操作2: { ...move('居家转运', '研判居家或隔离点'), next: ['居家接收操作2'] },
    居家接收操作2: { ...receive('居家接收'), next: [{ to: '隔离转运操作2', when: others }] },
    隔离转运操作2: { ...move('隔离转运', '研判居家或隔离点'), next: ['隔离接收操作2'] },
    隔离接收操作2: receive('隔离点接收'),

    研判隔离点或居家: {
      ...decide('研判隔离或居家'),
      ...toApplicant,
      next: [
        { to: '居家接收操作3', when: waiting(false, isHome) },
        { to: '隔离研判操作', when: waiting(true, isIsolated) },
      ],
    },
    居家接收操作3: { ...receive('居家接收'), ...backTo('研判隔离点或居家') },
    隔离研判操作: {
      ...decide('研判隔离点'),
      ...backTo('研判隔离点或居家'),
      next: [{ to: '隔离转运操作3', when: waiting(true, isAt) }],
    },
    隔离转运操作3: { ...move('隔离转运', '隔离研判操作', '研判隔离点或居家'), next: ['隔离接收操作3'] },
    隔离接收操作3: receive('隔离点接收'),

    研判居中家或继续隔离: {
      ...decide('研判居家或继续隔离'),
      ...toApplicant,
      next: [
        { to: '继续隔离操作', when: waiting(false, isIsolated) },
        { to: '居家转运操作4', when: goHome },
      ],
    },
    继续隔离操作: { ...receive('继续隔离'), handleButton: '确认' },
    居家转运操作4: { ...move('居家转运', '研判居中家或继续隔离'), next: ['居家接收操作4'] },
    居家接收操作4: receive('居家接收'),
  }

  /** How it goes on after a step with those who have this answer to the last judgement, or with all. */
  const states: Record<string, [state: string, answer?: boolean]> = {
    阳性转运操作1: ['转运中'],
    方舱医院确认: ['医学治疗'],
    居家转运操作2: ['转运中', true],
    居家接收操作2: ['居家隔离', true],
    隔离转运操作2: ['转运中', false],
    隔离接收操作2: ['集中隔离', false],
    居家接收操作3: ['居家隔离', false],
    隔离转运操作3: ['转运中', true],
    隔离接收操作3: ['集中隔离', true],
    继续隔离操作: ['集中隔离', false],
    居家转运操作4: ['转运中', true],
    居家接收操作4: ['居家隔离', true],
  }

  /** The answer with which a judgement sends somebody home. */
  const homeward: Record<string, boolean> = {
    研判居家或隔离点: true,
    研判隔离点或居家: false,
    隔离研判操作: false,
    研判居中家或继续隔离: true,
  }

  /** Who is where he belongs stays there while others are driven. */
  function stays(person: Controlled, step: string, to?: Destination) {
    if (step.startsWith('居家')) return isHome(person)
    if (step === '继续隔离操作') return isIsolated(person)
    return step.startsWith('隔离') && isAt(person, to)
  }

  peopleWorkflow(server, {
    code: 'epidemic_transfer',
    name: '人员转运',
    form: 'point2_0',
    steps,
    done(person, { pointObj }, { step, user }) {
      const to = pointObj?.[person.id]
      if (step in homeward) {
        // Who is judged to stay where he is begins a new period there.
        const isThere = to?.mz === homeward[step] ? isHome(person) : isAt(person, to)
        if (isThere && !isNew(person)) enter(server, person, person.state, user, to)
        return
      }
      const [state, answer] = states[step] ?? []
      if (!state || (answer !== undefined && to?.mz !== answer) || stays(person, step, to)) return
      enter(server, person, state, user, step === '继续隔离操作' ? undefined : to)
    },
  })
  const ill = { ryType: '阳性病例转运', peopleList: [{ id: 4 }, { id: 10 }] }
  sample(server, 'epidemic_transfer', 'staff25', ill, ['official'], 1)
}
