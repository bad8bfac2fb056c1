/*
 * Lays out a flat list of administrative divisions, parents before children, from a table of real
 * provinces and the streets and communities of the sample city. Each entry points to its parent by
 * code, and the lookups below search that list by the full 12 digits. The list is built once, on
 * import.
 */
import type { DmItem } from '../../src/api/admin/dict'
import { city, places, province } from './places'

type Division = Required<DmItem>

/** Every province with its code, its first city and some of that city's counties: enough to give a native place. */
const country = `
11 北京市 市辖区 东城区 西城区 朝阳区 丰台区 海淀区
12 天津市 市辖区 和平区 河东区 河西区 南开区 滨海新区
13 河北省 石家庄市 长安区 桥西区 新华区 裕华区
14 山西省 太原市 小店区 迎泽区 杏花岭区 万柏林区
15 内蒙古自治区 呼和浩特市 新城区 回民区 玉泉区 赛罕区
21 辽宁省 沈阳市 和平区 沈河区 大东区 铁西区
22 吉林省 长春市 南关区 宽城区 朝阳区 绿园区
23 黑龙江省 哈尔滨市 道里区 南岗区 道外区 香坊区
31 上海市 市辖区 黄浦区 徐汇区 静安区 浦东新区
32 江苏省 南京市 玄武区 秦淮区 建邺区 鼓楼区
33 浙江省 杭州市 上城区 拱墅区 西湖区 滨江区
34 安徽省 合肥市 瑶海区 庐阳区 蜀山区 包河区
35 福建省 福州市 鼓楼区 台江区 仓山区 晋安区
36 江西省 南昌市 东湖区 西湖区 青云谱区 红谷滩区
37 山东省 济南市 历下区 市中区 槐荫区 历城区
41 河南省 郑州市 中原区 二七区 金水区 惠济区
42 湖北省 武汉市 江岸区 江汉区 武昌区 洪山区
43 湖南省 长沙市 芙蓉区 天心区 岳麓区 雨花区
44 广东省 广州市 荔湾区 越秀区 海珠区 天河区
45 广西壮族自治区 南宁市 兴宁区 青秀区 江南区 西乡塘区
46 海南省 海口市 秀英区 龙华区 琼山区 美兰区
50 重庆市 市辖区 渝中区 江北区 沙坪坝区 九龙坡区
51 四川省 成都市 锦江区 青羊区 武侯区 成华区
52 贵州省 贵阳市 南明区 云岩区 花溪区 观山湖区
53 云南省 昆明市 五华区 盘龙区 官渡区 西山区
54 西藏自治区 拉萨市 城关区 堆龙德庆区 达孜区
61 陕西省 西安市 新城区 碑林区 雁塔区 未央区
62 甘肃省 兰州市 城关区 七里河区 安宁区
63 青海省 西宁市 城东区 城中区 城西区
64 宁夏回族自治区 银川市 兴庆区 西夏区 金凤区
65 新疆维吾尔自治区 乌鲁木齐市 天山区 沙依巴克区 新市区`

const two = (number: number) => String(number).padStart(2, '0')
/**
 * Codes grow as short prefixes and are filled up only when stored: `15` becomes `150000000000`.
 */
const full = (code: string) => code.padEnd(12, '0')

function lay(): Division[] {
  const all: Division[] = []
  // Returns the short code, not the stored one, so that the caller can append the next level to
  // it. Without a parent the upper code is `0`.
  const add = (code: string, dmName: string, above = '') => {
    all.push({ dmCode: full(code), dmName, dmUplv: above ? full(above) : '0' })
    return code
  }
  for (const line of country.trim().split('\n')) {
    const [code = '', region = '', capital = '', ...counties] = line.split(' ')
    add(code, region)
    const cityCode = add(`${code}01`, capital, code)
    // Counts from 02, so the first county of `1101` gets `110102`.
    counties.forEach((county, index) => add(`${cityCode}${two(index + 2)}`, county, cityCode))
    if (region !== province) continue
    const ownCity = add(`${code}30`, city, code)
    Object.entries(places).forEach(([district, streets], districtIndex) => {
      const districtCode = add(`${ownCity}${two(districtIndex + 2)}`, district, ownCity)
      Object.entries(streets).forEach(([street, communities], streetIndex) => {
        // Streets and communities take three digits each: `153002` leads to `153002001` and then
        // `153002001001`, which fills the 12.
        const streetCode = add(`${districtCode}0${two(streetIndex + 1)}`, street, districtCode)
        communities.forEach((name, index) => add(`${streetCode}0${two(index + 1)}`, name, streetCode))
      })
    })
  }
  return all
}

/** Administrative divisions by 12-digit code: province, city, county, street or town, community or village. */
export const divisions = lay()

export const division = (code: string) => divisions.find(({ dmCode }) => dmCode === code)
export const divisionsBelow = (code: string) => divisions.filter(({ dmUplv }) => dmUplv === code)

/** From the province down to the division itself. */
export function divisionPath(code: string): Division[] {
  // Climbs by parent code and ends at `0`, which no division has. An unknown code gives an empty
  // path.
  const found = division(code)
  return found ? [...divisionPath(found.dmUplv), found] : []
}
