/*
 * Holds the sample data for server forms: a definition that uses many kinds of column, a
 * deliberately faulty one, and the projects that the first offers for choice. The faulty one has a
 * null among its columns, a pattern that does not compile, columns without a prop, unknown types
 * and a text where the groups should be a list. It has to stay faulty, since it shows how a reader
 * of definitions copes. Both definitions are turned into JSON before they are served, so they may
 * hold plain data only, no functions or regular expressions.
 */
import type { ServerFormColumn, ServerFormOption } from '../../../src/components/server-form/option'

/**
 * Returns just the part that makes a column required, to be spread into it. A property written
 * after the spread wins over the one from here, and the message is built from the label, as in
 * 请填写项目 for 项目.
 */
const must = (label: string): Partial<ServerFormColumn> => ({
  label,
  required: true,
  rules: [{ required: true, message: `请填写${label}` }],
})

/**
 * Values are texts counted from 1, so options('自有', '租住', '借住') gives 租住 the value '2', the choice
 * that the landlord column names in its displayValue. The count starts anew with each call: under
 * the two trades of the cascader both 餐饮 and 装配 have '1', and only the parent S or M tells them
 * apart. A label put in the middle changes the values of those after it.
 */
const options = (...labels: string[]) => labels.map((label, index) => ({ label, value: String(index + 1) }))

/** A column of every kind. */
export const everything: ServerFormOption = {
  labelWidth: 120,
  column: [
    { component: 'vUserName', prop: 'name', ...must('申请人') },
    { component: 'vUserIdcard', prop: 'idcard', label: '身份证号' },
    { component: 'vUserTel', prop: 'tel', ...must('联系电话') },
    { component: 'vUserDept', prop: 'dept', label: '所在社区' },
    { component: 'vUserOrga', prop: 'orga', label: '所在街道' },
    { type: 'input', prop: 'birthday', label: '出生日期', labelTip: '用户出生日期', disabled: true },
    { type: 'input', prop: 'phoneOfUser', label: '登记手机', labelTip: '用户手机号', display: false },

    { component: 'el-divider', params: { html: '家庭情况 <font color="#d93a26">（如实填写）</font>' } },
    { type: 'input', prop: 'address', ...must('门牌号'), placeholder: '几号楼几单元几室', labelTip: '语音识别' },
    { type: 'number', prop: 'income', ...must('月收入（元）'), placeholder: '全家一个月的收入' },
    { type: 'radio', prop: 'house', ...must('住房'), dicData: options('自有', '租住', '借住') },
    { type: 'input', prop: 'landlord', ...must('房东电话'), displayField: 'house', displayValue: 2 },
    {
      type: 'checkbox',
      prop: 'illnesses',
      label: '家人健康状况',
      dicUrl: '/admin/dict/type/zdjkzk',
      props: { label: 'label', value: 'value' },
    },
    {
      type: 'select',
      multiple: true,
      prop: 'needs',
      ...must('需要的帮助'),
      dicData: options('资金', '就业', '就医', '就学'),
    },

    { component: 'el-divider', params: { html: '帮扶项目' } },
    {
      type: 'select',
      prop: 'project',
      ...must('项目'),
      dicUrl: 'core/serverform/projects',
      dicMethod: 'post',
      dicQuery: { open: true },
      props: { label: 'title', value: 'code' },
      change: '同步联动取值',
      labelTip: 'standard,office',
    },
    { type: 'input', prop: 'standard', label: '帮扶标准', readonly: true },
    { type: 'input', prop: 'office', label: '受理科室' },
    {
      type: 'cascader',
      prop: 'trade',
      label: '就业意向',
      dicData: [
        { label: '服务业', value: 'S', children: [...options('餐饮', '家政')] },
        { label: '制造业', value: 'M', children: [...options('装配', '焊接')] },
        { label: '暂不就业', value: 'N' },
      ],
    },
    { type: 'date', prop: 'since', ...must('困难开始日期') },
    { type: 'datetime', prop: 'visit', label: '方便上门的时间' },
    {
      type: 'switch',
      prop: 'open',
      label: '同意公示',
      dicData: [
        { label: '不同意', value: '0' },
        { label: '同意', value: '1' },
      ],
    },
    { type: 'slider', prop: 'urgency', label: '紧急程度', min: 1, max: 10 },
    { type: 'rate', prop: 'stars', label: '对社区工作的评价' },
  ],
  group: [
    {
      column: [
        { component: 'el-divider', params: { html: '说明与材料' } },
        { type: 'textarea', prop: 'reason', ...must('申请理由'), labelTip: '语音识别' },
        { type: 'ueditor', prop: 'story', label: '详细情况' },
        { type: 'addressMapForm', prop: 'place', label: '住址位置' },
        { type: 'deptGroup', prop: 'street', label: '所属街道社区' },
        { component: 'vBuMenAvue', prop: 'office2', label: '受理部门' },
        { type: 'upload', prop: 'photos', ...must('证明材料'), limit: 3 },
        { component: 'v-avue-files', prop: 'files', label: '其他附件' },
      ],
    },
  ],
}

/** What an unlucky hand, or a bad one, can make of a definition. */
export const broken = {
  column: [
    null,
    { type: 'input', prop: 'name', label: '姓名<img src=x onerror="window.hacked=1">', required: true },
    { type: 'input', prop: 'code', label: '编码', required: true, rules: [{ pattern: '([', message: '格式不对' }] },
    { component: 'el-divider', params: { html: '<img src=x onerror="window.hacked=1"><b>分隔</b>' } },
    { type: 'select', prop: 'kind', label: '类别', required: true, rules: [{ required: true }] },
    { type: 'radio', prop: 'town', label: '乡镇', dicUrl: '//nowhere.invalid/none' },
    { type: 'switch', prop: 'yes', label: '是否入户' },
    { type: 'signature', prop: 'sign', label: '手写签名', required: true },
    { type: 'input', label: '没有字段名' },
    { type: 'constructor', prop: 'odd' },
  ],
  group: 'none',
}

/**
 * The choices of the project column, which takes title as the label and code as the value. The
 * names standard and office are also the props of two columns in the form, and project lists them
 * in its labelTip, so a rename has to be made in all three places. Choosing A1 is thus meant to
 * bring 每户 2000 元 and 民政科 along.
 */
export const projects = [
  { code: 'A1', title: '临时救助', standard: '每户 2000 元', office: '民政科' },
  { code: 'B2', title: '大病救助', standard: '自付部分的 70%', office: '医保科' },
  { code: 'C3', title: '助学金', standard: '每人每年 3000 元', office: '教育科' },
]
