/*
 * Keeps the records of home visits and counts how many families of each special kind have been
 * visited. The two tables meet in `familyId`: a visit stores it, and the statistics look for
 * visits by it. The list of visits is limited to what the user may see, whereas the statistics
 * take in the visits of all users and return numbers alone.
 */
import type { Family, SpecialFamilies } from '../../../src/api/citydata/dxbasefamily'
import type { HomeVisit } from '../../../src/api/citydata/dxrhzfrecord'
import { people, userOf } from '../../city/people'
import { positionOf } from '../../city/plan'
import { plain } from '../../core/guard'
import type { Server } from '../../core/server'
import { pageOf } from '../../core/table'
import { written } from '../grids/addresses'

const home = positionOf('杨柳社区')!
/**
 * Taken apart while the module loads, so the import itself fails if `people` has no `resident`.
 */
const { nickname: fullName, phone: tel, idcard } = people.find(({ username }) => username === 'resident')!
/**
 * `more` is spread last and so can replace the defaults, as the first row does with
 * `familyInfoIndex`.
 */
const sample = (
  zoufangAddress: string,
  zoufangType: string,
  zoufangContent: string,
  more: Partial<HomeVisit> = {},
) => ({
  zoufangAddress,
  zoufangType,
  zoufangContent,
  familyInfo: '',
  familyInfoIndex: -1,
  fuJian: '',
  createUserId: userOf('worker'),
  ...more,
})

/** Visits of those at work to the homes of residents. Each sees their own: they tell of people in clear. */
export default (server: Server) => {
  server.menu(
    '日常工作',
    [
      ['入户走访', 'house', 'blue', 'views/civora/rhzf/index', 'signedIn'],
      ['走访统计', 'chart', 'teal', 'views/civora/rhzf/specialFamily', 'signedIn'],
    ],
    { city: true },
  )
  server.dict('zoufangfenlei', { 1: '日常走访', 2: '节日慰问', 3: '安全检查', 4: '政策宣传' })

  const visits = server.table<HomeVisit>('citydata/dxrhzfrecord', {
    add: 'city',
    see: 'owner',
    change: 'owner',
    delete: 'owner',
    // A family is known by it as visited.
    changing: (visit, { familyId }) => Object.assign(visit, { familyId }),
    filters: {
      // Both sides go through `written`, so that the stored address and the text searched for are
      // compared in the same form.
      zoufangAddress: ({ zoufangAddress }, text) => written(zoufangAddress).includes(written(text)),
      // Compares whole codes, not parts of them: "05,12" is found by "05" but not by "5".
      special: ({ special }, kind) => (special ?? '').split(',').includes(kind),
    },
    rows: [
      sample('柳荫花园->2号楼->2-301', '1', '了解家中老人身体情况，提醒按时服药；检查燃气阀门，未见异常。', {
        familyId: 1,
        special: '05',
        familyInfo: JSON.stringify([{ id: 1, fullName, tel, idcard }]),
        familyInfoIndex: '0',
        fuJian: JSON.stringify([{ label: '厨房.jpg', value: '/admin/sys-file/sample/leak.jpg', fileType: 1 }]),
        address: '澜川市湖滨区柳荫街道柳荫花园2号楼',
        jingDu: home.lon,
        weiDu: home.lat,
      }),
      sample('柳荫花园->1号楼->1-101', '4', '宣传反诈知识，协助安装反诈软件。'),
    ],
  })
  server.get('citydata/dxrhzfrecord/list', ({ query, user }) => pageOf(visits.select(query, user), query))

  const families = server.table<Family>('citydata/dxbasefamily')
  // The whole `special` string makes the group, so families with "05" and with "05,12" are counted
  // apart. Three families of which one was visited twice give an `allCount` of 3 and a
  // `zoufangCount` of 1, since families are counted and not visits.
  server.city.get('citydata/dxbasefamily/getRhzfSpecialFamily', (): SpecialFamilies[] => {
    const special = families.rows.map(plain).filter((family) => family.special)
    return [...new Set(special.map((family) => family.special))].map((kinds) => {
      const group = special.filter((family) => family.special === kinds)
      return {
        special: kinds,
        allCount: group.length,
        zoufangCount: group.filter(({ id }) => visits.having('familyId', id).length).length,
      }
    })
  })
}
