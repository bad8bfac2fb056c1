import { shallowRef } from 'vue'
import { dataAppMenuApi, type DataAppMenuNode } from '@/api/core/dataappmenu'
import { navTo } from '@/core/navigation'
import { pageBelow, usePage } from '@/platform/pages'
import { succeeded } from '@/utils/request'

const everyEntry = (menus: readonly DataAppMenuNode[]): DataAppMenuNode[] =>
  menus.flatMap((entry) => [entry, ...everyEntry(entry.children ?? [])])

/** What the menu page below this one has read already: it exposes `menus`. */
const known = () => pageBelow()?.menus as DataAppMenuNode[] | undefined

/** The entries that a menu page's query names: by their own ids, by those of their parents, or else the topmost. */
export function useMenus() {
  const { id, pid, titleName } = usePage().query
  const menus = shallowRef(known())
  const title = shallowRef(titleName || '我的应用')
  const names = (ids = '', one: number) => ids.split(',').includes(String(one))

  async function load() {
    const reply = menus.value ? { code: 0, data: menus.value } : await dataAppMenuApi.fetchList()
    if (!succeeded(reply)) return reply
    menus.value = reply.data
    const all = everyEntry(reply.data)
    title.value = titleName || all.find((entry) => names(pid, entry.id))?.name || title.value
    const named = all.filter((entry) => names(id, entry.id) || names(pid, entry.parentId))
    return { ...reply, data: id || pid ? named : reply.data }
  }
  return { menus, title, load }
}

/** One entry for its front page. */
export async function menuEntry(id: string) {
  const data = everyEntry(known() ?? []).find((entry) => String(entry.id) === id)
  return data ? { code: 0, data } : dataAppMenuApi.getById(id)
}

export function openMenu({ id, path, children }: DataAppMenuNode) {
  if (path) navTo(path)
  else if (children) navTo('views/core/dataMenu/listmenu', { pid: id })
  else navTo('views/core/dataMenu/prepage', { id })
}
