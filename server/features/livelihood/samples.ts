/** Stages: not accepted, in handling, overdue, and finished as solved or unsolved. */
type Stage = 'new' | 'running' | 'late' | 'solved' | 'unsolved'

/**
 * One line of the table below, before problemOf makes a full record of it.
 */
export interface Sample {
  /** Where it arose, and which department handles it. The city's own offices handle what concerns no single district. */
  area: string
  /**
   * Has to be one of the offices listed in the staff table of the records, which supplies its
   * reporter and handler.
   */
  office: string
  stage: Stage
  /**
   * Must fit the stage. The deadline is 30 days after the report, so late needs more than 30 and
   * running fewer.
   */
  daysAgo: number
  /** Type by level, the widest first. */
  types: string[]
  text: string
  /**
   * Left out for problems that aren't finished, which have a dash in its column.
   */
  rating?: '非常满意' | '满意' | '不满意'
}

/**
 * Columns are area, office, stage, days, rating, types and text, with one space between them.
 * Types are joined by hyphens, so neither a space nor a further hyphen may stand inside a name.
 */
const lines = `
杨柳社区 湖滨区 solved 41 满意 住房保障-物业服务-电梯维修 3号楼电梯反复停运，七楼以上老人出行困难
澜川市 澜川市城市管理局 solved 38 非常满意 市政设施-道路管网-排水堵塞 火车站下穿通道雨后积水，两天不退
晨光社区 湖滨区 running 6 - 住房保障-物业服务-电梯维修 电梯年检过期，物业迟迟没有安排
澜川市 澜川市城市管理局 running 4 - 市政设施-环境卫生-垃圾清运 人民路夜市散场后垃圾桶不够用
澜川市 澜川市公安局 late 33 - 社会治安-交通秩序-占道停车 望湖公园游客车辆占满消防通道
渔港社区 湖滨区 new 1 - 就业社保-劳动报酬-拖欠工资 船坞临时工两个月工资没有结清
碧波社区 湖滨区 solved 52 满意 教育医疗-基层医疗-看病不便 社区卫生站周末没有人值班
澜川市 澜川市城市管理局 unsolved 60 不满意 市政设施-道路管网-路面破损 学府路路面坑洼，修补后又开裂
文昌社区 湖滨区 running 9 - 教育医疗-义务教育-课后托管 双职工家庭孩子放学后没有人看护
澜川市 澜川市司法局 solved 47 满意 就业社保-劳动报酬-拖欠工资 连锁餐馆关门，多家分店服务员工资没有着落
崇德社区 湖滨区 new 2 - 住房保障-老旧改造-屋面漏水 顶楼六户屋面漏水，要求纳入改造
梅岭社区 东岭区 solved 35 非常满意 住房保障-老旧改造-屋面漏水 楼顶防水老化，雨天室内渗水
松涛社区 东岭区 running 11 - 市政设施-环境卫生-油烟扰民 一楼饭店油烟直排居民楼道
澜川市 澜川市城市管理局 late 40 - 市政设施-道路管网-路灯不亮 清泉路北段路灯半年不亮
澜川市 澜川市公安局 solved 29 满意 社会治安-交通秩序-占道停车 出租车在站前广场外占道揽客
铁路社区 东岭区 unsolved 58 不满意 住房保障-房产登记-办证历史遗留 铁路家属楼二十年没有办下房产证
新华社区 东岭区 running 3 - 就业社保-社会保险-异地转移 退役人员社保关系转不进来
澜川市 澜川市司法局 running 8 - 社会治安-邻里矛盾-噪音扰民 多个小区反映楼下棋牌室营业到凌晨
长乐社区 东岭区 new 0 - 教育医疗-基层医疗-药品短缺 慢性病常用药社区医院经常缺货
南街社区 青禾县 solved 44 满意 市政设施-环境卫生-垃圾清运 集市散场后垃圾隔夜清运
北街社区 青禾县 running 5 - 市政设施-道路管网-排水堵塞 主街下水井返水，商户门口有异味
东风村 青禾县 late 36 - 农业农村-农田水利-渠道淤塞 三社灌溉渠淤塞，春灌赶不上
石桥村 青禾县 solved 31 非常满意 农业农村-农村道路-桥梁加固 进村石桥护栏断裂，校车不敢通行
大湾村 青禾县 unsolved 63 不满意 农业农村-土地承包-面积不符 承包合同面积与实际相差两亩
杏花村 青禾县 solved 26 满意 教育医疗-基层医疗-看病不便 村卫生室没有医生，看病要走八公里
上河村 青禾县 running 7 - 农业农村-农田水利-渠道淤塞 上游养殖场排水进入灌溉渠
白杨村 青禾县 new 1 - 农业农村-农村道路-路灯照明 学校到村口一段路没有照明
澜川市 澜川市公安局 solved 22 满意 社会治安-交通秩序-夜间飙车 滨河南路夜间有摩托车飙车`

/**
 * The trim is needed: the text starts with a line break, which would otherwise become a sample
 * with an empty area.
 */
export const problems = lines
  .trim()
  .split('\n')
  .map((line): Sample => {
    // Splits at each space and keeps seven parts, so a space inside the description would cut off
    // the rest of it. The first line gives 41 days, 满意, three types and the text about the lift.
    const [area = '', office = '', stage, days, rating, types = '', text = ''] = line.split(' ')
    return {
      area,
      office,
      stage: stage as Stage,
      daysAgo: Number(days),
      rating: rating === '-' ? undefined : (rating as Sample['rating']),
      types: types.split('-'),
      text,
    }
  })

/** Area, task force, who leads it, problem, measure. */
export const rules: string[][] = [
  ['湖滨区', '住房保障专班', '于海波', '物业更换没有过渡机制', '由街道指定应急物业，期限六个月'],
  ['东岭区', '市政设施专班', '曾国兴', '道路养护分属三个部门', '明确一路一牌一责任人'],
  ['青禾县', '农业农村专班', '田守义', '灌溉渠管护没有经费来源', '把管护费列入乡镇预算'],
  ['澜川市城市管理局', '市政设施专班', '程立民', '路灯维修资金按季拨付，应急抢修资金跟不上', '设立二十万元急修周转金'],
  ['澜川市公安局', '社会治安专班', '武建国', '景区停车与消防通道执法交叉', '建立联合巡查表'],
]
/**
 * Has the same columns as the rules above, since archiveOf reads both by position.
 */
export const legacies: string[][] = [
  ['东岭区', '房产登记专班', '曾国兴', '铁路家属楼没有办理房产证', '补办规划手续，分批登记'],
  ['湖滨区', '老旧改造专班', '于海波', '崇德社区六栋楼没有维修基金', '争取改造资金，居民补交部分'],
  ['青禾县', '土地承包专班', '田守义', '大湾村承包面积与台账不符', '重新丈量并公示'],
  ['澜川市司法局', '劳动报酬专班', '苗秀华', '已注销企业拖欠工资', '先行调解，困难职工申请救助'],
]
