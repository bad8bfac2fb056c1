/*
 * Keeps two tables of organisations and a third of the people assigned to help them. A person
 * belongs to an organisation by `pid` and `type` together, where `shehui` means the table `others`
 * and `jingji` the table `economic`. Assigning, deleting an organisation and closing an account
 * all end in `tellAssigned`, which compares the people before and after for each post. Each of
 * them must therefore take the old list before it changes anything.
 */
import type { AssignedPeopleSave, AssignedPerson, EconomicOrg } from '../../../src/api/citydata/dxjcfeigongyouzhijj'
import type { SocialOrg } from '../../../src/api/citydata/dxjcfeigongyouzhish'
import type { Account } from '../../core/accounts'
import { renewNumbers } from '../../core/holders'
import { refuse } from '../../core/refusal'
import type { Server } from '../../core/server'
import { tellAppointed } from '../messages/appointed'
import { holderNow } from '../workflow/handlers'
import { enterprises, partyOrganisations, places, social } from './samples'

/**
 * The codes count from 1: the first name gets 1, the seventh 7. Records store the code, so a new
 * name belongs at the end.
 */
const numbered = (...names: string[]) => Object.fromEntries(names.map((name, index) => [index + 1, name]))

/**
 * The keys are the values of `peopleType`. Somebody with another type is stored but not told,
 * since `tellAssigned` goes through these posts only.
 */
const posts = { ziLian: '直连第一书记', djzdy: '党建指导员', hlzy: '红领专员' }
type Assigned = AssignedPerson & { id: number; pid: string; type: string }

/** Enterprises, social organisations and places, and the people assigned to help them. */
export default (server: Server) => {
  const folder = 'views/citydata/feigongyouzhi'
  server.menu(
    '信息登记',
    [
      ['经济组织', 'company', 'orange', `${folder}/jingjizuzhi/jingJiIndex`, 'signedIn'],
      ['社会组织', 'organisation', 'purple', `${folder}/shehuizuzhi/sheHuiIndex`, 'signedIn'],
      ['个体工商户', 'shopping', 'gold', `${folder}/xinxicaiji/gtgshIndex`, 'signedIn'],
      ['事业单位', 'city', 'teal', `${folder}/xinxicaiji/sydwIndex`, 'signedIn'],
      ['宗教场所', 'home', 'pink', `${folder}/xinxicaiji/zjcsIndex`, 'signedIn'],
      ['医院', 'hospital', 'red', `${folder}/xinxicaiji/yiyuanIndex`, 'signedIn'],
    ],
    { city: true },
  )

  server.dict('zdqylb', numbered('有限责任公司', '股份有限公司', '个人独资企业', '合伙企业', '农民专业合作社'))
  server.dict('zdyhlx', numbered('无明显隐患', '消防隐患', '用电隐患', '燃气隐患', '危险化学品隐患', '特种设备隐患'))
  server.dict(
    'zdshzzlx',
    numbered('社会团体', '民办非企业单位', '基金会', '个体工商户', '事业单位', '宗教场所', '医院'),
  )
  server.post('dangjian/dwglcommittee/getSelectDZZ', () => partyOrganisations)

  const byCity = { see: 'city', add: 'city', change: 'city', delete: 'city' } as const
  const guard = ['qiyeZhibaoName', 'qiyeZhibaoTel'] as const
  const economic = server.table<EconomicOrg>('citydata/dxjcfeigongyouzhijj', {
    ...byCity,
    persons: [['fuzhename', 'fuzhetel'], ['qiyeManagerName', 'qiyeManagerIdcard', 'qiyeManagerTel'], guard],
    like: ['qiyeName'],
    rows: enterprises,
  })
  const others = server.table<SocialOrg>('citydata/dxjcfeigongyouzhish', {
    ...byCity,
    persons: [
      ['farenName', 'farenIdcard', 'farenTel', 'farenAddress'],
      ['managerName', 'managerIdcard', 'managerTel'],
      guard,
    ],
    like: ['name'],
    rows: [...social, ...places],
  })

  const people = server.table<Assigned>('citydata/dxjcfeigongyoupeople', {
    see: 'city',
    rows: [
      { pid: '1', type: 'jingji', peopleType: 'ziLian', name: '王立群', phone: '13800000006' },
      { pid: '1', type: 'jingji', peopleType: 'djzdy', name: '刘淑芬', phone: '13800000010' },
      { pid: '1', type: 'jingji', peopleType: 'hlzy', name: '曹丽娜', phone: '13800000021' },
      { pid: '1', type: 'shehui', peopleType: 'ziLian', name: '韩冰', phone: '13800000025' },
    ],
  })
  // Given as a function because `people.rows` is replaced by a new array with each assignment; a
  // fixed array would soon be out of date.
  renewNumbers(server.accounts, () => people.rows)

  type Organisation = Partial<SocialOrg & EconomicOrg>
  const organisationOf = ({ pid, type }: Partial<Assigned>): Organisation | undefined =>
    (type === 'shehui' ? others : economic).find(pid)
  function tellAssigned(
    by: Account,
    at: Pick<Assigned, 'pid' | 'type'>,
    before: Assigned[],
    assigned: Assigned[],
    gone?: Organisation,
  ) {
    // `gone` stands in for a deleted organisation, which can no longer be looked up. One kind has
    // its name in `name`, the other in `qiyeName`.
    const { name, qiyeName } = gone ?? organisationOf(at)!
    const pages = at.type === 'shehui' ? 'shehuizuzhi/sheHui' : 'jingjizuzhi/jingJi'
    // A deleted organisation has no form to open, so the message leads to the list instead.
    const page = gone ? (`${folder}/${pages}Index` as const) : (`${folder}/${pages}New?id=${at.pid}` as const)
    for (const [peopleType, post] of Object.entries(posts)) {
      // People are told apart by phone number within a post. Somebody who moves from one post to
      // another is gone from the first and new in the second.
      const [then, now] = [before, assigned].map((list) =>
        list.filter((person) => person.peopleType === peopleType).map(({ phone }) => phone),
      ) as [string[], string[]]
      tellAppointed(server, by, then, now, { title: '人员分配', post: `${name ?? qiyeName}的${post}`, page })
    }
  }
  // The type is compared too, because both tables have an organisation with the id 1. The ids are
  // compared as text, since they may come as numbers.
  const isAt = (one: Pick<Assigned, 'pid' | 'type'>) => (row: Assigned) =>
    String(row.pid) === String(one.pid) && row.type === one.type

  // All people of an organisation come at once and take the place of those it had.
  server.city.post('citydata/dxjcfeigongyoupeople', ({ body, user }) => {
    const { pid, type = '', ...lists } = body<AssignedPeopleSave>()
    if (!pid || !organisationOf({ pid, type })) throw refuse('该组织不存在或已被删除')
    const texts = [lists.zilian, lists.djzdy, lists.hlzy]
    // An empty list has to be sent as such and clears its post. One left out is refused, as the
    // people it stands for would be lost in the replacement.
    if (texts.some((text) => text === undefined)) throw refuse('人员名单不完整')
    // Text that is not JSON throws here, before any row has been touched.
    const assigned = texts.flatMap((text) => JSON.parse(text!) as Assigned[])
    const isHere = isAt({ pid, type })
    const before = people.rows.filter(isHere)
    people.rows = people.rows.filter((row) => !isHere(row))
    // The organisation and a fresh id are set after the spread, so what the request says about
    // them for a person has no effect.
    people.rows.push(...assigned.map((person) => people.withId({ ...person, id: undefined, pid, type })))
    tellAssigned(user, { pid, type }, before, assigned)
    return true
  })
  for (const [type, table] of Object.entries({ jingji: economic, shehui: others }))
    server.delete(`${table.name}/:id`, ({ params, user }) => {
      const at = { pid: params.id!, type }
      // Looked up before the deletion, because the messages still need the name.
      const gone = organisationOf(at)
      table.delete(params.id, user)
      tellAssigned(user, at, people.rows.filter(isAt(at)), [], gone)
      return true
    })
  // Whoever leaves is followed by the others with the same post, or by a colleague.
  server.accounts.whenClosed(
    ({ phone }) => people.rows.filter((person) => phone && person.phone === phone && organisationOf(person)),
    (person, user) => {
      // A copy, because `Object.assign` below changes the row itself; without it the old and the
      // new phone would look the same and nobody would be told.
      const before = { ...person }
      const alike = people.rows.filter(isAt(person)).filter(({ peopleType }) => peopleType === person.peopleType)
      // The list includes the one who leaves, so more than one means that the post stays filled
      // and the row can go.
      if (alike.length > 1) return people.remove(person.id)
      const { nickname: name, phone } = holderNow(server, user.userId)!
      tellAssigned(user, person, [before], [Object.assign(person, { name, phone })])
    },
  )
}
