import { dropLeft, hasLeft } from '@/platform/pages'
import { storage } from '@/platform/storage'
import { useUserStore } from '@/store/user'
import { dropDrafts, hasDrafts } from '@/utils/useDraft'
import { dropOutgoing, hasOutgoing } from './outgoing'
import { signOut } from './startUp'

/** Whether something that the user has written lies on this phone and has reached nobody. */
export const hasUnsent = () => hasLeft() || hasDrafts() || hasOutgoing()

/** Somebody else may use the phone next: nothing stays that could be read, in no window. */
export async function leavePhone() {
  const user = String(useUserStore().userId)
  dropLeft()
  dropDrafts()
  dropOutgoing()
  await signOut()
  storage.set('leaving', user)
  storage.remove('leaving')
}
