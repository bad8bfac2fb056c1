/*
 * Registers the schools of the city, with their menu entry, the dictionary of school kinds and
 * sample rows. Each sample is a short tuple that school expands into a full record, taking the
 * place names from the department tree and deriving numbers and contacts from the position in the
 * list. The rows therefore come out the same at each start.
 */
import type { School } from '../../../src/api/halvet/dxhvxuexiao'
import { deptOf, pathTo } from '../../city/departments'
import type { Server } from '../../core/server'

/**
 * The position gives the stored code, counted from 1, both in the dictionary and in school, so new
 * kinds belong at the end.
 */
const kinds = ['幼儿园', '小学', '初级中学', '九年一贯制学校', '高级中学', '中等职业学校', '特殊教育学校']

type Sample = [name: string, community: string, kind: string, pupils: number, principal: string]
const samples: Sample[] = [
  ['柳荫街小学', '杨柳社区', '小学', 1260, '许文清'],
  ['荷塘幼儿园', '荷塘社区', '幼儿园', 218, '姜晓燕'],
  ['澜川市第一中学', '春晖社区', '高级中学', 2480, '蒋正华'],
  ['晨光实验学校', '晨光社区', '九年一贯制学校', 1735, '沈立平'],
  ['望湖路小学', '望湖社区', '小学', 960, '白雪松'],
  ['渔港幼儿园', '渔港社区', '幼儿园', 146, '温丽君'],
  ['书院中学', '书院社区', '初级中学', 1340, '段志宏'],
  ['文昌小学', '文昌社区', '小学', 1082, '顾雅琴'],
  ['澜川市启聪学校', '崇德社区', '特殊教育学校', 94, '毛慧敏'],
  ['梅岭中学', '梅岭社区', '初级中学', 876, '万里鹏'],
  ['松涛幼儿园', '松涛社区', '幼儿园', 172, '江小兰'],
  ['站前职业技术学校', '站前社区', '中等职业学校', 1520, '龙海生'],
  ['青禾县第二小学', '南街社区', '小学', 742, '汤国强'],
  ['石桥镇中心学校', '石桥村', '九年一贯制学校', 613, '史春梅'],
  ['白杨乡中心小学', '白杨村', '小学', 187, '钟卫东'],
]

/**
 * Two digits are filled up: order 1 gives 13900000301. The 15 samples use 1 to 60, four each, so
 * no number repeats; beyond 99 the number would grow a digit.
 */
const phone = (order: number) => `139000003${String(order).padStart(2, '0')}`

/**
 * The community has to be a known department and the kind one of kinds; an unlisted kind would be
 * stored as '0'.
 */
function school([xuexiaoName, community, kind, pupils, principal]: Sample, index: number): Partial<School> {
  // The last three steps of the path are district, street and community, however many stand above
  // them.
  const [district, street, place] = pathTo(deptOf(community))
    .slice(-3)
    .map(({ name }) => name)
  // For the first sample, index 0 with 1260 pupils of a 小学, the house number is 8, the kind '2',
  // and the guards are 1260 / 250 rounded up to 6, plus 1, so 7. The remainders let the short
  // lists of names repeat.
  return {
    deptId: deptOf(community),
    deptName: `${street},${place}`,
    xuexiaoName,
    xuexiaoAddress: `${street}学府路${index * 6 + 8}号`,
    xuexiaoBanxueType: String(kinds.indexOf(kind) + 1),
    jiaoyuxingzhengbumen: `${district}教育局`,
    xueshengRenshu: pupils,
    xiaozhangName: principal,
    xiaozhangTel: phone(index * 4 + 1),
    anbaoLeaderName: ['傅建军', '苗长青', '葛明亮'][index % 3],
    anbaoLeaderTel: phone(index * 4 + 2),
    anbaoManagerName: ['齐铁山', '尹大海', '雷振国', '贺小军'][index % 4],
    anbaoManagerTel: phone(index * 4 + 3),
    anbaoRenshu: Math.ceil(pupils / 250) + 1,
    zhianManagerName: ['施红兵', '牛志刚'][index % 2],
    zhianManagerTel: phone(index * 4 + 4),
    address: `${street}${place}`,
  }
}

export default (server: Server) => {
  server.menu('信息登记', [['学校', 'school', 'blue', 'views/halvet/school/schoolIndex', 'signedIn']], { city: true })
  server.dict('zdxxbxlx', Object.fromEntries(kinds.map((name, index) => [index + 1, name])))
  // Each pair under persons joins a name column with the telephone column of the same person.
  server.table<School>('halvet/dxhvxuexiao', {
    see: 'city',
    add: 'city',
    change: 'city',
    delete: 'city',
    persons: [
      ['xiaozhangName', 'xiaozhangTel'],
      ['anbaoLeaderName', 'anbaoLeaderTel'],
      ['anbaoManagerName', 'anbaoManagerTel'],
      ['zhianManagerName', 'zhianManagerTel'],
    ],
    finds: { name: ['xuexiaoName'] },
    rows: samples.map(school),
  })
}
