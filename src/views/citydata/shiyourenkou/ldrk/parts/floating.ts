/*
 * Registers the floating population as a person kind with a record of its own, mostly about
 * landlord, lodging and certificate.
 */
import {
  anyPhone,
  date,
  dict,
  idCardRules,
  longText,
  maskedIdCard,
  mobileRule,
  must,
  text,
  yesNo,
} from '@/components/form/rowKinds'
import { nowhere, register } from '../../parts/register'

export const floating = register('ldrk', {
  changing: '流动人口修改',
  more: nowhere,
  // `adding` and `completing` change what is demanded, not which rows there are. The remark, for
  // one, gets `must` only while completing, and the landlord's telephone gets its own message and
  // format rule while adding.
  rows: ({ adding, completing }) => [
    text('房东姓名', 'houseOwner', must, adding && { inputType: 'nameModel' }),
    maskedIdCard('房东身份证号', 'houserOwnerIdcard', adding ? { required: '请填写房东身份证' } : must, {
      rules: idCardRules('房东身份证号错误'),
    }),
    anyPhone(
      '房东电话号',
      'houseNameTel',
      adding ? { required: '请填写房东电话', rules: mobileRule('房东电话格式错误') } : must,
    ),
    dict('流入原因', 'flowReason', 'zdlryy', must),
    yesNo('是否重点关注人员', 'isKeyPerson', adding && must),
    dict('住所类型', 'lodgmentType', 'zdzslx', must),
    date('登记日期', 'registerDate'),
    dict('办证类型', 'certificatesType', 'zdbzlx', completing && must),
    date('证件到期日期', 'expireDate'),
    text('证件号码', 'certificatesNo', completing && must),
    longText('备注', 'remark', completing && must),
  ],
})
