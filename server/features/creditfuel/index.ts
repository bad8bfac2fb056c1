/*
 * Takes applications for cheaper fuel, keeps them in one table and moves them by auditStatus:
 * applicants set -1 or 0, and a reviewer turns 0 into 1 or 2. The same check of papers and
 * register guards adding and changing, but bites only at 0. One route answers the caller's own
 * application alone, and the blank form to print uses no stored data. Last of all, applications at
 * 0 are handed over for an automatic decision, which is written back through the same table.
 */
import type { BasePerson } from '../../../src/api/citydata/dxbasepeople'
import type { CreditFuelApplication } from '../../../src/api/xinyong/dxaction'
import { readJson } from '../../../src/utils/readJson'
import { people } from '../../city/people'
import type { Account } from '../../core/accounts'
import { handledByItself } from '../../core/byItself'
import { docx } from '../../core/docx'
import { refuse } from '../../core/refusal'
import type { Server } from '../../core/server'
import { daysFrom } from '../../core/time'
import { tell } from '../messages/tell'

type Application = CreditFuelApplication & { id: number; createTime: string; updateTime?: string }

/**
 * An application at 0 must have all of these filled; an empty string counts as not filled.
 */
const needed = [
  'name',
  'tel',
  'idcard',
  'company',
  'honorTypeName',
  'honorName',
  'honorTime',
  'sqbFile',
  'ryzsFile',
  'zxbgFile',
  'jtxyFile',
] as const
/**
 * What both moves of the applicant may set. The three added fields may stay empty, as look does
 * not ask for them.
 */
const form = [...needed, 'honorLevelName', 'remarks', 'qtclFile'] as const

const sample = (by: string, more: Partial<Application>): Partial<Application> => {
  // The username must exist among the people, or this destructuring throws while the server is
  // being built.
  const { userId, nickname, phone, idcard } = people.find(({ username }) => username === by)!
  const proof = '/admin/sys-file/velmora/volunteers.jpg'
  return {
    userId,
    typeId: 1,
    type: '信易油',
    name: nickname,
    tel: phone,
    idcard,
    company: '柳荫街道办事处',
    honorTypeName: '疫情防控志愿者',
    honorName: '优秀志愿者',
    honorTime: daysFrom(-200).slice(0, 10),
    remarks: '',
    sqbFile: proof,
    ryzsFile: proof,
    zxbgFile: proof,
    jtxyFile: proof,
    qtclFile: '',
    createTime: daysFrom(-20),
    ...more,
  }
}

/** People with an honour pay less for fuel, once their papers have been looked through. */
export default (server: Server) => {
  server.menu('办事服务', [['信易油', 'car', 'gold', 'views/xinyong/index', 'verified']])
  const honours = ['疫情防控志愿者', '抗洪救灾人员', '公益事业人员', '表彰荣誉获得者']
  // Keys follow the order of the list, from 1: '疫情防控志愿者' is 1 and '表彰荣誉获得者' is 4. A new honour
  // belongs at the end, or the later ones change their keys.
  server.dict('honorType', Object.fromEntries(honours.map((name, index) => [index + 1, name])))

  const isReviewer = (_: Application, user: Account) => server.can(user, 'DXROLE_ADMIN')
  const register = server.table<BasePerson>('citydata/dxbasepeople')

  function look(application: Application) {
    // A draft at -1 may be incomplete, and a decision to 1 or 2 does not ask for the papers or the
    // register again.
    if (application.auditStatus !== 0) return
    if (needed.some((field) => !application[field])) throw refuse('申请信息不完整，请补充后再提交')
    const { idcard, name } = application
    // Number and name must match in the same row of the register; each found in a different person
    // is not enough.
    if (!register.rows.some((person) => person.idcard === idcard && person.fullName === name))
      throw refuse('人房关联(未通过),不能申请！')
  }

  const applications = server.table<Application>('xinyong/dxaction', {
    owner: 'userId',
    see: (application, user) => application.userId === user.userId || isReviewer(application, user),
    adding(application, { user }) {
      if (!server.can(user, 'DXROLE_REALNAME')) throw refuse('请先进行实名认证')
      // An application in any state counts, so after a refusal the old one goes from 2 back to 0
      // instead of a second being added. The constant own is set below the table, so this may run
      // only once setup has passed that line.
      if (own(user)) throw refuse('您已有一份申请')
      look(application)
    },
    changing: look,
    states: {
      field: 'auditStatus',
      notify: ({ userId }, text) => tell(server, Number(userId), '信易油', text, 'views/xinyong/view'),
      moves: [
        { to: [-1, 0], by: 'users', sets: form, adds: () => ({ typeId: 1, type: '信易油' }) },
        { from: [-1, 2], to: [-1, 0], by: 'owner', sets: form },
        { from: 0, to: 1, by: isReviewer, tell: '您的信易油申请已通过审核' },
        {
          from: 0,
          to: 2,
          by: isReviewer,
          sets: ['auditExplain'],
          tell: ({ auditExplain }) => `您的信易油申请未通过审核：${auditExplain}`,
        },
      ],
    },
    rows: [
      sample('neighbour', { auditStatus: 2, auditExplain: '审批表没有加盖单位公章，请补盖后重新上传。' }),
      sample('director', { auditStatus: 1 }),
    ],
  })
  const own = ({ userId }: Account) => applications.rows.find((application) => application.userId === userId)

  server.post('xinyong/dxaction/save', (call) => applications.create(call, call.body<Application>()))
  // Both answer an envelope of their own.
  server.get('xinyong/dxaction/getByUserId/:userId', ({ params, user }) => {
    // Route parameters are text, hence the comparison as strings.
    if (params.userId !== String(user.userId)) throw refuse('您没有权限查看他人的申请')
    return { code: 0, data: own(user) ?? null }
  })
  server.get('xinyong/dxhonour/getByActionId/:id', ({ params, user }) => {
    const { honorName, honorLevelName, honorTime } = applications.seen(params.id, user)
    return { code: 0, data: { honorName, honorLevelName, honorTime } }
  })

  /** Holds nothing but what it was asked with. */
  server.open.get('xinyong/dxaction/local/:form', ({ params }) => {
    const given = readJson<Record<string, string>>(params.form) ?? {}
    // An empty value gives the blank line too, so that it can be filled in by hand.
    const line = (label: string, name: string) => `${label}：${given[name] || '____________'}`
    const lines = [
      '“信易油”单位审批表',
      `${line('申请人', 'username')}　${line('联系电话', 'phone')}`,
      line('身份证号', 'card'),
      line('单位', 'dw'),
      `${line('荣誉类别', 'type')}　${line('荣誉名称', 'link')}`,
      line('荣誉获得时间', 'time'),
      '单位（社区、街道）意见：',
      '（盖章）　______年____月____日',
      '本人签字：____________',
    ]
    return new Response(docx(lines), {
      headers: {
        'Content-Type': 'application/octet-stream',
        'Content-Disposition': `attachment; filename*=UTF-8''${encodeURIComponent('信易油单位审批表.docx')}`,
        'Cache-Control': 'no-store',
      },
    })
  })

  // Nobody in the app looks the papers through: what waits for a minute is decided by itself.
  const isClerk = ({ username }: Account) => username === 'admin'
  const waits = ({ auditStatus }: Application) => auditStatus === 0
  handledByItself(server, applications, isClerk, waits, ({ id, honorTime }, call) => {
    // Dates are compared as text, which works for year-month-day. Five years count as 1825 days
    // without leap days, and an honour of exactly the cut-off day still passes.
    const isOld = honorTime < daysFrom(-5 * 365).slice(0, 10)
    const decision = isOld ? { auditStatus: 2, auditExplain: '荣誉获得时间已超过五年。' } : { auditStatus: 1 }
    applications.change(call, { id, ...decision })
  })
}
