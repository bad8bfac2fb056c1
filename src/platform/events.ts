import { onScopeDispose } from 'vue'
import { attempt } from './parts/attempt'

// oxlint-disable-next-line typescript/no-explicit-any -- each event has its own arguments
type Listener = (...args: any[]) => void

const listeners = new Map<string, Set<Listener>>()

export function on(event: string, listener: Listener) {
  if (!listeners.has(event)) listeners.set(event, new Set())
  listeners.get(event)!.add(listener)
  return () => off(event, listener)
}

export function once(event: string, listener: Listener) {
  const stop = on(event, (...args) => {
    stop()
    listener(...args)
  })
  return stop
}

/** Removes one listener. Nobody removes those of others. */
export function off(event: string, listener: Listener) {
  listeners.get(event)?.delete(listener)
}

export function emit(event: string, ...args: unknown[]) {
  // One that is added meanwhile waits for the next time.
  const present = [...(listeners.get(event) ?? [])]
  for (const listener of present) attempt(() => listener(...args))
}

/** Listens for as long as the page or component that calls it lives. */
export function useEvent(event: string, listener: Listener) {
  onScopeDispose(on(event, listener))
}
