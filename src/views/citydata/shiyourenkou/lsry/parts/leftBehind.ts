/*
 * Registers people left behind as a person kind with a record of its own, mostly about the family
 * member who answers for them.
 */
import {
  anyPhone,
  count,
  dict,
  idCardRules,
  longText,
  maskedIdCard,
  mobileRule,
  must,
  text,
  yesNo,
} from '@/components/form/rowKinds'
import { open } from '@/components/person/flags'
import { register } from '../../parts/register'

/**
 * `more` goes into the body of every save, so `control: false` is sent beside the person and the
 * record, for new and changed ones alike. Completing a record doesn't send it.
 */
export const leftBehind = register('lsry', {
  changing: '留守人口修改',
  more: { control: false },
  // The income, health and help rows get `must` only while completing, so somebody can be added
  // before these are known.
  rows: ({ adding, completing }) => [
    dict('健康状况', 'healthState', 'zdjkzk', completing && must),
    dict('留守人员类型', 'behindType', 'zdlsry', must),
    count('个人年收入', 'personalYearIncome', '万元', completing && must),
    text('家庭主要成员姓名', 'familyMainName', must, adding && { inputType: 'nameModel' }),
    maskedIdCard('家庭主要成员身份证号', 'familyMainIdcard', must, {
      rules: idCardRules('家庭主要成员身份证号错误'),
    }),
    anyPhone(
      '家庭主要成员联系方式',
      'familyMainTel',
      adding ? { required: '请填写家庭成员联系方式', rules: mobileRule('家庭成员联系方式错误') } : must,
    ),
    dict('家庭主要成员健康状况', 'familyMainHealth', 'zdjkzk', completing && must),
    longText('家庭主要成员工作详细地址', 'familyMainWorkAddress', completing && must),
    dict('与留守人员关系', 'relationshipMain', 'zdyhzgx', must),
    yesNo('人户一致标志', 'familyPeopleFlag', open, adding && { required: '请填写人户一致标准' }),
    count('家庭年收入', 'familyYearIncome', '万元', completing && must),
    longText('备注', 'remark', completing && must),
    longText('困难及诉求', 'demandInfo', completing && must),
    longText('帮扶情况', 'helpInfo', completing && must),
  ],
})
