import { type TransportDriver, transportDriverApi } from '@/api/epidemiccontrol/dxtransportdriver'
import { useDeptStore, wayTo } from '@/store/dept'
import { useUserStore } from '@/store/user'
import { dataOf, everyPage } from '@/utils/request'

/** The drivers of the user's district, wherever in it the user works; the city has its own. */
export async function drivers(): Promise<TransportDriver[]> {
  const departments = await useDeptStore().getDept()
  const own = wayTo(useUserStore().userInfo?.deptId ?? '', departments).findLast(({ deptLevel }) => deptLevel <= 3)
  return dataOf(await everyPage(transportDriverApi.fetchList, { deptId: own && own.deptLevel > 1 ? own.deptId : 0 }))
}
