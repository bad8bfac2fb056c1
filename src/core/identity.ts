import { emit } from '@/platform/events'
import { useUserStore } from '@/store/user'

/**
 * Who the user is has changed: the gates learn of the new rights, and `memberChanged` tells the pages that show the
 * member record.
 */
export async function renewIdentity() {
  const user = useUserStore()
  await user.RefreshTokenByReal()
  await user.RefreshMember()
  emit('memberChanged')
}
