/*
 * Handles applications for legal aid from the first entry to the closing of the case. Applicants
 * and reviewers each have their own moves between the states, and each side hears of what the
 * other does. The reviewers are worked out per application, because nobody may decide on their
 * own; visibility, moves and messages all rely on that one choice. When an applicant closes the
 * account or the reviewers change, the cases still open are passed on by message.
 */
import type { LegalAidApplication } from '../../../src/api/cityservice/legalserviceassistance'
import { minuteText } from '../../../src/utils/time'
import { proofOf } from '../../../src/views/cityservice/legalservice/assistance/parts/categories'
import type { Account } from '../../core/accounts'
import { docx } from '../../core/docx'
import { refuse } from '../../core/refusal'
import type { Server } from '../../core/server'
import { now } from '../../core/time'
import { tell } from '../messages/tell'
import { forms, points, samples } from './samples'

type Aid = LegalAidApplication

const role = 'ROLE_LEGALAID'
/**
 * Closing is kept apart from the state: an approved case stays at 1 and is closed by isAssign.
 */
const isClosed = ({ isAssign }: Aid) => Number(isAssign) === 1

/**
 * Takes the news first and the application later, so the result can serve as the tell of a move.
 * The reason follows after a colon; without one the filter leaves the news alone, with no colon at
 * the end.
 */
const because =
  (news: string) =>
  ({ auditContent }: Aid) =>
    [news, auditContent].filter(Boolean).join('：')

/** Each message says where to go and when: the one before may name another office. */
const visit = ({ reserveDate, orgaName, address }: Aid) =>
  reserveDate > now() ? `，请于${minuteText(reserveDate)}到${orgaName}（${address}）办理` : ''

/** Nobody can help a person who is not named. */
function namesPerson({ name, idcard, tel }: Aid) {
  if (!name || !idcard || !tel) throw refuse('请填写当事人的姓名、身份证号和联系电话')
}

/**
 * What may be written when an application is saved or sent. The decision has its own fields, set
 * only by the reviewers' moves.
 */
const form = [
  'name',
  'idcard',
  'tel',
  'subsidyType',
  'isSpecificapplicant',
  'specificapplicantType',
  'attachments',
] as const

/** The office in charge is taken whole, so that nobody calls one and goes to another. */
function officeOf({ orgaId }: Aid) {
  // The id may arrive as text, hence Number. Name, phone and address are read from the list of
  // points and never from the request.
  const office = points.find(({ id }) => id === Number(orgaId))
  if (!office) throw refuse('请选择法律援助点')
  return { orgaName: office.name, phone: office.phone, address: office.address }
}

export default (server: Server) => {
  const folder = 'views/cityservice/legalservice/assistance'
  server.menu('法律服务', [
    ['法律援助', 'law', 'blue', `${folder}/index`],
    ['我的法律援助', 'law', 'teal', `${folder}/myassistance/index`, 'signedIn'],
  ])
  server.homeTiles('法律服务', [['法律援助', 'Legal aid', 'law', 'Blue', `${folder}/index`]])
  server.role({ roleId: 7, roleCode: role, roleName: '法律援助审核员' }, ['lawyer'])
  const office = `${folder}/myassistance/workIndex` as const
  server.homeTiles('工作台', [['援助审核', 'Legal aid', 'law', 'Blue', office, 'signedIn']], role)

  // Value and label are the same text, so what is stored can be shown without a lookup.
  server.dict(
    'lawyer_ziliao',
    [...Object.keys(proofOf), '其他符合规定的特定人员'].map((label) => ({ value: label, label })),
  )
  server.get('cityservice/legalserviceaidpoints/all', () => points)
  // The first line of each form also names its file. This runs before the table is made, because
  // the sample applications refer to these files.
  const proof = Object.entries(forms).map(([file, lines]) => server.files.add(`${lines[0]}.docx`, docx(lines), file))

  /** Nobody decides on the own application. */
  const reviewersOf = ({ createUserId }: Aid) =>
    server.accounts.orAdmins(server.accounts.having(role), ({ userId }) => userId !== createUserId)
  // Holding the role is not enough: an applicant who is also a reviewer doesn't count as staff for
  // that application.
  const isStaff = (row: Aid, { userId }: Account) => reviewersOf(row).some((one) => one.userId === userId)

  // Sends the kind of message and the application's id in place of a link.
  function tellAll(readers: { userId: number }[], text: string, { id: businessId }: Aid) {
    for (const { userId } of readers) tell(server, userId, '法律援助', text, { msgType: '法律援助', businessId })
  }

  // The states are -1 saved but not sent, 0 waiting for a decision, 1 approved, 2 refused and 3
  // more material needed. From 3 the application goes back to 0. Saving at -1 tells nobody, as
  // that move has no text.
  const applications = server.table<Aid>('cityservice/legalserviceassistance', {
    see: (row, user) => row.createUserId === user.userId || isStaff(row, user),
    filters: {
      // '-2' is not a stored state but asks for the closed cases; other values are compared with
      // the state as text.
      assistanceStatus: (row, state) => (state === '-2' ? isClosed(row) : String(row.assistanceStatus) === state),
    },
    adding: namesPerson,
    // Tests the row as it was. The change that closes a case sets isAssign itself, so testing the
    // new row would refuse the closing.
    changing(row, before) {
      if (isClosed(before)) throw refuse('该申请已办结')
      namesPerson(row)
    },
    states: {
      field: 'assistanceStatus',
      // The office hears of what applicants send, they of what it decides.
      notify(row, text, user) {
        // If the applicant acts, the reviewers are told; if anybody else does, the applicant is.
        const { createUserId } = row
        tellAll(createUserId === user.userId ? reviewersOf(row) : [{ userId: createUserId }], text, row)
      },
      moves: [
        { to: -1, by: 'users', sets: form },
        { to: 0, by: 'users', sets: form, tell: ({ name }) => `${name}申请法律援助，请审核` },
        { from: -1, to: 0, by: 'owner', sets: form, tell: ({ name }) => `${name}申请法律援助，请审核` },
        { from: 3, to: 0, by: 'owner', sets: form, tell: ({ name }) => `${name}补充了法律援助材料，请审核` },
        { from: [-1, 3], to: 0, by: isStaff, sets: form, tell: '工作人员已为您提交法律援助申请' },
        {
          from: 0,
          to: 1,
          by: isStaff,
          sets: ['auditContent', 'reserveDate', 'isAssign', 'orgaId'],
          // In 2030 the application with id 7 gets FY20300007. Ids above 9999 are not cut, they
          // only make the code longer.
          adds: (row) => ({
            assistanceCode: `FY${now().slice(0, 4)}${String(row.id).padStart(4, '0')}`,
            ...officeOf(row),
          }),
          tell: (row) => `您的法律援助申请已审核通过${visit(row)}`,
        },
        { from: 0, to: 2, by: isStaff, sets: ['auditContent'], tell: because('您的法律援助申请不予受理') },
        { from: 0, to: 3, by: isStaff, sets: ['auditContent'], tell: because('您的法律援助申请需要补充材料') },
        {
          from: 1,
          by: isStaff,
          sets: ['isAssign', 'orgaId'],
          adds: officeOf,
          // Says where to go if the visit lies ahead, and otherwise falls back to a short ending.
          // While the case is open, only a change of office is worth a text; with the same office
          // the text is empty.
          tell(row, _, before) {
            if (isClosed(row)) return `您的法律援助已完成指派${visit(row) || '，申请手续已办结'}`
            return row.orgaName === before.orgaName
              ? ''
              : `您的法律援助办理地点有变${visit(row) || `：${row.orgaName}`}`
          },
        },
      ],
    },
    rows: samples(proof),
  })
  // A closed case waits for nothing, though its state is still 1, so isClosed has to be tested as
  // well.
  const waits = (row: Aid, ...states: number[]) => !isClosed(row) && states.includes(Number(row.assistanceStatus))
  // Messages no longer reach whoever applied, perhaps for somebody else: the case goes on by phone.
  server.accounts.whenClosed(
    ({ userId }) => applications.rows.filter((row) => row.createUserId === userId && waits(row, 0, 1, 3)),
    (row) => tellAll(reviewersOf(row), `申请人已注销账号，${row.name}的法律援助请电话联系：${row.tel}`, row),
  )
  // State 3 is left out here, unlike above: it waits for further material and not for a decision
  // by the reviewers.
  server.accounts.whenFollowed(
    () => applications.rows.filter((row) => waits(row, 0, 1)),
    reviewersOf,
    (row, next) => tellAll(next, `请办理${row.name}的法律援助申请`, row),
  )
  // Changes the point or closes the case; the state that comes along asks for nothing.
  server.put('cityservice/legalserviceassistance/editById', (call) =>
    applications.change(call, { ...call.body<Aid>(), assistanceStatus: undefined }),
  )
}
