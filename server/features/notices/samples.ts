/*
 * Builds the notices that the server starts with and the copies in their receivers' inboxes. Both
 * come from the same `list`: `notices` has one record for each entry, and `received` one for each
 * receiver and entry, joined by the position in the list as `xxLyid`. Times are counted back from
 * today, so the samples do not age.
 */
import type { NoticeSwitches } from '../../../src/api/core/tzglnotice'
import { deptOf } from '../../city/departments'
import { people, userOf } from '../../city/people'
import { daysFrom } from '../../core/time'
import type { Notice, Received } from '.'

/**
 * Spread first, so that the `switches` of a sample can turn single ones on.
 */
const off = { isReceipt: '关', isPraise: '关', isComment: '关', isCommentCheck: '关' } as const

export const categories = ['停水停电', '社区活动', '办事提醒', '防灾预警', '工作任务'].map((categoryName, index) => ({
  id: index + 1,
  categoryName,
  typeModel: '系统',
}))

interface Sample {
  title: string
  text: string
  category: number
  daysAgo: number
  /** How many of the three have read it. */
  read?: number
  switches?: Partial<NoticeSwitches>
  /** Of a task: by what it is judged. */
  khbz?: string
}

/**
 * The position gives the id, and `category` counts from 1 in `categories`: 4 is 防灾预警.
 */
const list: Sample[] = [
  {
    title: '杨柳社区周六上午停水检修，请提前储水',
    text: '<p>周六9:00至12:00检修管道，期间停水，请提前储水。</p><p>1至6号楼恢复供水后，请先放水两分钟再使用。</p>',
    category: 1,
    daysAgo: 1,
  },
  {
    title: '社区广场周日举办便民义诊',
    text: '<p>周日9:00开始，提供血压、血糖检测和用药咨询，由湖滨区人民医院的三位医生坐诊。</p><p>请带上医保卡和正在服用的药品。</p>',
    category: 2,
    daysAgo: 3,
    read: 1,
    switches: { isPraise: '开', isComment: '开' },
  },
  {
    title: '寒潮蓝色预警：夜间最低零下9℃',
    text: '<p>今夜起气温骤降。请关好门窗，包好水表和外露水管；家有老人的，请留意取暖和用电安全。</p><p>需要帮助请联系网格员陈建国，电话13800000005。</p>',
    category: 4,
    daysAgo: 4,
    switches: { isReceipt: '开' },
  },
  {
    title: '关于更新居民联系方式的通知',
    text: '<p>请在“个人设置”中核对您的手机号码。</p>',
    category: 3,
    daysAgo: 9,
    read: 3,
  },
  {
    title: '请在一周内完成辖区燃气软管排查',
    text: '<p>逐户查看软管是否老化、是否加装报警器，结果录入工作日志。</p>',
    category: 5,
    daysAgo: 10,
    read: 3,
    khbz: '<h4>考核标准</h4><ul><li>入户率不低于95%</li><li>隐患当场告知并登记</li></ul>',
  },
]

const publisher = { fbrName: '刘淑芬', createUserId: userOf('director') }
const receivers = people.filter(
  ({ deptId, userId }) => deptId === deptOf('杨柳社区') && userId !== publisher.createUserId,
)

/**
 * They count as published because `received` already holds their copies; otherwise the repeated
 * job would look for people still to be told.
 */
export const notices = list.map(({ title, text, category, daysAgo, switches }, index): Notice => ({
  ...off,
  isSendMessage: '关',
  isPush: '关',
  ...switches,
  id: index + 1,
  xxTitle: title,
  xxContet: text,
  xxFile: '[]',
  categoryId: category,
  categoryName: categories[category - 1]!.categoryName,
  tztgFl: 1,
  createTime: daysFrom(-daysAgo, '10:00:00'),
  createUserId: publisher.createUserId,
  published: true,
}))

/** A task is for those who work there. */
const isFor = ({ khbz }: Sample, roles: string[] = []) => !khbz || roles.includes('ROLE_WORK')

/**
 * `who` is the receiver's position. With `read: 1` only the first has read it, with 3 the first
 * three; a notice from 3 days ago was then read 2 days ago at 18:20.
 */
export const received = receivers.flatMap(({ userId, nickname = '', roles }, who) =>
  list.flatMap((notice, index): Partial<Received>[] => {
    const { title, text, category, daysAgo, read = 0, switches, khbz } = notice
    // The empty list vanishes in `flatMap`, so no copy arises for this person.
    if (!isFor(notice, roles)) return []
    return [
      {
        ...off,
        ...switches,
        xxLyid: index + 1,
        xxTitle: title,
        xxContet: text,
        xxFile: '[]',
        categoryId: category,
        fbrName: publisher.fbrName,
        fbTime: daysFrom(-daysAgo, '10:00:00'),
        createTime: daysFrom(-daysAgo, '10:00:00'),
        isRead: who < read ? '已读' : '未读',
        ...(who < read && { jsTime: daysFrom(1 - daysAgo, '18:20:00') }),
        ...(khbz && { qtJson: JSON.stringify({ khbz }) }),
        jsYrid: userId,
        jsYrname: nickname,
      },
    ]
  }),
)
