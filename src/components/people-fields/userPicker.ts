import { onScopeDispose } from 'vue'
import type { UserBrief } from '@/api/admin/user'
import { navTo } from '@/core/navigation'
import { once } from '@/platform/events'
import { onShow } from '@/platform/pages'

export type PickedUser = Pick<UserBrief, 'userId' | 'nickname' | 'deptId' | 'deptName'>

/** The event with which the picker page answers. */
export const picked = 'watchUserData'

interface PickerQuery {
  /** "多选" for several users, else one. */
  selectMode?: string
  scopeCode?: string
  /** Ids of those chosen already, joined by ",". */
  userListYX?: string
}

/**
 * Opens the page on which staff are chosen and hands over who was. A choice that is given up by going back is
 * forgotten, so that it never takes the answer to a later one. A page that exposes a list `UserData` offers those.
 */
export function useUserPicker(take: (users: PickedUser[]) => void) {
  let forget = () => {}
  onShow(() => forget())
  onScopeDispose(() => forget())

  return (query: PickerQuery) => {
    forget()
    forget = once(picked, take)
    navTo('components/uni-ui/uni-select/user/selectUser', query)
  }
}
