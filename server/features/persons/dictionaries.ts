import type { Server } from '../../core/server'

const numbered = (names: string) => Object.fromEntries(names.split(' ').map((name, index) => [index + 1, name]))

const dictionaries = {
  // Of every person.
  zdrhyz: '人户一致 人在户不在 户在人不在 空挂户',
  zdrhqk: '常住人员 家庭成员 租住人员 寄住人员',
  zdhjxx: '本地户籍 外地户籍 集体户口',
  jfxx: '独生子女家庭 计划生育特殊家庭 农村奖励扶助',
  zdjfxx: '独生子女家庭 计划生育特殊家庭 农村奖励扶助',
  zdsbxx: '城镇职工 城乡居民 灵活就业 未参保',
  zdlrqk: '独居 与配偶同住 子女在外地 失能半失能',
  zdzxyy: '死亡 迁出 出国定居 参军',
  // The floating population, those left behind and those from abroad.
  zdlryy: '务工 就学 经商 投靠亲属 随迁 其他',
  zdzslx: '租赁房屋 单位宿舍 工地工棚 自购房屋 亲友家中',
  zdbzlx: '居住证 暂住登记 未办理',
  zdlsry: '留守儿童 留守妇女 留守老人',
  // Drug users and persons at risk of AIDS.
  zdxdlx: '传统毒品 合成毒品 新精神活性物质',
  zdgkqk: '社区戒毒 社区康复 强制隔离戒毒 已戒断三年',
  zdgrtj: '血液传播 性传播 母婴传播 不详',
  zdgzlx: '重点关注 一般关注 解除关注',
  // Key youth.
  zdrylx: '不在学无职业 有不良行为 流浪乞讨 服刑人员子女 农村留守',
  zdjtqk: '父母双全 单亲 孤儿 父母服刑 监护缺失',
  zdbfsd: '心理疏导 学业辅导 技能培训 经济救助',
  // Patients with severe mental disorders.
  zdjtjjqk: '一般 困难 特困 较好',
  zdmqzdlx: '精神分裂症 偏执性精神病 分裂情感性障碍 双相情感障碍 癫痫所致精神障碍',
  zdmqwxdj: '0级 1级 2级 3级 4级 5级',
  zdzlqk: '规律服药 间断服药 住院治疗 未治疗',
  zdzyzlyy: '病情复发 存在危险行为 家属要求 政府安排 未住院',
  zdglry: '社区医生 社区民警 网格员 民政专干',
  zdbfqk: '已落实监护补助 定期随访 纳入救助 暂无',
  // Released prisoners.
  zdyzm: '盗窃 故意伤害 诈骗 交通肇事 寻衅滋事 其他',
  zdwxxpg: '低风险 中风险 高风险',
  zdxjqk: '已衔接 未衔接 失联',
  zdazqk: '自主就业 参加培训 企业安置 未安置',
  // Persons under community correction.
  zdjzlb: '管制 缓刑 假释 暂予监外执行',
  zdjsfs: '自行报到 监所移交 法院移交',
  zdssqk: '无 吸毒史 脱逃史 自杀史 袭警史',
  zdsanseqk: '无 涉枪 涉爆 涉黑恶',
  zdjzxzrylx: '司法所工作人员 社区干部 社会工作者 家庭成员 志愿者',
}

export default (server: Server) => {
  for (const [name, entries] of Object.entries(dictionaries)) server.dict(name, numbered(entries))
  server.codeTable('dmxiduyuanyin', numbered('好奇 交友不慎 逃避现实 治病 其他'))
  server.codeTable('dmxiduhouguo', numbered('身体损害 家庭破裂 失业 精神障碍 违法犯罪'))
}
