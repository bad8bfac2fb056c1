/*
 * Builds a fixed list of identities that can be held, each with its texts, its buttons and the
 * form to fill in for it. Small helpers make the repeated parts, so a column or a button is mostly
 * one call. The columns pass through `form` and end up as JSON text in `fieldFormat`, while
 * identities that ask for nothing carry '{}' there.
 */
import type { IdentityButton } from '../../../src/api/cityservice/memberbenefits'
import type { ServerFormColumn } from '../../../src/components/server-form/option'

/**
 * must('姓名') gives the label 姓名 and the message 请填写姓名, so the two cannot drift apart.
 */
const must = (label: string): Partial<ServerFormColumn> => ({
  label,
  required: true,
  rules: [{ required: true, message: `请填写${label}` }],
})
/**
 * Values are positions counted from 1, as text: of 工作日, 周末, 都可以 the last one is '3'. Putting a new
 * choice in front would change what an answer already given means.
 */
const choices = (...labels: string[]) => labels.map((label, index) => ({ label, value: String(index + 1) }))
const form = (...column: ServerFormColumn[]) => JSON.stringify({ labelWidth: 120, column })
/**
 * `more` is spread last, so it can replace the `flex` of 1 as well as add a colour.
 */
const button = (btnText: string, url: string, btnLine: 1 | 2, more: Partial<IdentityButton> = {}): IdentityButton => ({
  btnText,
  url,
  btnLine,
  flex: 1,
  ...more,
})

const name = { component: 'vUserName', prop: 'name', ...must('姓名') }
const phone = { component: 'vUserTel', prop: 'phone', ...must('联系电话') }

/** Whoever has this identity is registered as a volunteer. */
export const volunteer = 2

export const identities = [
  {
    id: 1,
    name: '澜川市民',
    remark: '办事、上报、参加活动，从这里开始',
    icon: 'icon-user',
    isDefault: '1',
    fieldFormat: '{}',
    buttons: [
      button('我的社区', 'views/civora/myCommunity/index?categoryId=14', 1),
      button('社区活动', 'views/civora/doings/index', 1, { isPlain: true }),
    ],
  },
  {
    id: volunteer,
    name: '志愿者',
    remark: '参加志愿服务，积累时长和积分',
    icon: 'icon-volunteer',
    isDefault: '0',
    fieldFormat: form(
      name,
      phone,
      { type: 'radio', prop: 'time', ...must('服务时间'), dicData: choices('工作日', '周末', '都可以') },
      { type: 'textarea', prop: 'skill', label: '特长' },
    ),
    buttons: [button('志愿服务', 'views/civora/volunteerHandle/index', 2, { color: '#1f9d60' })],
  },
  {
    id: 3,
    name: '楼栋长',
    remark: '联系邻里，收集楼里的大事小情',
    icon: 'icon-house',
    isDefault: '0',
    fieldFormat: form(name, phone, { type: 'input', prop: 'building', ...must('所在楼栋') }),
    buttons: [],
  },
  {
    id: 4,
    name: '社区监督员',
    remark: '参与议事，监督社区事务',
    icon: 'icon-duty',
    isDefault: '0',
    fieldFormat: form(name, phone, { type: 'textarea', prop: 'reason', ...must('申请理由') }),
    buttons: [],
  },
  {
    id: 5,
    name: '积分达人',
    remark: '有积分即可点亮，无需申请',
    icon: 'icon-points',
    isDefault: '0',
    fieldFormat: '{}',
    check: 'cityservice/memberbenefits/hasPoints',
    buttons: [button('我的积分', 'views/civora/myPoints/index', 1, { color: '#d98a00' })],
  },
]
