/*
 * Holds the screening rounds and the people listed in them, and counts who is verified and who is
 * still waiting. People point to their round through `mainId`, and the counts are taken afresh
 * from their rows at each request, so verifying somebody shows up in the next count without
 * further bookkeeping. A person can be verified once.
 */
import type { NucleicBatch } from '../../../src/api/epidemiccontrol/dxnucleicacidmain'
import type { NucleicPerson } from '../../../src/api/epidemiccontrol/dxnucleicacidpersonnel'
import { departments, deptOf, isWithin, pathTo } from '../../city/departments'
import { idNumber } from '../../city/people'
import { refuse } from '../../core/refusal'
import type { Server } from '../../core/server'
import { pageOf } from '../../core/table'
import { daysFrom } from '../../core/time'

/**
 * `missed` becomes `nuicleidType`. A given `outcome` means that the person is already verified and
 * becomes the `testingState`.
 */
type Sample = [name: string, birthday: string, sex: '男' | '女', community: string, missed: 0 | 1, outcome?: number]
const samples: Sample[] = [
  ['江海燕', '1987-04-12', '女', '杨柳社区', 1],
  ['史振东', '1974-10-03', '男', '杨柳社区', 1],
  ['康雅文', '1996-01-29', '女', '杨柳社区', 1, 1],
  ['汤勇', '1959-08-08', '男', '杨柳社区', 0],
  ['葛春梅', '1981-12-24', '女', '荷塘社区', 1],
  ['万家宝', '2003-06-17', '男', '荷塘社区', 0, 5],
  ['牛玉兰', '1948-02-14', '女', '春晖社区', 1, 3],
  ['苗志远', '1992-09-21', '男', '望湖社区', 0],
]
const rounds = ['第十二轮全员核酸', '第十一轮全员核酸']

function person([name, birthday, sex, community, missed, outcome]: Sample, place: number, mainId: number) {
  // The last three departments on the path are district, street and community, so a sample has to
  // name a community, not a street.
  const [district, street, own] = pathTo(deptOf(community)).slice(-3)
  return {
    mainId,
    nuicleidType: missed,
    verifyState: outcome === undefined ? 0 : 1,
    name,
    tel: `139000008${String(place + 1).padStart(2, '0')}`,
    idcard: idNumber(birthday, 340 + place, sex),
    address: `${community}兴业路${place * 2 + 1}号`,
    xsqBmId: district!.deptId,
    xsqBmName: district!.name,
    jdBmId: street!.deptId,
    jdBmName: street!.name,
    sqBmId: own!.deptId,
    sqBmName: own!.name,
    gridName: `${community}第${'一二三'[place % 3]}网格`,
    testingState: outcome ?? 0,
    remarks: '',
  }
}

/** Rounds of nucleic-acid screening, and who is still to be verified in them. */
export default (server: Server) => {
  server.menu(
    '疫情防控',
    [['核酸排查', 'health', 'green', 'views/halvet/epidemic/dxnucleicacidmain/index', 'signedIn']],
    {
      city: true,
    },
  )
  const people = server.table<NucleicPerson>('epidemiccontrol/dxnucleicacidpersonnel', {
    // Takes both the city role and a community within the user's own department.
    see: ({ sqBmId }, user) => server.can(user, 'DXROLE_CITY') && isWithin(sqBmId, user.deptId),
    like: ['name'],
    rows: rounds.flatMap((_, round) =>
      samples.map((sample, place) =>
        person(round ? ([...sample.slice(0, 5), 1] as unknown as Sample) : sample, place, round + 1),
      ),
    ),
  })
  // Leaving out `missed` counts both types together.
  const count = (rows: NucleicPerson[], verifyState: number, missed?: number) =>
    rows.filter((row) => row.verifyState === verifyState && (missed === undefined || row.nuicleidType === missed))
      .length

  // The rows have no ids of their own; people refer to rounds as 1 and 2, so this order has to
  // match that of `rounds`. The newer round is from yesterday, the other from eight days ago.
  const batches = server.table<NucleicBatch>('epidemiccontrol/dxnucleicacidmain', {
    see: 'city',
    finds: { name: ['batch'] },
    rows: rounds.map((batch, place) => ({ batch, createTime: daysFrom(-1 - place * 7, '07:00:00') })),
  })
  server.get('epidemiccontrol/dxnucleicacidmain/appPage', ({ query, user }) => {
    const { name, xsqBmId, jdBmId, sqBmId } = query
    const page = pageOf(batches.select({ name }, user), query)
    const records = page.records.map((batch) => {
      // Filters only the people of this round. For somebody who sees them all, the newer round
      // gives 3, 2, 2 and 1, together the eight samples; in the older one everybody is verified,
      // so it gives 0, 5, 0 and 3.
      const rows = people.select({ xsqBmId, jdBmId, sqBmId }, user, people.having('mainId', batch.id))
      return {
        ...batch,
        qjdhs: count(rows, 0, 1),
        qjyhs: count(rows, 1, 1),
        zldhs: count(rows, 0, 0),
        zlyhs: count(rows, 1, 0),
      }
    })
    return { ...page, records }
  })
  server.get('epidemiccontrol/dxnucleicacidmain/getEachCount', ({ user }) => {
    // Counts across both rounds, unlike the page above.
    const rows = people.select({}, user)
    return {
      awaitDetectedCount: count(rows, 0, 1),
      awaitAddCount: count(rows, 0, 0),
      isDetectedCount: count(rows, 1),
    }
  })

  const base = 'epidemiccontrol/dxnucleicacidpersonnel'
  server.post(`${base}/getYhsAndWhsCount`, ({ body, user }) => {
    // Clears a `verifyState` sent along, since filtering by it would leave one of the two counts
    // at zero.
    const rows = people.select({ ...body(), verifyState: '' }, user)
    return { whs: count(rows, 0), yhs: count(rows, 1) }
  })
  server.post(`${base}/verifyByPersonnel`, ({ body, user }) => {
    // Taken out so that verifying can't move the person to another round or to the other type.
    const { mainId, nuicleidType, ...sent } = body<NucleicPerson>()
    const found = people.seen(sent.id, user)
    // Checked before anything is written, so the first result stands.
    if (found.verifyState === 1) throw refuse('该人员已经核实')
    // The stored id and the verified state come last and win over whatever was sent.
    Object.assign(found, sent, { id: found.id, verifyState: 1 })
  })
  server.get('epidemiccontrol/dxpersonnelbackregister/getUserLevelList', () => ({
    code: 0,
    data: departments.filter(({ deptLevel, deptShowTree }) => deptLevel > 2 && deptShowTree),
  }))
}
