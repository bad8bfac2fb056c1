import { type Wish, wishBusinessApi, type WishStory, type WishType } from '@/api/civora/dxwishbusiness'
import { choice, longText, options, text } from '@/components/form/rowKinds'
import type { FormLine } from '@/components/form/rows'
import type { RecordCard } from '@/components/page/recordList'
import { states } from '@/components/page/states'
import type { PageIn } from '@/config/pageTable'
import { navTo } from '@/core/navigation'
import { usePage } from '@/platform/pages'
import { type ApiResponse, succeeded } from '@/utils/request'
import { banner } from './banner'
import wishProgress from './wishProgress.vue'
import wishRatings from './wishRatings.vue'

type Page = PageIn<'views/civora/wallWish/'> | PageIn<'views/civora/wishHandle/'>

/**
 * Micro-wishes and requests for volunteers have the same pages in folders of their own. A page learns from its folder
 * which of the two it shows, and opens the others of that folder.
 */
export function useWishes() {
  const folder = usePage().path.replace(/\w+$/, '') as 'views/civora/wallWish/'
  const wishType: WishType = folder.includes('olunteer') ? '2' : '1'
  return { wishType, open: (page: Page, query?: object) => navTo(`${folder}${page as 'index'}`, query) }
}

const kinds = { 1: '微心愿', 2: '志愿服务' }
export const { at } = states('step', {})

export const wishCard = (open: (wish: Wish) => unknown): RecordCard<Wish> => ({
  title: 'title',
  written: true,
  picture: () => banner,
  state: ({ step, businessState }) => ({ text: businessState, type: Number(step) < 30 ? 'warning' : 'success' }),
  lines: [
    { label: '发布人：', value: 'releaseUserName' },
    { label: '许愿时间：', value: 'releaseTime' },
    { label: '志愿类型：', value: ({ wishType }) => kinds[wishType] },
  ],
  open,
})

/** A wish as its pages show it, together with what has happened to it. */
export type WholeWish = Wish & Omit<WishStory, 'businessInfo'>

export async function loadWish(id = '', more = {}): Promise<ApiResponse<WholeWish>> {
  const reply = await wishBusinessApi.getByBusinessAll(id, more)
  if (!succeeded(reply)) return { ...reply, data: null as never }
  const { businessInfo, ...story } = reply.data
  return { ...reply, data: { ...businessInfo, ...story } }
}

/** What is shown of a wish; to those who deal with it also how to reach the publisher, or the points it brings. */
export function wishRows({ contact = false, points = false } = {}): FormLine<WholeWish>[] {
  const forContact = { when: () => contact }
  return [
    { heading: '发布信息' },
    text('姓名', 'fullName'),
    text('性别', 'sex', forContact),
    text('电话号码', 'tel', forContact, { dial: true }),
    choice('志愿类型', 'wishType', options(kinds)),
    text('标题', 'title'),
    longText('详情', 'demandDetails'),
    text('预设积分', 'integralNum', { when: () => points }),
    { heading: '进程' },
    {
      label: '',
      prop: 'processInfo',
      control: wishProgress,
      inputs: { phones: contact || points, done: contact && !points },
    },
    { heading: '评价' },
    { label: '', prop: 'evaluateInfo', control: wishRatings },
  ]
}
