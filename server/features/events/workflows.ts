import type { EventInfo } from '../../../src/api/cityservice/eventinfo'
import type { EventType } from '../../../src/api/cityservice/eventtype'
import { department, isWithin } from '../../city/departments'
import { city } from '../../city/places'
import { stationOf } from '../../city/stations'
import { type Account, isNamedIn } from '../../core/accounts'
import type { Server } from '../../core/server'
import { officersAt } from '../cooperation/officers'
import { type Instance, type Step, type Who, workflow } from '../workflow/definition'
import { colleagues } from '../workflow/handlers'

/** The phase that lies behind an event that came to a step; none before it is sent. */
const phases: Record<string, string> = { Task_accept: '吹哨', Task_review: '吹哨', Task_settle: '会商' }

const phaseOf = (streams: { taskId: string }[]) =>
  // Sent back to whoever reported it, it has been sent all the same.
  phases[streams.at(-1)!.taskId] ?? (streams.length > 1 ? '吹哨' : '')

/** Whoever a complaint is about neither reads nor settles it, nor do those who work with him. */
const isComplaint = (workflowCode: string) => /^event_(jdjb|jdbz|yshj)/.test(workflowCode)

/** Whom a report names neither finds nor handles it: people complain, and quarrel with officials, in every kind of it. */
const told = ({ jbry, respondentName, description }: Partial<EventInfo & { jbry: string; respondentName: string }>) =>
  [jbry, respondentName, description].join()

/**
 * Who reads events without handling them: those who work where it happened, and the office for events. Quarrels and
 * petitions are the office's alone, tips to the police theirs too, and complaints nobody's.
 */
export function reads(server: Server, event: Partial<EventInfo>, user: Account) {
  const { workflowCode = '', areaId } = event
  const has = (role: string) => user.roles.includes(role)
  if (isComplaint(workflowCode) || isNamedIn(told(event), user)) return false
  if (has('ROLE_EVENT')) return true
  if (workflowCode === 'event_shza') return has('ROLE_JDRH_SQMJ')
  if (/^event_(mdjf|bxsm|sftj|xfsx|xcjf)/.test(workflowCode)) return false
  return server.can(user, 'DXROLE_CITY') && isWithin(areaId, user.deptId)
}

/** Of those with a role the ones nearest to an event: in its community, its street, the district, the city. */
export function near(server: Server, role: string, areaId: unknown, may = (_: Account) => true): Account[] {
  // The police of a street sit at their station, which lies in none.
  const isInStreet = Number(department(areaId)?.deptLevel) > 3
  const police = role === 'ROLE_JDRH_SQMJ' && isInStreet ? officersAt(server, stationOf(areaId).deptId).filter(may) : []
  if (police.length) return police
  for (let place = department(areaId); place; place = department(place.parentId)) {
    const found = server.accounts.having(role, place.deptId).filter(may)
    if (found.length) return found
  }
  return server.accounts.orAdmins(server.accounts.having(role), may)
}

/** Whose office bears the name of the matter: lamps and manholes are for those of 市政设施, wherever they stand. */
const inCharge = (server: Server, matter = '') =>
  server.accounts.having('ROLE_WORK').filter(({ deptId }) => matter && department(deptId)?.name.startsWith(matter))

const isUrgent = ({ eventUrgent }: Partial<EventInfo>) => Number(eventUrgent) === 1

const brief = (text: string) => {
  const signs = [...text]
  return signs.length > 20 ? `${signs.slice(0, 19).join('')}…` : text
}

/** Where and what: so one lamp can be told from the next. */
export const headline = (address = '', matter = '') =>
  [address.replace(new RegExp(`^${city}.+?(街道|镇|乡)`), ''), matter].map(brief).filter(Boolean).join(' ')

/** The step that ends an event: with a result, unless somebody else is the right one for it. */
export const settling = <Form extends object>(server: Server, taskId: string, who: Who<Form>): Step<Form> => ({
  name: '处置',
  who: (instance, handedOn, may) =>
    handedOn ? colleagues(server, instance.streams.at(-1)!.blRyId) : who(instance, handedOn, may),
  formMode: '查看',
  TextSwitch: 'show',
  handleButton: '办结',
  buttonConfig: handingOn(taskId),
  attachFileConfig: [{ fjName: '处置照片' }],
})
const handingOn = (taskId: string) => [{ buttonName: '转办', buttonType: '传递', taskId }]

/** Begun by the app, then handled by whoever works where the event is. */
export function eventWorkflows(
  server: Server,
  changed: (instance: Instance<EventInfo>, code: string, phase: string) => void,
) {
  // Of a place that nobody knows, those hear who work where its reporter lives.
  const nearest =
    (role: string): Who<EventInfo> =>
    ({ form, main }, _, may) =>
      near(server, role, form.areaId || main.fqBmId, may)

  const report = (photos = '现场照片'): Step<EventInfo> => ({
    name: '上报',
    start: true,
    handleButton: '提交',
    nextFastMode: true,
    TextSwitch: 'noShow',
    formParameter: { type: 'init' },
    attachFileConfig: [{ fjName: photos }],
  })
  const accept = (name: string, role: string): Step<EventInfo> => ({
    name,
    who: nearest(role),
    assigned: true,
    hours: [24],
    formMode: '查看',
    handleButton: '受理',
    buttonConfig: handingOn('Task_settle'),
    next: ['Task_settle'],
  })
  const settle = (role: string): Step<EventInfo> => ({
    ...settling(server, 'Task_settle', (instance, ...rest) => [
      ...new Set([...nearest(role)(instance, ...rest), ...inCharge(server, instance.form.typeName)]),
    ]),
    hours: [72, 168],
    delay: true,
  })
  type Steps = Record<string, Step<EventInfo>>
  const through = (name: string, role: string, settler = 'ROLE_WORK'): Steps => ({
    Task_accept: accept(name, role),
    Task_settle: settle(settler),
  })
  const throughGrid = through('网格员受理', 'ROLE_GRID')
  const throughPolice = through('社区民警受理', 'ROLE_JDRH_SQMJ', 'ROLE_JDRH_SQMJ')
  const throughOffice = through('社会治理科受理', 'ROLE_EVENT')
  /** Nothing of a complaint leaves the office. */
  const confidential = {
    who: nearest('ROLE_EVENT'),
    buttonConfig: [],
    delay: false,
  }
  const withinOffice: Steps = {
    Task_accept: { ...throughOffice.Task_accept!, ...confidential },
    Task_settle: { ...throughOffice.Task_settle!, ...confidential },
  }
  /** Who reviews also fills in or sets right what the reporter could not know, and learns who could settle it. */
  const reviewed = (name: string): Steps => ({
    Task_review: {
      ...accept(name, 'ROLE_EVENT'),
      handleButton: '审核通过',
      formParameter: { type: 'edit', userType: { role: 'ROLE_WORK' } },
    },
    Task_settle: settle('ROLE_WORK'),
  })

  /** The description that comes with a type says less than the type. */
  function title({ fsAddress, typeName, description, eventUrgent }: Partial<EventInfo>) {
    const types = server.table<EventType>('cityservice/eventtype').rows
    const text = headline(fsAddress, types.some(({ remark }) => remark === description) ? typeName : description)
    return isUrgent({ eventUrgent }) ? `【紧急】${text}` : text
  }

  function define(code: string, name: string, handling: Steps, starts: Steps = { Task_report: report() }) {
    const back = { backSwitch: true, backList: Object.keys({ ...starts, ...handling }) }
    const [first] = Object.keys(handling)
    const begun = Object.entries(starts).map(([id, step]) => [id, { ...step, next: [first!] }])
    const handled = Object.entries(handling).map(([id, step]) => [id, { ...step, ...back }])
    const readsIt = (user: Account, form: Partial<EventInfo>) => reads(server, { ...form, workflowCode: code }, user)
    workflow<EventInfo>(server, {
      code,
      name,
      readers: readsIt,
      told,
      // What workers find or write down for others they may take on themselves.
      byOthers: isComplaint(code) || /^event_(xfsx|xxysm|gslknsq|renda)$/.test(code),
      forms: [{ name: '事件', component: 'views/cityservice/event/eventinfo/workflowForm/form' }],
      title: (form) => title(form) || name,
      limit: { due: 240, yellow: 72, red: 168 },
      // Whoever it comes to may be ill: of what is urgent the nearest others hear, too, and may take it over.
      copies({ form, main, streams }) {
        const known = [main.fqRyId, streams[1]?.blRyId]
        const isOther = (user: Account) => !known.includes(user.userId) && readsIt(user, form)
        return isUrgent(form) ? near(server, 'ROLE_WORK', form.areaId, isOther) : []
      },
      steps: Object.fromEntries([...begun, ...handled]),
      changed: (instance) => changed(instance, code, phaseOf(instance.streams)),
    })
  }

  define('event_mssx', '民生事项上报', throughGrid)
  define('event_shza', '社会治安上报', throughPolice)
  define('event_xfsx', '信访事项上报', throughOffice)
  define('event_mdjf', '矛盾纠纷上报', throughGrid)
  define('event_yqfk', '疫情防控上报', throughGrid)
  define('event_yshj', '营商环境上报', withinOffice)
  define('event_xcjf', '现场接访', throughOffice)
  define('event_bxsm', '百姓说事', throughGrid)
  define('event_sjlb', '事件上报', throughGrid)
  define('event_bmrx', '便民热线', reviewed('热线分类审核'))
  define('event_xxysm', '有事您说', reviewed('分类审核'))
  define('event_renda', '人大代表建议', reviewed('代表团审核'))
  define('event_gslknsq', '企业困难诉求', throughOffice)
  const evidence = { Task_report: report('证明材料') }
  define('event_jdjb_jb', '我要举报', withinOffice, evidence)
  define('event_jdjb_zfgjpf', '政法干警评分', withinOffice, evidence)
  define('event_jdjb_yjjy', '意见建议', withinOffice, evidence)
  define('event_jdbz_tongyong', '监督保障', withinOffice)
  define('event_taskol_tongyong', '问题反馈', throughGrid)
  define('event_taskol_qzsb_tongyong', '群众随手拍', throughGrid)
  define('event_sftj', '人民调解上报', throughGrid, {
    Task_0oatm8j: { ...report(), name: '镇村调委会上报', rootRole: [230, 231, 241], rootNodeWeight: 2 },
    Task_18wfpjo: { ...report(), name: '企业调委会上报', rootRole: [232] },
    Task_0i0vxej: { ...report(), name: '百姓说事点上报', rootRole: [233] },
  })
}
