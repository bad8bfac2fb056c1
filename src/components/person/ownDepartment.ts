import { deptApi } from '@/api/admin/dept'
import { useUserStore } from '@/store/user'

/** Whoever enters a person does so for their own department at first; never for one of which only the number is known. */
export async function ownDepartment() {
  const deptId = useUserStore().userInfo?.deptId
  if (!deptId) return {}
  const reply = await deptApi.getDeptById(deptId).catch(() => undefined)
  return reply?.data ? { deptId, deptName: reply.data.name } : {}
}
