import type { EpidemicPerson } from '../../../src/api/epidemiccontrol/dxpersonnel2'
import type { Account } from '../../core/accounts'
import type { Server } from '../../core/server'
import { pageOf } from '../../core/table'
import { copies, handles, instanceOf, mains } from '../workflow/store'
import { people } from './people'
import { peopleIn } from './peopleWorkflow'

/** Whoever takes part in a workflow about people learns who they are, also of those whom others answer for. */
export default (server: Server) => {
  const takesPart = (ywId: number, user: Account) =>
    handles(server, ywId, user) ||
    copies(server)
      .having('ywId', ywId)
      .some(({ jsRyId }) => jsRyId === user.userId)

  server.get('epidemiccontrol/dxpersonnel2/cardpage', ({ query, user }) => {
    const known = new Set(
      mains(server)
        .rows.filter(({ id, wfCode }) => wfCode.startsWith('epidemic_') && takesPart(id, user))
        .flatMap((main) => peopleIn(server, instanceOf(server, main).form, server.accounts.find(main.fqRyId))),
    )
    const found = (query.ids ?? '').split(',').flatMap((id) => {
      const person = people(server).find(id)
      if (!person || !(known.has(person) || people(server).sees(person, user))) return []
      const { changedTo, identity, ...rest } = person
      return { ...rest, identity: changedTo ?? identity } satisfies EpidemicPerson
    })
    return pageOf(found, query)
  })
}
