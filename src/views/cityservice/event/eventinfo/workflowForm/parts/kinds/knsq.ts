/*
 * Builds the form for an enterprise's request for help: the enterprise, who reports for it without
 * the identity number, then the request. Who reports is shown as known or typed in, depending on
 * `isFixed`.
 */
import { gslEnterpriseAuditApi } from '@/api/cityservice/gslenterpriseaudit'
import { useUserStore } from '@/store/user'
import { succeeded } from '@/utils/request'
import type { EventKind } from '../kind'
import { demand, description, enterprise, eventType, inputReporter, isFixed, knownReporter } from '../rows'

/** An enterprise in need. */
export const knsq: EventKind = {
  async ownData({ enterpriseName }) {
    // An enterprise already named is kept and nothing is asked; a failed or empty reply adds
    // nothing, so the row stays empty.
    if (enterpriseName) return {}
    const reply = await gslEnterpriseAuditApi.getByUserIdInfo(useUserStore().userId!)
    return succeeded(reply) && reply.data ? { enterpriseName: reply.data.entName } : {}
  },
  rows: (occasion) => [
    enterprise(occasion),
    ...(isFixed(occasion) ? knownReporter() : inputReporter(occasion)).filter(({ label }) => label !== '身份证号'),
    { heading: '诉求信息' },
    eventType(occasion, '困难诉求', { ...demand('请选择困难诉求'), check: '请选择困难诉求' }),
    description(occasion, { label: '诉求描述', check: '请输入诉求描述' }),
  ],
}
