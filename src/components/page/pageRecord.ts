import type { InjectionKey } from 'vue'

/** Loads the record of a page anew; with a condition, only one that meets it takes the place of the one that shows. */
export type Reload = (wanted?: (fresh: object) => boolean) => Promise<void>
export const reloadKey: InjectionKey<{
  reload: Reload
  /** The same, but what was typed stays where no other record takes its place. */
  renew: Reload
}> = Symbol('reload')
