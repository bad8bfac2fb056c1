import { type ShallowRef, shallowRef } from 'vue'
import { useUserStore } from '@/store/user'

const kept = new Map<string, ShallowRef>()
let owner: number | undefined

/**
 * What a card showed last: it stands there at once when the home page shows again, until fresh data arrive.
 * `name` tells two cards of one kind apart. Nothing passes from one user to the next.
 */
export function remembered<Value>(name: string, first: Value): ShallowRef<Value> {
  const { userId } = useUserStore()
  if (owner !== userId) kept.clear()
  owner = userId
  const value = kept.get(name) ?? shallowRef(first)
  kept.set(name, value)
  return value as ShallowRef<Value>
}
