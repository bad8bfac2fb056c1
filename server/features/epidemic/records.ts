/*
 * Registers the tables of what is recorded about people under control: journeys, housemates,
 * visits, changes of state and health reports. One helper builds them, tying a row to its person
 * through `controlId`, so that reading and adding both go by way of that person. A new report that
 * shows somebody unwell sends a message to those who answer for him, except whoever wrote it.
 * `health` weighs the same reports against the states later on. Tables are looked up by name, so
 * `health` and `states` reach the rows that the default function fills in.
 */
import type { MonitorRecord } from '../../../src/api/control/dxcomonitor'
import type { ControlStateChange } from '../../../src/api/control/dxcontrolstate'
import type { Sojourn } from '../../../src/api/control/dxcontrolsojourn'
import type { CareRecord } from '../../../src/api/control/dxcontrolwork'
import type { CoResident } from '../../../src/api/control/dxcoowner'
import { isUnwell } from '../../../src/views/halvet/peopleTransfer/parts/health'
import { idNumber } from '../../city/people'
import type { Call } from '../../core/routes'
import type { Server } from '../../core/server'
import { daysFrom } from '../../core/time'
import { tell } from '../messages/tell'
import { answering, type Controlled, people } from './people'

/**
 * The id may be a number, as in the sample rows, or text, so compare it only after converting.
 */
type OfPerson<Row> = Row & { controlId: number | string }

export const states = (server: Server) => server.table<OfPerson<ControlStateChange>>('control/dxcontrolstate')
const healthReports = (server: Server) => server.table<OfPerson<MonitorRecord>>('control/dxcomonitor')

/** How somebody was when last asked, unless that is settled or from before a hospital last took the person in. */
export function health(server: Server, { id, settledAt = '' }: Controlled): 'ill' | 'well' | undefined {
  const treated = states(server)
    .having('controlId', id)
    .filter(({ state }) => state === '医学治疗')
  // Sorted newest first as text, which works as long as the text order of `createTime` is its
  // order in time.
  const latest = healthReports(server)
    .having('controlId', id)
    .toSorted((one, other) => String(other.createTime).localeCompare(String(one.createTime)))[0]
  // An unset `settledAt` is the empty text, which sorts before any time and so never hides a
  // report.
  const known = [settledAt, ...treated.map(({ changeTime }) => changeTime)]
  // A report from the very moment of settling or of entering treatment counts as dealt with,
  // because the comparison includes equality. Only a strictly later one says anything about the
  // person.
  if (!latest || known.some((time) => time >= String(latest.createTime))) return undefined
  return isUnwell(latest) ? 'ill' : 'well'
}

/** What is recorded about people under control: for those who answer for the person, as the person's own record is. */
export default (server: Server) => {
  const ofPerson = <Row extends object>(
    name: string,
    rows: Partial<OfPerson<Row>>[],
    adding?: (row: Row, call: Call) => void,
  ) =>
    server.table<OfPerson<Row>>(name, {
      // The `!` relies on a row never outliving its person: whoever removes a person must think of
      // these rows too.
      see: ({ controlId }, user) => people(server).sees(people(server).find(controlId)!, user),
      add: 'city',
      // The person is looked up for this user first, so the table's own hook may take it for
      // granted that he exists.
      adding(row, call) {
        people(server).seen(row.controlId, call.user)
        adding?.(row, call)
      },
      rows,
    })

  ofPerson<Sojourn>('control/dxcontrolsojourn', [
    {
      controlId: 6,
      controlName: '蒋丽华',
      ljsKstime: daysFrom(-9, '08:20:00'),
      ljsJstime: daysFrom(-6, '17:40:00'),
      ljsAddress: '东岭区站前街道铁路社区',
      ljsJtgj: 'K7301次列车',
    },
  ])

  const residents = ofPerson<CoResident>('control/dxcoowner', [
    {
      controlId: 6,
      name: '蒋晓宇',
      idcard: idNumber('2009-05-16', 320, '男'),
      tel: '13900000621',
      gender: '男',
      age: 17,
      relationship: '母子',
    },
  ])
  server.get('control/dxcoowner/pageByAll', ({ query, user }) => residents.select(query, user))

  // The hook at the end overwrites `createUserName` with the nickname of whoever adds the visit,
  // whatever name the row came with.
  const visits = ofPerson<CareRecord>(
    'control/dxcontrolwork',
    [
      {
        controlId: 6,
        createUserName: '陈建国',
        createTime: daysFrom(-1, '10:15:00'),
        workContent: '送去蔬菜和牛奶，检查门磁，情绪稳定。',
        workPhones: '/admin/sys-file/sample/health.jpg,/admin/sys-file/sample/grid.jpg',
      },
      {
        controlId: 6,
        createUserName: '刘淑芬',
        createTime: daysFrom(-3, '15:30:00'),
        workContent: '电话询问健康情况。',
      },
    ],
    (visit, { user }) => (visit.createUserName = user.nickname),
  )
  server.get('control/dxcontrolwork/list/:person', ({ params, user }) =>
    visits.select({ controlId: params.person }, user),
  )

  ofPerson<ControlStateChange>('control/dxcontrolstate', [
    { controlId: 6, state: '居家隔离', changeTime: daysFrom(-4, '09:00:00'), record: '由杨柳社区接收，开始居家隔离。' },
    { controlId: 6, state: '转运中', changeTime: daysFrom(-4, '08:10:00'), record: '由站前街道转运至家中。' },
    { controlId: 6, state: '待转运', changeTime: daysFrom(-5, '20:30:00'), record: '经流调确认为密接。' },
  ])
  // Goes through `states` because the table made just above isn't kept in a variable; both are the
  // same table.
  server.get('control/dxcontrolstate/getByControlId/:person', ({ params, user }) =>
    states(server).select({ controlId: params.person }, user),
  )

  const reported = [36.5, 36.7, 37.4, 37.1, 36.6]
  // Five readings, one a day: the first gets day 0 - 5 = -5, the last 4 - 5 = -1, which is
  // yesterday. Only 37.4 and 37.1 are above 37 and carry symptoms.
  const reports = ofPerson<MonitorRecord>(
    'control/dxcomonitor',
    reported.map((monitorResult, place) => ({
      controlId: 6,
      controlName: '蒋丽华',
      monitorResult,
      physicalSymptoms: monitorResult > 37 ? '乏力,咽痛' : '',
      createTime: daysFrom(place - reported.length, '08:30:00'),
    })),
    (report, { user }) => {
      if (!isUnwell(report)) return
      const person = people(server).find(report.controlId)!
      // Empty symptoms are dropped, so that 38.4 without any reads 体温38.4℃ and has no trailing
      // comma.
      const found = [`体温${report.monitorResult}℃`, report.physicalSymptoms].filter(Boolean).join('，')
      // The set keeps somebody who answers for the person in two ways from being told twice.
      for (const userId of new Set(answering(person)))
        if (userId !== user.userId)
          tell(
            server,
            userId,
            '健康检测',
            `${person.name}身体不适：${found}`,
            `views/halvet/peopleTransfer/index?id=${person.id}&state=健康检测`,
          )
    },
  )
  // Oldest first, the opposite of the order in which `health` looks for the latest report.
  server.post('control/dxcomonitor/getList', ({ body, user }) =>
    reports
      .select(body(), user)
      .toSorted((one, other) => String(one.createTime).localeCompare(String(other.createTime))),
  )
}
