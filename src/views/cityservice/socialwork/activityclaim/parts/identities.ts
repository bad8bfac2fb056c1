import { type SocialWorkClaim, socialWorkPartyOrgApi, socialWorkTeamApi } from '@/api/cityservice/socialworkhdmanage'
import { showToast } from '@/platform/feedback'
import { ownDepartment } from '@/store/dept'
import { type ApiResponse, dataOf } from '@/utils/request'

/** Somebody claims for the community, for a team or for a party organisation. */
export interface Identity {
  value: string
  label: string
  claim: Omit<SocialWorkClaim, 'hdId' | 'hdName'>
}

const kinds = { 1: ['志愿者队伍', '志愿者'], 2: ['党组织', '党组织'], 3: ['社区', '社区'] } as const

const identity = (rlTypeId: 1 | 2 | 3, rlDeptId: number | string, rlDeptName: string): Identity => {
  const [shown, rlTypeName] = kinds[rlTypeId]
  return {
    value: `${rlTypeId}-${rlDeptId}`,
    label: `（${shown}）${rlDeptName}`,
    claim: { rlDeptId, rlDeptName, rlTypeId, rlTypeName },
  }
}

const found = <Team>(call: Promise<ApiResponse<Team[]>>) =>
  call.then(dataOf).catch((): Team[] => {
    // A claim can't be taken back.
    showToast('部分认领身份加载失败，请返回后重新打开')
    return []
  })

/** The community is always among them, whatever becomes of the calls. */
export async function readIdentities(): Promise<Identity[]> {
  const [{ deptId, name }, teams, organisations] = await Promise.all([
    ownDepartment(),
    found(socialWorkTeamApi.myList()),
    found(socialWorkPartyOrgApi.myList()),
  ])
  return [
    identity(3, deptId, name),
    ...teams.map(({ id, ranksName }) => identity(1, id, ranksName)),
    ...organisations.map(({ id, dangorgaName }) => identity(2, id, dangorgaName)),
  ]
}
