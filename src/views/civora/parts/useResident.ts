import { ref } from 'vue'
import { memberInfoApi } from '@/api/cityservice/memberinfo'
import { useUserStore } from '@/store/user'
import { succeeded } from '@/utils/request'

/** Where the user lives, and the ID number under which the registers know them. */
interface Resident {
  deptId?: number
  idCard?: string
}

/** Told by the user's member record; without one, staff have the department in which they work. */
export function useResident() {
  const resident = ref<Resident>()
  const { userId, userInfo } = useUserStore()

  async function load() {
    const reply = userId ? await memberInfoApi.getMemberInfo(userId).catch(() => undefined) : undefined
    const { deptId, idcard } = (succeeded(reply) && reply?.data) || {}
    resident.value = { deptId: deptId || userInfo?.deptId, idCard: idcard }
  }
  void load()

  return resident
}
