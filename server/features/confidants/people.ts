import { isWithin } from '../../city/departments'
import { people } from '../../city/people'

/** The contact people of enterprises. Each looks after those of the district in which they work. */
export const confidants = people.filter(({ username }) => ['official', 'staff31', 'staff34'].includes(username))

export const isConfidant = ({ userId }: { userId: number }) => confidants.some((one) => one.userId === userId)

const withoutOne = ['石桥杏花蜜业合作社', '碧波软件技术合伙企业']

export const confidantOf = (enterprise: string, deptId: unknown) =>
  withoutOne.includes(enterprise) ? undefined : confidants.find((one) => isWithin(deptId, one.deptId))
