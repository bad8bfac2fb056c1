import { ownDepartment } from '@/store/dept'

/** Whoever enters a person does so for their own department at first; never for one of which only the number is known. */
export async function enteringDepartment() {
  const { deptId, name: deptName } = await ownDepartment()
  return deptName ? { deptId, deptName } : {}
}
