import { sameKey } from '@/components/choice/parts/entries'

/** An item of a tree in memory. The field that is shown has a name of its own in each tree. */
export interface TreeItem {
  id?: string | number
  children?: readonly TreeItem[] | null
  /** A description, shown under the name. */
  remark?: string
  typeName?: string
  /** Codes joined by ","; the first is the path of names from the root down, joined by "-". */
  fullCode?: string
  /** Class of an icon font and the colour behind it. */
  icon?: string
  iconColor?: string
}

export interface Place {
  item: TreeItem
  above?: Place
}

/** Every item with its way up, in tree order. */
export function placesOf(items: readonly TreeItem[]): Place[] {
  const places: Place[] = []
  const walk = (level: readonly TreeItem[], above?: Place) => {
    for (const item of level) {
      const place = { item, above }
      places.push(place)
      if (item.children) walk(item.children, place)
    }
  }
  walk(items)
  return places
}

/** From the top item down to this one. */
export const pathTo = ({ item, above }: Place): TreeItem[] => [...(above ? pathTo(above) : []), item]

/** How leaves are found by their descriptions. */
export const isDescribed = ({ children, fullCode, remark, typeName }: TreeItem, isPart: (text: unknown) => boolean) =>
  !children && !!fullCode && [remark, typeName].some(isPart)

export function describedPath({ fullCode = '', typeName = '' }: TreeItem) {
  const names = fullCode.split(',')[0]!.split('-')
  return names.length > 1 ? names.slice(1).join('/') : typeName
}

/** From the top down to the item with this id; empty when the tree has none. */
export function findPath(items: readonly TreeItem[], id: unknown): TreeItem[] {
  for (const item of items) {
    if (sameKey(item.id, id)) return [item]
    const below = item.children?.length ? findPath(item.children, id) : []
    if (below.length) return [item, ...below]
  }
  return []
}
