import type { WorkflowInstance } from '../../../src/api/core/workflowywmain'
import type { Account } from '../../core/accounts'
import { refuse } from '../../core/refusal'
import type { Server } from '../../core/server'
import { configOf } from './definition'
import { mayStandIn } from './standIn'
import { isSent } from './steps'
import {
  copies,
  definitionOf,
  delaysAt,
  filesOf,
  instanceOf,
  isKeptFrom,
  type KeptDelay,
  type KeptMain,
  mains,
  streamsOf,
} from './store'
import { waitsForEnd } from './tell'

/** Whoever started or handled an instance or received a copy of it; some, once sent, all who work for the city. */
export function sees(server: Server, main: KeptMain, user: Account) {
  if (isKeptFrom(server, main.id, user)) return false
  const { binds, readers } = definitionOf(server, main)
  return (
    waitsForEnd(server, main) === user.userId ||
    ((binds || isSent(server, main)) && readers?.(user, instanceOf(server, main).form)) ||
    // Also who was told to take it over, once somebody was quicker.
    streamsOf(server, main.id).some(({ blRyId, offeredTo }) => [blRyId, ...(offeredTo ?? [])].includes(user.userId)) ||
    copies(server)
      .having('ywId', main.id)
      .some(({ jsRyId }) => jsRyId === user.userId) ||
    decidesOn(server, main, user) ||
    !!standInFor(server, main, user)
  )
}

/** The step that this user may take over from a colleague. */
const standInFor = (server: Server, main: KeptMain, user: Account) =>
  streamsOf(server, main.id).find((stream) => mayStandIn(server, stream, user))

/** Whoever is asked for more time looks at what it is for. */
const decidesOn = (server: Server, { id }: KeptMain, { userId }: Account) =>
  server
    .table<KeptDelay>(delaysAt)
    .rows.some(
      ({ ywId, decisionId }) =>
        ywId === id && decisionId && streamsOf(server, decisionId).some(({ blRyId }) => blRyId === userId),
    )

export function read(server: Server, user: Account, id: unknown): WorkflowInstance {
  const main = mains(server).find(id)
  if (!main || !sees(server, main, user)) throw refuse('该事项不存在或已被删除')
  const all = streamsOf(server, main.id)
  return {
    ...configOf(server, definitionOf(server, main)),
    ywMain: main,
    ywStreams: all,
    ywStreamAll: all,
    ywAttachfiles: filesOf(server, main.id),
    standIn: standInFor(server, main, user),
    copyInfoList: copies(server).having('ywId', main.id).toReversed(),
  }
}
