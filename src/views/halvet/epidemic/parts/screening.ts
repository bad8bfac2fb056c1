import type { NucleicPerson } from '@/api/epidemiccontrol/dxnucleicacidpersonnel'
import { useDeptStore, wayTo } from '@/store/dept'
import { useUserStore } from '@/store/user'

/** District, street and community, as far as they are known. */
type Area = Partial<Record<'xsqBmId' | 'jdBmId' | 'sqBmId', number>>

/** Whom the user screens: those of the own district, street or community. */
async function ownArea(): Promise<Area> {
  const { deptId, orgaId } = useUserStore().userInfo ?? {}
  const departments = await useDeptStore().getDept()
  const areas: Record<number, Area> = {
    3: { xsqBmId: deptId },
    4: { xsqBmId: orgaId, jdBmId: deptId },
    5: { jdBmId: orgaId, sqBmId: deptId },
  }
  return areas[departments[deptId ?? '']?.deptLevel ?? 0] ?? {}
}

/** The district in which the user works, if it is one. */
export async function ownDistrict() {
  const departments = await useDeptStore().getDept()
  return wayTo(useUserStore().userInfo?.deptId ?? '', departments).find(({ deptLevel }) => deptLevel === 3)
}

/** Narrows the call of a list to them. */
export const within =
  <Reply>(call: (query: { current: number; size: number }) => Promise<Reply>) =>
  async (query: { current: number; size: number }) =>
    call({ ...(await ownArea()), ...query })

/** Whether somebody is still to be verified. */
export const isOpen = ({ verifyState }: NucleicPerson) => String(verifyState) === '0'

/** What came of the comparison: its name, then what a list says of it. */
export const outcomes = [
  { value: 1, label: '已检', tag: { text: '核酸已检', type: 'success' } },
  { value: 0, label: '未检应赋黄码', tag: { text: '核酸未检', type: 'warning' } },
  { value: 5, label: '未检但不宜赋黄码', tag: { text: '核酸未检', type: 'success' } },
  { value: 3, label: '无需对比', tag: { text: '核酸已检', type: 'success' } },
] as const
