/*
 * Describes the people in a dispute: the rows of their forms, the cards that show them and the
 * lists that collect them. `party` makes the rows of applicants and respondents, with `strict`
 * deciding how much is required; agents have rows of their own. Choosing a document or a category
 * writes its label into the record, where the functions behind `required` and `rules` read it.
 * These labels serve the form alone, so a record goes through `untyped` before it is sent.
 */
import type { DisputeAgent, DisputeParty } from '@/api/cityservice/legalservicedisputemediation'
import { choice, codes, dict, files, longText, spelled, text } from '@/components/form/rowKinds'
import type { FormLine, FormRow } from '@/components/form/rows'
import type { RecordCard, RecordLine } from '@/components/page/recordList'
import { get } from '@/config'
import { useDictStore } from '@/store/dict'
import { useUserStore } from '@/store/user'
import { folder } from './folder'

/** What a party's form holds. The name of the chosen kind of document decides how its number is checked, that of the category what is asked. */
export type Typed<Party> = Party & { certificateName?: string; categoryName?: string }

/**
 * Gives a new object and leaves the record as it is, so the checks still find their labels when
 * sending fails and the form stays open.
 */
export const untyped = <Party extends object>({ certificateName, categoryName, ...party }: Typed<Party>) => party

/**
 * Goes by the end of the label. Without a category the record counts as a person, so sex is asked
 * for until a unit is chosen.
 */
const isUnit = ({ categoryName }: { categoryName?: string }) => !!categoryName?.endsWith('单位')
const name = {
  required: '请输入姓名',
  // Units may be called "好邻居超市（2店）".
  rules: (record: { categoryName?: string }) =>
    isUnit(record) ? [] : { type: 'chinese', errorMessage: '姓名不符合规范', passNull: true },
}
/**
 * `passNull` lets an empty value through the rule, because `required` already has a message for
 * it.
 */
const mobile = {
  required: '未输入联系方式',
  rules: { type: 'fixedPhone', errorMessage: '手机号码不符合规范', passNull: true },
}
const document = {
  required: '请选择证件类型',
  // The field itself keeps the key of the entry, while the check of the number compares the label.
  on: (record: { certificateName?: string }) => ({
    rowData: ({ label }: { label: string }) => (record.certificateName = label),
  }),
}
/** Of an identity card the number must be right, too. */
const number = (errorMessage: string, missing: string | false = errorMessage) => ({
  required: missing,
  // Other documents have no rule. With `missing` false an empty number is no fault by itself, but
  // `passNull` is then false too: once an identity card is chosen, its number has to be entered.
  // Without a document the number may stay empty.
  rules: ({ certificateName }: { certificateName?: string }) =>
    certificateName === '居民身份证' ? { type: 'idCard', errorMessage, passNull: !!missing } : [],
})

/** A company has neither sex nor nation. */
const ofPerson = (text: string | false) => (record: { categoryName?: string }) => !isUnit(record) && text

/**
 * Without `strict`, the nation, telephone, category and document are optional, and the telephone
 * loses its rule as well. The name stays required, and so does the sex of a person. `strict &&
 * numberError` then passes false, which doesn't bring in the default of `missing`.
 */
const party = (strict: boolean, numberError: string): FormLine<Typed<DisputeParty>>[] => [
  text('姓名', 'name', name),
  dict('性别', 'sex', 'gender', { required: ofPerson('请选择性别') }),
  codes('民族', 'nation', 'dmminzu', { required: ofPerson(strict && '请选择民族') }),
  text('联系方式', 'tel', { dial: true, ...(strict && mobile) }),
  dict('人员类别', 'personnelCategory', 'zddsrlb', {
    required: strict && '请选择人员类别',
    on: (record) => ({ rowData: ({ label }: { label: string }) => (record.categoryName = label) }),
  }),
  dict('证件类型', 'certificateCode', 'danweiinfo_type_certificate', {
    ...document,
    required: strict && document.required,
  }),
  text('证件号码', 'certificateNumber', number(numberError, strict && numberError), spelled('certificateNumber')),
  longText('居住详址', 'residenceDetails', { maxlength: 255 }),
]

/** The applicant is most often whoever applies. */
export async function ownParty(): Promise<Partial<Typed<DisputeParty>>> {
  // The three answers are awaited together, so one that fails rejects the whole call. The member's
  // sex is a label, which is looked up to get the key that the form stores.
  const user = useUserStore()
  const { getDict } = useDictStore()
  const [member, sexes, documents] = await Promise.all([
    user.loadMember(),
    getDict('gender'),
    getDict('danweiinfo_type_certificate'),
  ])
  // Without a stored number, or without this entry in the dictionary, nothing is spread below:
  // document, label and number are filled in together or not at all.
  const document = member?.idcard && documents.find(({ label }) => label === '居民身份证')
  return {
    name: user.userInfo?.nickname,
    tel: user.userInfo?.phone,
    sex: sexes.find(({ label }) => label === member?.sex)?.value as string | undefined,
    ...(document && {
      certificateCode: String(document.value),
      certificateName: document.label,
      certificateNumber: member.idcard,
    }),
  }
}

/**
 * Value and label are the same, so the record stores the readable text and the agent's card can
 * show it without a lookup.
 */
const named = (...labels: string[]) => labels.map((label) => ({ value: label, label }))

export const applicantRows = party(true, '请输入证件号码')
/** Residents may know little of the other side. */
export const respondentRows = party(!get('platform').includes('people'), '证件号码不符合规范')
/**
 * The number goes into `idcard` whichever document is chosen; it is checked as an identity number
 * only with an identity card.
 */
export const agentRows: FormLine<Typed<DisputeAgent>>[] = [
  { heading: '代理基本信息' },
  text('姓名', 'name', name),
  text('手机号码', 'tel', { dial: true, ...mobile }),
  dict('证件类型', 'certificateCode', 'danweiinfo_type_certificate', document),
  text('证件号码', 'idcard', number('证件号码不符合规范', '请输入身份证号'), spelled('idcard')),
  choice('代理人类型', 'type', named('委托代理人', '法定/指定代理人'), { required: '请选择代理人类型' }),
  choice('委托权限', 'delegatedAuthorityType', named('特别授权代理', '一般代理'), { required: '请选择委托权限' }),
  text('关系', 'relationship', { required: '请输入关系' }),
  longText('地址', 'address', {
    required: '请输入地址',
    maxlength: 20,
    placeholder: '请输入地址(2-20字)',
    rules: { type: 'regular', checkRule: /^[^]{2,20}$/, errorMessage: '地址应该在2-20字符之内', passNull: true },
  }),
  { heading: '关系证明文件' },
  files('关系证明附件', 'relationshipAttachments', { required: '请添加关系附件' }),
  { heading: '委托授权书' },
  files('委托授权书', 'authorizationAttachments', { required: '请添加授权书附件' }),
]

/** Of the other side people may learn no more than the names. */
const known = <Party extends object>(lines: (RecordLine<Party> & { value: keyof Party })[]) =>
  lines.map((line) => ({ ...line, when: (party: Party) => party[line.value] }))
const partyCard: RecordCard<DisputeParty> = {
  title: 'name',
  lines: known([
    { label: '联系电话：', value: 'tel' },
    { label: '地址：', value: 'residenceDetails' },
  ]),
}
const agentCard: RecordCard<DisputeAgent> = {
  title: 'name',
  lines: known([
    { label: '代理人类型：', value: 'type' },
    { label: '委托权限：', value: 'delegatedAuthorityType' },
    { label: '地址：', value: 'address' },
    { label: '联系方式：', value: 'tel' },
    { label: '身份证号：', value: 'idcard' },
    { label: '关系：', value: 'relationship' },
    { label: '关系证明附件', value: 'relationshipAttachments', files: true },
    { label: '委托授权书', value: 'authorizationAttachments', files: true },
  ]),
}

interface Parties {
  applicats: object[]
  respondents: object[]
  agents: object[]
}
/**
 * Without `required` the list may stay empty, as that of the agents.
 */
const parties = (
  label: string,
  prop: keyof Parties,
  page: string,
  card: object,
  required?: string,
): FormRow<Parties> => ({
  label,
  prop,
  control: 'vRecords',
  required,
  inputs: { card, page: `${folder}/common/describe/addpeopleinfo/${page}` },
})

/** All who are in a dispute: entered in the application, read with the case. */
export const partyRows: FormLine<Parties>[] = [
  { heading: '' },
  parties('申请人', 'applicats', 'addShengQingRen', partyCard, '申请人至少一个'),
  { heading: '' },
  parties('代理人', 'agents', 'addDaiLiRen', agentCard),
  { heading: '' },
  parties('被申请人', 'respondents', 'addBeiShengQingRen', partyCard, '被申请人至少一个'),
]
