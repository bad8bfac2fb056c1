/**
 * What web views of early 2020 lack of the language's own library. The type check knows that library as it was then (`lib` in
 * `tsconfig.json`) and what is declared here. Newer syntax is turned into older by the build.
 */
interface List<Item> {
  at(index: number): Item | undefined
  findLast(holds: (item: Item, index: number) => unknown): Item | undefined
  findLastIndex(holds: (item: Item, index: number) => unknown): number
  toSorted(compare?: (one: Item, other: Item) => number): Item[]
  toReversed(): Item[]
  with(index: number, item: Item): Item[]
}

/**
 * These merge with the library's own interfaces for the type check alone; the calls of add below
 * supply the methods at run time.
 */
declare global {
  interface ReadonlyArray<T> extends List<T> {}
  interface Array<T> extends List<T> {}
  interface String {
    at(index: number): string | undefined
    replaceAll: string['replace']
  }
  interface ObjectConstructor {
    hasOwn(target: object, key: PropertyKey): boolean
  }
}

/**
 * Makes the file a module, without which "declare global" is not allowed.
 */
export {}

type Methods = Record<string, (this: never, ...args: never[]) => unknown>

function add(target: object, methods: Methods) {
  for (const [name, value] of Object.entries(methods)) {
    // A method that the browser has, even an inherited one, is kept. Defined this way the new ones
    // are not enumerable, so "for...in" over an array doesn't list them.
    if (!(name in target)) Object.defineProperty(target, name, { value, writable: true, configurable: true })
  }
}

function at(this: ArrayLike<unknown>, index: number) {
  // Serves arrays and strings alike. With three items, -1 becomes 2, the last; beyond either end
  // the answer is undefined.
  return this[index < 0 ? this.length + index : index]
}

function lastPlace(items: unknown[], holds: (item: unknown, index: number) => unknown) {
  for (let place = items.length - 1; place >= 0; place--) if (holds(items[place], place)) return place
  return -1
}

add(Array.prototype, {
  at,
  toSorted(this: unknown[], compare?: (one: unknown, other: unknown) => number) {
    // Sorting works in place, so a copy is sorted and the caller's array keeps its order.
    return [...this].sort(compare)
  },
  toReversed(this: unknown[]) {
    return [...this].reverse()
  },
  findLast(this: unknown[], holds: (item: unknown, index: number) => unknown) {
    // When nothing holds, the place is -1, which no array has as an item: the answer is undefined.
    return this[lastPlace(this, holds)]
  },
  findLastIndex(this: unknown[], holds: (item: unknown, index: number) => unknown) {
    return lastPlace(this, holds)
  },
  with(this: unknown[], index: number, item: unknown) {
    const changed = [...this]
    // Counts from the end for a negative index, as "at" does, and writes to the copy alone.
    changed[index < 0 ? this.length + index : index] = item
    return changed
  },
})
add(String.prototype, {
  at,
  replaceAll(this: string, searched: string | RegExp, replacement: string) {
    if (typeof searched !== 'string') return this.replace(searched, replacement)
    // Cutting "a-b-c" at "-" leaves three pieces, and joining them with "+" gives "a+b+c".
    return this.split(searched).join(replacement)
  },
})
add(Element.prototype, {
  replaceChildren(this: Element, ...children: (Node | string)[]) {
    // Empties the element first, since append only adds after what is there.
    this.textContent = ''
    this.append(...children)
  },
})
// Borrowed from the prototype, the check also works on objects that have none or that define a
// hasOwnProperty of their own.
add(Object, { hasOwn: (target: object, key: string) => Object.prototype.hasOwnProperty.call(target, key) })
add(globalThis, { structuredClone: (value: unknown) => JSON.parse(JSON.stringify(value)) })
add(AbortSignal, {
  timeout(milliseconds: number) {
    // Each call gets its own controller, so a timer aborts just the signal it was made for.
    const controller = new AbortController()
    setTimeout(() => controller.abort(), milliseconds)
    return controller.signal
  },
})
