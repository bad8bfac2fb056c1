import type {
  DisputeAgent,
  DisputeParty,
  MediationApplication,
} from '../../../src/api/cityservice/legalservicedisputemediation'
import type { Account } from '../../core/accounts'
import { means } from '../../core/holders'

/** A dispute with what each party said of its outcome: 5 or 6, by user. */
export type Dispute = MediationApplication & {
  verdicts?: Record<string, number>
  /** And why it failed, in brackets: the case itself has room for one reason alone. */
  reasons?: Record<string, string>
  /** There was an appointment, which could not be kept. */
  wasAppointed?: boolean
}

export const failures: Record<string, string> = { 1: '双方分歧过大', 2: '一方拒绝到场', 3: '一方反悔', 4: '其他' }

/** An application knows names and numbers, no accounts. */
function isSelf(party: Partial<DisputeParty & DisputeAgent>, user: Account) {
  const { name, tel, certificateNumber = party.idcard } = party
  const { nickname, idcard, roles } = user
  return (
    name === nickname &&
    (means(party, tel, user) ||
      (roles.includes('ROLE_REALNAME') && !!idcard && certificateNumber?.toUpperCase() === idcard.toUpperCase()))
  )
}

/** Respondents, and who comes for somebody, learn of a dispute once there is an appointment or an outcome. */
export const isParty = (dispute: Dispute, user: Account) =>
  dispute.wasAppointed || [2, 5, 6].includes(Number(dispute.state))
    ? isNamed(dispute, user)
    : !!dispute.applicats?.some((party) => isSelf(party, user))

const isNamed = ({ applicats = [], respondents = [], agents = [] }: Dispute, user: Account) =>
  [...applicats, ...respondents, ...agents].some((party) => isSelf(party, user))

/** Nobody arranges or mediates a dispute of their own. Staff register those of others on site. */
export const isOwn = (dispute: Dispute, user: Account) =>
  isNamed(dispute, user) || (dispute.createUserId === user.userId && Number(dispute.isOnline) !== 0)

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
export function judged(row: Dispute, { userId }: Account): Partial<Dispute> {
  const { state, failReason, reasonDescribe } = row
  const verdicts = { ...row.verdicts, [userId]: Number(state) }
  const reason = reasonDescribe || failures[failReason]
  const reasons = { ...row.reasons, [userId]: Number(state) === 6 && reason ? `（${reason}）` : '' }
  return { verdicts, reasons, state: Object.values(verdicts).includes(6) ? 6 : 5 }
}
