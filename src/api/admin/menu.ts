import { request } from '@/utils/request'

/** An item of the user's top menu: a group with its entries, or an entry. */
export interface TopMenuItem {
  id: number | string
  label: string
  /** Style class of a glyph. */
  icon?: string
  iconColor?: string
  /** Where `navTo` goes, and its gate. */
  path?: string
  keepAlive?: string
  /** The platforms and deployments that have the item, each joined by ","; empty: all. */
  platform?: string | null
  platformSub?: string | null
  children?: TopMenuItem[]
}

export const menuApi = {
  /** The groups that the signed-in user is granted under a router path. */
  getUserTopMenu: (routerPath: string) =>
    request.list<TopMenuItem>('admin/menu/getUserTopMenu', { routerPath }, { isPrompt: false }),
}
