import { ref } from 'vue'
import { memberInfoApi } from '@/api/cityservice/memberinfo'
import { onShow } from '@/platform/pages'
import { useUserStore } from '@/store/user'
import { succeeded } from '@/utils/request'

/** Where the user lives, and the ID number under which the registers know them. */
interface Resident {
  deptId?: number
  idCard?: string
}

/**
 * Told by the user's member record; without one, staff have the department in which they work. What did not arrive is
 * asked for again when the page shows anew: until then nobody is told that there is nothing.
 */
export function useResident() {
  const resident = ref<Resident>()
  const { userId, userInfo } = useUserStore()

  async function load() {
    if (resident.value) return
    const reply = userId ? await memberInfoApi.getMemberInfo(userId).catch(() => undefined) : { code: 0, data: null }
    if (!succeeded(reply)) return
    const { deptId, idcard } = reply?.data ?? {}
    resident.value = { deptId: deptId || userInfo?.deptId, idCard: idcard }
  }
  void load()
  onShow(load)

  return resident
}
