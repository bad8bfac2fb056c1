import type { EventInfo } from '../../../src/api/cityservice/eventinfo'
import { department, isWithin } from '../../city/departments'
import type { Account } from '../../core/accounts'
import type { Server } from '../../core/server'
import { type Instance, type Step, workflow } from '../workflow/definition'

/** The phase that lies behind an event that came to a step; none before it is sent. */
const phases: Record<string, string> = { Task_accept: '吹哨', Task_review: '吹哨', Task_settle: '会商' }

/**
 * Who reads events of a kind without handling them. Quarrels and petitions are nobody's business but the office's, and
 * whoever complains of the police or a court must not be read by them.
 */
export function reads(server: Server, workflowCode = '', user: Account) {
  if (workflowCode.startsWith('event_jdjb')) return false
  const isPrivate = /^event_(mdjf|bxsm|sftj|xfsx|xcjf)/.test(workflowCode)
  return server.can(user, 'DXROLE_WORK') && (!isPrivate || user.roles.includes('ROLE_EVENT'))
}

/** Of those with a role the ones nearest to an event: in its community, its street, the district, the city. */
export function near(server: Server, role: string, areaId: unknown): Account[] {
  const staff = server.accounts.having(role)
  for (let place = department(areaId); place; place = department(place.parentId)) {
    const { deptId } = place
    const found = staff.filter((one) => isWithin(one.deptId, deptId))
    if (found.length) return found
  }
  return staff
}

/** Begun by the app, then handled by whoever works where the event is. */
export function eventWorkflows(
  server: Server,
  changed: (instance: Instance<EventInfo>, code: string, phase: string) => void,
) {
  const nearest =
    (role: string) =>
    ({ form }: Instance<EventInfo>) =>
      near(server, role, form.areaId)

  const report = (photos = '现场照片'): Step<EventInfo> => ({
    name: '上报',
    start: true,
    handleButton: '提交',
    nextFastMode: true,
    TextSwitch: 'noShow',
    formParameter: { type: 'init' },
    attachFileConfig: [{ fjName: photos }],
  })
  const settle: Step<EventInfo> = {
    name: '处置',
    who: nearest('ROLE_WORK'),
    formMode: '查看',
    handleButton: '办结',
    attachFileConfig: [{ fjName: '处置照片' }],
  }
  const accept = (name: string, role: string): Step<EventInfo> => ({
    name,
    who: nearest(role),
    assigned: true,
    formMode: '查看',
    handleButton: '受理',
    next: ['Task_settle'],
  })
  type Steps = Record<string, Step<EventInfo>>
  const throughGrid: Steps = { Task_accept: accept('网格员受理', 'ROLE_GRID'), Task_settle: settle }
  const throughPolice: Steps = { Task_accept: accept('社区民警受理', 'ROLE_JDRH_SQMJ'), Task_settle: settle }
  const throughOffice: Steps = { Task_accept: accept('社会治理科受理', 'ROLE_EVENT'), Task_settle: settle }
  /** Who reviews also fills in or sets right what the reporter could not know, and learns who could settle it. */
  const reviewed = (name: string): Steps => ({
    Task_review: {
      ...accept(name, 'ROLE_EVENT'),
      handleButton: '审核通过',
      formParameter: { type: 'edit', userType: { role: 'ROLE_WORK' } },
    },
    Task_settle: settle,
  })

  function define(code: string, name: string, handling: Steps, starts: Steps = { Task_report: report() }) {
    const [first] = Object.keys(handling)
    const begun = Object.entries(starts).map(([id, step]) => [id, { ...step, next: [first!] }])
    workflow<EventInfo>(server, {
      code,
      name,
      readers: (user) => reads(server, code, user),
      forms: [{ name: '事件', component: 'views/cityservice/event/eventinfo/workflowForm/form' }],
      title: ({ description }) => description?.slice(0, 20) || name,
      steps: { ...Object.fromEntries(begun), ...handling },
      changed: (instance) =>
        changed(instance, code, instance.streams.map(({ taskId }) => phases[taskId]).findLast(Boolean) ?? ''),
    })
  }

  define('event_mssx', '民生事项上报', throughGrid)
  define('event_shza', '社会治安上报', throughPolice)
  define('event_xfsx', '信访事项上报', throughOffice)
  define('event_mdjf', '矛盾纠纷上报', throughGrid)
  define('event_yqfk', '疫情防控上报', throughGrid)
  define('event_yshj', '营商环境上报', throughOffice)
  define('event_xcjf', '现场接访', throughOffice)
  define('event_bxsm', '百姓说事', throughGrid)
  define('event_sjlb', '事件上报', throughGrid)
  define('event_bmrx', '便民热线', reviewed('热线分类审核'))
  define('event_xxysm', '有事您说', reviewed('分类审核'))
  define('event_renda', '人大代表建议', reviewed('代表团审核'))
  define('event_gslknsq', '企业困难诉求', throughOffice)
  const evidence = { Task_report: report('证明材料') }
  const withinOffice = { ...throughOffice, Task_settle: { ...settle, who: nearest('ROLE_EVENT') } }
  define('event_jdjb_jb', '我要举报', withinOffice, evidence)
  define('event_jdjb_zfgjpf', '政法干警评分', withinOffice, evidence)
  define('event_jdjb_yjjy', '意见建议', withinOffice, evidence)
  define('event_jdbz_tongyong', '监督保障', throughOffice)
  define('event_taskol_tongyong', '问题反馈', throughGrid)
  define('event_taskol_qzsb_tongyong', '群众随手拍', throughGrid)
  define('event_sftj', '人民调解上报', throughGrid, {
    Task_0oatm8j: { ...report(), name: '镇村调委会上报', rootRole: [230, 231, 241], rootNodeWeight: 2 },
    Task_18wfpjo: { ...report(), name: '企业调委会上报', rootRole: [232] },
    Task_0i0vxej: { ...report(), name: '百姓说事点上报', rootRole: [233] },
  })
}
