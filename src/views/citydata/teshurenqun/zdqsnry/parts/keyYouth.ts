/*
 * Defines the form for young people who need attention, including their guardian and helpers.
 * While adding, several fields are only starred or may stay empty, whereas other places demand
 * them. Reading replaces the question about offences with plain text.
 */
import type { PeopleLabelRecord } from '@/api/citydata/peoplelabel'
import {
  dict,
  idCardRules,
  longText,
  maskedIdCard,
  mobile,
  must,
  starred,
  text,
  yesNo,
} from '@/components/form/rowKinds'
import { ifNo, mustIf, open, unlessNo } from '@/components/person/flags'
import { helpers, specialGroup } from '../../parts/specialGroup'

/** Starred, though it may stay empty; what is given must be complete. */
const ifGiven = (prop: string) => ({ ...must, unchecked: (label: PeopleLabelRecord) => !String(label[prop] ?? '') })
/**
 * Given to the row only while completing; in other places the guardian's number has no rules from
 * here.
 */
const wrong = { rules: idCardRules('监护人公民身份证号错误') }

export const keyYouth = specialGroup('zdqsn', {
  title: '重点青少年',
  step: '重点青少年信息',
  changing: '重点青少年修改',
  asks: { occupationType: starred, presentAddressCode: starred, presentAddress: starred },
  // While reading, the offence text stays empty until the record has an id; then null or '0' reads
  // 否 and '1' reads 是. `ifGiven` suits the helpers as well as the phone, since an empty list turns
  // into an empty text and is left unchecked, while one entry makes the text non-empty. It is
  // spread after the row of `helpers` so that its settings win.
  rows: ({ adding, completing, reading }) => [
    dict('人员类型', 'personType', 'zdrylx', must),
    dict('家庭情况', 'familyCode', 'zdjtqk', must),
    reading
      ? { label: '是否违法犯罪', text: ({ id, isCrimeHistory }) => id && (Number(isCrimeHistory) ? '是' : '否') }
      : yesNo('是否违法犯罪', 'isCrimeHistory', open, adding && starred, ifNo('isCrimeHistory', { crimeInfo: '' })),
    longText('犯罪情况', 'crimeInfo', adding ? unlessNo('isCrimeHistory') : mustIf('isCrimeHistory')),
    maskedIdCard('监护人公民身份号码', 'guardianIdcard', must, completing && wrong),
    text('监护人姓名', 'guardianName', adding ? { ...starred, inputType: 'nameModel' } : must),
    adding
      ? mobile('监护人联系方式', 'guardianTel', ifGiven('guardianTel'))
      : text('监护人联系方式', 'guardianTel', must),
    longText('监护人居住详址', 'guardianAddress', adding ? starred : must),
    dict('监护人关系', 'guardianRelationship', 'zdyhzgx', must),
    dict('帮扶手段', 'helpWay', 'zdbfsd', must),
    { ...helpers(completing), ...(adding && ifGiven('helpers')) },
    longText('备注', 'remark'),
  ],
})
