/*
 * Adds what surrounds the events: urgent reports, daily check-ins and statistics. An urgent report
 * is checked when it is added and then turned by alarm into a workflow instance of its own, with
 * its photos attached and its first step passed on. The statistics read the shared event table on
 * each request and compare days as text.
 */
import dayjs from 'dayjs'
import type { EventInfo } from '../../../src/api/cityservice/eventinfo'
import type { EventCheckIn } from '../../../src/api/cityservice/eventrecord'
import type { UrgentEvent } from '../../../src/api/cityservice/eventurgent'
import { pathTo } from '../../city/departments'
import type { Account } from '../../core/accounts'
import { refuse } from '../../core/refusal'
import type { Server } from '../../core/server'
import { daysFrom, now } from '../../core/time'
import { gridAt } from '../grids'
import { workflowOf } from '../workflow/definition'
import { passOn } from '../workflow/passing'
import { begin } from '../workflow/saving'
import { files } from '../workflow/store'
import { telling } from '../workflow/tell'

/**
 * Keeps the YYYY-MM-DD part. Days in this form sort as text in calendar order, which the >= in the
 * statistics depends on.
 */
const day = (time: string) => time.slice(0, 10)

/** Whoever works where it happens gets an urgent report at once, as an event that its reporter can follow. */
function alarm(server: Server, { jingDu: lon, weiDu: lat, attachments, ...report }: UrgentEvent, user: Account) {
  // A point outside every grid leaves areaId undefined; the report goes ahead without an area.
  const areaId = gridAt({ lng: lon, lat })?.deptId
  // Drops the two topmost levels of the path and joins the rest with slashes, the same form that
  // the sample events use.
  const areaName = pathTo(areaId)
    .slice(2)
    .map(({ name }) => name)
    .join('/')
  const place = { lon, lat, areaId, areaName, fsAddress: report.address }
  // The place and the fixed type come after the report's own fields and override them.
  const event = { ...report, ...place, typeModel: '事件类别', typeName: '紧急事件', eventUrgent: 1, fsTime: now() }
  const { main, stream } = begin(server, workflowOf(server, { code: 'event_sjlb' }), user, event)
  for (const url of attachments.split(',')) {
    // The last part of each address serves as the file's id. An address that matches no stored
    // file is skipped without failing the report.
    const photo = server.files.find(url.split('/').at(-1)!)
    const of = { ywId: main.id, stId: stream.id, groupName: '现场照片' }
    if (photo) files(server).add({ ...of, fileName: photo.originName, fileUrl: photo.url })
  }
  // Comes after the photos, so that they are already attached when the step moves on.
  telling(server, () => passOn(server, user, { id: stream.id }))
}

/** What stands beside the events: urgent reports, mediators' days, and figures. */
export default (server: Server) => {
  server.table<UrgentEvent>('cityservice/eventurgent', {
    see: 'owner',
    add: 'users',
    adding(report, { user }) {
      const { description, jingDu, attachments } = report
      // Refuses before alarm runs, so an incomplete report starts no workflow.
      if (!description || !jingDu || !attachments) throw refuse('请填写事件描述、地点和图片')
      alarm(server, report, user)
    },
  })

  const checkIns = server.table<EventCheckIn>('cityservice/eventrecord', {
    see: 'owner',
    add: 'staff',
    filters: { createTime: ({ createTime }, time) => day(createTime) === day(time) },
    adding({ createUserId, createTime }) {
      // One check-in per user and calendar day: 23:50 and 00:10 the next morning both count, 08:00
      // and 17:00 on one day do not.
      const isToday = (one: EventCheckIn) =>
        one.createUserId === createUserId && day(one.createTime) === day(createTime)
      if (checkIns.rows.some(isToday)) throw refuse('今日已完成打卡')
    },
  })

  const statistics = 'cityservice/eventinfostatistics'
  // A function, not a constant, because the feature calls this module before it defines the event
  // table. Rows without a taskGroup are reports not yet sent and stay out of the figures.
  const events = () => server.table<EventInfo>('cityservice/eventinfo').rows.filter(({ taskGroup }) => taskGroup)
  const count = (found: EventInfo[], state: EventInfo['mainType']) =>
    found.filter(({ mainType }) => mainType === state).length

  // Seven entries from six days ago to today, oldest first; a day without events still appears,
  // with zeros.
  server.get(`${statistics}/getDataGroupByWeek`, () =>
    [-6, -5, -4, -3, -2, -1, 0].map((away) => {
      const time = day(daysFrom(away))
      const reported = events().filter(({ createTime }) => day(createTime) === time)
      return { time, total: reported.length, blz: count(reported, '办理中') }
    }),
  )

  // Each entry gives the first day of a period. For the week, Wednesday is day 3 and (3 + 6) % 7
  // goes back 2 days; Sunday is 0 and goes back 6.
  const beginnings: Record<string, () => string> = {
    // Weeks begin on Monday.
    week: () => day(daysFrom(-((dayjs(now()).day() + 6) % 7))),
    month: () => `${now().slice(0, 7)}-01`,
    year: () => `${now().slice(0, 4)}-01-01`,
  }
  server.get(`${statistics}/getEventTypeNumByTimeType`, ({ query }) => {
    // An unknown or missing timeType counts today only.
    const from = beginnings[query.timeType ?? '']?.() ?? day(now())
    const since = events().filter(({ createTime }) => day(createTime) >= from)
    return [...new Set(since.map(({ typeModel }) => typeModel))].map((name) => {
      const found = since.filter(({ typeModel }) => typeModel === name)
      // The common kind is named after the field in which one chooses it.
      return { name: name === '事件类别' ? '其他事件' : name, total: found.length, ybj: count(found, '已办结') }
    })
  })
}
