/*
 * Answers with a page of cards for the people whose ids are asked for. A card is given if the user
 * may see the person anyway, or if an epidemic workflow that the user can read names them.
 */
import type { EpidemicPerson } from '../../../src/api/epidemiccontrol/dxpersonnel2'
import type { Server } from '../../core/server'
import { pageOf } from '../../core/table'
import { sees } from '../workflow/reading'
import { instanceOf, mains } from '../workflow/store'
import { people } from './people'
import { peopleIn } from './peopleWorkflow'

/** Whoever reads a workflow about people learns who they are, also of those whom others answer for. */
export default (server: Server) =>
  server.get('epidemiccontrol/dxpersonnel2/cardpage', ({ query, user }) => {
    // Holds the people's own row objects: `has` below compares by identity, so copies would not be
    // found.
    const known = new Set(
      mains(server)
        .rows.filter((main) => main.wfCode.startsWith('epidemic_') && sees(server, main, user))
        .flatMap((main) => peopleIn(server, instanceOf(server, main).form, server.accounts.find(main.fqRyId))),
    )
    const found = (query.ids ?? '').split(',').flatMap((id) => {
      // Unknown and hidden ids are skipped alike, without a refusal.
      const person = people(server).find(id)
      if (!person || !(known.has(person) || people(server).sees(person, user))) return []
      // `changedTo` takes the place of the identity where there is one, and isn't sent under its
      // own name.
      const { changedTo, identity, ...rest } = person
      return { ...rest, identity: changedTo ?? identity } satisfies EpidemicPerson
    })
    // Paging comes last, so skipped ids leave no gaps.
    return pageOf(found, query)
  })
