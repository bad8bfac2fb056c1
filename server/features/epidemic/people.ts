import dayjs from 'dayjs'
import type { ControlPerson, IdentityCount } from '../../../src/api/control/dxcontrolpersonnel'
import type { EpidemicPerson } from '../../../src/api/epidemiccontrol/dxpersonnel2'
import { deptOf, isWithin, pathTo } from '../../city/departments'
import { idNumber, numbersOf, userOf } from '../../city/people'
import { refuse } from '../../core/refusal'
import type { Server } from '../../core/server'
import { pageOf } from '../../core/table'
import { daysFrom } from '../../core/time'
import { tell } from '../messages/tell'
import { holderNow } from '../workflow/handlers'

/** One record for all who deal with a person under control. */
export type Controlled = Omit<ControlPerson, 'id'> &
  Omit<EpidemicPerson, 'id'> & {
    id: number
    sqBmId: number
    /** In charge of the isolation point or hospital where the person is. */
    keeperId?: number | null
    /** What the person was last made, in the words of those who decide on it. */
    changedTo?: string
    changedAt?: string
    /** What the person becomes on a later day, and who has decided it. */
    decided?: { identity: string; from: string; by: number } | null
    /** What was known by then has been acted on, whatever came of it. */
    settledAt?: string
    /** The last step of a workflow that somebody has settled for the person: others who handle it have their own. */
    passed?: string
    /** As the person was until the workflow that still goes on changed anything. */
    was?: Partial<Controlled> | null
  }

type Sample = [
  name: string,
  birthday: string,
  sex: '男' | '女',
  community: string,
  identity: string,
  state: string,
  confirmed: '是' | '否' | '',
  responsible: string,
  diagnosis?: string,
]
const samples: Sample[] = [
  ['沈桂兰', '1946-03-08', '女', '杨柳社区', '密接', '待转运', '是', 'worker'],
  ['梁文山', '1951-11-20', '男', '杨柳社区', '密接', '待转运', '是', 'director'],
  ['薛明亮', '1988-09-15', '男', '杨柳社区', '次密接', '待转运', '是', 'worker'],
  ['阿古拉', '1979-02-02', '男', '春晖社区', '阳性病例', '待转运', '是', 'staff23', '轻型'],
  ['段雨桐', '1994-06-30', '女', '杨柳社区', '确诊', '医学治疗', '是', 'worker', '普通型'],
  ['蒋丽华', '1972-12-11', '女', '杨柳社区', '密接', '居家隔离', '否', 'worker'],
  ['白志勇', '1985-04-25', '男', '杨柳社区', '红管人员', '健康检测', '', 'worker'],
  ['温晓东', '2001-08-19', '男', '杨柳社区', '密接', '集中隔离', '否', 'worker'],
  ['毛建军', '1968-01-05', '男', '杨柳社区', '普通人员', '解除隔离', '是', 'worker'],
  ['龙小梅', '1999-10-02', '女', '荷塘社区', '无症状', '集中隔离', '否', 'staff21'],
  ['施国强', '1950-07-14', '男', '晨光社区', '康复', '解除检测', '是', 'staff24'],
  ['钟秀珍', '1963-05-27', '女', '望湖社区', '密接', '居家隔离', '', 'staff28'],
  ['贺春燕', '1990-02-18', '女', '书院社区', '管控人员', '居家隔离', '否', 'staff30'],
  ['尹长顺', '1977-09-09', '男', '梅岭社区', '次密接', '健康检测', '', 'staff33'],
]

/** Who answers for a place above its community. */
const above: Record<string, string> = {
  柳荫街道: 'staff25',
  望湖街道: 'staff27',
  书院街道: 'staff29',
  梅岭街道: 'staff32',
  湖滨区: 'official',
  东岭区: 'staff31',
}

/** Under control no longer. */
export const isReleased = ({ state }: Pick<ControlPerson, 'state'>) => ['解除隔离', '解除检测'].includes(state)

function person(server: Server, sample: Sample, index: number): Controlled {
  const [name, birthday, sex, community, identity, state, qrSf, responsible, diagnosis = ''] = sample
  const [district, street, own] = pathTo(deptOf(community)).slice(-3)
  const tel = `139000006${String(index + 1).padStart(2, '0')}`
  const numbers = numbersOf(name) ?? { idcard: idNumber(birthday, 300 + index, sex), tel }
  const handler = userOf(responsible)
  const [start, end] = state === '集中隔离' || isReleased({ state }) ? [-8, -1] : [-4, 3]
  return {
    id: index + 1,
    name,
    gender: sex,
    age: dayjs().diff(birthday, 'year'),
    ...numbers,
    homeAddress: `${street!.name}${community}中心街${index * 3 + 2}号楼`,
    attribution: `${district!.name}${street!.name}`,
    identity,
    state,
    diagnosis,
    qrSf,
    isDel: '0',
    xsqSfRlpf: '是',
    jdSfRlpf: '是',
    sqSfRlpf: qrSf ? '是' : '否',
    xsqBmId: district!.deptId,
    jdBmId: street!.deptId,
    sqBmId: own!.deptId,
    xsqBmName: district!.name,
    jdBmName: street!.name,
    sqBmName: own!.name,
    qrUserId: qrSf === '是' ? handler : null,
    qrUserName: qrSf === '是' ? server.accounts.find(handler)!.nickname : '',
    sqUserId: handler,
    jdUserId: userOf(above[street!.name]!),
    xsqUserId: userOf(above[district!.name]!),
    sjUserId: null,
    pointWfId: null,
    ...(state === '集中隔离' && { lastPointId: 1, keeperId: userOf('police') }),
    stateJson: {
      gl_kssj: { value: daysFrom(start, '09:00:00') },
      // In a hospital nobody knows the day beforehand.
      gl_jssj: { value: state === '医学治疗' ? '' : daysFrom(end, '09:00:00') },
      hsjcap: { value: identity === '确诊' || identity === '阳性病例' ? '阳性' : '阴性' },
    },
  }
}

const base = 'control/dxcontrolpersonnel'
export const people = (server: Server) => server.table<Controlled>(base)

/** Those who answer for a person, the nearest first. */
export const answering = ({ keeperId, qrUserId, sqUserId, jdUserId, xsqUserId, sjUserId }: Controlled) =>
  [keeperId, qrUserId, sqUserId, jdUserId, xsqUserId, sjUserId].filter(Boolean).map(Number)

/** "沈桂兰等3人" */
export const named = (people: readonly Controlled[]) =>
  people.length > 2 ? `${people[0]!.name}等${people.length}人` : people.map(({ name }) => name).join('、')

const posts = ['keeperId', 'sqUserId', 'jdUserId', 'xsqUserId'] as const

/** What is known of everybody under control: for those who answer for the person, by name or by their office. */
export default (server: Server) => {
  const meets = (field: 'xsqSfRlpf' | 'jdSfRlpf' | 'sqSfRlpf' | 'qrSf') => (row: Controlled, wanted: string) =>
    (row[field] || '否') === wanted
  const all = server.table<Controlled>(base, {
    see: (person, user) =>
      answering(person).includes(user.userId) ||
      (server.can(user, 'DXROLE_CITY') && isWithin(person.sqBmId, user.deptId)),
    finds: { keyWord: ['name', 'tel'] },
    filters: {
      qrSf: meets('qrSf'),
      xsqSfRlpf: meets('xsqSfRlpf'),
      jdSfRlpf: meets('jdSfRlpf'),
      sqSfRlpf: meets('sqSfRlpf'),
    },
    rows: samples.map((sample, index) => person(server, sample, index)),
  })

  // Colleagues answer for those whom somebody leaves behind; who was confirmed by him waits for one of them to do so.
  server.accounts.whenClosed(
    ({ userId }) => {
      const left = all.rows.filter((person) => answering(person).includes(userId))
      return left.length ? [left] : []
    },
    (left, { userId, nickname }) => {
      const next = holderNow(server, userId)
      for (const person of left) {
        for (const post of posts) if (Number(person[post]) === userId) person[post] = next?.userId ?? null
        if (Number(person.qrUserId) === userId) Object.assign(person, { qrSf: '否', qrUserId: null, qrUserName: '' })
      }
      const news = `${nickname}已注销账号，${named(left)}转由您负责`
      if (next) tell(server, next.userId, '重点人员', news, 'views/halvet/epidemic/personnelCount')
    },
  )

  server.get(`${base}/getZdryPage`, ({ query, user }) => pageOf(all.select(query, user), query))
  server.post(`${base}/getControlPersonnelCount`, ({ body, user }): IdentityCount[] => {
    const found = all.select({ ...body(), isDel: '0' }, user)
    return [...new Set(found.map(({ identity }) => identity))].map((identity) => {
      const rows = found.filter((row) => row.identity === identity)
      const qr = rows.filter(({ qrSf }) => qrSf === '是').length
      return { identity, wqr: rows.length - qr, qr }
    })
  })

  server.post(`${base}/shequConfirm`, ({ body, user }) => {
    const person = all.seen(body().id, user)
    if (user.deptId !== person.sqBmId && user.userId !== person.sqUserId) throw refuse('请由所属社区确认该人员')
    if (person.qrSf === '是') throw refuse(`该人员已由${person.qrUserName}确认`)
    Object.assign(person, { qrSf: '是', sqSfRlpf: '是', qrUserId: user.userId, qrUserName: user.nickname })
  })
}
