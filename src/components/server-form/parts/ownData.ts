import { useUserStore } from '@/store/user'
import type { ServerFormColumn, ServerFormRecord } from '../option'
import { isLocked, isShown } from './rows'

type Store = ReturnType<typeof useUserStore>

/** What the app knows of the user, by the column's `labelTip` or `component`. */
const sources = new Map<string | undefined, (user: Store) => unknown>([
  ['用户姓名', ({ userInfo }) => userInfo?.nickname],
  ['用户手机号', ({ userInfo }) => userInfo?.phone],
  ['用户证件号', ({ member }) => member?.idcard],
  ['用户出生日期', ({ member }) => member?.birthday],
  ['vUserName', ({ member, userInfo }) => member?.nickname || userInfo?.nickname],
  ['vUserIdcard', ({ member }) => member?.idcard],
  ['vUserTel', ({ member, userInfo }) => member?.phone || userInfo?.phone],
  ['vUserDept', ({ userInfo }) => userInfo?.sysDept?.name],
  ['vUserOrga', ({ userInfo }) => userInfo?.sysOrga?.name],
])

const sourceOf = ({ labelTip, component }: ServerFormColumn) => sources.get(labelTip) ?? sources.get(component)

/** The user's own data for the columns that ask for it. */
export async function ownData(columns: readonly ServerFormColumn[]) {
  const asking = columns.filter((column) => column.prop && sourceOf(column))
  const user = useUserStore()
  if (!asking.length || !user.userId) return []
  await user.loadMember().catch(() => undefined)
  return asking.map((column) => ({ column, text: sourceOf(column)!(user) })).filter(({ text }) => text)
}

/**
 * Whoever begins a record is named in it, whoever takes it further only where its column says so (`own`). The
 * administration's own components name nobody in a hidden field, nor a handler in one that is locked.
 */
export const asksFor = (column: ServerFormColumn, record: ServerFormRecord, isNew: boolean) =>
  (column.own ?? isNew) &&
  (sources.has(column.labelTip) || (isShown(column, record) && (isNew ? !column.disabled : !isLocked(column))))
