/*
 * Serves the meetings to which staff are convened and records what they answer. Three tables work
 * together: the meetings, the answers and the codes that are scanned at the door. Replies and
 * sign-ins go through the same function, answer, and myPage turns the stored answers into counts
 * for whoever is reading. Outside tests two timers run as well: one holds ended daily meetings
 * again and redirects the door code, the other sends invitations.
 */
import type { MeetingNotice, MeetingRecord } from '../../../src/api/core/meetingconvene'
import { userOf } from '../../city/people'
import type { Account } from '../../core/accounts'
import { refuse } from '../../core/refusal'
import type { Server } from '../../core/server'
import { pageOf } from '../../core/table'
import { testing } from '../../core/testing'
import { daysFrom, hoursFrom, later, now, secondsBetween } from '../../core/time'
import { tell } from '../messages/tell'
import type { QrCodeRecord } from '../scan'

/** What a user says of a meeting; being there is the last word. */
interface Answer {
  id: number
  /**
   * The id of the meeting that is answered.
   */
  hyId: number
  userId: number
  /** "0" comes, "1" does not, "2" is there. */
  state: '0' | '1' | '2'
  reason?: string
}

/**
 * The three counts are left out because they depend on the reader; shownTo works them out on each
 * request.
 */
type Meeting = Omit<MeetingRecord, 'qrsl' | 'yqr' | 'yqd'> & {
  /** Whether those convened have been told. */
  isTold?: boolean
}
/**
 * User ids joined by commas, the form that isFor and the invitations split again.
 */
const staff = ['worker', 'director', 'official', 'mediator', 'police'].map(userOf).join()
/**
 * This id ties three things together: the code's record, the qrCode of the training and the link
 * in the record. They must stay equal for a scan to lead to the meeting.
 */
const atDoor = '5b0e7c2a-94d1-4f3e-8a67-c1d2e3f40516'

/**
 * Rounds down to five minutes by cutting text: of "09:47:12" it keeps "09:4", and as 7 is not
 * below 5 the result is "09:45:00". It needs times in the form "YYYY-MM-DD HH:MM:SS".
 */
const fiveMinutes = (time: string) => `${time.slice(0, 15)}${time[15]! < '5' ? 0 : 5}:00`

const meeting = (id: number, hyName: string, place: string, hyLx: string, hyStartTime: string, hours: number) => ({
  id,
  hyName,
  meetingName: place,
  hyLx,
  hyStartTime,
  hyEndTime: later(hyStartTime, hours),
  hyDescribe: `${hyName}，请准时参加。`,
  spZt: '已批准',
  hyIds: staff,
})
/**
 * Start times are relative to loading: the first began about half an hour ago, the second begins
 * within nine minutes, so both can be signed in to at once. Those of meetingType '1' get their
 * access data from the id.
 */
const meetings: Meeting[] = [
  { ...meeting(1, '平安建设工作例会', '线上会议室一', '1', fiveMinutes(hoursFrom(-0.5)), 8), meetingType: '1' },
  {
    ...meeting(2, '网格员业务培训', '市民服务中心三楼', '2', fiveMinutes(hoursFrom(0.15)), 8),
    meetingType: '0',
    qrCode: atDoor,
  },
  { ...meeting(3, '矛盾纠纷研判会', '柳荫街道会议室', '3', daysFrom(2, '09:00:00'), 2), meetingType: '0' },
  { ...meeting(4, '上月工作总结会', '线上会议室二', '1', daysFrom(-6, '14:30:00'), 2), meetingType: '1' },
].map((one) => (one.meetingType === '1' ? { ...one, meetingCode: `3010${one.id}`, meetingMm: `60${one.id}284` } : one))

/** Held again the next day, so that there is always one to come to. */
const daily = ['平安建设工作例会', '网格员业务培训']
const atDoorOf = (id: number) => `views/core/meeting/detail?id=${id}&qrCode=${atDoor}`

/** Meetings to which staff are convened, what they answer, and who was there. */
export default (server: Server) => {
  server.menu('日常工作', [['会议签到', 'meeting', 'blue', 'views/core/meeting/index', 'signedIn']], { staff: true })
  server.dict('meeting_hylx', { 1: '工作例会', 2: '业务培训', 3: '专题会议' })
  const codes = server.table<QrCodeRecord>('core/qrcoderecord')
  // At first the code leads to meeting 2; holdAgain changes its value later.
  codes.rows.push({ id: atDoor, name: '会议签到', status: 0, action: 'Router', value: atDoorOf(2) })

  const hidden = { see: 'nobody' } as const
  const convened = server.table<Meeting>('core/meetingconvene', { ...hidden, rows: meetings })
  const answers = server.table<Answer>('core/meetinganswer', { ...hidden })

  // Takes the first row by each name, so the newest holding has to stand before older ones; an
  // ended one found first would be held again on every run. A name without a row is dropped.
  const lastOnes = () => daily.flatMap((name) => convened.rows.find(({ hyName }) => hyName === name) ?? [])
  // The copy loses id and isTold: it is a meeting of its own, and those convened must be told
  // anew.
  function holdAgain({ id: _, isTold: __, ...one }: Meeting) {
    const time = one.hyStartTime.slice(11)
    // Today if the hour is still ahead, otherwise tomorrow. The times compare correctly as text
    // because they run from year to second.
    const hyStartTime = daysFrom(0, time) > now() ? daysFrom(0, time) : daysFrom(1, time)
    // Keeps the length: 28800 seconds between start and end give 8 hours.
    const hyEndTime = later(hyStartTime, secondsBetween(one.hyStartTime, one.hyEndTime) / 3600)
    const { id, qrCode } = convened.add({ ...one, hyStartTime, hyEndTime })
    const code = codes.find(qrCode)
    // The code at the door keeps its id, and just its target moves to the new meeting.
    if (code) code.value = atDoorOf(id)
  }

  if (!testing) {
    server.every(60, () => lastOnes().filter(({ hyEndTime }) => hyEndTime < now()), holdAgain)
    // Skips meetings that are already over, so nobody is invited to the past.
    server.every(
      15,
      () => convened.rows.filter(({ isTold, hyEndTime }) => !isTold && hyEndTime > now()),
      (one) => {
        // Set before the messages go out, so that the next run does not send them again.
        one.isTold = true
        const text = `请反馈是否参会：${one.hyName}，${one.hyStartTime.slice(0, 16)}，${one.meetingName}`
        for (const userId of one.hyIds.split(','))
          tell(server, Number(userId), '会议', text, 'views/core/meeting/index')
      },
    )
  }

  // Compares whole ids after splitting; a plain text search would find user 1 in "12".
  const isFor = ({ hyIds }: Meeting, { userId }: Account) => hyIds.split(',').includes(String(userId))
  function shownTo(one: Meeting, { userId }: Account): MeetingRecord {
    // Counts just the reader's own answers, so each number is 0 or 1. Somebody who declined and
    // then came anyway has qrsl 1, yqr 0 and yqd 1.
    const given = answers.having('userId', userId).filter(({ hyId }) => hyId === one.id)
    const count = (...states: string[]) => given.filter(({ state }) => states.includes(state)).length
    return { ...one, qrsl: count('0', '1'), yqr: count('0'), yqd: count('2') }
  }
  // The keys are the names of the query parameters. Where several are "true", a meeting must pass
  // them all.
  const filters: Record<string, (one: MeetingRecord) => boolean> = {
    newMeeting: ({ hyEndTime }) => hyEndTime >= now(),
    notice: ({ qrsl }) => qrsl > 0,
    sign: ({ yqd }) => yqd > 0,
  }
  server.get('core/meetingconvene/myPage', ({ query, user }) => {
    const asked = Object.keys(filters).filter((name) => query[name] === 'true')
    const found = convened.rows
      .filter((one) => isFor(one, user) && (!query.id || String(one.id) === query.id))
      .map((one) => shownTo(one, user))
    return pageOf(
      found.filter((one) => asked.every((name) => filters[name]!(one))),
      query,
    )
  })

  function answer(user: Account, hyId: unknown, state: Answer['state'], reason?: string) {
    const one = convened.find(hyId)
    if (!one || !isFor(one, user)) throw refuse('您不在该会议的参会人员中')
    // A reply and a sign-in are separate entries. A changed reply overwrites the earlier one,
    // while signing in leaves the reply as it was.
    const kind = state === '2' ? ['2'] : ['0', '1']
    const before = answers
      .having('userId', user.userId)
      .find((given) => given.hyId === one.id && kind.includes(given.state))
    if (before) Object.assign(before, { state, reason })
    else answers.add({ hyId: one.id, userId: user.userId, state, reason })
  }
  server.post('core/meetingnotice', ({ body, user }) => {
    const { hyId, chZt, chSm = '' } = body<MeetingNotice>()
    // Whatever is not "0" counts as declining and needs a reason; blanks alone are not enough.
    if (chZt !== '0' && !chSm.trim()) throw refuse('请填写不参会原因')
    answer(user, hyId, chZt === '0' ? '0' : '1', chSm)
  })
  server.post('core/meetingsign', ({ body, user }) => {
    const { hyId } = body()
    const { hyStartTime = '', hyEndTime = '' } = convened.find(hyId) ?? {}
    // Sign-in opens a quarter of an hour before the start and closes at the end. For a start at
    // 09:00:00, 08:45:00 is accepted and 08:44:59 refused.
    if (later(now(), 0.25) < hyStartTime || now() > hyEndTime) throw refuse('当前时间不能签到')
    answer(user, hyId, '2')
  })
}
