/*
 * Defines the form for people released from prison as a special group, which does the loading and
 * saving. The same rows serve for adding and for completing, with different demands.
 */
import { date, dict, longText, must, text, yesNo } from '@/components/form/rowKinds'
import { ifNo, mustIf, unlessNo } from '@/components/person/flags'
import { specialGroup } from '../../parts/specialGroup'

export const released = specialGroup('xmsf', {
  title: '刑满释放人员信息',
  changing: '刑满释放人员修改',
  // Adding is the stricter place here: the three dates, the term and both yes-or-no questions are
  // demanded only then. Completing adds a single demand, the new offence, and only for somebody
  // who has offended again.
  rows: ({ adding, completing }) => [
    yesNo('是否累犯', 'isRecidivism', adding && must),
    dict('原罪名', 'crimeCharge', 'zdyzm', must),
    // A term such as "有期徒刑三年".
    text('原判刑期', 'originalSentence', adding && must),
    text('服刑场所', 'prisonersPlace', must),
    date('释放日期', 'releaseDate', adding && must),
    dict('危险性评估类型', 'dangerType', 'zdwxxpg', must),
    date('衔接日期', 'joinDate', adding && must),
    dict('衔接情况', 'joinInfo', 'zdxjqk', must),
    date('安置日期', 'placementDate', adding && must),
    dict('安置情况', 'placementInfo', 'zdazqk', must),
    yesNo('是否重新犯罪', 'isCrimeAgain', adding && must, ifNo('isCrimeAgain', { crimeChargeAgain: '' })),
    text('重新犯罪罪名', 'crimeChargeAgain', unlessNo('isCrimeAgain'), completing && mustIf('isCrimeAgain')),
    longText('未安置原因', 'emplacementReason'),
    longText('帮教情况', 'helpTeachInfo'),
    longText('备注', 'remark'),
  ],
})
