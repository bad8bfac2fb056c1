export type FilterValue = string | number | boolean | null

/** A choice; a tree has up to three levels. */
export interface Choice {
  name: string
  value?: FilterValue
  submenu?: Choice[]
}

/** One filter of a list, as a page names it. */
export interface FilterDef {
  /** The query parameter that receives the choice. */
  type: string
  name: string
  /** One of `option`, one day, or one entry of the tree in `option` (never under "更多筛选"). */
  searchType: 'select' | 'date' | 'hierarchy-column'
  option?: Choice[]
  /** What follows "全部" in the first choice; the name when left out. */
  defaultName?: string
}

/** Labels: one ("radio") or any number ("checkbox", "switch") is marked. */
interface LabelBox {
  code?: string
  name?: string
  subtype: 'radio' | 'checkbox' | 'switch'
  submenu: Choice[]
}

/** Days or texts, `colNum` side by side. */
interface FieldBox {
  code?: string
  name?: string
  subtype: 'date' | 'input'
  submenu: { placeholder?: string; value?: string }[]
  colNum?: number
}

export type FilterBox = LabelBox | FieldBox

export const hasFields = (box: FilterBox): box is FieldBox => box.subtype === 'date' || box.subtype === 'input'

/** One menu of a filter row. */
export type FilterMenu = { code?: string; name?: string } & (
  | { type: 'hierarchy-column' | 'hierarchy'; submenu?: Choice[] }
  | { type: 'date' }
  | { type: 'complex'; submenu: FilterBox[] }
  /** Groups of labels: any number is marked, or one in each. */
  | { type: 'filter' | 'radio'; submenu: Choice[] }
)

function menuOf({ type, name, searchType, option = [], defaultName = name }: FilterDef): FilterMenu {
  if (searchType === 'date') return { type: 'date', code: type, name }
  const all = searchType === 'select' ? [{ name: `全部${defaultName}`, value: '' }] : []
  return { type: 'hierarchy-column', code: type, name, submenu: [...all, ...option] }
}

const boxOf = ({ type, name, searchType, option = [] }: FilterDef): FilterBox =>
  searchType === 'date'
    ? { code: type, name, subtype: 'date', submenu: [{ placeholder: '请选择日期' }] }
    : { code: type, name, subtype: 'radio', submenu: option }

/** As many menus as have room; what is left over goes into a last one, "更多筛选". */
export function menusOf(filters: FilterDef[], room = 4): FilterMenu[] {
  if (filters.length <= room) return filters.map(menuOf)
  const own = Math.max(room - 1, 0)
  return [
    ...filters.slice(0, own).map(menuOf),
    { type: 'complex', name: '更多筛选', submenu: filters.slice(own).map(boxOf) },
  ]
}

/** What is chosen in one menu, by the places of the entries; each kind uses its own part. */
export interface Picked {
  /** Through a tree, level by level. */
  path: number[]
  day: string
  boxes: { marked: number[]; texts: string[] }[]
}

export function boxesOf(menu: FilterMenu): FilterBox[] {
  if (menu.type === 'complex') return menu.submenu
  if (menu.type !== 'filter' && menu.type !== 'radio') return []
  const subtype = menu.type === 'radio' ? 'radio' : 'checkbox'
  return menu.submenu.map(({ name, submenu = [] }) => ({ name, subtype, submenu }))
}

export const treeOf = (menu: FilterMenu): Choice[] =>
  (menu.type === 'hierarchy-column' || menu.type === 'hierarchy' ? menu.submenu : undefined) ?? []

export const nothing = (menu: FilterMenu): Picked => ({
  path: [],
  day: '',
  boxes: boxesOf(menu).map((box) => ({
    marked: [],
    texts: hasFields(box) ? box.submenu.map(({ value = '' }) => value) : [],
  })),
})

export const copyOf = ({ path, day, boxes }: Picked): Picked => ({
  path: [...path],
  day,
  boxes: boxes.map(({ marked, texts }) => ({ marked: [...marked], texts: [...texts] })),
})

/** The entries along a path; none when it leads nowhere. */
export function entriesOn(path: number[], tree: Choice[]): Choice[] {
  const entries: Choice[] = []
  for (const place of path) {
    const entry = (entries.length ? entries.at(-1)!.submenu : tree)?.[place]
    if (!entry) return []
    entries.push(entry)
  }
  return entries
}

/** A tree's choice is made at an entry without children, or on the third level. */
export const isChoice = (entries: Choice[]) =>
  entries.length === 3 || (entries.length > 0 && !entries.at(-1)!.submenu?.length)
