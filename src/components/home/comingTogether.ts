import { inject, type InjectionKey, onMounted, provide } from 'vue'
import { remembered } from './remembered'

/** Milliseconds for which cards that know what they show wait for the others. */
const patience = 500

const loadsKey: InjectionKey<Promise<unknown>[]> = Symbol('loads')

/** A card tells that it does not know yet what it will show, or whether it will. */
export function waitFor(load: Promise<unknown>) {
  inject(loadsKey, undefined)?.push(load)
}

/** True once the cards may show: the first time all together, so that none pushes another away under the finger. */
export function comingTogether(name: string) {
  const together = remembered(`${name} together`, false)
  const loads: Promise<unknown>[] = []
  provide(loadsKey, loads)
  onMounted(async () => {
    await Promise.race([Promise.allSettled(loads), new Promise((resolve) => setTimeout(resolve, patience))])
    together.value = true
  })
  return together
}
