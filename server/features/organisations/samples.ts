/*
 * Builds the sample rows of two registers, enterprises in one and associations and places in the
 * other, from short tuples. Each tuple holds what differs between rows; everything else is derived
 * from its position in the list, so reordering or inserting entries changes phone numbers, codes,
 * dates and managers of those behind it. Associations and places share a set of basic fields and
 * then add or override their own. The rows are computed once, when the module loads.
 */
import type { EconomicOrg } from '../../../src/api/citydata/dxjcfeigongyouzhijj'
import type { SocialOrg } from '../../../src/api/citydata/dxjcfeigongyouzhish'
import { deptOf } from '../../city/departments'
import { idNumber } from '../../city/people'

const stored = (name: string) => `/admin/sys-file/sample/${name}.jpg`
/**
 * Without a name the result is an empty string, not an empty JSON list.
 */
const asList = (name?: string) => (name ? JSON.stringify([{ fileType: 'image/jpg', url: stored(name) }]) : '')
/**
 * Padding to four digits keeps numbers at eleven: phone(1000) is 13900001000. Callers add their
 * position to a base such as 1100 or 2200, so a list must stay under a hundred entries for the
 * bases not to run into each other.
 */
const phone = (order: number) => `1390000${String(order).padStart(4, '0')}`
/**
 * Five padded digits and a last digit taken from the order give 18 characters: order 20 ends in
 * 00020K0.
 */
const creditCode = (order: number) => `91153002MA0${String(order).padStart(5, '0')}K${order % 10}`
const at = (community: string) => ({ deptId: deptOf(community), deptName: community })
/**
 * Wraps round at the end of the list: with ten managers, index 10 gives the first one again. The
 * list must not be empty, as index % 0 finds nothing.
 */
const one = <Item>(list: Item[], index: number) => list[index % list.length]!

const managers = ['冷志坚', '鲁玉芳', '苗建业', '乔美玲', '申国梁', '屠长青', '闻晓东', '邢桂芝', '严立新', '臧海燕']
const guards = ['包大勇', '丁铁柱', '耿长喜', '路建军']

/**
 * Values are positions counted from 1, as text, so a new entry belongs at the end if stored values
 * are to keep their meaning.
 */
export const partyOrganisations = ['柳荫街道两新组织联合党支部', '望湖街道商圈党支部', '站前街道物流行业党支部'].map(
  (label, index) => ({ value: String(index + 1), label }),
)

type Enterprise = [name: string, community: string, kind: number, staff: number, trade: string, photo?: string]
const known: Enterprise[] = [
  ['澜川暖居供热有限公司', '站前社区', 1, 168, '城市集中供热、供热设备维修', 'heating'],
  ['望湖游船旅游有限公司', '渔港社区', 1, 46, '水上观光、码头服务', 'river'],
  ['青禾绿源农业专业合作社', '东风村', 5, 73, '蔬菜种植、冷藏与配送', 'morning'],
  ['晨光印务有限公司', '晨光社区', 1, 32, '包装装潢印刷'],
  ['顺捷物流股份有限公司', '铁路社区', 2, 214, '道路货物运输、仓储', 'traffic'],
  ['梅岭化工涂料有限公司', '松涛社区', 1, 58, '水性涂料生产、危险化学品经营'],
  ['书香苑图书有限公司', '书院社区', 3, 11, '图书、文具零售', 'school'],
  ['荷塘人家餐饮有限公司', '荷塘社区', 1, 27, '餐饮服务'],
  ['云台机械制造有限公司', '云台社区', 1, 126, '农业机械制造、维修'],
  ['石桥杏花蜜业合作社', '杏花村', 5, 19, '蜂蜜加工与销售'],
  ['碧波软件技术合伙企业', '碧波社区', 4, 38, '软件开发、信息技术服务', 'evening'],
]

/**
 * The position feeds the dates and numbers too. The manager's birth year is 19 followed by 65 +
 * index, which stays a four-digit year for up to 35 entries. A trade that contains 危险 switches
 * isWeihua, yinhuanType and guanzhu together, so rewording a trade can change how the enterprise
 * is classed.
 */
export const enterprises = known.map(
  ([qiyeName, community, kind, staff, trade, photo], index): Partial<EconomicOrg> => {
    // Other head counts follow from this one: a staff of 168 gives 14 members, then 14 * 6 = 84
    // and 14 * 2 = 28 for the next two, while funvShuliang is a third of the staff, 56.
    const members = Math.floor(staff / 12)
    // One flag drives all five organisation fields and dzzType. It takes at least 48 staff: 46 /
    // 12 rounds down to 3 and gives '0', 58 gives 4 and '1'.
    const flag = members > 3 ? '1' : '0'
    return {
      ...at(community),
      photo: asList(photo),
      gridId: String((index % 4) + 1),
      qiyeCode: `1530020000${String(index + 1).padStart(5, '0')}`,
      qiyeName,
      qiyeType: String(kind),
      qiyeTel: phone(1000 + index),
      chenglitime: `${2004 + index}-0${(index % 9) + 1}-18`,
      fuzhename: one(managers, index),
      fuzhetel: phone(1100 + index),
      qiyeShuliang: staff,
      qiyeAddress: `${community}兴业路${index * 4 + 6}号`,
      workingarea: staff * 12,
      qiyeManagerCardtype: 0,
      qiyeManagerIdcard: idNumber(`19${65 + index}-04-1${index % 9}`, 300 + index, index % 2 ? '女' : '男'),
      qiyeManagerName: one(managers, index),
      qiyeManagerTel: phone(1100 + index),
      isfarendangyuan: String(index % 2),
      isdaibiao: index ? '0' : '1',
      qiyeZhibaoName: one(guards, index),
      qiyeZhibaoTel: phone(1200 + index),
      isWeihua: trade.includes('危险') ? '1' : '0',
      yinhuanType: trade.includes('危险') ? '5' : '1',
      guanzhu: trade.includes('危险') ? '0' : '2',
      isJubei: flag,
      isDangzu: flag,
      dangyuanShuliang: members,
      dzzType: flag === '1' ? '2' : '1',
      isGonghui: flag,
      gonghuiShuliang: members * 6,
      isGongqingtuan: flag,
      tuanyuanShuliang: members * 2,
      isFulian: flag,
      funvShuliang: Math.floor(staff / 3),
      isTezhong: '0',
      jingyingFanwei: trade,
      qiyejianjie: `${qiyeName}位于${community}，现有员工${staff}人。`,
      address: `${community}兴业路${index * 4 + 6}号`,
      remark: '',
    }
  },
)

/** What every record of the second register has, whatever it is. */
const basics = (name: string, community: string, index: number): Partial<SocialOrg> => ({
  ...at(community),
  name,
  xinyongDaima: creditCode(index),
  code: `MZ1530${100 + index}`,
  guanlijiguanCode: `15300${(index % 8) + 1}`,
  address: `${community}和平街${index * 2 + 1}号`,
  guanzhu: '2',
  laiyuan: '自筹',
  isJubei: '0',
  isJingwai: '0',
  isDangzu: '0',
  dangyuanShuliang: index % 4,
  isGonghui: '0',
  gonghuiShuliang: 0,
  isGongqingtuan: '0',
  tuanyuanShuliang: 0,
  isFulian: '0',
  funvShuliang: (index % 5) + 1,
  remark: '',
  farenName: one(managers, index + 3),
  farenTel: phone(2000 + index),
  farenAddress: `${community}${index + 1}号楼`,
  managerName: one(managers, index + 5),
  managerCardtype: '0',
  managerIdcard: idNumber(`19${70 + (index % 25)}-08-0${(index % 9) + 1}`, 330 + index, index % 2 ? '男' : '女'),
  managerTel: phone(2100 + index),
  qiyeZhibaoName: one(guards, index),
  qiyeZhibaoTel: phone(2200 + index),
})

type Social = [name: string, community: string, kind: string, photo?: string]
const associations: Social[] = [
  ['澜川市志愿者协会', '杨柳社区', '1', 'volunteers'],
  ['夕阳红老年合唱团', '荷塘社区', '1', 'evening'],
  ['晨曦社会工作服务中心', '晨光社区', '2', 'health'],
  ['望湖环保促进会', '望湖社区', '1', 'river'],
  ['书院街道法律服务所', '书院社区', '2', 'law'],
  ['青禾助学基金会', '南街社区', '3'],
]

/**
 * The basics are spread first because isDangzu is set there to '0' and must be overridden for the
 * first association. Only that one gets a dangzuId and a dangzuTime; the others have an empty text
 * and null. Positions are passed on from 1, so these six use the orders 1 to 6 for codes and
 * phones.
 */
export const social = associations.map(([name, community, zuzhiType, photo], index): Partial<SocialOrg> => ({
  ...basics(name, community, index + 1),
  zuzhiType,
  photo: asList(photo),
  tuBiao: '',
  chengliTime: `${2009 + index}-05-04`,
  pizhunTime: `${2009 + index}-06-01`,
  state: '正常',
  zhuzhiJianjie: `${name}面向${community}及周边居民开展公益服务。`,
  yuangongShu: 6 + index * 3,
  area: 80 + index * 25,
  isDangzu: index ? '0' : '1',
  dangzuId: index ? '' : '1',
  dangzuTime: index ? null : '2012-07-01',
  dzzType: '1',
  isdangYuan: '1',
  isdaiBiao: '0',
}))

/**
 * The kind is written to zuzhiType as it stands, and the photos are a list here, where an
 * association has at most one.
 */
type Place = [name: string, community: string, kind: string, photos?: string[]]
const collected: Place[] = [
  ['老陈修车铺', '杨柳社区', '4', ['traffic']],
  ['春晖便民超市', '春晖社区', '4'],
  ['渔港鲜鱼馆', '渔港社区', '4', ['river']],
  ['梅岭理发店', '梅岭社区', '4'],
  ['澜川市图书馆', '文昌社区', '5', ['school', 'evening']],
  ['湖滨区文化馆', '书院社区', '5'],
  ['青禾县农技推广站', '北街社区', '5', ['morning']],
  ['松涛寺', '松涛社区', '6'],
  ['站前清真寺', '站前社区', '6'],
  ['澜川市第一医院', '崇德社区', '7', ['health']],
  ['柳荫街道社区卫生服务中心', '杨柳社区', '7', ['health', 'grid']],
  ['石桥镇卫生院', '石桥村', '7'],
]

/**
 * Orders start at 20 to stay clear of the associations, which may therefore grow to 19 before
 * codes and phones repeat. Photos are paths joined by a bar instead of a JSON list: two names give
 * two paths with one bar between, none gives an empty string. The 41 in detailAddress keeps its
 * house number equal to that of address, since (index + 20) * 2 + 1 is index * 2 + 41.
 */
export const places = collected.map(([name, community, zuzhiType, photos = []], index): Partial<SocialOrg> => ({
  ...basics(name, community, index + 20),
  zuzhiType,
  photo: photos.map(stored).join('|'),
  gridId: String((index % 4) + 1),
  detailAddress: `${community}和平街${index * 2 + 41}号临街`,
}))
