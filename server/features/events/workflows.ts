import type { EventInfo } from '../../../src/api/cityservice/eventinfo'
import { department, isWithin } from '../../city/departments'
import type { Account } from '../../core/accounts'
import type { Server } from '../../core/server'
import { type Instance, type Step, workflow } from '../workflow/definition'

export const kinds: Record<string, string> = {
  event_mssx: '民生事项',
  event_shza: '社会治安',
  event_xfsx: '信访事项',
  event_mdjf: '矛盾纠纷',
  event_yqfk: '疫情防控',
  event_yshj: '营商环境',
}

/** The phase that lies behind an event that came to a step; none before it is sent. */
const phases: Record<string, string> = { Task_accept: '吹哨', Task_settle: '会商' }

/** Begun by the app, then handled by whoever works where the event is. */
export function eventWorkflows(
  server: Server,
  changed: (instance: Instance<EventInfo>, code: string, phase: string) => void,
) {
  /** Of those with a role the ones nearest to the event first: the community, its street, the district, the city. */
  const near =
    (role: string) =>
    ({ form }: Instance<EventInfo>): Account[] => {
      const staff = server.accounts.all.filter(({ roles }) => roles.includes(role))
      for (let place = department(form.areaId); place; place = department(place.parentId)) {
        const { deptId } = place
        const found = staff.filter((one) => isWithin(one.deptId, deptId))
        if (found.length) return found
      }
      return staff
    }

  const report: Step<EventInfo> = {
    name: '上报',
    start: true,
    handleButton: '提交',
    nextFastMode: true,
    TextSwitch: 'noShow',
    formParameter: { type: 'init' },
    attachFileConfig: [{ fjName: '现场照片' }],
    next: ['Task_accept'],
  }
  const handling: Record<string, Step<EventInfo>> = {
    Task_accept: {
      name: '网格员受理',
      who: near('ROLE_GRID'),
      assigned: true,
      formMode: '查看',
      handleButton: '受理',
      next: ['Task_settle'],
    },
    Task_settle: {
      name: '处置',
      who: near('ROLE_WORK'),
      formMode: '查看',
      handleButton: '办结',
      attachFileConfig: [{ fjName: '处置照片' }],
    },
  }

  function define(code: string, name: string, starts: Record<string, Step<EventInfo>>) {
    workflow<EventInfo>(server, {
      code,
      name: `${name}上报`,
      forms: [{ name: '事件', component: 'views/cityservice/event/eventinfo/workflowForm/form' }],
      title: ({ description = '' }) => description.slice(0, 20) || name,
      steps: { ...starts, ...handling },
      changed: (instance) =>
        changed(instance, code, instance.streams.map(({ taskId }) => phases[taskId]).findLast(Boolean) ?? ''),
    })
  }
  for (const [code, name] of Object.entries(kinds)) define(code, name, { Task_report: report })
  define('event_sftj', '人民调解', {
    Task_0oatm8j: { ...report, name: '镇村调委会上报', rootRole: [230, 231, 241], rootNodeWeight: 2 },
    Task_18wfpjo: { ...report, name: '企业调委会上报', rootRole: [232] },
    Task_0i0vxej: { ...report, name: '百姓说事点上报', rootRole: [233] },
  })
}
