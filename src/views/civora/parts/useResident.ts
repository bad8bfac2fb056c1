import { memberInfoApi } from '@/api/cityservice/memberinfo'
import { useUserStore } from '@/store/user'
import { dataOf } from '@/utils/request'
import { useAnswer } from '@/utils/useAnswer'

/** Where the user lives, and the ID number under which the registers know them. */
interface Resident {
  deptId?: number
  idCard?: string
}

/** Told by the user's member record; without one, staff have the department in which they work. */
export function useResident() {
  const { userId, userInfo } = useUserStore()
  return useAnswer(
    () => 'own',
    async (): Promise<Resident> => {
      const { deptId, idcard } = (userId && dataOf(await memberInfoApi.getMemberInfo(userId))) || {}
      return { deptId: deptId || userInfo?.deptId, idCard: idcard }
    },
  )
}
