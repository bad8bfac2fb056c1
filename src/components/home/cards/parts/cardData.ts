import { onScopeDispose } from 'vue'
import { inTime } from '@/utils/inTime'
import { remembered } from '../../remembered'

/** Milliseconds that a card waits for its data before it shows without them. */
const patience = 500

/**
 * What a card shows: at once what it showed last, then what `ask` finds. Undefined while nothing is known yet,
 * `none` when asking fails. A card that awaits it comes on together with the others.
 */
export async function cardData<Value>(name: string, none: Value, ask: () => Promise<Value | undefined>) {
  const data = remembered<Value>(name)
  let gone = false
  onScopeDispose(() => (gone = true))

  const asked = ask()
    .catch(() => undefined)
    .then((found = data.value ?? none) => {
      if (!gone) data.value = found
    })
  if (data.value === undefined) await inTime(asked, patience)
  return data
}
