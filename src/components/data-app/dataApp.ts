import type { DataAppColumn, DataAppConfig, DataAppList, DataAppSearch, SubApp } from '@/api/core/dataappconfig'
import type { DataAppRecord } from '@/api/core/dataappinfo'
import type { RecordCard, RecordLine } from '@/components/page/recordList'
import { states } from '@/components/page/states'
import { navTo } from '@/core/navigation'
import { readJson } from '@/utils/readJson'
import { dayText, formatTime, minuteText } from '@/utils/time'

/** A data app as its list needs it. */
export type DataApp = ReturnType<typeof readDataApp>

const keywords = ['关键字模糊查询', '文本全等查询']
const searchable = [...keywords, '下拉选项', '日期全等', '日期时间全等', '数字全等']

export function readDataApp(config: DataAppConfig) {
  const search = readJson<DataAppSearch>(config.searchConfig)
  const list = readJson<DataAppList>(config.listConfig)
  const [shows, columns] = [list?.default ?? {}, list?.more ?? []]
  const offered =
    search?.more?.filter(({ type, appDisplay }) => appDisplay === '显示' && searchable.includes(type)) ?? []
  const asked = offered.map(({ code }) => code)
  if (Number(search?.default?.examine) === 1) asked.push('examineState')
  const chosen = columns.filter(({ appDisplay }) => appDisplay)
  return {
    code: config.appCode,
    name: config.appName,
    isSub: !!config.parentAppCode,
    subApps: readJson<SubApp[]>(config.subAppConfig) ?? [],
    workflow: readJson<{ workflowCode?: string }>(config.otherConfig)?.workflowCode,
    /** The field that the search bar looks in. */
    keyword: offered.find(({ type }) => keywords.includes(type))?.code,
    /** Every list request names them; on a phone only the keyword can be filled in. */
    parameters: Object.fromEntries(asked.map((name) => [name, null])),
    columns: chosen.length ? chosen : columns,
    shows,
  }
}

/** Whole years; 0 in the year of birth, -1 before it. */
export function ageOn(day: string, today = dayText(new Date())) {
  const born = dayText(day)
  const years = Number(today.slice(0, 4)) - Number(born.slice(0, 4))
  return years <= 0 ? Math.max(years, -1) : years - Number(born.slice(5) > today.slice(5))
}

type Fields = Record<string, unknown>

const formats: Record<string, (value: string, column: DataAppColumn, record: Fields) => unknown> = {
  date: dayText,
  datetime: minuteText,
  age: (value) => ageOn(value),
  num: (value) => (Number.isNaN(Number(value)) ? value : Number(Number(value).toFixed(2))),
  dept: (_, { code }, record) => record[`$${code}`] ?? '-',
  json(value, { keyword }) {
    const fields = keyword && readJson<Fields>(value)
    return fields ? (fields[keyword!] ?? '') : value
  },
}

/** Files are told by their names. */
const nameOf = (value: unknown) => Object(value).label ?? Object(value).originName ?? (value === true ? '是' : value)

/** What a field holds, for a list: the beginning of a long text, without its markup. */
export function fieldText(value: unknown) {
  const text = String([value].flat().map(nameOf))
  const plain = /<\/[a-z]\w*>/i.test(text)
    ? new DOMParser().parseFromString(text, 'text/html').body.textContent.trim()
    : text
  return plain.length > 100 ? `${plain.slice(0, 100)}…` : plain
}

/** What a column of the list shows of a record. */
export function cellText({ appInfo }: Pick<DataAppRecord, 'appInfo'>, column: DataAppColumn) {
  const record = readJson<Fields>(appInfo) ?? {}
  const value = record[column.code]
  if (!value) return ''
  const shown = formats[column.format ?? '']?.(value as string, column, record) ?? value
  return fieldText(shown)
}

const { state } = states('examineState', {
  填报中: ['填报中', 'warning'],
  审核中: ['审核中'],
  已审核: ['已审核', 'success'],
})

/** A record in a list: what the app's configuration wants to be seen of it. */
export function cardOf({ columns, shows, name }: DataApp): RecordCard<DataAppRecord> {
  const [first, ...others] = columns
  const lineOf = (column: DataAppColumn): RecordLine<DataAppRecord> => ({
    label: `${column.name}：`,
    value: (row) => cellText(row, column),
  })
  const wants = (name: keyof typeof shows) => Number(shows[name]) === 1
  const who = (label: string, verb: 'create' | 'modify'): RecordLine<DataAppRecord>[] => {
    const is = (row: DataAppRecord) => wants(`${verb}User`) && row[`${verb}UserName`]
    const time: RecordLine<DataAppRecord>['value'] = (row) => formatTime(row[`${verb}Time`], 'YY-MM-DD HH:mm') || '---'
    return [
      { label: `${label}人员：`, value: `${verb}UserName`, when: is },
      { label: `${label}时间：`, value: time, when: (row) => wants(`${verb}Time`) && is(row) },
    ]
  }
  return {
    title: first ? (row) => `${first.name}：${cellText(row, first)}` : () => name,
    state: wants('examine') ? state : undefined,
    lines: [
      ...others.map(lineOf),
      { label: '所属部门：', value: 'deptName', when: () => wants('dept') },
      ...who('建立', 'create'),
      ...who('修改', 'modify'),
    ],
  }
}

/** What pages call themselves: a menu may have opened them without a name of its own. */
export const titleOf = (given: string | undefined, name: string) => (!given || given === '数据应用' ? name : given)

/** Opens a record to read. */
export const sees = (title: string) => ({
  text: '查看详情',
  run: ({ id }: DataAppRecord) => navTo('views/core/data/info/form', { id, viewer: true, title }),
})
