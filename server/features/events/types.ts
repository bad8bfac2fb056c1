import type { EventType } from '../../../src/api/cityservice/eventtype'
import type { Server } from '../../core/server'

/** A text describes a type that has none below it. */
interface Branch {
  [name: string]: string | Branch
}

const kinds: Record<string, [icon: string, colour: string, below: Branch]> = {
  民生事项: [
    'icon-city',
    '#f4640c',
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
}

function typesOf(name: string): Partial<EventType>[] {
  const [icon, iconColor, below] = kinds[name]!
  const types: EventType[] = []
  function add(typeName: string, content: string | Branch, above?: EventType) {
    const id = (Object.keys(kinds).indexOf(name) + 1) * 100 + types.length
    const typeCode = above ? `${above.typeCode}-${typeName}` : typeName
    const type: EventType = {
      id,
      pid: above?.id ?? 0,
      typeName,
      typeCode,
      fullCode: above ? `${typeCode},${above.fullCode}` : typeCode,
      fullId: above ? `${id},${above.fullId}` : String(id),
      remark: typeof content === 'string' ? content : '',
      icon,
      iconColor,
    }
    types.push(type)
    if (typeof content !== 'string') for (const [one, rest] of Object.entries(content)) add(one, rest, type)
  }
  add(name, below)
  return types
}

/** How events are sorted: a tree for each kind. */
export default (server: Server) => {
  server.table<EventType>('cityservice/eventtype', {
    rows: Object.keys(kinds).flatMap(typesOf),
    see: 'everyone',
    add: 'nobody',
    change: 'nobody',
    filters: { typeCode: ({ fullCode }, code) => fullCode.split(',').includes(code) },
  })
}
