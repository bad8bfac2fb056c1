/*
 * Flattens a nested literal of event types into rows and offers them as a table that everyone may
 * see. typesOf walks one kind from its root downwards, parent before children, and gives each row
 * the codes and ids of its ancestors as well as its own. The filter on typeCode reads that chain,
 * so a single code finds a type together with whatever lies below it.
 */
import type { Icon } from '../../../scripts/pictures/glyphs'
import type { EventType } from '../../../src/api/cityservice/eventtype'
import type { Server } from '../../core/server'

/** A text describes a type that has none below it. */
interface Branch {
  [name: string]: string | Branch
}

/**
 * Order matters here: ids are counted from the position of a kind and of the types within it. A
 * kind put in the middle shifts the ids of those after it, so new ones belong at the end.
 */
const kinds: Record<string, [icon: `icon-${Icon}`, colour: string, below: Branch]> = {
  民生事项: [
    'icon-city',
    '#ce4b00',
    {
      市政设施: '路灯、井盖、道路、护栏等损坏',
      环境卫生: '垃圾堆放、污水、异味',
      噪音扰民: '施工、商铺、广场的噪音',
      供水供电: '停水、停电、漏水',
      物业服务: '电梯、楼道、停车等物业问题',
      其他民生: '其他需要帮助的事情',
    },
  ],
  社会治安: [
    'icon-police',
    '#2f6fe4',
    {
      盗窃诈骗: '财物被盗、遇到诈骗',
      打架斗殴: '正在或可能发生的冲突',
      可疑人员: '陌生人徘徊、尾随',
      消防隐患: '堵塞通道、飞线充电',
    },
  ],
  信访事项: [
    'icon-complaint',
    '#7a55dc',
    { 征地拆迁: '补偿、安置', 劳动社保: '欠薪、社保', 涉法涉诉: '对裁判和执法的意见', 其他信访: '其他诉求' },
  ],
  矛盾纠纷: [
    'icon-mediation',
    '#12958a',
    {
      邻里纠纷: { 噪音纠纷: '楼上楼下的噪音', 漏水纠纷: '漏水造成的损失', 公共空间: '楼道、车位的使用' },
      家庭纠纷: { 婚姻纠纷: '夫妻之间的矛盾', 赡养纠纷: '老人的赡养和照料', 继承纠纷: '遗产的分配' },
      经济纠纷: { 借贷纠纷: '民间借款', 租赁纠纷: '房屋租赁和押金' },
    },
  ],
  营商环境: [
    'icon-company',
    '#d98a00',
    { 政策诚信: '政策没有兑现', 审批服务: '办事难、办事慢', 乱收费: '不合理的收费' },
  ],
  疫情防控: ['icon-health', '#1f9d60', { 聚集活动: '人员聚集', 防护用品: '防护用品的供应', 疫苗接种: '接种的问题' }],
  现场接访: ['icon-meeting', '#7a55dc', { 政策咨询: '来访了解政策', 反映问题: '来访反映问题', 求助: '来访请求帮助' }],
  便民热线: [
    'icon-phone',
    '#e0548a',
    { 民生事项: '热线转来的民生问题', 投诉举报: '热线转来的投诉', 咨询建议: '热线转来的咨询' },
  ],
  通用: [
    'icon-event',
    '#ce4b00',
    { 其他纠纷: '其他需要调解的事情', 随手拍: '路上看到的问题', 好人好事: '值得表扬的人和事' },
  ],
  事件类别: [
    'icon-grid',
    '#2f6fe4',
    { 安全隐患: '用电、燃气、消防隐患', 矛盾苗头: '可能激化的矛盾', 特殊群体: '需要关照的居民' },
  ],
  困难诉求: [
    'icon-company',
    '#d98a00',
    { 融资困难: '贷款难、贷款贵', 用工困难: '招工难、留人难', 用地用房: '场地、厂房的问题', 政策落实: '政策没有兑现' },
  ],
  人大代表建议: [
    'icon-award',
    '#e0483a',
    { 城乡建设: '道路、住房、环境', 教科文卫: '学校、医院、文化', 社会保障: '养老、就业、救助' },
  ],
  监督举报: [
    'icon-police',
    '#2f6fe4',
    { 举报: '对政法干警的举报', 政法干警评分: '对政法干警的评分', 意见建议: '对政法工作的建议' },
  ],
  监督保障: [
    'icon-safety',
    '#12958a',
    {
      基层监督: { 村务公开: '账目和事项没有公开', 集体资产: '集体资产的使用' },
      作风监督: { 推诿拖延: '办事推诿、拖延', 态度粗暴: '服务态度差' },
      营商环境: { 审批刁难: '多次补材料、来回跑', 违规收费: '没有依据的收费' },
      急难愁盼: { 生活困难: '临时遇到的困难', 就医就学: '看病、上学的难处' },
    },
  ],
}

/** Of those that people choose most; the others have the icon of their kind. */
const icons: Record<string, `icon-${Icon}`> = {
  环境卫生: 'icon-nature',
  噪音扰民: 'icon-complaint',
  供水供电: 'icon-power',
  物业服务: 'icon-house',
  其他民生: 'icon-more',
  盗窃诈骗: 'icon-money',
  打架斗殴: 'icon-safety',
  可疑人员: 'icon-people',
  消防隐患: 'icon-fire',
}

function typesOf(name: string): Partial<EventType>[] {
  const [icon, iconColor, below] = kinds[name]!
  const types: EventType[] = []
  function add(typeName: string, content: string | Branch, above?: EventType) {
    // The root of the first kind gets 100 and its first type 101; the second kind starts at 200.
    // The root counts too, so a kind has room for 100 rows before its ids run into those of the
    // next.
    const id = (Object.keys(kinds).indexOf(name) + 1) * 100 + types.length
    // The code is the whole path, as in 矛盾纠纷-邻里纠纷-噪音纠纷. That keeps 营商环境 below 监督保障 apart from the
    // kind of the same name.
    const typeCode = above ? `${above.typeCode}-${typeName}` : typeName
    const type: EventType = {
      id,
      pid: above?.id ?? 0,
      typeName,
      typeCode,
      fullCode: above ? `${typeCode},${above.fullCode}` : typeCode,
      fullId: above ? `${id},${above.fullId}` : String(id),
      remark: typeof content === 'string' ? content : '',
      icon: icons[typeName] ?? icon,
      iconColor,
    }
    // Pushed before its children are added: they take their ids from the length of the list, and
    // the first would otherwise get the id of its parent.
    types.push(type)
    if (typeof content !== 'string') for (const [one, rest] of Object.entries(content)) add(one, rest, type)
  }
  add(name, below)
  return types
}

/** How events are sorted: a tree for each kind. */
export default (server: Server) => {
  // The codes in fullCode are compared whole: 矛盾纠纷-邻里纠纷 finds itself and its three types, while
  // 邻里纠纷 alone finds nothing.
  server.table<EventType>('cityservice/eventtype', {
    rows: Object.keys(kinds).flatMap(typesOf),
    see: 'everyone',
    filters: { typeCode: ({ fullCode }, code) => fullCode.split(',').includes(code) },
  })
}
