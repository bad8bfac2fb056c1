/*
 * Shows an activity as a card in lists and as rows on its own page. Both take their tag from
 * `state`, which is worked out from the end time on each call and not stored, so it follows the
 * clock of the device.
 */
import dayjs from 'dayjs'
import { type SocialWorkActivity, socialWorkActivityApi } from '@/api/cityservice/socialworkhdmanage'
import { longText, text, upTo } from '@/components/form/rowKinds'
import type { FormLine, StateTag } from '@/components/form/rows'
import type { RecordCard, RecordLine } from '@/components/page/recordList'
import { minuteText } from '@/utils/time'
import activityHead from './activityHead.vue'

type Activity = SocialWorkActivity

/**
 * The end itself no longer belongs to the activity, and a missing end time counts as over. The
 * start isn't looked at: an activity of next week is 进行中 too.
 */
export const isOngoing = ({ hdJsTime }: Activity) => dayjs(hdJsTime).isAfter(dayjs())
export const state = (activity: Activity): StateTag =>
  isOngoing(activity) ? { text: '进行中', type: 'default' } : { text: '已结束', type: 'danger' }

/** As a list shows it, with what else is told of it there. */
export const card = (...more: RecordLine<Activity>[]): RecordCard<Activity> => ({
  title: 'hdName',
  picture: 'hdCover',
  state,
  lines: [
    { label: '发布单位：', value: 'fbDeptName' },
    { label: '活动类型：', value: 'hdTypeName' },
    ...more,
    { value: ({ hdKsTime }) => `${minuteText(hdKsTime)}开始` },
    { value: ({ hdJsTime }) => `${minuteText(hdJsTime)}结束` },
    { icon: 'location-o', value: 'address' },
  ],
})

export const load = ({ id = '' }) => socialWorkActivityApi.getObj(id)

/** To read; pages add what can be done with it. */
export const rows: FormLine<Activity>[] = [
  {
    label: '活动',
    prop: 'hdCover',
    control: activityHead,
    // The head gets the finished tag along with the record, so the rule for it stays in one place.
    inputs: (activity) => ({ activity, state: state(activity as Activity) }),
  },
  { heading: '活动时间' },
  text('开始', 'hdKsTime'),
  text('结束', 'hdJsTime'),
  { heading: '活动说明' },
  text('活动联系人', 'hdContactsName'),
  text('联系人电话', 'hdContactsTel', { dial: true }),
  text('发布单位', 'fbDeptName'),
  text('活动类型', 'hdTypeName'),
  { heading: '活动内容' },
  longText('', 'hdContent', upTo(2000)),
]
