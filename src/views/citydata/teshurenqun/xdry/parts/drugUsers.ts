/*
 * Defines the form for drug users as a special group, the one here with two lists of contacts:
 * those who help and those who supervise. The group turns these lists into texts when saving, so
 * the rows only have to place them.
 */
import { codes, date, dict, longText, must, starred, text, yesNo } from '@/components/form/rowKinds'
import { ifNo, mustIf, unlessNo } from '@/components/person/flags'
import { controllers, helpers, specialGroup } from '../../parts/specialGroup'

export const drugUsers = specialGroup('xdry', {
  title: '吸毒人员',
  step: '吸毒人员信息',
  // While completing, both lists are lenient whatever they hold; otherwise they are so only while
  // unchanged. The type of drug use is left out when reading.
  rows: ({ adding, completing, reading }) => [
    date('初次发现日期', 'firstDate', adding && must),
    !reading && dict('吸毒类型', 'drupType', 'zdxdlx', adding ? starred : must),
    dict('管控情况', 'controlWay', 'zdgkqk', must),
    helpers(completing),
    controllers(completing),
    longText('帮扶情况', 'helpInfo', completing && must),
    yesNo('有无犯罪史', 'isCrimeHistory', ifNo('isCrimeHistory', { crimeInfo: '' })),
    text('犯罪情况', 'crimeInfo', unlessNo('isCrimeHistory'), completing && mustIf('isCrimeHistory')),
    codes('吸毒原因', 'drupReason', 'dmxiduyuanyin', completing && must),
    codes('吸毒后果', 'drupResult', 'dmxiduhouguo', completing && must),
    longText('备注', 'remark'),
  ],
})
