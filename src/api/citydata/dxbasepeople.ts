import type { DeptRecord } from '@/api/admin/dept'
import { path, request } from '@/utils/request'

/** A person of the register, known by the ID number. The flags (`isCz`, `isLd`…) are "1" or "0". */
export interface BasePerson {
  /** Only of a stored person. */
  id?: number | string | null
  idcard: string
  fullName?: string
  /** "1" male, "2" female. */
  sex?: string
  tel?: string
  birthday?: number | string | null
  deptId?: number | string
  deptName?: string
  workAddressCode?: number | string | null
  /** Registered here. */
  localOrNot?: string | number
  [field: string]: unknown
}

export const peopleApi = {
  /** The person lies one level deeper than usual; none when nobody has that number. */
  getByIdCard: (idCard: string) =>
    request.get<{ data?: BasePerson | null } | null>(path`citydata/dxbasepeople/getByIdCard/${idCard}`),
  getPhoneByIdCard: (idCard: string, second: string) =>
    request.get(path`citydata/dxbasepeople/getPhoneByIdCard/${idCard}/${second}`),
  /** A department and those above it. */
  getPdeptlist: (deptId: string | number) =>
    request.list<Pick<DeptRecord, 'deptId' | 'name'>>(path`citydata/dxbasepeople/getPdeptlist/${deptId}`),
}
