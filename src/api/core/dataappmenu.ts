import { path, request } from '@/utils/request'
import type { PageAddress } from '@/config/pageTable'

/** An entry of the menus that the administration keeps: a group, a page of the app, or one that is introduced first. */
export interface DataAppMenuNode {
  id: number
  parentId: number
  name: string
  /** What `navTo` opens; empty for groups. */
  path?: PageAddress | '' | null
  children?: DataAppMenuNode[] | null
  /** Class and colour of its glyph. */
  icon?: string
  iconColor?: string
  /** The introduction, as HTML. */
  jianjie?: string | null
  /** Files that go with it, as JSON text. */
  fujian?: string | null
}

const waiting = { isPrompt: false, load: false }

export const dataAppMenuApi = {
  fetchList: () => request.list<DataAppMenuNode>('core/dataappmenu/tree', undefined, waiting),
  getById: (id: number | string) => request.get<DataAppMenuNode>(path`core/dataappmenu/${id}`, undefined, waiting),
}
