import { onScopeDispose } from 'vue'
import { waitFor } from '../../comingTogether'
import { remembered } from '../../remembered'

/**
 * What a card shows: at once what it showed last, then what `ask` finds. Undefined while nothing is known yet,
 * `none` when asking fails.
 */
export function cardData<Value>(name: string, none: Value, ask: () => Promise<Value | undefined>) {
  const data = remembered<Value | undefined>(name, undefined)
  let gone = false
  onScopeDispose(() => (gone = true))

  const asked = ask()
    .catch(() => undefined)
    .then((found) => {
      if (!gone) data.value = found ?? data.value ?? none
    })
  waitFor(asked)
  return data
}
