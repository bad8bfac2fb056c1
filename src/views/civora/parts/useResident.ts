import { verificationOf } from '@/core/identity'
import { useUserStore } from '@/store/user'
import { useAnswer } from '@/utils/useAnswer'

/** Where the user lives, and the ID number under which the registers know them. */
interface Resident {
  deptId?: number
  idCard?: string
  /** Until then nobody is told where that number lives. */
  isVerified: boolean
}

/** Told by the user's member record; without one, staff have the department in which they work. */
export function useResident() {
  const user = useUserStore()
  return useAnswer(
    () => 'own',
    async (): Promise<Resident> => {
      const member = (user.userId && (await user.loadMember())) || undefined
      const deptId = member?.deptId || user.userInfo?.deptId
      return { deptId, idCard: member?.idcard, isVerified: verificationOf(member) === '认证成功' }
    },
  )
}
