import type { WishType } from '@/api/civora/dxwishbusiness'

/** Wishes are for party members who report to the community and for whoever is no volunteer, the rest for volunteers. */
export const mayServe = (wishType: WishType, volunteerKind?: string) =>
  wishType === '1' ? !volunteerKind || volunteerKind === '2' : volunteerKind === '1'
