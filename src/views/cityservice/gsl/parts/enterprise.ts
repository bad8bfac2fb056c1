import { gslEnterpriseAuditApi, type EnterpriseAudit } from '@/api/cityservice/gslenterpriseaudit'
import type { Enterprise } from '@/api/cityservice/gslenterpriseinfo'
import { dict, longText, must, photos, text } from '@/components/form/rowKinds'
import type { FormLine } from '@/components/form/rows'
import type { PageButton } from '@/components/page/press'
import { useUserStore } from '@/store/user'

/** Stands in place of an enterprise's name where a user has none. */
export const unbound = '当前还未绑定企业'

/** A user's application, with the enterprise to which they are bound so far. */
export type Application = EnterpriseAudit & { bound?: Enterprise | null }

/** One picture, which not everybody may read. */
const proof = (label: string, prop: 'entLicense' | 'entPerson', proves: boolean) =>
  photos<Application>(label, prop, {
    required: proves,
    when: (record, viewing) => !viewing || record[prop],
    inputs: { type: 'image', division: ',', headMode: true },
  })
/** What others are at an enterprise is not told. */
const isOwn = ({ identityCode }: Partial<Application>, viewing: boolean) => !viewing || identityCode
/** To be bound, one has to prove it. */
export const rows = (proves: boolean): FormLine<Application>[] => [
  { heading: '企业信息' },
  text('企业名称', 'entName', must),
  text('企业联系方式', 'entTel', must, { inputType: 'tel', dial: true }),
  longText('企业地址', 'entAddress', must),
  proof('营业执照', 'entLicense', proves),
  proof('法人身份证', 'entPerson', proves),
  { heading: '绑定信息', when: isOwn },
  dict('企业身份', 'identityCode', 'enterprise_identity', must, { when: isOwn }),
  text('联系方式', 'identityTel', must, { inputType: 'tel', when: isOwn }),
]

function own({ bound, ...application }: Application): Partial<EnterpriseAudit> {
  const { userId, userInfo } = useUserStore()
  return { ...application, userId: userId!, userName: userInfo?.nickname }
}

/** Also of what is not complete. */
export const keeps: PageButton<Application> = {
  text: '保存数据',
  type: 'default',
  unchecked: true,
  call: (application) => gslEnterpriseAuditApi[application.id ? 'putObj' : 'addObj'](own(application)),
  done: '保存成功',
  leave: 0,
}

/** The papers are asked for before anything else. */
export const proven: Pick<PageButton<Application>, 'barred'> = {
  barred: ({ entLicense, entPerson }) =>
    entLicense ? (entPerson ? undefined : '请填写法人身份证。') : '请填写营业执照。',
}

export const submits = (
  text: string,
  operation: 'getTrialDwglEnterprise' | 'getAgainDwglEnterprise' | 'getTurnDwglEnterprise',
  done: string,
): PageButton<Application> => ({
  text,
  ask: '是否绑定企业身份？',
  call: (application) => gslEnterpriseAuditApi[operation](own(application)),
  done: `${done}成功，请等待审核`,
})
