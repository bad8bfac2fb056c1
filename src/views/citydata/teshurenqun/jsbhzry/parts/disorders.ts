/*
 * Defines the form for patients with severe mental disorders who have caused trouble, as a special
 * group that brings its own loading and saving. One function builds the rows for adding,
 * completing and reading, and the flags decide which rows exist and which are demanded.
 */
import { anyIdCard, count, date, dict, longText, must, starred, text, yesNo } from '@/components/form/rowKinds'
import { ifNo, mustIf, unlessNo } from '@/components/person/flags'
import { specialGroup } from '../../parts/specialGroup'

export const disorders = specialGroup('jzbhz', {
  title: '肇事肇祸严重精神障碍患者',
  changing: '肇事肇祸严重精神障碍患者修改',
  // A falsy entry stands for a row that is left out: `manager` and `helpInfo` come only while
  // reading, and the remark everywhere but in completing. The number of incidents is reset to 0,
  // not to an empty text, because it is a count.
  rows: ({ adding, completing, reading }) => [
    dict('家庭经济状况', 'familyEconomy', 'zdjtjjqk', completing && must),
    yesNo('是否纳入低保', 'isBasicLivingAllowance', adding && starred),
    anyIdCard('监护人公民身份号码', 'guardianIdcard', completing && must),
    text('监护人姓名', 'guardianName', must),
    text('监护人联系方式', 'guardianTel', must, { inputType: 'tel' }),
    date('初次发病日期', 'firstDate'),
    dict('目前诊断类型', 'symptomType', 'zdmqzdlx', must),
    yesNo('有无肇事肇祸史', 'isMakeTrouble', ifNo('isMakeTrouble', { makeTroubleTimes: 0 })),
    count('肇事肇祸次数', 'makeTroubleTimes', '次', unlessNo('isMakeTrouble'), completing && mustIf('isMakeTrouble')),
    date('上次肇事肇祸日期', 'lastDate', adding && unlessNo('isMakeTrouble')),
    dict('目前危险性评估等级', 'dangerLevel', 'zdmqwxdj', must),
    dict('治疗情况', 'treatmentInfo', 'zdzlqk', must),
    text('治疗医院名称', 'treatmentHospital', completing && must),
    dict('实施住院治疗原因', 'inHospitalReason', 'zdzyzlyy', completing && must),
    text('接收康复训练机构名称', 'getWellPlace', completing && must),
    reading && dict('参与管理人员', 'manager', 'zdglry'),
    reading && dict('帮扶情况', 'helpInfo', 'zdbfqk'),
    !completing && longText('备注', 'remark'),
  ],
})
