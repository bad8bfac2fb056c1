import { isWithin } from '../../city/departments'
import { people } from '../../city/people'

/** The contact people of enterprises. Each looks after those of the district in which they work. */
export const confidants = people.filter(({ username }) => ['official', 'staff31', 'staff34'].includes(username))

export const isConfidant = ({ userId }: { userId: number }) => confidants.some((one) => one.userId === userId)

const withoutOne = ['石桥杏花蜜业合作社', '碧波软件技术合伙企业']

/** Out of those who still can: where an enterprise has lost its own, the first of the others looks after it. */
export const confidantOf = <One extends { deptId?: number }>(
  enterprise: string,
  deptId: unknown,
  able: readonly One[],
): One | undefined =>
  withoutOne.includes(enterprise) ? undefined : (able.find((one) => isWithin(deptId, one.deptId)) ?? able[0])
