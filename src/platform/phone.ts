/**
 * What the shell around the web view, or a test, puts in place of the browser's own means: `window.velmoraPhone`.
 * Each capability's file names and describes its entries.
 */
export interface Phone {
  /** Native modules by name. Any of them may be missing; the app then goes on without it. */
  modules?: Record<string, unknown>
}

declare global {
  interface Window {
    velmoraPhone?: Partial<Phone>
  }
}

export function phone<Name extends keyof Phone>(name: Name): Phone[Name] | undefined {
  return window.velmoraPhone?.[name]
}

export function nativeModule<Module>(name: string): Module | undefined {
  return phone('modules')?.[name] as Module | undefined
}
