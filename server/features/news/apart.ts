/*
 * Holds the articles that stand outside the general city news and turns them into rows of the same
 * table. Each entry names its model and its channel number; article builds the row, and the model
 * then replaces the default one. The set of model names goes along with the rows, and the news
 * list uses it to tell the two kinds apart: a model in the set selects its own articles, any other
 * name selects those whose model is not in it.
 */
import { article, type Article, type Source } from './articles'

/** Not among the city's news: what enterprises read, and about inspections. Each stands under its model and in a channel. */
const known: [typeModel: string, categoryId: number, source: Source][] = [
  [
    '国家级政策信息',
    40,
    {
      title: '小微企业减税降费政策要点',
      subTitle: '哪些企业可以享受、怎么享受',
      paragraphs: [
        '月销售额在起征点以下的小规模纳税人免征增值税，申报时系统自动减免，无需另外申请。',
        '小型微利企业的所得税按优惠税率计算，季度预缴时即可享受。',
      ],
      age: 20,
    },
  ],
  [
    '省级政策信息',
    40,
    {
      title: '自治区支持民营企业稳岗扩岗的八项措施',
      subTitle: '稳岗返还、社保补贴和培训补贴',
      paragraphs: ['上年度没有裁员或裁员率低于规定标准的企业，可以申请返还部分失业保险费。'],
      age: 26,
    },
  ],
  [
    '市级政策信息',
    40,
    {
      title: '澜川市中小企业贷款贴息申报指南',
      subTitle: '本季度末前提交',
      paragraphs: ['在本市经营满一年的中小企业，可凭贷款合同和付息凭证到市民服务中心申请贴息，最高十万元。'],
      picture: 'morning',
      age: 9,
    },
  ],
  [
    '市级政策信息',
    41,
    {
      title: '银企对接会每月第二个周三举行',
      subTitle: '六家银行现场答疑',
      paragraphs: ['地点在市工商业联合会二楼，请带上营业执照和近三个月的流水。'],
      age: 12,
    },
  ],
  [
    '市级政策信息',
    39,
    {
      title: '办税服务厅开设民营企业专窗',
      subTitle: '复杂业务可以预约',
      paragraphs: ['专窗办理发票、退税和优惠备案，工作日九点至十七点开放。'],
      age: 15,
    },
  ],
  [
    '普法宣传',
    38,
    {
      title: '签合同前要看清的五件事',
      subTitle: '工商联法律服务团整理',
      paragraphs: ['对方的主体资格、标的与质量、付款期限、违约责任和争议解决方式，缺一不可。'],
      picture: 'law',
      age: 11,
    },
  ],
  [
    '专精特新人才',
    38,
    {
      title: '专精特新企业人才引进补贴开始申报',
      paragraphs: ['新引进的工程师和高级技工，按职称给予企业一次性补贴，并优先安排人才公寓。'],
      age: 18,
    },
  ],
  [
    '科技成果转化',
    43,
    {
      title: '职业技术学院发布十二项可转化成果',
      paragraphs: ['涉及农业机械、节能供热和食品加工，有意合作的企业可与学院科研处联系。'],
      picture: 'school',
      age: 24,
    },
  ],
  [
    '市情简介',
    43,
    {
      title: '走进澜川',
      subTitle: '两区一县，临河而兴',
      paragraphs: ['澜川市辖湖滨区、东岭区和青禾县，澜河穿城而过，形成了农产品加工、物流和旅游三个主要产业。'],
      picture: 'river',
      age: 60,
    },
  ],
  [
    '商会动态',
    43,
    {
      title: '餐饮商会与合作社签订直供协议',
      subTitle: '蔬菜从大棚到厨房不超过半天',
      paragraphs: ['首批十六家餐馆参加，价格每周公布一次。'],
      age: 7,
    },
  ],
  [
    '巡察动态',
    202,
    {
      title: '区委巡察组进驻柳荫街道',
      subTitle: '时间一个月，欢迎居民反映情况',
      paragraphs: ['巡察组重点了解社区公示、惠民资金和办事作风，居民可以通过“巡察信箱”反映问题。'],
      picture: 'grid',
      age: 6,
    },
  ],
  [
    '巡察动态',
    202,
    {
      title: '巡察已覆盖十二个社区',
      paragraphs: ['巡察组走访居民六百余户，收集意见建议一百八十多条，已全部转交有关部门办理。'],
      age: 34,
    },
  ],
  [
    '巡察整改',
    204,
    {
      title: '荷塘社区补齐财务公示',
      subTitle: '今后每季度第一周更新',
      paragraphs: ['针对巡察指出的公示不及时问题，社区补上了前两个季度的收支明细，并由居民代表监督。'],
      picture: 'morning',
      age: 13,
    },
  ],
]

/**
 * Age counts days, so ascending age means newest first: the entry of 6 days leads, that of 60 days
 * ends the list. The sort works on a copy and leaves known as written. typeModel has to come after
 * the spread, or the default set by article would win.
 */
export const apart: Partial<Article>[] = known
  .toSorted(([, , one], [, , other]) => one.age - other.age)
  .map(([typeModel, categoryId, source]) => ({ ...article(categoryId)(source), typeModel }))

/**
 * Derived from the entries, so the 13 articles give 10 names. A model added above is kept out of
 * the general news without further change; a misspelt one would become a model of its own.
 */
export const models = new Set(known.map(([typeModel]) => typeModel))
