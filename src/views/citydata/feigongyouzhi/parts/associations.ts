/*
 * Pairs a yes/no row with a member count for each association. The enterprise and place forms
 * spread these rows into their own.
 */
import type { SocialOrg } from '@/api/citydata/dxjcfeigongyouzhish'
import { bare, count, yesNo } from '@/components/form/rowKinds'
import type { FormLine } from '@/components/form/rows'

/**
 * Names just the fields used, so the rows also fit the list of `EconomicOrg`.
 */
type Associations = Pick<
  SocialOrg,
  'isGonghui' | 'gonghuiShuliang' | 'isGongqingtuan' | 'tuanyuanShuliang' | 'isFulian' | 'funvShuliang'
>

/** Which associations an organisation has, and how many belong to them. */
export const associations: FormLine<Associations>[] = [
  yesNo('是否有工会', 'isGonghui'),
  count('工会会员数量', 'gonghuiShuliang', '人', bare),
  yesNo('是否有共青团组织', 'isGongqingtuan'),
  count('共青团团员数量', 'tuanyuanShuliang', '人', bare),
  yesNo('是否有妇联组织', 'isFulian'),
  count('妇女数量', 'funvShuliang', '人', bare),
]
