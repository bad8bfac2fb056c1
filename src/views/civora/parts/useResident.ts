import { useUserStore } from '@/store/user'
import { useAnswer } from '@/utils/useAnswer'

/** Where the user lives, and the ID number under which the registers know them. */
interface Resident {
  deptId?: number
  idCard?: string
}

/** Told by the user's member record; without one, staff have the department in which they work. */
export function useResident() {
  const user = useUserStore()
  return useAnswer(
    () => 'own',
    async (): Promise<Resident> => {
      const { deptId, idcard } = (user.userId && (await user.loadMember())) || {}
      return { deptId: deptId || user.userInfo?.deptId, idCard: idcard }
    },
  )
}
