/*
 * Keeps notarization applications from registration to finished certificate and lets the office
 * decide on them. The state of a record is `applyState`, and the `moves` of the applications table
 * say who may take it from which state to which, which fields they may set and what the applicant
 * is told. The routes only shape the request and hand it to `applications.create` or
 * `applications.change`, so `checkRegistration` and `missing` guard them all. Reasons for a
 * refusal or return are kept apart as notes, found again by application and state. The last lines
 * let a waiting application go on by itself along the same moves.
 */
import dayjs from 'dayjs'
import type { NotaryApplication } from '../../../src/api/cityservice/legalservicenotarization'
import { readJson } from '../../../src/utils/readJson'
import { minuteText } from '../../../src/utils/time'
import { isIdCard } from '../../../src/utils/idCard'
import { templates } from '../../../src/views/cityservice/legalservice/gongzhengfuwu/parts/templates'
import { deptOf } from '../../city/departments'
import { people } from '../../city/people'
import type { Account } from '../../core/accounts'
import { handledByItself } from '../../core/byItself'
import { docx } from '../../core/docx'
import { refuse } from '../../core/refusal'
import { bare, type Server } from '../../core/server'
import { daysFrom, hoursFrom, now } from '../../core/time'
import { tell } from '../messages/tell'
import { matters } from './matters'

type Application = NotaryApplication & { updateTime?: string }
interface Note {
  id: number
  applicationId: number
  /** The state that it explains. */
  applyState: number
  text: string
}

const base = 'cityservice/legalservicenotarization'
const pages = 'views/cityservice/legalservice/gongzhengfuwu'
const registration = ['name', 'idcard', 'tel', 'reserveRegisterContent'] as const
const appointment = [
  'notarizationMatter',
  'notarizationType',
  'certificateReceivingMethod',
  'mailingAddress',
  'notarizationAttachments',
] as const

const office = deptOf('公证处')
/**
 * The day without dashes, then the id filled up to four digits: on 2026-03-05 the application 7
 * gets GZ202603050007. A longer id is not cut. The record must already have its id when this is
 * called.
 */
const numbered = (letter: string, { id }: Application) =>
  `${letter}${now().slice(0, 10).replaceAll('-', '')}${String(id).padStart(4, '0')}`

const resident = people.find(({ username }) => username === 'resident')!
/**
 * `more` is spread last, so a sample can replace what is set here. The higher the id, the older
 * the record: number 4 was created 12 days ago and is registered as GZ20260004.
 */
const sample = (id: number, applyState: number, reserveRegisterContent: string, more: Partial<Application> = {}) => ({
  id,
  applyState,
  applyType: 1,
  reserveRegisterContent,
  name: resident.nickname,
  idcard: resident.idcard,
  tel: resident.phone,
  registerCode: `GZ2026${String(id).padStart(4, '0')}`,
  createUserId: resident.userId,
  createTime: daysFrom(-3 * id, '10:12:00'),
  ...more,
})
/**
 * Matter 5 is the fifth entry of `matters`. Receiving method 2 needs no mailing address, so none
 * is given. The attachments are JSON text, and an empty list would count as lacking if the record
 * were submitted.
 */
const chosen = {
  notarizationMatter: 5,
  notarizationType: 1,
  certificateReceivingMethod: 2,
  notarizationAttachments: '[]',
}

/** The second day from now, or the working day after it. */
const nextVisit = () => [2, 3, 4].map((days) => daysFrom(days, '09:30:00')).find((time) => dayjs(time).day() % 6 > 0)

/**
 * Null, undefined and mere spaces are blank; the number 0 is not, since it becomes the text "0".
 */
const isBlank = (value: unknown) => !String(value ?? '').trim()

/** Without these the office knows neither whom nor what it is about. */
function checkRegistration({ name, tel, idcard, reserveRegisterContent }: Application) {
  if (isBlank(name)) throw refuse('请输入申请姓名')
  if (isBlank(tel)) throw refuse('请输入联系电话')
  if (!isIdCard(idcard)) throw refuse('身份证号格式不正确')
  if (isBlank(reserveRegisterContent)) throw refuse('请输入公证事项详细说明')
}

/** What an appointment lacks for the office to look into it. */
function missing({ notarizationMatter, notarizationType, ...rest }: Application) {
  const { certificateReceivingMethod, mailingAddress, notarizationAttachments } = rest
  // The choices may arrive as text or as numbers, hence the conversions. An absent one becomes
  // NaN, which equals nothing and so fails its check.
  const byPost = Number(certificateReceivingMethod) === 1
  if (!matters.some(({ id }) => id === Number(notarizationMatter))) return '请选择公证事项'
  if (![1, 2].includes(Number(notarizationType))) return '请选择公证类别'
  if (!byPost && Number(certificateReceivingMethod) !== 2) return '请选择领取方式'
  if (byPost && isBlank(mailingAddress)) return '请填写邮寄地址'
  // The empty text means that nothing is lacking, and `changing` relies on its being falsy.
  return readJson<unknown[]>(notarizationAttachments)?.length ? '' : '请上传相关资料'
}

export default (server: Server) => {
  server.role({ roleId: 9, roleCode: 'ROLE_NOTARY', roleName: '公证员' }, ['staff38'])
  server.homeTiles('法律服务', [['公证服务', 'Notary', 'notary', 'Orange', `${pages}/index`]])
  server.menu('法律服务', [
    ['公证服务', 'notary', 'red', `${pages}/index`],
    ['我的公证', 'notary', 'gold', `${pages}/wodegongzheng`, 'signedIn'],
  ])
  for (const { path, title, text, foot } of Object.values(templates)) {
    const file = path.split('/').at(-1)!
    server.files.add(file, docx([title, text, ...foot]), file)
  }

  const isNotary = (_: Application, { deptId }: Account) => deptId === office

  // `see` uses `applications`, which is declared further down, so it must not run before that
  // table exists.
  const notes = server.table<Note>('cityservice/legalservicenotarizationnotes', {
    see: (note, user) => applications.find(note.applicationId)?.createUserId === user.userId,
    rows: [
      { applicationId: 2, applyState: 2, text: '申请事项涉及正在诉讼的房产，请待判决生效后再申请。' },
      { applicationId: 4, applyState: 5, text: '出生医学证明不清楚，请重新拍摄。' },
    ],
  })
  const applications = server.table<Application>(base, {
    see: (row, user) => row.createUserId === user.userId || isNotary(row, user),
    adding: checkRegistration,
    // The office decides also about what was registered before anything was asked for.
    changing(row, before) {
      // True on entering state 4, whether from 3, 5 or 8. Saving in state 8 is not submitting, so
      // an unfinished appointment can be kept.
      const isSubmitted = row.applyState === 4 && before.applyState !== 4
      // An office decision leaves the registration fields as they were and so passes without this
      // check, even on an old record that is incomplete.
      if (isSubmitted || registration.some((field) => row[field] !== before[field])) checkRegistration(row)
      // Either false, the empty text or a message; only a message stops the change.
      const lacks = isSubmitted && missing(row)
      if (lacks) throw refuse(lacks)
    },
    states: {
      field: 'applyState',
      notify({ id, applyState, createUserId }, text) {
        const msgParameter = JSON.stringify({ id, applyState })
        tell(server, createUserId, '公证预约', text, { msgType: '公证预约', msgParameter })
      },
      moves: [
        // Online it waits for the office; on site it is accepted at once.
        {
          to: [1, 3],
          by: 'users',
          sets: registration,
          // A record created in state 3 was registered on site and gets type 2; one created in
          // state 1 gets type 1.
          adds: (row) => ({ applyType: row.applyState === 3 ? 2 : 1, registerCode: numbered('GZ', row) }),
        },
        { from: [3, 5, 8], by: 'owner', sets: registration },
        { from: [3, 5, 8], to: [4, 8], by: 'owner', sets: appointment },
        { from: 1, to: 2, by: isNotary, tell: '您的公证登记不予受理' },
        { from: 1, to: 3, by: isNotary, tell: '您的公证登记已受理，请继续填写预约申请' },
        { from: 4, to: 5, by: isNotary, tell: '您的公证预约需要补充资料' },
        {
          from: 4,
          to: 6,
          by: isNotary,
          sets: ['reserveHandleDate'],
          // A date chosen by the officer is kept. Otherwise `nextVisit` tries 2, 3 and 4 days
          // ahead and skips Saturday (6) and Sunday (0), both of which leave 0 when divided by 6.
          // From a Thursday that gives Monday, the fourth day, so one of the three always fits.
          adds: (row) => ({
            reserveCode: numbered('YY', row),
            reserveHandleDate: row.reserveHandleDate || nextVisit(),
          }),
          // Reads the date from the record, so the default from `adds` has to be there already.
          tell: ({ reserveHandleDate }) => `您的公证预约审核通过，请于${minuteText(reserveHandleDate)}到公证处办理`,
        },
        {
          from: 6,
          to: 7,
          by: isNotary,
          adds: (row) => ({ certificateNumber: numbered('公证字第', row) }),
          tell: '您的公证业务已办结',
        },
        { from: 6, to: 9, by: isNotary, tell: '您没有按时到公证处办理，本次预约已失效' },
      ],
    },
    rows: [
      sample(1, 3, '委托弟弟办理老房子的过户手续，本人在外地工作，需要委托书公证。'),
      sample(2, 2, '父亲留下的房屋继承公证。'),
      sample(3, 7, '女儿出国留学需要出生公证和亲属关系公证。', { ...chosen, certificateNumber: '公证字第202600031号' }),
      sample(4, 5, '女儿在国外工作，需要出生公证。', {
        ...chosen,
        notarizationMatter: 1,
        notarizationType: 2,
        notarizationAttachments: JSON.stringify([
          {
            url: '/admin/sys-file/sample/birth.jpg',
            fileName: 'birth.jpg',
            originName: '出生医学证明.jpg',
            fileSize: 48_000,
          },
        ]),
      }),
    ],
  })

  server.table('cityservice/legalservicenotarizationmatter', {
    see: 'everyone',
    rows: matters,
  })
  server.open.get('cityservice/legalservicenotarizationmatter/getshixiang', () => matters)

  const reasons = (applyState: number) => (call: { params: { id: string }; user: Account }) => {
    // The id in the path is text, while notes hold a number and are compared strictly, so the id
    // is taken from the record found. Going through `seen` also ties the reasons to what this user
    // may see.
    const { id } = applications.seen(call.params.id, call.user)
    return bare(
      notes.rows.filter((note) => note.applicationId === id && note.applyState === applyState).map(({ text }) => text),
    )
  }
  server.get('cityservice/legalservicenotarizationnotes/getjujueyuanyin/:id', reasons(2))
  server.get('cityservice/legalservicenotarizationnotes/getyuyuereason/:id', reasons(5))

  // The new record's id is read from `pra`.
  server.post(`${base}/inputGongZhengInfo`, (call) => {
    // The state comes after the body, so a request cannot choose another one here.
    const { id } = applications.create(call, { ...call.body<Application>(), applyState: 1 })
    return bare({ code: 0, msg: 'success', data: null, pra: id })
  })
  server.post(`${base}/editGongZhengInfo`, (call) => {
    const { id, ...body } = call.body<Application>()
    // A negative id stands for a registration that does not exist yet. It is left out of the new
    // record, which starts in state 3.
    if (Number(id) < 0) return applications.create(call, { ...body, applyState: 3 })
    // Whatever state the body carries is dropped: this route corrects the registration without
    // asking for a move.
    return applications.change(call, { ...body, id, applyState: undefined })
  })
  // The body's own `applyState` decides here: 4 submits the appointment, 8 keeps it for later.
  server.post(`${base}/submitGongZhengInfo`, (call) => applications.change(call, call.body()))

  /** The office decides; `reason` says why it refuses or returns. */
  server.put(base, (call) => {
    const { reason, ...body } = call.body<Application & { reason: string }>()
    // The change comes first: if it is refused, no note is left behind, and the note can take the
    // state that was reached, under which `reasons` looks for it.
    const changed = applications.change(call, body)
    if (reason) notes.add({ applicationId: changed.id, applyState: changed.applyState, text: reason })
    return changed
  })

  const onward: Record<number, number> = { 1: 3, 4: 6, 6: 7 }
  // In state 6 the visit must lie more than two hours back: one at 09:30 counts after 11:30. The
  // times are compared as text, which works because they run from year to minute. Without a date
  // the record is due at once.
  const waits = ({ applyState, reserveHandleDate = '' }: Application) =>
    applyState in onward && (applyState !== 6 || reserveHandleDate < hoursFrom(-2))
  const isClerk = (account: Account, row: Application) => isNotary(row, account)
  handledByItself(server, applications, isClerk, waits, ({ id, applyState }, call) =>
    applications.change(call, { id, applyState: onward[applyState] }),
  )
}
