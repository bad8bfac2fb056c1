export type TreeEntry<Item> = Item & { id: string | number; label: string; children?: TreeEntry<Item>[] }

interface Fields<Item> {
  code: keyof Item
  text: keyof Item
  parent: keyof Item
}

/** A tree of copies: the flat list is shared and stays as it is. Codes compare by value, number or text. */
export function toTree<Item extends object>(
  items: readonly Item[],
  top: string | number,
  { code, text, parent }: Fields<Item>,
): TreeEntry<Item>[] {
  const byParent = new Map<string, Item[]>()
  for (const item of items) {
    const key = String(item[parent] ?? '')
    const siblings = byParent.get(key)
    if (siblings) siblings.push(item)
    else byParent.set(key, [item])
  }
  const level = (key: string): TreeEntry<Item>[] => {
    const own = byParent.get(key) ?? []
    // Taken once: an item that is its own ancestor ends there.
    byParent.delete(key)
    return own.map((item) => {
      const children = level(String(item[code]))
      const entry = { ...item, id: item[code] as string | number, label: String(item[text]) }
      return children.length ? { ...entry, children } : entry
    })
  }
  return level(String(top))
}
