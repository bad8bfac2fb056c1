/*
 * Offers the button that accepts an appeal and does the work behind it. A workflow is begun, its
 * ids are written into the appeal, and only then is it opened; if either of the first two fails,
 * the same refusal is returned.
 */
import { type EnterpriseAppeal, enterpriseAppealApi } from '@/api/cityservice/dxwechatquestionco'
import type { RecordButton } from '@/components/page/press'
import { beginOnce, link } from '@/components/workflow/beginOnce'
import { openWorkflow } from '@/core/workflow'
import { useUserStore } from '@/store/user'

async function accept(appeal: EnterpriseAppeal) {
  const refused = { code: 1, msg: '操作未成功，请联系管理员！！', data: null }
  // Empty parts go before the numbering: 'a,,b' gives 图片1 and 图片2.
  const pictureGather = (appeal.pictureGather ?? '')
    .split(',')
    .filter(Boolean)
    .map((url, place) => ({ fileType: 'image/jpeg', originName: `图片${place + 1}`, url }))
  const step = String(useUserStore().userInfo?.orgaId) === '1' ? 'Task_0z05me8' : 'Task_09wvu9z'
  const main = await beginOnce(appeal, 'enterprise_appeals', { ...appeal, pictureGather }, step)
  if (!main) return refused
  const { id: workflowId, ywMainCode: workflowCode } = main
  const accepted = { submittedState: '已受理', examineState: '办理中', workflowId, workflowCode }
  // Saves the appeal as it came, so `pictureGather` stays a comma-separated text here; only the
  // workflow gets the list.
  if (!(await link(enterpriseAppealApi, { ...appeal, ...accepted }, 'workflowId'))) return refused
  openWorkflow(workflowId)
  return { code: 0, data: null }
}

/** Its confidant takes an appeal on, or an administrator where there is none, and goes on with its workflow. */
export const accepts = {
  text: '受理',
  when({ workflowId, confidentTel }) {
    const { userInfo, permissions } = useUserStore()
    // An appeal with a confidant is closed even to administrators, unless the phone number is
    // theirs.
    return !workflowId && (confidentTel ? confidentTel === userInfo?.phone : permissions.DXROLE_ADMIN)
  },
  ask: '确认受理此数据?',
  call: accept,
  done: '受理成功！！',
} satisfies RecordButton<EnterpriseAppeal>
