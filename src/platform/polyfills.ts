/** What phones of 2021 lack of the language's own library. Newer syntax is turned into older by the build. */

type Methods = Record<string, (this: never, ...args: never[]) => unknown>

function add(target: object, methods: Methods) {
  for (const [name, value] of Object.entries(methods)) {
    if (!(name in target)) Object.defineProperty(target, name, { value, writable: true, configurable: true })
  }
}

function at(this: ArrayLike<unknown>, index: number) {
  return this[index < 0 ? this.length + index : index]
}

add(Array.prototype, {
  at,
  toSorted(this: unknown[], compare?: (one: unknown, other: unknown) => number) {
    return [...this].sort(compare)
  },
  toReversed(this: unknown[]) {
    return [...this].reverse()
  },
})
add(String.prototype, { at })
add(Object, { hasOwn: (target: object, key: string) => Object.prototype.hasOwnProperty.call(target, key) })
add(globalThis, { structuredClone: (value: unknown) => JSON.parse(JSON.stringify(value)) })
add(AbortSignal, {
  timeout(milliseconds: number) {
    const controller = new AbortController()
    setTimeout(() => controller.abort(), milliseconds)
    return controller.signal
  },
})
