/*
 * Sets up a workflow of two steps in which staff propose a joint repair and the holders of
 * ROLE_WORK carry it out. It has two forms side by side: the app's own event form for the problem,
 * and a form built from the server's columns for the plan.
 */
import type { EventInfo } from '../../../src/api/cityservice/eventinfo'
import type { Server } from '../../core/server'
import { workflow } from '../workflow/definition'

/**
 * Each label becomes a text area named by its place, plan0 to plan2, so reordering the labels
 * would put stored answers under the wrong heading.
 */
const { path, plan } = {
  path: 'views/core/workflow/workflowYwMain/workflowFromServer',
  plan: ['整治措施', '完成期限', '经费来源'],
}

/** What several offices mend together: an event, and the plan for it. */
export default (server: Server) => {
  const apply = 'views/core/workflow/workflowYwMain/workflowApply?type=create&code=lianhe_event_mssx'
  server.menu('日常工作', [['联合整治', 'city', 'gold', apply, 'signedIn']], { staff: true, except: 'norvik' })
  workflow<EventInfo>(server, {
    code: 'lianhe_event_mssx',
    name: '社区联合整治',
    needs: 'DXROLE_WORK',
    forms: [
      { name: '问题', component: 'views/cityservice/event/eventinfo/workflowForm/form' },
      { name: '整治方案', component: path },
    ],
    form: { column: plan.map((label, place) => ({ type: 'textarea', label, prop: `plan${place}` })) },
    // Takes the first 20 characters of the description, or nothing when there is none yet.
    title: ({ description = '' }) => `联合整治：${description.slice(0, 20)}`,
    steps: {
      propose: { name: '提出方案', start: true, formParameter: { type: 'init' }, next: ['mend'] },
      mend: { name: '组织整治', who: () => server.accounts.having('ROLE_WORK'), formMode: '查看', next: [] },
    },
  })
}
