import type { DisputeParty, MediationApplication } from '../../../src/api/cityservice/legalservicedisputemediation'
import type { Account } from '../../core/accounts'

/** A dispute with what each party said of its outcome: 5 or 6, by user. */
export type Dispute = MediationApplication & { verdicts?: Record<string, number> }

/** An application knows names and numbers, no accounts. Who has another phone since is known by the verified identity. */
const isSelf = ({ name, tel, certificateNumber }: Partial<DisputeParty>, { nickname, phone, idcard, roles }: Account) =>
  name === nickname &&
  (tel === phone ||
    (roles.includes('ROLE_REALNAME') && !!idcard && certificateNumber?.toUpperCase() === idcard.toUpperCase()))

/** Respondents learn of a dispute once there is an appointment or an outcome. */
export const isParty = ({ applicats = [], respondents = [], state }: Dispute, user: Account) =>
  [...applicats, ...([2, 5, 6].includes(Number(state)) ? respondents : [])].some((party) => isSelf(party, user))

/** Of all others a party learns no more than the name. */
export const nameOnly = <Party extends { id?: number; name?: string; tel?: string }>(party: Party, user: Account) =>
  isSelf(party, user) ? party : ({ id: party.id, name: party.name } as Party)

/** A dispute as those read it who are named in it by somebody else. */
export const forParty = (row: Dispute, user: Account): Dispute => ({
  ...row,
  evidenceAttachments: '[]',
  applicats: row.applicats?.map((party) => nameOnly(party, user)),
  respondents: row.respondents?.map((party) => nameOnly(party, user)),
  agents: row.agents?.map((agent) => nameOnly(agent, user)),
})

/** For whom it failed, it did not succeed with the word of the other side. */
export function judged({ verdicts, state }: Dispute, { userId }: Account): Partial<Dispute> {
  const all = { ...verdicts, [userId]: Number(state) }
  return { verdicts: all, state: Object.values(all).includes(6) ? 6 : 5 }
}
