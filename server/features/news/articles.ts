/*
 * Supplies the sample news of the city as table rows. Short descriptions with an age in days are
 * expanded by article into full records, one group for each channel, and then merged and sorted
 * with pinned ones first and newer before older. Times are worked out when the module loads, so
 * the news looks recent at each start. The same article function also builds the entries kept
 * apart from the city's news.
 */
import type { NewsArticle } from '../../../src/api/core/newsarticle'
import { department, deptOf } from '../../city/departments'
import { city } from '../../city/places'
import { happened } from '../../core/time'

/** What only the server knows of an article. */
export interface Article extends NewsArticle {
  /**
   * Decides in which lists an article appears. The builder below sets one default for all; entries
   * kept apart overwrite it.
   */
  typeModel: string
  auditStatus: number
  isCarousel: 0 | 1
}

const picture = (name: string) => `/admin/sys-file/sample/${name}.webp`

export interface Source {
  /**
   * Its length also enters the number of views, so a changed title changes that number.
   */
  title: string
  subTitle?: string
  /**
   * Each becomes a paragraph of HTML and is inserted as it stands, so bold tags in the text take
   * effect.
   */
  paragraphs?: string[]
  /** Name of a sample picture. */
  picture?: string
  /**
   * Name of a department, the whole city if left out. It has to be one that deptOf and department
   * can resolve, or building the article fails while the module loads.
   */
  area?: string
  /** Days since it was published. */
  age: number
  carousel?: true
  pinned?: true
  /** An article that is nothing but this link. */
  link?: string
  /** Name of a sample video. */
  video?: string
  /** Comments show once they were reviewed. */
  reviewed?: true
  /** Stored files as JSON text. */
  attachments?: string
}

/**
 * Takes the channel first and returns a builder, which can be handed straight to map; the index
 * that map passes along is ignored.
 */
export const article =
  (categoryId: number) =>
  (source: Source): Partial<Article> => {
    const { title, subTitle = null, paragraphs = [], area = city, age, link, video, attachments = null } = source
    // Used for creation and release alike. Articles of the same age get the same time.
    const time = happened(age, '06:30:00')
    // The picture opens the content as a paragraph of its own and serves as the thumbnail too.
    // Without one the content begins with the text.
    const image = source.picture ? `<p><img src="${picture(source.picture)}" width="1050" height="450"></p>` : ''
    // For the content type a link outranks a video: 2 with a link, 0 with a video, otherwise 3.
    // The views only look random: they follow from title and age and lie between 120 and 1019. A
    // title of 4 characters and an age of 60 give 148 + 5460 = 5608, of which 208 remain after
    // division by 900, so 328.
    return {
      articleTitle: title,
      articleSubTitle: subTitle,
      articleContent: image + paragraphs.map((text) => `<p>${text}</p>`).join(''),
      articleContentType: link ? 2 : video ? 0 : 3,
      articleLinkAddress: link ?? null,
      videoAddress: video ? `/admin/sys-file/sample/${video}.mp4` : null,
      thumbnail: source.picture ? picture(source.picture) : null,
      createTime: time,
      releaseTime: time,
      areaText: department(deptOf(area))!.fullName,
      openNumberTimes: 120 + ((title.length * 37 + age * 91) % 900),
      categoryId,
      isOnTop: source.pinned ? 1 : 0,
      attachments,
      isComment: '开',
      isPraise: '开',
      isCommentCheck: source.reviewed ? '开' : '关',
      typeModel: '新闻联播',
      auditStatus: 5,
      isCarousel: source.carousel ? 1 : 0,
    }
  }

/**
 * The file itself is stored by the news feature under this fileName, which must stay the last part
 * of url for the attachment to be found.
 */
export const waterSchedule = {
  url: '/admin/sys-file/velmora/sample-water.txt',
  fileName: 'sample-water.txt',
  originName: '停水时间表.txt',
  fileType: 'txt',
}

/**
 * The pinned notice is as old as the pinned headline. The sort is stable and notices are merged
 * first, so this one leads the list.
 */
const notices: Source[] = [
  {
    title: '杨柳社区周六停水检修的通知',
    subTitle: '周六9:00至12:00，请提前储水',
    paragraphs: [
      '因供水管道例行检修，杨柳社区1至12号楼周六9:00至12:00停水，请居民提前储水。',
      '恢复供水后请先放水片刻，待水清后使用。如有疑问，请联系所在网格的网格员。',
    ],
    area: '杨柳社区',
    age: 0,
    pinned: true,
    reviewed: true,
    attachments: JSON.stringify([waterSchedule]),
  },
  {
    title: '冬季供暖缴费与室温报修指南',
    subTitle: '室温低于18℃，24小时内上门',
    paragraphs: [
      '供暖期间室温低于18℃时，可在首页“事件上报”中报修，维修人员24小时内上门。',
      '缴费可在各街道便民服务大厅办理，老年人可以预约上门代办。',
    ],
    picture: 'heating',
    age: 2,
    carousel: true,
  },
  {
    title: '便民服务大厅延长工作时间',
    subTitle: '每周三办理到晚上八点',
    paragraphs: ['为方便上班的居民，全市便民服务大厅每周三办理到20:00，所有窗口照常受理。'],
    age: 4,
  },
  {
    title: '老年人免费体检开始预约',
    subTitle: '65岁以上居民凭身份证登记',
    paragraphs: ['年满65岁的居民可到所在社区卫生服务站登记，体检包括血压、血糖、心电图等十二个项目。'],
    picture: 'health',
    age: 6,
  },
]

/**
 * The news feature looks for the first title containing 电梯 to attach its sample comments, and
 * fails at start if there is none.
 */
const headlines: Source[] = [
  {
    title: '三十年的早点摊搬进新市场，老味道一样没少',
    subTitle: '书院街道早市改造完成，六十二位摊主回来了',
    paragraphs: [
      '清晨五点半，周师傅揭开蒸笼，第一屉豆沙包冒着热气。他在书院路摆了三十年早点摊，上个月搬进了改造后的早市。',
      '“以前下雨要撑伞，冬天水管会冻。现在有顶棚、有热水，客人也能坐下来吃。”周师傅说，价格没有涨，豆沙包还是一块五。',
      '改造前，街道用两个月听取摊主和居民的意见：保留原来的摊位顺序，加宽过道方便轮椅和婴儿车，把卸货时间提前到五点以前，免得吵醒楼上的住户。',
      '早市每天5:30至10:30开放，周边三条公交线路有站，自行车可以停在北门。',
    ],
    picture: 'evening',
    area: '书院街道',
    age: 2,
  },
  {
    title: '老旧小区加装电梯怎么办？一栋楼的经验',
    subTitle: '从第一次开会到通电，用了七个月',
    paragraphs: [
      '杨柳社区6号楼共六层，十二户人家，平均年龄六十一岁。去年四月，三楼的林阿姨摔伤后下不了楼，大家第一次坐下来谈电梯。',
      '<b>第一步：先听一楼怎么说。</b>采光和噪音是最大的顾虑。设计师把电梯井改成玻璃，并向外移了一米二。',
      '<b>第二步：钱怎么分。</b>一楼不出，二楼出一成，越高出得越多；政府补贴二十万元。方案贴在楼道里，改了四次。',
      '<b>第三步：请社区作证。</b>调解员参加了全部五次会议，分歧写进协议，一条一条解决。',
      '想为自己的楼加装电梯，可以在首页“事件上报”里提出，或到社区服务站领取说明。',
    ],
    picture: 'grid',
    area: '杨柳社区',
    age: 4,
  },
  {
    title: '滨湖步道全线贯通，十二公里风景连成一线',
    subTitle: '沿途新建六处驿站',
    paragraphs: [
      '历时两年，滨湖步道最后一段今天开放，从望湖街道到柳荫街道可以一路沿湖步行。',
      '步道沿途设有六处驿站，提供饮水、休息和应急药品，夜间全程照明。',
    ],
    picture: 'morning',
    video: 'lake',
    age: 0,
    carousel: true,
    pinned: true,
  },
  {
    title: '志愿者走进社区，陪伴独居老人过节',
    paragraphs: ['三百多名志愿者走进二十四个社区，和独居老人一起包饺子、写春联，并为老人检查水电安全。'],
    picture: 'volunteers',
    area: '柳荫街道',
    age: 1,
    carousel: true,
  },
  {
    title: '三条公交线路优化，上学上班更顺路',
    paragraphs: ['2路、7路和11路公交从下周一起调整走向，新增站点九处，早高峰发车间隔缩短到六分钟。'],
    picture: 'traffic',
    age: 3,
    carousel: true,
  },
  {
    title: '文昌小学新校区迎来第一批学生',
    paragraphs: ['新校区可容纳一千二百名学生，操场和图书馆周末向附近居民开放。'],
    picture: 'school',
    area: '书院街道',
    age: 5,
  },
  {
    title: '全市河湖长巡查见成效，水质连续三年改善',
    paragraphs: ['过去一年河湖长巡查一万二千多次，解决排污口、漂浮物等问题八百余件。'],
    picture: 'river',
    age: 8,
  },
]

/**
 * The entry with a link has neither text nor picture. Its address begins with a slash, so the
 * origin of the request is put before it when the article is sent.
 */
const live: Source[] = [
  {
    title: '法律援助进社区，每周五在线答疑',
    paragraphs: ['每周五14:00，法律援助中心的律师在线解答劳动、婚姻和房屋纠纷问题，可在首页“法律服务”中预约。'],
    picture: 'law',
    area: '法律援助中心',
    age: 0,
    carousel: true,
  },
  {
    title: '使用本应用前请了解：用户协议与您的权利',
    link: '/web/static/about/agreement-halvet-people.html?from=news&part=实时',
    age: 1,
  },
  {
    title: '网格员入户走访，把服务送到家门口',
    paragraphs: ['近期网格员将入户走访，核对居民信息并登记需要帮助的家庭，上门时会出示工作证。'],
    picture: 'grid',
    area: '湖滨区',
    age: 2,
  },
  {
    title: '夜市升级，周末延长到晚上十一点',
    paragraphs: ['人民路夜市新增六十个摊位，周末营业到23:00，周边停车场夜间免费。'],
    picture: 'evening',
    age: 4,
  },
]

/**
 * The ids must agree with the numbers given to article below, as the channels of a list are
 * matched against them.
 */
export const categories = [
  { id: 14, name: '公告通告' },
  { id: 15, name: '城市要闻' },
  { id: 17, name: '实时新闻' },
]

/** As lists show them: pinned ones first, then the newest. */
export const articles = [...notices.map(article(14)), ...headlines.map(article(15)), ...live.map(article(17))].sort(
  (one, other) => other.isOnTop! - one.isOnTop! || other.createTime!.localeCompare(one.createTime!),
)
