/*
 * Keeps a table of homes with their measured temperature and derives the statistics of the heating
 * boards from it. Each home gets a level from 1 (cold) to 3 (warm), set in the samples and again
 * on adding and changing. The routes then count homes by level for the whole city, for each
 * department on the way up from a home, and for each company. No totals are stored, so a changed
 * home shows in the next answer.
 */
import type {
  HeatingCompany,
  HeatingCompanyRankRow,
  HeatingDeptRankRow,
  HeatingQuestionnaire,
} from '../../../src/api/cityservice/heatingquestionnaires'
import { departments, isWithin, pathTo } from '../../city/departments'
import { pick } from '../../city/plan'
import { plain } from '../../core/guard'
import type { Server } from '../../core/server'
import { share } from '../../core/share'
import { daysFrom } from '../../core/time'

type Home = HeatingQuestionnaire & { temperatureLevel: number }

/**
 * The order counts: position plus one is the company id that the homes carry and that
 * companyRanking selects by.
 */
const companies = ['澜川暖居供热有限公司', '东岭热力有限公司', '青禾供热站']
const estates = ['锦苑', '书香苑', '滨河花园', '兴业小区', '康宁家园', '铁路家属楼']
const users = ['白秀珍', '戴永强', '费玉兰', '谷立春', '胡雅丽', '计文海', '匡淑琴', '廖志勇']

/** Below 20 ℃ a home is too cold. */
const levelOf = (temperature: unknown) => (Number(temperature) < 20 ? 1 : Number(temperature) <= 22 ? 2 : 3)

/**
 * The values are derived from department ids and positions through pick, not from a random source.
 */
function samples(): Partial<Home>[] {
  const communities = departments.filter(({ deptLevel, deptShowTree }) => deptLevel === 5 && deptShowTree)
  return communities.flatMap(({ deptId, name, fullName }, place) =>
    Array.from({ length: 2 + pick(3, deptId) }, (_, home): Partial<Home> => {
      // The district named in the full name decides the company; whatever lies in neither of the
      // two goes to the third.
      const company = fullName.includes('湖滨区') ? 0 : fullName.includes('东岭区') ? 1 : 2
      // Steps of half a degree from 17.5. A pick of 5 gives 20 and level 2, a pick of 9 gives 22
      // and still level 2, a pick of 10 gives 22.5 and level 3.
      const indoorTemperature = 17.5 + pick(14, deptId, home, 3) / 2
      // The remainder keeps the index within the list; adding the place lets neighbouring
      // communities start with different estates.
      const estate = estates[(place + home) % estates.length]!
      return {
        surveyTime: daysFrom(-1 - pick(40, deptId, home), '10:00:00'),
        deptId,
        communityName: estate,
        heatingCompanyId: company + 1,
        heatingCompanyName: companies[company],
        username: users[(place * 3 + home) % users.length],
        phone: `1390004${String(place * 10 + home).padStart(4, '0')}`,
        address: `${name}${estate}${home + 1}号楼${(place % 6) + 1}0${home + 1}`,
        indoorTemperature,
        houseType: ['正常', '边顶底', '悬空房'][pick(3, deptId, home, 5)],
        temperatureLevel: levelOf(indoorTemperature),
      }
    }),
  )
}

/** Measured homes; whatever the boards count is found in their list. */
export default (server: Server) => {
  const folder = 'views/cityservice/heating'
  server.menu('数据看板', [['供热专项', 'heat', 'red', `${folder}/cockpit/index`, 'signedIn']], { city: true })
  server.menu('日常工作', [['供暖问卷调查', 'heat', 'orange', `${folder}/questionnaires/index`, 'signedIn']], {
    city: true,
  })
  // Runs on adding and on changing, because the counts select by the stored level and would drift
  // from the temperature otherwise.
  const derive = (row: Home) => void (row.temperatureLevel = levelOf(row.indoorTemperature))
  server.table<HeatingCompany & { type: string }>('cityservice/heatingcompany', {
    see: 'city',
    rows: companies.map((companyName) => ({ companyName, type: 'firstLevel' })),
  })
  const base = 'cityservice/heatingquestionnaires'
  const homes = server.table<Home>(base, {
    see: 'city',
    add: 'city',
    change: 'city',
    delete: 'city',
    fixed: ['temperatureLevel'],
    persons: [['username', 'phone']],
    filters: { deptId: ({ deptId }, id) => isWithin(deptId, id) },
    adding: derive,
    changing: derive,
    rows: samples().toSorted((one, other) => String(other.surveyTime).localeCompare(String(one.surveyTime))),
  })

  const levels = [1, 2, 3] as const
  // Counts through the same select that takes filters and user, rather than over the raw rows as
  // deptRanking does.
  server.city.get(`${base}/allStatistics`, ({ user }) =>
    levels.map((temperatureLevel) => ({ temperatureLevel, num: homes.select({ temperatureLevel }, user).length })),
  )
  /** The districts and the city's own offices stand at the top; places without a measured home are left out. */
  server.city.get(`${base}/deptRanking`, () => {
    // Keyed by department id; the three numbers stand in the order of the levels, so level 1 is at
    // index 0.
    const counts = new Map<number, [cold: number, fair: number, warm: number]>()
    // A home counts for every place on its path, so one cold home in a community also adds one to
    // the departments above it.
    for (const { deptId, temperatureLevel } of homes.rows.map(plain))
      for (const place of pathTo(deptId)) {
        const count = counts.get(place.deptId) ?? [0, 0, 0]
        count[temperatureLevel - 1]!++
        counts.set(place.deptId, count)
      }
    // Starting from the departments keeps their order in the result. Having a count is checked
    // here, which is why the lookup below can do without a check.
    return departments
      .filter(({ deptId, deptLevel }) => deptLevel > 2 && counts.has(deptId))
      .map(({ deptId, name, parentId, deptLevel }): HeatingDeptRankRow => {
        const [tempLevel1, tempLevel2, tempLevel3] = counts.get(deptId)!
        // The part of cold homes among all measured ones: counts of 1, 2 and 1 hand over 1 of 4.
        // The sum is at least 1, as a place enters the map only with a home.
        const pre = share(tempLevel1, tempLevel1 + tempLevel2 + tempLevel3)
        // Level 3 is hung under 1, whatever its real parent is, so that these rows form the top of
        // the tree.
        return { deptId, name, parentId: deptLevel === 3 ? 1 : parentId, tempLevel1, tempLevel2, tempLevel3, pre }
      })
  })
  server.city.get(`${base}/companyRanking`, ({ user }) => ({
    data: companies.map((name, place): HeatingCompanyRankRow => {
      const heatingCompanyId = place + 1
      // The order of levels fixes which count becomes t1, t2 and t3.
      const [t1, t2, t3] = levels.map(
        (temperatureLevel) => homes.select({ heatingCompanyId, temperatureLevel }, user).length,
      ) as [number, number, number]
      return { heatingCompanyId, name, t1, t2, t3 }
    }),
  }))
}
