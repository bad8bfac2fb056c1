/*
 * Keeps the register of families: it declares their table, fills it with sample households tied to
 * the address tree, and answers the list and the deletion. A family points to its house by
 * entityId, and separate links point from people to families, so removing a family means clearing
 * two tables. The samples are settled before the routes of dwellings, members and homes are added,
 * which work on the same data.
 */
import type { Family } from '../../../src/api/citydata/dxbasefamily'
import { deptOf } from '../../city/departments'
import { idNumber, people as accounts } from '../../city/people'
import { refuse } from '../../core/refusal'
import type { Server } from '../../core/server'
import { pageOf } from '../../core/table'
import { addresses, liesIn, sampleAddresses } from '../grids/addresses'
import { nameOf } from '../persons/labels'
import { peopleOf, personOf } from '../persons/people'
import { samples as labelled } from '../persons/samples'
import dwellings from './dwellings'
import homes from './homes'
import { linksOf, membersOf } from './household'
import members from './members'
import { type Member, samples } from './samples'

/**
 * Codes follow the position: the first name gets '01', the eighth '08'. Families store these
 * codes, so a name put in the middle would change the meaning of those after it. Keep such lists
 * below ten: '10' is an integer-like key, which JavaScript lists ahead of '01'.
 */
const numbered = (...names: string[]) =>
  Object.fromEntries(names.map((name, index) => [String(index + 1).padStart(2, '0'), name]))

function dictionaries({ dict }: Server) {
  dict(
    'special_family',
    numbered('残疾家庭', '低保家庭', '空巢家庭', '失独家庭', '党员家庭', '高龄老人', '社区矫正', '光荣之家'),
  )
  // Written out because the codes have gaps, with no 04 and a jump to 99, which numbering by
  // position can't give.
  dict('zdjtlx', {
    '01': '自购房屋',
    '02': '租赁房屋',
    '03': '自建房',
    '05': '单位宿舍',
    '06': '临时性宿舍',
    '07': '农民工公寓',
    '99': '其他',
  })
  dict('zdfwlx', numbered('商品房', '公租房', '安置房', '平房', '商住两用'))
  dict('zdjtzk', numbered('和睦', '一般', '困难', '需要关注'))
  dict('zdjtaqyh', numbered('无', '用电', '燃气', '堆放杂物', '房屋老旧'))
  dict('zdzhfl', numbered('常住户', '暂住户', '空置户'))
  dict('zdjzyt', numbered('居住', '商用', '办公', '混合'))
  dict('zdrhflyy', numbered('外出务工', '投靠子女', '就学', '购房未迁户', '其他'))
}

/**
 * special holds codes joined by commas: '02,05' is of kind 02 and of kind 05. A family without any
 * matches no code.
 */
const isOf = ({ special }: Family, kind: string) => (special ?? '').split(',').includes(kind)

/** Families on the houses of the address tree, and who belongs to them. */
export default (server: Server) => {
  server.menu('信息登记', [['家庭', 'family', 'green', 'views/citydata/family/familyIndex', 'signedIn']], {
    city: true,
  })
  dictionaries(server)
  server.routerCodes.push({ value: 'views/civora/rhzf/list', label: '入户走访' })

  const tree = addresses(server)
  const people = peopleOf(server)
  const visits = server.table('citydata/dxrhzfrecord')
  const families = server.table<Family>('citydata/dxbasefamily', {
    see: 'city',
    add: 'city',
    change: 'city',
    like: ['code'],
    // isAllowance is worked out from code 02, 低保家庭, whenever a family is shown, so it can't
    // disagree with special.
    shows: (family) => ({ ...family, isAllowance: isOf(family, '02') ? '1' : '0' }),
    filters: {
      special: isOf,
      // The value asked for plays no part: once this filter applies, it keeps the families with at
      // least one kind.
      specialAll: ({ special }) => !!special,
      // The value has to come as text, since the grid's id is turned into text for a strict
      // comparison. A family whose house is not in the tree is in no grid.
      gridId: ({ entityId }, id) => String(tree.find(entityId)?.gridId) === id,
      villageEntity: ({ entityId }, id) => liesIn(server, entityId, id),
    },
    // Pages find families through their house, so one without a known address could never be
    // reached from the tree.
    adding({ entityId }) {
      if (!tree.find(entityId)) throw refuse('请选择家庭住址！！')
    },
    // A family is found by its house.
    changing: (family, { entityId }) => Object.assign(family, { entityId }),
  })
  const links = linksOf(server)

  // Goes up with each person made here, so that two with the same birthday and sex don't end up
  // with the same id number.
  let order = 200
  // who is a username or a full name: accounts are searched first, then the labelled samples, and
  // only a stranger is added as a new person. A stranger needs a birthday, as his id number is
  // made from it.
  function settle([familyRelations, who, birthday = '', sex = '男', tel = '']: Member, family: Family, dept: string) {
    const known =
      accounts.find(({ username }) => username === who) ??
      labelled.find(({ person }) => person.fullName === who)?.person
    const idcard = known?.idcard ?? idNumber(birthday, order++, sex)
    if (!known) people.add(personOf(who, idcard, deptOf(dept), tel))
    links.rows.push(
      links.withId({ familyId: family.id, idcard, familyRelations, familyType: familyRelations === '01' ? '1' : '2' }),
    )
  }
  for (const { at, dwelling, special = '', remark = '', more, members: household } of samples) {
    // at has to match the path of a sample address letter for letter; otherwise there is no house
    // to read and the server fails to start.
    const house = sampleAddresses.find(({ ywMcPath }) => ywMcPath === at)!
    const place = { entityId: house.id, entityBh: house.ywBh, code: house.ywMc, entityName: at }
    // Later parts win: more may replace what comes from the house, but not the type, special or
    // remark. The family needs its id before members are settled, since their links store it.
    const family = families.withId({ ...place, ...more, familyType: dwelling, special, remark })
    families.rows.push(family)
    for (const member of household) settle(member, family, house.deptName)
  }
  dwellings(server)
  members(server)
  homes(server)

  server.city.post('citydata/dxbasefamily/page', ({ body, user }) => {
    // The page is cut first, so members and visits are looked up just for the families on it.
    const page = pageOf(families.select(body(), user), body())
    const records = page.records.map((family) => ({
      ...family,
      ywMcPath: tree.find(family.entityId)?.ywMcPath ?? family.entityName,
      memberList: membersOf(server, family.id).map(({ person }) => ({ fullName: nameOf(server, person) })),
      // Only of a family that has been visited.
      familyId: visits.having('familyId', family.id).length ? family.id : undefined,
    }))
    return { ...page, records }
  })
  server.city.delete('citydata/dxbasefamily/:id', ({ params, user }) => {
    families.seen(params.id, user)
    families.remove(params.id)
    // The links go with the family, or its members would still point to an id that is gone. The id
    // from the path is text, hence the conversion. rows becomes a new array here, so code should
    // read links.rows afresh and not hold on to an old one.
    links.rows = links.rows.filter(({ familyId }) => String(familyId) !== params.id)
    return true
  })
}
