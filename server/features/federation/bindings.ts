/*
 * Lets a user apply to act for an enterprise and binds them once a clerk agrees. Applications and
 * bindings are two tables linked by the user's id: an application moves between numbered states,
 * and only its step to state 1 copies the details into the binding. Later edits or a refusal
 * therefore leave the agreed binding as it was. The addresses for saving, submitting and deciding
 * all end in the same table operations, so the checks and messages are shared.
 */
import type { EnterpriseAudit } from '../../../src/api/cityservice/gslenterpriseaudit'
import type { Enterprise } from '../../../src/api/cityservice/gslenterpriseinfo'
import { userOf } from '../../city/people'
import { handledByItself } from '../../core/byItself'
import { refuse } from '../../core/refusal'
import type { Call } from '../../core/routes'
import { bare, type Server } from '../../core/server'
import { pageOf } from '../../core/table'
import { daysFrom } from '../../core/time'
import { tell } from '../messages/tell'
import { isClerk } from './office'

type Application = EnterpriseAudit & { createTime: string; updateTime?: string }
type Binding = Enterprise & { userId: number }

/**
 * Serves twice: the keys are the fields that must be filled in, the values name them in the
 * refusal.
 */
const labels = {
  entName: '企业名称',
  entTel: '企业联系方式',
  entAddress: '企业地址',
  identityCode: '企业身份',
  identityTel: '联系方式',
}
const demanded = Object.keys(labels) as (keyof typeof labels)[]
/**
 * The two pictures are stored and copied like the rest, but are not demanded.
 */
const fields = [...demanded, 'entLicense', 'entPerson'] as const

const restaurant = {
  entName: '荷塘人家餐饮有限公司',
  entTel: '13900001007',
  entAddress: '荷塘社区兴业路34号',
  entLicense: '/admin/sys-file/sample/licence.jpg',
  entPerson: '/admin/sys-file/sample/idcard.jpg',
  identityCode: '2',
  identityTel: '13800000004',
}
const printer = {
  ...restaurant,
  entName: '晨光印务有限公司',
  entAddress: '晨光社区兴业路18号',
  identityTel: '13800000011',
}

/** Users who act for an enterprise, once the federation has looked into it. */
export function bindings(server: Server) {
  server.dict('enterprise_identity', { 1: '法定代表人', 2: '企业负责人', 3: '部门主管', 4: '企业联络员' })

  const enterprises = server.table<Binding>('cityservice/gslenterpriseinfo', {
    owner: 'userId',
    see: 'users',
    like: ['entName'],
    // Who acts for it is nobody else's business.
    shows: (row, user) =>
      user && (row.userId === user.userId || isClerk(user))
        ? row
        : { ...row, entPerson: '', identityCode: '', identityTel: '', userId: 0 },
    rows: [{ ...restaurant, userId: userOf('neighbour') }],
  })

  /** Several people may act for one enterprise, which is listed once, as the first of them has it. */
  server.get('cityservice/gslenterpriseinfo/page', ({ query, user }) => {
    // A Map keeps the place of the first row with a name but the content of the last. Paging comes
    // afterwards, so that pages are counted in enterprises and not in bindings.
    const listed = new Map(enterprises.select(query, user).map((row) => [row.entName, row]))
    return pageOf([...listed.values()], query)
  })

  const base = 'cityservice/gslenterpriseaudit'
  const applications = server.table<Application>(base, {
    owner: 'userId',
    see: (row, user) => row.userId === user.userId || isClerk(user),
    adding: complete,
    // Runs on each change, but goes on to the binding only when the state turns to 1 from
    // something else. A user who is agreed to a second time has the same binding overwritten,
    // since it is looked up before one is added.
    changing(row, before) {
      complete(row)
      if (Number(row.flowCode) !== 1 || Number(before.flowCode) === 1) return
      const bound = boundTo(row.userId) ?? enterprises.add({ userId: row.userId })
      // Copies the listed fields only, so the binding keeps its own id and user.
      Object.assign(bound, Object.fromEntries(fields.map((field) => [field, row[field]])))
    },
    states: {
      field: 'flowCode',
      notify: ({ userId }, text) =>
        tell(server, userId, '企业服务', text, 'views/cityservice/gsl/gslenterpriseinfo/index'),
      moves: [
        { to: [9, 2], by: 'users', sets: fields, adds: (_, { nickname: userName }) => ({ userName }) },
        { from: 9, by: 'owner', sets: fields },
        { from: [9, 0, 1], to: 2, by: 'owner', sets: fields },
        { from: 2, to: 1, by: (_, user) => isClerk(user), tell: ({ entName }) => `您绑定“${entName}”的申请已通过审核` },
        {
          from: 2,
          to: 0,
          // Both decisions start from state 2, so an application that is already decided cannot be
          // decided again until it is resubmitted.
          by: (_, user) => isClerk(user),
          tell: ({ entName }) => `您绑定“${entName}”的申请未通过审核，请修改后重新申请`,
        },
      ],
    },
    rows: [
      { ...restaurant, flowCode: 1, userId: userOf('neighbour'), userName: '孙玉珍', createTime: daysFrom(-40) },
      { ...printer, flowCode: 0, userId: userOf('refused'), userName: '周大勇', createTime: daysFrom(-6) },
    ],
  })
  const boundTo = (userId: number) => enterprises.rows.find((one) => one.userId === userId)

  /** What is only saved may still lack something. */
  function complete(row: Application) {
    // Gives false unless the application is being submitted, otherwise the first empty field in
    // the order of the labels. With an empty entTel, state 9 passes and state 2 is refused with
    // 请填写企业联系方式.
    const missing = Number(row.flowCode) === 2 && demanded.find((field) => !row[field])
    if (missing) throw refuse(`请填写${labels[missing]}`)
  }

  const ownOf = (userId: number) => applications.rows.find((one) => one.userId === userId)
  /** Everybody has one application: it is the sender's own, whatever id comes along. */
  const keep = (flowCode?: number) => (call: Call) => {
    const { id } = ownOf(call.user.userId) ?? {}
    // Id and state come after the body and so replace what was sent. Someone who sends id 1 and
    // flowCode 1 still reaches only their own application and cannot agree to it.
    const body = { ...call.body<Application>(), id, flowCode }
    return id ? applications.change(call, body) : applications.create(call, body)
  }
  server.post(base, keep())
  server.put(base, keep())
  for (const name of ['getTrial', 'getAgain', 'getTurn']) server.post(`${base}/${name}DwglEnterprise`, keep(2))

  // Takes nothing but the id from the body, so a decision cannot alter the details of the
  // application.
  const decide = (flowCode: number) => (call: Call) =>
    applications.change(call, { id: call.body<Application>().id, flowCode })
  server.post(`${base}/getAdoptDwglEnterprise`, decide(1))
  server.post(`${base}/getRefuseDwglEnterprise`, decide(0))
  handledByItself(
    server,
    applications,
    isClerk,
    ({ flowCode }) => flowCode === 2,
    ({ id }, call) => applications.change(call, { id, flowCode: 1 }),
  )

  // The id in the path is not used: the answer is about whoever is signed in. Null stands in for a
  // missing row, because JSON would drop an undefined property.
  server.get(`${base}/getByUserIdInfo/:id`, ({ user: { userId } }) =>
    bare({ code: 0, msg: 'success', data: ownOf(userId) ?? null, pra: boundTo(userId) ?? null }),
  )
}
