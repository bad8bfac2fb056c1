/*
 * Gives the rows for reporting a visit to a company, and loads a stored visit. The four texts are
 * required and differ only in label and field; the pictures are optional, up to five.
 */
import { type EnterpriseVisit, enterpriseVisitApi } from '@/api/cityservice/enterprisesign'
import { longText, photos } from '@/components/form/rowKinds'
import type { FormRow } from '@/components/form/rows'

/**
 * The label is also part of the message for an empty field, so rewording it changes both.
 */
const talk = (label: string, prop: keyof EnterpriseVisit) =>
  longText<EnterpriseVisit>(label, prop, { required: `请填写,${label}！`, maxlength: 500 })

/** What was talked about, and what was seen. */
export const report: FormRow<EnterpriseVisit>[] = [
  talk('与企业负责人见面情况', 'meetSituation'),
  talk('企业问题难题收集情况解决', 'difficultCollect'),
  talk('摸清企业采购品和产品', 'enterprisePurchase'),
  talk('帮助企业拓展思路提出建议', 'expandThinking'),
  photos('图片附件', 'files', { count: 5, inputs: { type: 'image', division: ',' } }),
]

export const load = ({ id = '' }) => enterpriseVisitApi.getById(id)
