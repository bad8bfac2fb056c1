/*
 * Defines the form for people in community correction and keeps the days of their sentence and
 * correction in order. The order is guarded twice: `endOf` reacts as soon as an end is picked
 * while adding, and `check` compares a whole record with its earlier state. Both need the end to
 * lie strictly after the start. The rows themselves vary with the place, in what is shown as well
 * as in what is demanded.
 */
import type { PeopleLabelRecord } from '@/api/citydata/peoplelabel'
import { date, dict, longText, must, text, yesNo } from '@/components/form/rowKinds'
import { readDay } from '@/components/form/parts/day'
import { ifNo, mustIf, open, unlessNo } from '@/components/person/flags'
import { showToast } from '@/platform/feedback'
import { specialGroup } from '../../parts/specialGroup'

/**
 * Partial, since a check may be given a record that holds the days of only one period.
 */
type Label = Partial<PeopleLabelRecord>
const later = (what: string) => `${what}结束日期必须大于${what}开始日期`

/**
 * Each entry holds the word used in messages, then the fields of start and end. The first period
 * at fault is the one reported, so the sentence comes before the correction.
 */
const periods = [
  ['原判刑', 'sentenceStarrtDate', 'sentenceEndDate'],
  ['矫正', 'correctionStartDate', 'correctionEndDate'],
] as const

/** Of days that were recorded in the wrong order, only whoever changes one hears: the other may not be on the page. */
function check(label: Label, before: Label) {
  for (const [what, start, end] of periods) {
    const [first, last] = [readDay(label[start]), readDay(label[end])]
    // A period with a missing day can't be judged and passes. Equal days don't: 2027-02-10 to
    // 2027-02-10 is at fault.
    if (!first || !last || last.isAfter(first)) continue
    // The end is asked about first, so whoever has changed both days is told about the end.
    if (label[end] !== before[end]) return later(what)
    // Here only the start was moved, so the message names the end that it has to precede. Starting
    // on 2027-02-10 with that same end gives 矫正开始日期必须早于结束日期2027-02-10.
    if (label[start] !== before[start]) return `${what}开始日期必须早于结束日期${last.format('YYYY-MM-DD')}`
  }
}

/** A day that is picked after another one, and lies after it. */
const endOf = (what: string, start: string, end: string) => ({
  changed(record: Label) {
    const [first, last] = [readDay(record[start]), readDay(record[end])]
    // Without an end there is nothing to compare. An end without a start goes on, to ask for the
    // start.
    if (!last || (first && last.isAfter(first))) return
    showToast(first ? later(what) : `请选择${what}开始日期`)
    // Both days are emptied, not just the end, so the user picks the pair again: 2026-08-10 with
    // an end of 2026-08-01 leaves two empty fields.
    Object.assign(record, { [start]: '', [end]: '' })
  },
})

export const corrected = specialGroup('sqjz', {
  title: '社区矫正人员',
  changing: '社区矫正人员修改',
  check,
  // `isRecidivism` has two rows, of which just one exists at a time: while adding it is demanded
  // and stands higher up, elsewhere it is optional. The end of the sentence is shown only while
  // adding, so elsewhere `check` may meet a day that the page doesn't have. Details that hang on a
  // yes or no take `unlessNo` while adding, and several take `mustIf` instead elsewhere.
  rows: ({ adding, completing }) => [
    text('矫正人员编号', 'correctionPersonCode', must),
    text('原羁押场所', 'prisonersPlace', completing && must),
    dict('矫正类别', 'correctionType', 'zdjzlb', must),
    dict('案件类别', 'caseType', 'sjsbajlx', must),
    text('具体罪名', 'crimeCharge', must),
    text('原判刑期', 'originalSentence', adding && must),
    date('原判刑开始日期', 'sentenceStarrtDate', adding && must),
    adding && date('原判刑结束日期', 'sentenceEndDate', must, endOf('原判刑', 'sentenceStarrtDate', 'sentenceEndDate')),
    date('矫正开始日期', 'correctionStartDate', adding && must),
    date(
      '矫正结束日期',
      'correctionEndDate',
      adding && must,
      adding && endOf('矫正', 'correctionStartDate', 'correctionEndDate'),
    ),
    dict('接收方式', 'receiveType', 'zdjsfs', must),
    dict('四史情况', 'fourHistory', 'zdssqk', completing && must),
    dict('三涉情况', 'threeInvolve', 'zdsanseqk', completing && must),
    adding && yesNo('是否累犯', 'isRecidivism', open, { required: '请选择是否累犯' }),
    yesNo('是否建立矫正小组', 'isCorrectionGroup', ifNo('isCorrectionGroup', { groupMember: '' })),
    dict(
      '矫正小组人员组成情况',
      'groupMember',
      'zdjzxzrylx',
      unlessNo('isCorrectionGroup'),
      completing && mustIf('isCorrectionGroup'),
    ),
    // Nothing to say of it while the correction goes on.
    dict('矫正解除（终 止）类 型', 'correctionRelieve', 'zdjzxzrylx'),
    yesNo('是否有脱管', 'isRidControl'),
    !adding && yesNo('是否累犯', 'isRecidivism'),
    longText('检察监督脱管情况', 'checkRidControl', adding ? unlessNo('isRidControl') : mustIf('isRidControl')),
    longText('脱管纠正情况', 'ridControlCorrect', adding ? unlessNo('isRidControl') : mustIf('isRidControl')),
    yesNo(
      '是否有漏管',
      'isLackMe',
      adding && { required: '请选择是否有漏管' },
      ifNo('isLackMe', { lackManageReason: '' }),
    ),
    longText('漏管原因', 'lackManageReason', unlessNo('isLackMe'), completing && mustIf('isLackMe')),
    longText('漏管纠正情况', 'lackManageCorrect', adding ? unlessNo('isLackMe') : mustIf('isLackMe')),
    longText('奖惩情况', 'reward', completing && must),
    longText('刑罚变更执行情况', 'penaltyChange', completing && must),
    yesNo('是否重新犯罪', 'isCrimeAgain', ifNo('isCrimeAgain', { crimeChargeAgain: '' })),
    text('重新犯罪罪名', 'crimeChargeAgain', unlessNo('isCrimeAgain'), completing && mustIf('isCrimeAgain')),
    longText('备注', 'remark'),
  ],
})
