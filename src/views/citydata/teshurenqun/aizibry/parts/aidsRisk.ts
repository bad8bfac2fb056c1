/*
 * Defines the form for people with AIDS as a special group, which adds loading, saving and
 * completing to the rows given here. The rows are built anew for each place where they are shown,
 * and more of them are demanded where a record is being completed.
 */
import { dict, longText, must, text, yesNo } from '@/components/form/rowKinds'
import { ifNo, mustIf, unlessNo } from '@/components/person/flags'
import { helpers, specialGroup } from '../../parts/specialGroup'

export const aidsRisk = specialGroup('azbry', {
  title: '艾滋病人员信息',
  changing: '艾滋病人员修改',
  asks: { occupationType: must, occupation: must },
  // While adding, `completing` is unset, so `completing && must` passes a falsy value and demands
  // nothing.
  rows: ({ completing }) => [
    dict('感染途径', 'infectType', 'zdgrtj', must),
    yesNo('是否违法犯罪史', 'isCrimeHistory', ifNo('isCrimeHistory', { crimeInfo: '' })),
    text('犯罪情况', 'crimeInfo', unlessNo('isCrimeHistory'), completing && mustIf('isCrimeHistory')),
    dict('案件类别', 'caseType', 'sjsbajlx', completing && mustIf('isCrimeHistory')),
    dict('关注类型', 'keyType', 'zdgzlx', must),
    helpers(completing),
    longText('帮扶情况', 'helpInfo', completing && must),
    text('收治机构名称', 'treatmentHospital', completing && must),
    longText('收治情况', 'treatmentInfo', completing && must),
    longText('备注', 'remark'),
  ],
})
