import dayjs from 'dayjs'
import type { Activity } from '@/api/civora/dxdoingstymain'
import { choice, dict, longText, options, text } from '@/components/form/rowKinds'
import type { FormLine } from '@/components/form/rows'
import type { PageButton } from '@/components/page/press'
import type { RecordCard, RecordLine } from '@/components/page/recordList'
import { states } from '@/components/page/states'
import { readList } from '@/utils/readJson'

/** Both ends of a period belong to it. */
export const isPast = (time: string) => dayjs(time).isBefore(Date.now())
export const isAhead = (time: string) => dayjs(time).isAfter(Date.now())

/** How much of its time has passed, in percent. */
export function elapsed({ doingsKssj, doingsJssj }: Pick<Activity, 'doingsKssj' | 'doingsJssj'>) {
  if (isAhead(doingsKssj)) return 0
  if (isPast(doingsJssj)) return 100
  return Math.floor((dayjs().diff(doingsKssj) / dayjs(doingsJssj).diff(doingsKssj)) * 100) || 0
}

/** Says what the bar below it shows: not how many places are taken. */
export const progressLine: RecordLine<Activity> = { label: '活动进度：', value: (activity) => `${elapsed(activity)}%` }

export const activityCard = (open: (activity: Activity) => unknown): RecordCard<Activity> => ({
  title: 'doingsMc',
  picture: 'picture',
  state: ({ doingsStatus }) =>
    Number(doingsStatus) === 10 ? { text: '进行中', type: 'success' } : { text: '已结束', type: 'default' },
  lines: [
    { label: '人数：', value: ({ ybmCount, enrollNum }) => `${ybmCount ?? 0} / ${Number(enrollNum) || '不限'}` },
    // Without a space, or in large type the word would stand in a line of its own.
    { value: ({ doingsKssj }) => `${doingsKssj}开始` },
    { value: ({ doingsJssj }) => `${doingsJssj}结束` },
    { icon: 'location-o', value: 'address' },
    progressLine,
  ],
  progress: elapsed,
  open,
})

const { state } = states('doingsStatus', {
  0: ['审核中', 'warning'],
  10: ['进行中', 'success'],
  15: ['已打分'],
  20: ['已结束'],
  99: ['已撤销', 'danger'],
  other: ['审核中', 'warning'],
})

/** An activity at the head of its own page. */
export const activityHead: RecordCard<Activity> = {
  title: 'doingsMc',
  picture: 'picture',
  wide: true,
  state,
  lines: [{ icon: 'location-o', value: 'address' }],
}

const yesNo = options({ 1: '是', 0: '否' })
const programme = ({ timeJson }: Partial<Activity>) =>
  readList<{ kssj: string; explain: string }>(timeJson)
    .map(({ kssj, explain }) => `${kssj}  ${explain}`)
    .join('\n')

export const activityRows: FormLine<Activity>[] = [
  { heading: '活动时间' },
  text('开始', 'doingsKssj'),
  text('结束', 'doingsJssj'),
  { heading: '报名时间' },
  text('开始', 'enrollKssj'),
  text('结束', 'enrollJssj'),
  { heading: '活动说明' },
  text('类型名称', 'doingsTypeMc'),
  dict('活动类别', 'doingsClass', 'hdlxty'),
  text('活动规则', 'contrastName'),
  text('评价类型', 'evaluateTypeName'),
  choice('是否签到', 'sfSign', yesNo),
  choice('是否上传记录', 'sfNotes', yesNo),
  choice('是否打分', 'sfGrade', yesNo),
  choice('审核状态', 'spStatus', options({ 0: '待审核', 1: '已通过', 2: '未通过' })),
  { heading: '活动内容' },
  longText('', 'doingsContent'),
  { heading: '活动安排说明' },
  { label: '', text: programme },
]

/** In these stages nothing can be done: the foot says so in place of a button. */
export const closed = (stage: (activity: Activity) => string, ...texts: string[]) =>
  texts.map((text): PageButton<Activity> => ({
    text,
    type: 'default',
    when: (activity) => stage(activity) === text,
    barred: () => text,
    run: () => undefined,
  }))
