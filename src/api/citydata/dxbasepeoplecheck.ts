/*
 * Joins the methods that `resource` supplies for one path with a lookup by ID number.
 */
import { path, request, resource } from '@/utils/request'

/** Where a person is staying. */
export interface PersonCheck {
  id: number
  fullName: string
  idcard: string
  tel: string
  address: string
  deptId: number | string
  deptName: string
  status: string
  info: string
  remark: string
}

const quiet = { isPrompt: false }
export const personCheckApi = {
  ...resource<PersonCheck>('citydata/dxbasepeoplecheck', quiet),
  // Answers with a list, so callers must expect several records or none for one person.
  getByIdCard: (idCard: string) =>
    request.list<PersonCheck>(path`citydata/dxbasepeoplecheck/getByIdCard/${idCard}`, undefined, quiet),
}
