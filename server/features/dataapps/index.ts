import type { AppInfoQuery, DataAppQuery, DataAppRecord, PointQuery } from '../../../src/api/core/dataappinfo'
import type { DataAppConfig, DataAppSearch } from '../../../src/api/core/dataappconfig'
import { personIn, readOption, togetherIn } from '../../../src/components/server-form/option'
import type { MapPoint } from '../../../src/utils/mapPoint'
import { partOf } from '../../../src/utils/partOf'
import { readJson } from '../../../src/utils/readJson'
import { same } from '../../../src/utils/together'
import { department, isWithin } from '../../city/departments'
import { type Account, isNamedIn } from '../../core/accounts'
import { beginningOf } from '../../core/beginning'
import { followHolders } from '../../core/holders'
import { refuse } from '../../core/refusal'
import type { Call } from '../../core/routes'
import type { Server } from '../../core/server'
import { type Fields, keepTogether, ownFields, pageOf } from '../../core/table'
import { now } from '../../core/time'
import { gridAt } from '../grids'
import { retell, tell } from '../messages/tell'
import { isSent } from '../workflow/steps'
import { mains } from '../workflow/store'
import { ledger } from './ledger'
import { menus } from './menus'
import { points } from './points'
import { safety } from './safety'
import { fieldsOf, isAbout, phoneIn, rulesOf } from './setup'

/** Kinds of records that are configuration alone: their forms, lists and searches, and the records of them all. */
export default (server: Server) => {
  const apps = server.table<DataAppConfig>('core/dataappconfig', { see: 'everyone' })
  const appOf = (code: unknown) => apps.rows.find(({ appCode }) => appCode === code)
  server.open.get('core/dataappconfig/code/:code', ({ params }) => appOf(params.code) ?? null)

  // What a workflow has made is changed in the workflow.
  const changes = (row: DataAppRecord, user: Account) =>
    !row.workflowId && !rulesOf(server, row).readers && (server.can(user, 'DXROLE_CITY') || isOwn(row, user))
  const records = server.table<DataAppRecord>('core/dataappinfo', {
    see: (row, user) => readsAll(row, user) || isOpen(row),
    shows: (row, user) => (readsAll(row, user) ? letterOf(row, user) : openPart(row)),
    add: 'users',
    change: changes,
    delete: changes,
    fixed: [
      'ledTo',
      'appName',
      'deptName',
      'examineState',
      'workflowId',
      'createUserName',
      'modifyUserName',
      'modifyTime',
    ],
    lastWords: (row) => rulesOf(server, row).readers,
    adding(row, { user }) {
      const app = appOf(row.appCode)
      if (!app) throw refuse('该数据应用不存在或已停用')
      if (readJson<{ workflowCode?: string }>(app.otherConfig)?.workflowCode) throw refuse('请通过流程填报')
      const { forAll, readers } = rulesOf(server, row)
      if (!forAll && !server.can(user, 'DXROLE_CITY')) throw refuse('您没有权限添加记录')
      if (!app.parentAppCode) row.pid = ''
      else if (records.seen(row.pid, user).appCode !== app.parentAppCode) throw refuse('上级记录不存在')
      complete(row)
      // A letter is from whom it names, which may be nobody.
      const createUserName = readers ? fieldsOf(row)[personOf(app)[0] ?? ''] || '匿名群众' : user.nickname
      Object.assign(row, { appName: app.appName, createUserName, examineState: '已审核' })
      if (readers)
        tellOf(
          row,
          readersOf(row, readers).filter(({ userId }) => userId !== user.userId),
        )
    },
    changing(row, before, { user, marks }) {
      const { appCode, pid } = before
      row.appInfo = joined(row, before, marks)
      Object.assign(row, { appCode, pid, modifyUserName: user.nickname, modifyTime: now() })
      complete(row)
    },
  })
  function tellOf(row: DataAppRecord, readers: Account[]) {
    const text = `${row.createUserName}来信：${beginningOf(String(fieldsOf(row).title ?? ''))}`
    const page = `views/core/data/info/form?id=${row.id}&viewer=true` as const
    // A letter that is sent again, as its reply was lost, may no longer say from whom it is.
    for (const { userId } of readers)
      if (!retell(server, userId, page, text)) tell(server, userId, row.appName, text, page)
  }
  // Whoever has no list of letters finds them by their messages.
  server.accounts.whenFollowed(
    () => records.rows.filter((row) => rulesOf(server, row).readers),
    (row) => readersOf(row, rulesOf(server, row).readers!),
    tellOf,
  )
  const isOwn = (row: DataAppRecord, { userId }: Account) => same((row as Fields & DataAppRecord).createUserId, userId)
  followHolders(
    server.accounts,
    () => records.rows,
    (row) => phoneIn(server, row),
    (row, phone) => {
      row.appInfo = JSON.stringify({ ...fieldsOf(row), [rulesOf(server, row).about!]: phone })
    },
  )
  function isDraft({ examineState, workflowId }: DataAppRecord) {
    const main = examineState === '填报中' && mains(server).find(workflowId)
    return !!main && !isSent(server, main)
  }
  const readersOf = (row: DataAppRecord, role: string) =>
    server.accounts.orAdmins(server.accounts.having(role), (user) => !isNamedIn(row.appInfo, user))
  function isFor(row: DataAppRecord, user: Account) {
    const { readers } = rulesOf(server, row)
    return readers
      ? readersOf(row, readers).some(({ userId }) => userId === user.userId)
      : server.can(user, 'DXROLE_CITY')
  }
  const readsAll = (row: DataAppRecord, user?: Account) =>
    !!user && (isOwn(row, user) || (!isDraft(row) && (isFor(row, user) || isAbout(server, row, user))))

  /** Who sent a letter is known to the sender alone, unless it says so. */
  function letterOf(row: DataAppRecord & { createUserId?: number }, user?: Account): DataAppRecord {
    if (!rulesOf(server, row).readers || row.createUserId === user?.userId) return row
    const { createUserId, ...letter } = row
    return letter
  }

  /** Of some apps anybody may read a part, once a record is reviewed. */
  const isOpen = (row: DataAppRecord) => row.examineState === '已审核' && !!rulesOf(server, row).open
  function openPart(row: DataAppRecord): DataAppRecord {
    const { open = [] } = rulesOf(server, row)
    const fields = Object.entries(fieldsOf(row)).filter(([name]) => open.includes(name.replace(/^\$/, '')))
    const { id, appCode, appName, deptId, deptName, examineState } = row
    return { id, appCode, appName, deptId, deptName, examineState, appInfo: JSON.stringify(Object.fromEntries(fields)) }
  }

  // What hangs below a record would never be found again.
  server.delete('core/dataappinfo/:id', ({ params, user }) => {
    if (records.rows.some(({ pid }) => same(pid, params.id))) throw refuse('请先删除该记录下的其他记录')
    return records.delete(params.id, user)
  })

  const personOf = (app?: DataAppConfig) => personIn(readOption(app?.formConfig))
  // Who is called because of a record is not whoever has the number next.
  server.accounts.whenNumberLeft(({ nickname, phone: old }, phone) => {
    if (!phone || !old) return
    const people = new Map(apps.rows.map((app) => [app.appCode, personOf(app)]))
    for (const row of records.rows) {
      const facts = people.get(row.appCode) ?? []
      const [name = ''] = facts
      const fields = name && row.appInfo?.includes(old) ? fieldsOf(row) : {}
      if (fields[name] !== nickname) continue
      for (const fact of facts) if (fields[fact] === old) fields[fact] = phone
      row.appInfo = JSON.stringify(fields)
    }
  })

  /** The fields lie in one text: those that others have changed since the record was opened stay as they are. */
  function joined(row: DataAppRecord, before: DataAppRecord, marks: Call['marks']) {
    const own = ownFields(before, marks)
    if (!own) return row.appInfo
    const [now, given] = [fieldsOf(before), fieldsOf(row)]
    const isOwn = (name: string) => own.includes(name.replace(/^\$/, ''))
    keepTogether(togetherIn(readOption(appOf(before.appCode)?.formConfig)), now, given, isOwn)
    const others = Object.entries(now).filter(([name]) => !isOwn(name))
    return JSON.stringify(Object.fromEntries([...others, ...Object.entries(given).filter(([name]) => isOwn(name))]))
  }

  function complete(row: DataAppRecord) {
    if (!readJson<object>(row.appInfo)) throw refuse('提交的内容无法识别')
    row.deptName = department(row.deptId)?.name ?? ''
  }

  /** What a user may read of the records of some apps: nobody finds one by what is hidden from them. */
  const readable = (codes: unknown[], user?: Account) =>
    records.rows
      .filter((row) => codes.includes(row.appCode) && (readsAll(row, user) || isOpen(row)))
      .map((row) => records.shown(row, user))

  /** A place field holds a point of the map or just an address. */
  const pointOf = ({ dz, lng }: Fields) => readJson<Partial<MapPoint>>((dz ?? lng) as string)

  /** What belongs to the whole city, as a shelter may, counts for the part of it in which it lies. */
  function isIn(row: DataAppRecord, deptId: unknown) {
    if (isWithin(row.deptId, deptId)) return true
    if (!isWithin(deptId, row.deptId)) return false
    const { lng, lat } = pointOf(fieldsOf(row)) ?? {}
    return !!lng && !!lat && isWithin(gridAt({ lng, lat })?.deptId, deptId)
  }

  /** Those that fit what is asked of their department, state and fields: a keyword by a part of it, the rest whole. */
  function narrowed(rows: DataAppRecord[], { appCode, deptId, deptIdAll, examineState, pid, ...asked }: Fields) {
    const searches = readJson<DataAppSearch>(appOf(appCode)?.searchConfig)?.more ?? []
    const sought = searches
      .map(({ code, type }) => ({ code, type, wanted: String(asked[code] ?? '').trim() }))
      .filter(({ wanted }) => wanted)
      .map(({ code, type, wanted }) => ({
        code,
        fits: type === '关键字模糊查询' ? partOf(wanted) : (value: unknown) => same(value, wanted),
      }))
    return rows.filter((row) => {
      const fields = sought.length ? fieldsOf(row) : {}
      return (
        (!deptId || same(row.deptId, deptId)) &&
        (!deptIdAll || isIn(row, deptIdAll)) &&
        (!examineState || row.examineState === examineState) &&
        (!pid || same(row.pid, pid)) &&
        sought.every(({ code, fits }) => fits(fields[code]))
      )
    })
  }

  function listed({ query, body, user }: Call<Account | undefined>) {
    const asked = { ...query, ...body<DataAppQuery>() }
    return pageOf(narrowed(readable([asked.appCode], user), asked), asked)
  }
  server.post('core/dataappinfo/page', listed)
  server.open.post('core/dataappinfo/pagenm', listed)

  /** Counts and lists of the same records agree: both have those of the departments below. */
  server.post('core/dataappinfo/getAppInfoData', ({ body, user }) => {
    const { appCode, type, deptId, condItionList } = body<AppInfoQuery & { type: string }>()
    const found = narrowed(readable(String(appCode).split(','), user), { deptIdAll: deptId }).filter((row) => {
      const fields = fieldsOf(row)
      return (condItionList ?? []).every(({ name, value }) => same(fields[name], value))
    })
    return type === 'count' ? found.length : found.map((row) => ({ ...row, ...fieldsOf(row) }))
  })

  // ---- What anybody may read

  /** A place of the other app counts as "其他". */
  function kindOf(fields: Fields) {
    const names = String(fields.$bmlx ?? '').split('|')
    return ('placeName' in fields ? ['其他', ...names] : names).map((name) => name.trim())
  }

  server.open.post('core/dataappinfo/merge/page', ({ query, body }) => {
    const asked = { ...query, ...body<PointQuery & Record<'bmxxCode' | 'csxjCode', string>>() }
    const { address, type } = asked
    const isPart = partOf(address ?? '')
    const kinds = type?.split('|').map((name) => name.trim())
    const places = new Set<string>()
    const found = narrowed(readable([asked.bmxxCode, asked.csxjCode]), { deptIdAll: asked.deptIdAll }).filter((row) => {
      const fields = fieldsOf(row)
      // However often a place was inspected, it is one place.
      if ('placeName' in fields) {
        const place = `${String(fields.placeName)} ${String(fields.lng)}`
        if (places.has(place)) return false
        places.add(place)
      }
      const texts = [fields.bmbt, fields.placeName, pointOf(fields)?.address ?? fields.dz ?? fields.lng]
      return (!address || texts.some(isPart)) && (!type || kinds!.every((kind) => kindOf(fields).includes(kind)))
    })
    return pageOf(found, asked).records
  })

  points(server)
  safety(server)
  ledger(server)
  menus(server)
}
