/*
 * Supplies the lawyers' directory with its fields of law, firms, profiles and past ratings. Each
 * profile joins two sources: the account found by username, which gives name and contact, and the
 * professional details written here. The average score is computed from the single ratings, so the
 * profiles and the exported list of ratings agree.
 */
import type { LawyerProfile } from '../../../src/api/cityservice/legalservicelawyer'
import { people, userOf } from '../../city/people'

/**
 * The first two digits of a code name its group: '0103' belongs to '01'. The profiles derive the
 * group by cutting the code, so a new code must begin with that of its group.
 */
export const business = {
  '01': '民事',
  '0101': '婚姻家庭',
  '0102': '劳动纠纷',
  '0103': '房屋租赁',
  '0104': '交通事故',
  '0105': '邻里纠纷',
  '02': '刑事',
  '0201': '刑事辩护',
  '0202': '刑事自诉',
  '03': '商事',
  '0301': '合同纠纷',
  '0302': '公司事务',
  '04': '行政',
  '0401': '行政复议',
  '0402': '征地拆迁',
}

export const lawFirms = [
  { value: 1, label: '澜川明理律师事务所' },
  { value: 2, label: '湖滨正衡律师事务所' },
  { value: 3, label: '澜川市法律援助中心' },
]

/**
 * Start of each district's path; a lawyer who serves several districts has the paths joined with
 * semicolons.
 */
const here = '内蒙古自治区->澜川市->'

/**
 * The keys are usernames and must exist among the city's people. The fields categories and rates
 * are raw material: they are taken out below and don't appear in the profile under these names.
 */
const about: Record<string, Partial<LawyerProfile> & { categories: string[]; rates: number[] }> = {
  lawyer: {
    categories: ['0101', '0102', '0103', '0401'],
    rates: [5, 5, 5, 4],
    lawfirmId: 3,
    lawfirmJob: '副主任',
    practicingCertificateType: '法律援助律师',
    jobtitle: '三级律师',
    qualificationCertificate: 'A20121530010207',
    state: 1,
    helpCount: 326,
    serviceExpertise: '婚姻家庭、劳动争议，擅长调解结案',
    rangesService: `${here}湖滨区;${here}东岭区;`,
    honor: '2025年度澜川市优秀法律援助律师',
    weichat: 'hejing-lawyer',
  },
  lawyer2: {
    categories: ['0104', '0201', '0202'],
    rates: [5, 4, 4],
    lawfirmId: 1,
    lawfirmJob: '合伙人',
    practicingCertificateType: '专职律师',
    jobtitle: '二级律师',
    qualificationCertificate: 'A20081530010118',
    state: 1,
    helpCount: 214,
    serviceExpertise: '交通事故赔偿、刑事辩护',
    rangesService: `${here}湖滨区`,
  },
  lawyer3: {
    categories: ['0301', '0302'],
    rates: [4, 4, 3],
    lawfirmId: 2,
    practicingCertificateType: '专职律师',
    helpCount: 87,
    serviceExpertise: '买卖合同、企业用工与公司设立',
    rangesService: `${here}东岭区;${here}青禾县`,
  },
  lawyer4: {
    categories: ['0101', '0105'],
    rates: [],
    lawfirmId: 2,
    practicingCertificateType: '实习律师',
    helpCount: 0,
  },
  lawyer5: {
    categories: ['0402', '0401', '0103'],
    rates: [5, 4],
    lawfirmId: 1,
    practicingCertificateType: '专职律师',
    jobtitle: '四级律师',
    helpCount: 52,
    serviceExpertise: '征地拆迁补偿、行政复议',
    rangesService: `${here}青禾县`,
  },
}

/** With one decimal; 0 where nobody has rated. */
export const average = (rates: number[]) =>
  Math.round((10 * rates.reduce((sum, rate) => sum + rate, 0)) / (rates.length || 1)) / 10

/**
 * Defaults come before the spread, so the details above win: state is 1 where it is given and
 * stays 0 for the others. Ratings of 5, 5, 5, 4 sum to 19; 190 / 4 = 47.5 is rounded to 48 and
 * gives 4.8. No ratings give 0, as the divisor is then 1. The code '0104' becomes the pair
 * ["01","0104"], stored as JSON text, which the directory's filter searches.
 */
export const lawyers = Object.entries(about).map(([username, { categories, rates, ...lawyer }]) => {
  // An unknown username makes this line throw while the module loads.
  const { userId, deptId, nickname, phone, sex } = people.find((one) => one.username === username)!
  return {
    userId,
    deptId,
    name: nickname,
    phone,
    sex: sex === '女' ? '2' : '1',
    state: 0,
    practiceStatus: 1,
    rateAvg: average(rates),
    businessExpertise: JSON.stringify(categories.map((code) => [code.slice(0, 2), code])),
    ...lawyer,
  } as LawyerProfile
})

/** Of consultations that are long closed. */
export const ratings = Object.entries(about).flatMap(([username, { rates }]) =>
  rates.map((rate) => ({ consuleId: 0, lawyerId: userOf(username), rate })),
)
