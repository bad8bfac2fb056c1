/** Records and files stay the same whatever else is said of them. */
function nameOf(item: unknown) {
  const { id, url, value } = Object(item)
  const name = id ?? url ?? value ?? item
  return typeof name === 'object' ? JSON.stringify(name) : String(name)
}

/**
 * The list that is `wanted`, in which whatever others have added or taken out since `before` stays so; `keyOf` tells what
 * is the same.
 */
export function merged<Item>(before: Item[], wanted: Item[], now: Item[], keyOf: (item: Item) => unknown = nameOf) {
  const among = (items: Item[]) => {
    const known = new Set(items.map(keyOf))
    return (item: Item) => known.has(keyOf(item))
  }
  const [wasThere, isWanted, isThere] = [among(before), among(wanted), among(now)]
  const isLeft = (item: Item) => !wasThere(item) || isThere(item)
  const added = now.filter((item) => !wasThere(item) && !isWanted(item))
  // What was corrected keeps its place, what was added comes last.
  const [first, last] = [wanted.slice(0, before.length), wanted.slice(before.length)]
  return [...first.filter(isLeft), ...added, ...last.filter(isLeft)]
}
