/*
 * Fills the server with the choice lists used to describe a person, such as sex, health, family
 * relation, schooling and nationality. Short lists go in through dict and the coded tables through
 * codeTable, both under the name by which a form asks for them. The keys are what gets stored in
 * records, so a changed key orphans existing values, while a changed label only alters what is
 * read.
 */
import type { Server } from '../../core/server'

/**
 * The place in this list is the code, so a name inserted or moved shifts the codes of those after
 * it.
 */
const nations =
  '汉族 蒙古族 回族 藏族 维吾尔族 苗族 彝族 壮族 布依族 朝鲜族 满族 侗族 瑶族 白族 土家族 哈尼族 哈萨克族 傣族 黎族 傈僳族 佤族 畲族 高山族 拉祜族 水族 东乡族 纳西族 景颇族 柯尔克孜族 土族 达斡尔族 仫佬族 羌族 布朗族 撒拉族 毛南族 仡佬族 锡伯族 阿昌族 普米族 塔吉克族 怒族 乌孜别克族 俄罗斯族 鄂温克族 德昂族 保安族 裕固族 京族 塔塔尔族 独龙族 鄂伦春族 赫哲族 门巴族 珞巴族 基诺族'.split(
    ' ',
  )

/**
 * Pads with zeros on the left: code(1, 2) gives '01' and code(56, 2) gives '56'. A longer number
 * is not cut.
 */
const code = (number: number, digits: number) => String(number).padStart(digits, '0')

/** What is recorded of a person. */
export default ({ dict, codeTable }: Server) => {
  // Written as a list to keep 未知 last; an object would enumerate the key 0 before 1 and 2.
  dict('gender', [
    { value: '1', label: '男' },
    { value: '2', label: '女' },
    { value: '0', label: '未知' },
  ])
  // The health checkbox of the sample server form fetches its choices by this name.
  dict('zdjkzk', { 1: '健康或良好', 2: '一般或较弱', 3: '有慢性病', 4: '有生理缺陷', 5: '残疾' })
  // The quotes keep the leading zero; a bare 01 is not even valid in a module.
  dict('zdyhzgx', {
    '01': '本人',
    '02': '配偶',
    '03': '儿子',
    '04': '女儿',
    '05': '父亲',
    '06': '母亲',
    '07': '孙子、孙女',
    '08': '祖父、祖母',
    '09': '兄弟姐妹',
    '99': '其他',
  })
  dict('user_job', {
    1: '机关事业单位人员',
    2: '企业职工',
    3: '个体经营者',
    4: '务农人员',
    5: '教师',
    6: '医护人员',
    7: '学生',
    8: '离退休人员',
    9: '自由职业者',
    10: '其他',
  })

  codeTable('dmxingbie', { 1: '男', 2: '女', 0: '未知的性别', 9: '未说明的性别' })
  // Codes start at one, so index 0 becomes '01' for 汉族 and index 55 becomes '56' for 基诺族.
  codeTable('dmminzu', Object.fromEntries(nations.map((name, index) => [code(index + 1, 2), name])))
  // Given as rows because this table has two levels: 21, 22 and 23 name 20 as their parent in
  // dmUplv, and '0' marks the top.
  codeTable('dmhunyinzhuangtai', [
    { dmCode: '10', dmName: '未婚', dmUplv: '0' },
    { dmCode: '20', dmName: '已婚', dmUplv: '0' },
    { dmCode: '21', dmName: '初婚', dmUplv: '20' },
    { dmCode: '22', dmName: '再婚', dmUplv: '20' },
    { dmCode: '23', dmName: '复婚', dmUplv: '20' },
    { dmCode: '30', dmName: '丧偶', dmUplv: '0' },
    { dmCode: '40', dmName: '离婚', dmUplv: '0' },
    { dmCode: '90', dmName: '未说明的婚姻状况', dmUplv: '0' },
  ])
  codeTable('dmxueli', {
    10: '研究生',
    20: '大学本科',
    30: '大学专科',
    40: '中等专科',
    50: '技工学校',
    60: '高中',
    70: '初中',
    80: '小学',
    90: '文盲或半文盲',
  })
  codeTable('dmzhengzhimianmao', {
    '01': '中共党员',
    '02': '中共预备党员',
    '03': '共青团员',
    '04': '民主党派成员',
    '12': '无党派人士',
    '13': '群众',
  })
  codeTable('dmzongjiaoxinyang', {
    '00': '无宗教信仰',
    '10': '佛教',
    '20': '藏传佛教',
    '30': '道教',
    '40': '天主教',
    '50': '基督教',
    '60': '东正教',
    '70': '伊斯兰教',
    '99': '其他',
  })
  codeTable('dmzhiyeleibie', {
    10: '国家机关、党群组织、企业、事业单位负责人',
    20: '专业技术人员',
    30: '办事人员和有关人员',
    40: '商业、服务业人员',
    50: '农、林、牧、渔、水利业生产人员',
    60: '生产、运输设备操作人员及有关人员',
    70: '军人',
    80: '不便分类的其他从业人员',
  })
  // Letter keys keep the order in which they are written, so 其他 stays last.
  codeTable('dmguoji', {
    CHN: '中国',
    RUS: '俄罗斯',
    MNG: '蒙古',
    KOR: '韩国',
    JPN: '日本',
    USA: '美国',
    GBR: '英国',
    FRA: '法国',
    DEU: '德国',
    VNM: '越南',
    KAZ: '哈萨克斯坦',
    UKR: '乌克兰',
    IND: '印度',
    PAK: '巴基斯坦',
    THA: '泰国',
    MYS: '马来西亚',
    SGP: '新加坡',
    IDN: '印度尼西亚',
    PHL: '菲律宾',
    CAN: '加拿大',
    AUS: '澳大利亚',
    NZL: '新西兰',
    ITA: '意大利',
    ESP: '西班牙',
    BRA: '巴西',
    ZAF: '南非',
    NGA: '尼日利亚',
    EGY: '埃及',
    XXX: '其他',
  })
}
