/*
 * Lets people look up lawyers and book a consultation, and lets the lawyers answer. A booking is a
 * row whose reservationStatus changes by fixed moves, each tied to one of the two sides, and each
 * move sends a message to the other side. When either side closes its account, the bookings still
 * ahead are ended here directly, with the same kind of message.
 */
import { booking } from '../../../src/api/cityservice/booking'
import type { LawyerProfile } from '../../../src/api/cityservice/legalservicelawyer'
import type { LawyerReservation } from '../../../src/api/cityservice/legalservicereserve'
import { people, userOf } from '../../city/people'
import type { Account } from '../../core/accounts'
import { refuse } from '../../core/refusal'
import type { Server } from '../../core/server'
import { pageOf } from '../../core/table'
import { daysFrom, now } from '../../core/time'
import { tell } from '../messages/tell'
import { business, lawFirms, lawyers } from './samples'

/**
 * The higher the status, the longer ago the sample was made: status 2 gives three days back.
 * Whatever is in more is spread last and wins.
 */
const reservation = (reservationStatus: number, caseContent: string, more = {}): Partial<LawyerReservation> => ({
  name: '林晓雯',
  tel: '13800000002',
  certificateType: '身份证',
  certificateNumber: people.find(({ username }) => username === 'resident')!.idcard,
  lawyerId: userOf('lawyer'),
  lawyerName: '何静',
  expectedHandleDate: daysFrom(2, '09:30:00'),
  caseContent,
  reservationStatus,
  createUserId: userOf('resident'),
  createTime: daysFrom(-reservationStatus - 1, '10:00:00'),
  ...more,
})

/**
 * Serves both as the dictionary offered under lawyer_refuse_reason and as the source of the
 * wording in the refusal message, so codes and texts agree.
 */
const refusals: Record<number, string> = {
  1: '预约时间有冲突',
  2: '不属于本人业务范围',
  3: '案情描述不清楚',
  4: '与案件有利害关系',
}

/**
 * The id is converted first, because a strict comparison would fail if a form had sent it as text.
 */
const isLawyer = ({ lawyerId }: LawyerReservation, { userId }: Account) => Number(lawyerId) === userId
/**
 * What the client may set. The lawyer's answer has its own list below, so neither side can write
 * the other's fields.
 */
const request = [
  'name',
  'tel',
  'certificateType',
  'certificateNumber',
  'caseContent',
  'lawyerId',
  'lawyerName',
  'lawyerDeptId',
  'expectedHandleDate',
] as const
const answer = ['reserveHandleDate', 'reserveHandleLocation', 'lawyerTel', 'reply'] as const

/**
 * Keeps the date, hours and minutes: '2030-01-02 09:30:00' becomes '2030-01-02 09:30'. Null gives
 * undefined.
 */
const minute = (time: string | null) => time?.slice(0, 16)
const requestOf = ({ name, expectedHandleDate, caseContent }: LawyerReservation) =>
  `${name}希望在${minute(expectedHandleDate)}与您见面，请答复：${caseContent}`

/**
 * Compares to the minute, so a difference in seconds alone is not announced as a changed time.
 */
const isAsWished = ({ expectedHandleDate, reserveHandleDate }: LawyerReservation) =>
  minute(expectedHandleDate) === minute(reserveHandleDate)
/**
 * A reply is either a code or free text. '1' is looked up in refusals; a sentence becomes NaN as a
 * number, matches no key and is shown as it stands. The closing of a lawyer's account relies on
 * the second case.
 */
const answerOf = (row: LawyerReservation) =>
  Number(row.reservationStatus) === booking.accepted
    ? `${row.lawyerName}律师已接受您的预约${isAsWished(row) ? '' : '，时间有变'}：${minute(row.reserveHandleDate)}，${row.reserveHandleLocation}`
    : `${row.lawyerName}律师不能接受您的预约：${refusals[Number(row.reply)] ?? row.reply}`

/**
 * Takes the last profile if several belong to the user, and gives undefined if there is none.
 */
export const lawyerOf = (server: Server, userId: unknown) =>
  server.table<LawyerProfile>('cityservice/legalservicelawyer').having('userId', userId).at(-1)

/** Nobody would ever see what is sent to a lawyer who has left; favourites and old forms still lead there. */
export const notThere = '该律师现在不能为您服务，请选择其他律师'

export default (server: Server) => {
  const { isInUse } = server.accounts
  server.role({ roleId: 6, roleCode: 'ROLE_LAWYER', roleName: '律师' })
  const folder = 'views/cityservice/legalservice'
  const reserve = `${folder}/lawyer-reserve` as const
  server.menu('法律服务', [
    ['律师查询', 'lawyer', 'purple', `${folder}/lawyer/index`],
    ['我的律师预约', 'calendar', 'orange', `${reserve}/people/myreserve`, 'signedIn'],
  ])
  server.homeTiles('法律服务', [['律师查询', 'Lawyers', 'lawyer', 'Purple', `${folder}/lawyer/index`]])
  const answering = `${reserve}/work/index` as const
  server.homeTiles('工作台', [['律师预约', 'Bookings', 'calendar', 'Orange', answering, 'signedIn']], 'ROLE_LAWYER')

  server.dict('lawyer_business', business)
  server.dict('lawyer_refuse_reason', refusals)

  server.open.get('cityservice/legalservicelawfirm/list', () => lawFirms)
  // The profile keeps its fields as JSON text with pairs such as ["01","0101"]. The filter takes
  // the last code of '01,0101', strips any quotes and searches for it with quotes around it. So
  // "01" finds the whole group through the first half of each pair, and doesn't match inside
  // "0101".
  const directory = server.table<LawyerProfile>('cityservice/legalservicelawyer', {
    see: 'everyone',
    shows: server.accounts.inDirectory,
    finds: { searchName: ['name', 'phone', 'rangesService', 'serviceExpertise'] },
    filters: {
      // A code alone, or after that of its group; for a whole group it comes in quotes.
      businessExpertise: (row, codes) =>
        row.businessExpertise.includes(`"${codes.split(',').at(-1)!.replaceAll('"', '')}"`),
    },
    rows: lawyers,
  })
  // Splits an order such as rateAvgDesc into the field rateAvg and the direction desc. Any other
  // value leaves both undefined, and these two replace whatever sort and dir the query brought.
  server.open.get('cityservice/legalservicelawyer/page', ({ query, user }) => {
    const [, sort, dir] = /^(rateAvg|helpCount)(Desc|Asc)$/.exec(query.order ?? '') ?? []
    // Lawyers whose account is no longer in use are removed before the page is cut, so they take
    // up no places on it.
    const found = directory.select({ ...query, sort, dir: dir?.toLowerCase() }, user)
    return pageOf(
      found.filter(({ userId }) => isInUse(userId)),
      query,
    )
  })

  // The one who acts decides the direction: if it is the booking's lawyer, the client is told,
  // otherwise the lawyer. The link opens the page made for the receiver's side.
  function tellOther(row: LawyerReservation, text: string, user: Account) {
    const toClient = isLawyer(row, user)
    const side = toClient ? 'people' : 'work'
    tell(
      server,
      toClient ? row.createUserId : Number(row.lawyerId),
      '律师预约',
      text,
      `${reserve}/${side}/detail?id=${row.id}`,
    )
  }
  // The lawyer may answer with or without having marked the booking as seen, since both states
  // lead to accepted and refused.
  const reservations = server.table<LawyerReservation>('cityservice/legalservicereserve', {
    see: (row, user) => row.createUserId === user.userId || isLawyer(row, user),
    // Text made only of spaces counts as missing. The checks run in this order, so the first gap
    // is the one reported.
    adding({ caseContent, lawyerId, expectedHandleDate }) {
      if (!caseContent?.trim()) throw refuse('请输入简要案情')
      if (!expectedHandleDate) throw refuse('请输入申请时间')
      if (!lawyerId) throw refuse('请选择律师')
      // Both are needed: a profile can remain in the table after its account has gone out of use.
      if (!lawyerOf(server, lawyerId) || !isInUse(lawyerId)) throw refuse(notThere)
    },
    states: {
      field: 'reservationStatus',
      // Each side is told of what the other one does.
      notify: tellOther,
      moves: [
        { to: booking.asked, by: 'users', sets: request, tell: requestOf },
        {
          from: booking.asked,
          to: booking.seen,
          by: isLawyer,
          tell: ({ lawyerName }) => `${lawyerName}律师已查看您的预约`,
        },
        {
          from: [booking.asked, booking.seen],
          to: [booking.accepted, booking.refused],
          by: isLawyer,
          sets: answer,
          tell: answerOf,
        },
        { from: booking.refused, to: booking.withdrawn, by: 'owner', tell: ({ name }) => `${name}取消了预约` },
      ],
    },
    rows: [
      reservation(booking.asked, '房东提前收回房屋并拒绝退还押金，想咨询如何要回押金和搬家费用。'),
      reservation(booking.accepted, '公司拖欠三个月工资，准备申请劳动仲裁，需要律师协助整理材料。', {
        reserveHandleDate: daysFrom(1, '14:30:00'),
        reserveHandleLocation: '法律援助中心二楼',
        lawyerTel: '13800000007',
      }),
      reservation(booking.refused, '邻居装修造成我家墙面开裂漏水，对方不愿意承担维修费用。', { reply: '1' }),
    ],
  })

  // Statuses below 2 still await an answer; at 2 only a date in the future counts. The times are
  // compared as text, which works because they are written from year down to second. A missing
  // date becomes 'null', which sorts after any digit, so such a booking counts as ahead.
  const isAhead = ({ reservationStatus, reserveHandleDate }: LawyerReservation) =>
    Number(reservationStatus) < 2 || (Number(reservationStatus) === 2 && String(reserveHandleDate) > now())
  server.accounts.whenClosed(
    (user) =>
      reservations.rows.filter((row) => isAhead(row) && (isLawyer(row, user) || row.createUserId === user.userId)),
    (row, user) => {
      // The client is the one leaving. The status is set directly and not by a move, so the
      // message has to be sent by hand.
      if (!isLawyer(row, user)) {
        row.reservationStatus = 4
        return tellOther(row, `${row.name}已注销账号，预约取消`, user)
      }
      // The reply must be in the row before answerOf builds the message from it.
      Object.assign(row, { reservationStatus: 3, reply: '律师已注销账号，请预约其他律师' })
      tellOther(row, answerOf(row), user)
    },
  )
}
