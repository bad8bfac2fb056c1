import type {
  BackRequest,
  CreateRequest,
  NextRequest,
  SaveReply,
  SaveRequest,
} from '../../../src/api/core/workflowywmain'
import type { Server } from '../../core/server'
import { now } from '../../core/time'
import { approvals } from './approvals'
import { configOf, workflowOf } from './definition'
import { delays } from './delays'
import { lists } from './lists'
import { offered, openOf, passOn, restart, revoke, sendBack, takeOver } from './passing'
import { phrases } from './phrases'
import { read } from './reading'
import { begin, save } from './saving'
import { standIns } from './standIn'
import { copies, readForm, streams } from './store'
import { tellEnd, telling, tellStarter } from './tell'

const base = 'core/workflowywmain'

/** Workflows that features have defined: their instances, from start to end. */
export default (server: Server) => {
  const folder = 'views/core/workflow/workflowList'
  server.menu('办事服务', [['我发起的', 'workflow', 'blue', `${folder}/myStartList`, 'signedIn']])
  server.menu(
    '日常工作',
    [
      ['我的待办', 'workflow', 'red', `${folder}/workflowDb`, 'signedIn'],
      ['我办理的', 'workflow', 'green', `${folder}/workflowJb`, 'signedIn'],
      ['抄送列表', 'document', 'teal', 'views/core/workflow/workflowYwCopyInfo/index', 'signedIn'],
    ],
    { staff: true },
  )

  server.get(`${base}/getconfig`, ({ query }) =>
    configOf(server, workflowOf(server, { code: query.wfCode, id: query.id })),
  )
  server.get(`${base}/getywconfig/:id`, ({ params, user }) => read(server, user, params.id))
  // What was only saved has reached nobody yet.
  server.post(
    `${base}/ywsave`,
    ({ body, user, stored }) => {
      // The stream id of an earlier reply is spread in last, so it wins over whatever id the body
      // carries and saving goes on with the stream already begun.
      const begun = stored as SaveReply | undefined
      return save(server, user, begun ? { ...body<SaveRequest>(), streamId: begun.ywStream.id } : body<SaveRequest>())
    },
    { goesOn: () => true },
  )
  server.post(`${base}/ywcreate`, ({ body, user }) => {
    const { wfCode, formData, taskId } = body<CreateRequest>()
    const { main } = begin(server, workflowOf(server, { code: wfCode }), user, readForm(formData), taskId)
    return { ywMain: main }
  })
  // `noTask` fills the path segment where no button names a target; `aimsOf` knows that way on as
  // ''.
  server.get(`${base}/getnext/:stream/:task`, ({ params, query, user }) =>
    offered(server, user, params.stream, params.task === 'noTask' ? '' : params.task, query.handleResult),
  )
  // The id is that of the step, not of the instance. `tellEnd` has to follow `passOn`, which sets
  // the state to 已办结 once no step is left open.
  server.post(`${base}/nextstream`, ({ body, user }) => {
    const request = body<NextRequest>()
    telling(server, () => passOn(server, user, request))
    tellEnd(server, request.id)
  })
  server.post(`${base}/backstream`, ({ body, user }) =>
    telling(server, () => sendBack(server, user, body<BackRequest>())),
  )
  // Revoking opens no step and hands none back, so there is nothing to wrap in `telling`; only the
  // end is told.
  server.get(`${base}/ywrevoke/:stream/:reason`, ({ params, user }) => {
    revoke(server, user, params.stream, params.reason)
    tellEnd(server, params.stream)
  })
  server.get(`${base}/ywrestart/:id/:reason`, ({ params: { id, reason }, user }) => {
    tellStarter(server, restart(server, user, id, reason), user.userId, `已重启：${reason}`)
  })
  // `??=` keeps the time of the first reading, and a request from anybody but the handler changes
  // nothing.
  server.get(`${base}/readstream/:id`, ({ params, user }) => {
    const stream = streams(server).find(params.id)
    if (stream?.blRyId === user.userId) stream.cyTime ??= now()
  })
  server.get(`${base}/readcopyinfo/:id`, ({ params, user }) => {
    for (const copy of copies(server).having('ywId', params.id)) if (copy.jsRyId === user.userId) copy.cyTime ??= now()
  })
  // Each open step is handed over by itself. If an instance is revoked with its first step,
  // `takeOver` returns an empty list for the next one.
  server.accounts.whenClosed(
    (user) => openOf(server, user),
    (stream) => telling(server, () => takeOver(server, stream)),
  )
  lists(server)
  standIns(server)
  delays(server)
  phrases(server)
  approvals(server)
}
