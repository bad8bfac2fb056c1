import type {
  DataAppColumn,
  DataAppConfig,
  DataAppList,
  DataAppSearch,
  SubApp,
} from '../../../src/api/core/dataappconfig'
import type { DataAppRecord } from '../../../src/api/core/dataappinfo'
import type { ServerFormColumn } from '../../../src/components/server-form/option'
import { toQuery } from '../../../src/utils/query'
import { readJson } from '../../../src/utils/readJson'
import { department, deptOf } from '../../city/departments'
import type { Account } from '../../core/accounts'
import { means } from '../../core/holders'
import type { Server } from '../../core/server'
import type { Fields } from '../../core/table'
import { daysFrom } from '../../core/time'

/** Who may do what with the records of an app. Comes with the release, and is never kept: what is closed stays closed. */
interface Rules {
  /** The fields that may be read without a session; those of other apps are for staff and whoever made the record. */
  open?: string[]
  /** Residents add records, too. */
  forAll?: boolean
  /** The field with the phone number of whoever a record is about: they read it. */
  about?: string
  /**
   * The role for which its records are, as letters: they stay as they were written, and whom one names neither reads it
   * nor hears of it.
   */
  readers?: string
}

type Search = NonNullable<DataAppSearch['more']>[number]

interface Setup extends Rules {
  code: string
  name: string
  columns: ServerFormColumn[]
  /** What a card says, by the columns' `prop`. */
  list: (string | Omit<DataAppColumn, 'name'>)[]
  shows?: DataAppList['default']
  search?: Record<string, Search['type']>
  isDept?: boolean
  parent?: string
  subApps?: SubApp[]
  /** The workflow through which records are made. */
  workflow?: string
}

export const apps = (server: Server) => server.table<DataAppConfig>('core/dataappconfig')
export const records = (server: Server) => server.table<DataAppRecord>('core/dataappinfo')

const rules = new WeakMap<Server, Map<unknown, Rules>>()
export const rulesOf = (server: Server, { appCode }: { appCode?: unknown }): Rules =>
  rules.get(server)?.get(appCode) ?? {}

export const fieldsOf = ({ appInfo }: DataAppRecord) => readJson<Fields>(appInfo) ?? {}

/** The phone number of whoever a record is about. */
export function phoneIn(server: Server, row: DataAppRecord) {
  const { about } = rulesOf(server, row)
  return about && fieldsOf(row)[about]
}
export const isAbout = (server: Server, row: DataAppRecord, user: Account) => means(row, phoneIn(server, row), user)

/**
 * A data app as the administration would set it up. Nothing else is needed for its pages:
 *
 *     dataApp(server, {
 *       code: 'xfss_mhq',
 *       name: '灭火器',
 *       columns: [field('place', '位置', must), field('checked', '检查日期', { type: 'date' })],
 *       list: ['place', { code: 'checked', format: 'date' }],
 *       search: { place: '关键字模糊查询' },
 *     })
 */
export function dataApp(server: Server, setup: Setup) {
  const { code, name, columns, list, shows = {}, search = {}, isDept, parent, subApps, workflow } = setup
  const labelOf = (code: string) => columns.find(({ prop }) => prop === code.replace('$', ''))?.label ?? code
  const more = Object.entries(search).map(([code, type]) => ({ name: labelOf(code), code, type, appDisplay: '显示' }))
  rules.set(server, (rules.get(server) ?? new Map()).set(code, setup))
  apps(server).add({
    appCode: code,
    appName: name,
    isDept: isDept ? 1 : 0,
    parentAppCode: parent ?? '',
    subAppConfig: subApps && JSON.stringify(subApps),
    otherConfig: JSON.stringify({ workflowCode: workflow }),
    searchConfig: JSON.stringify({ default: { examine: shows.examine }, more } satisfies DataAppSearch),
    listConfig: JSON.stringify({
      default: shows,
      more: list
        .map((one) => (typeof one === 'string' ? { code: one } : one))
        .map((column) => ({ name: labelOf(column.code), appDisplay: true, ...column })),
    } satisfies DataAppList),
    formConfig: JSON.stringify({ column: columns }),
  })
}

/** The page with an app's records near the user: what it is called, then the fields that a card shows by their names. */
export const pointsOf = (appCode: string, { tapName, ...shown }: { tapName: string } & Record<string, string>) =>
  `views/core/dataMap/common?${toQuery({ appCode, tapName, ...shown })}` as const

export const field = (prop: string, label: string, ...more: Partial<ServerFormColumn>[]): ServerFormColumn =>
  Object.assign({ type: 'input', prop, label }, ...more)
export const must: Partial<ServerFormColumn> = { required: true, rules: [{ required: true }] }
export const choices = (...labels: string[]) => ({
  type: 'select',
  dicData: labels.map((label) => ({ label, value: label })),
})

/** Sample records of an app, each with its department. Choices are named by their texts, which are their values. */
export function addRecords(server: Server, appCode: string, rows: [dept: string, fields: object, pid?: number][]) {
  const { appName, formConfig } = apps(server).rows.find((app) => app.appCode === appCode)!
  const columns = (JSON.parse(formConfig!) as { column: ServerFormColumn[] }).column
  return rows.map(([dept, fields, pid], index) => {
    const info: Record<string, unknown> = { ...fields, avueFrom: true }
    for (const { prop, dicData } of columns)
      if (dicData && info[prop!]) info[`$${prop}`] = [info[prop!]].flat().join('|')
    const deptId = deptOf(dept)
    return records(server).add({
      appCode,
      appName,
      pid,
      deptId,
      deptName: department(deptId)!.name,
      appInfo: JSON.stringify(info),
      examineState: '已审核',
      createUserName: '陈建国',
      createTime: daysFrom(index - rows.length - 1, '10:20:00'),
    })
  })
}
