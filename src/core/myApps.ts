import type { TopMenuItem } from '@/api/admin/menu'
import { chosen } from './chosen'
import { hasConfig } from './hasConfig'

const lists = (names: string | null | undefined, own: string) => !names || names.split(',').includes(own)

/** Whether this deployment has the menu item. */
export function isHere({ platform, platformSub }: TopMenuItem) {
  return lists(platform, hasConfig.value.platform) && lists(platformSub, hasConfig.value.platformSub)
}

const keyOf = (menuType: string) => `myMenu_${menuType}`

/** The ids of the apps that the user chose for the home page, as text; none: the home page's own choice holds. */
export const myApps = {
  get: (menuType: string) => chosen.get(keyOf(menuType)),
  set: (menuType: string, ids: string[]) => chosen.set(keyOf(menuType), ids),
}
