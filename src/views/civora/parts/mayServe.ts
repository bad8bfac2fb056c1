import type { WishType } from '@/api/civora/dxwishbusiness'

/** Wishes are for party members who report to the community and for whoever is no volunteer, the rest for volunteers. */
export const mayServe = (wishType: WishType, volunteerKind?: string) =>
  String(wishType) === '1' ? !volunteerKind || String(volunteerKind) === '2' : String(volunteerKind) === '1'
