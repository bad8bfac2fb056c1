/*
 * Builds what the boards of enterprise posts share: the list, the rows for writing and for reading
 * a post, and the button that starts a chat. `board` turns the settings of one board into a list
 * and translates the chosen tab into a query. The kind of a post, its `releaseType`, runs through
 * all of this: it is found by the tab's name, labels the card, and decides whether price and last
 * day appear.
 */
import type { SupplyDemandPost } from '@/api/cityservice/gslsupplyinfo'
import { ahead, choice, count, date, files, longText, must, options, photos, text } from '@/components/form/rowKinds'
import type { FormLine, FormRow } from '@/components/form/rows'
import type { PageButton } from '@/components/page/press'
import type { RecordList } from '@/components/page/recordList'
import type { PagePath } from '@/config/pageTable'
import { navTo } from '@/core/navigation'
import { friendKey } from '@/core/conversations'
import { useUserStore } from '@/store/user'
import { brief } from '@/utils/brief'

/** Posts of enterprises stand on two boards, which differ in their kinds and in how files are kept. */
type Post = SupplyDemandPost

/**
 * The order counts, as `poster` cuts the choices by number: `poster(2)` offers 供给 and 需求 but not
 * 企业介绍.
 */
const kinds: Record<string, string> = { 0: '供给', 1: '需求', 2: '企业介绍' }
export const kindOf = ({ releaseType }: Partial<Post>) => kinds[String(releaseType)] ?? ''
export const introduces = ({ releaseType }: Partial<Post>) => Number(releaseType) === 2
/**
 * A post whose kind is not chosen yet counts as trading, because Number(undefined) is NaN and not
 * 2. Its price and last day therefore show from the start.
 */
export const trades = (post: Partial<Post>) => !introduces(post)

const opening = '供给'
const mine = '我的发布'

/**
 * `tabs` must hold names just as they are in `kinds`, since a tab is turned back into its kind by
 * name. It should include 供给, whose index is the tab that opens first.
 */
interface Board {
  call: RecordList<Post>['call']
  tabs: string[]
  /** Narrows the posts of everybody, not one's own. */
  open?: object
  /** Shows one post. */
  page: PagePath
  add?: () => unknown
  /** What its text is called. */
  describe: (post: Post) => string
}

export const board = ({ call, tabs, open, page, add, describe }: Board): RecordList<Post> => ({
  call({ tab = opening, ...query }) {
    // The tab 需求 gives '1'; 我的发布 names no kind and gives undefined.
    const releaseType = Object.keys(kinds).find((kind) => kinds[kind] === tab)
    // One's own posts are asked for by user alone, whatever their kind, and without `open`.
    return call({ ...query, ...(tab === mine ? { createUserId: useUserStore().userId } : { releaseType, ...open }) })
  },
  search: 'qyName',
  placeholder: '请输入企业名称...',
  tabs: [...tabs, mine].map((name) => ({ id: name, name })),
  tabField: 'tab',
  tab: tabs.indexOf(opening),
  add,
  card: {
    title: 'qyName',
    state: (post) => ({ text: kindOf(post), type: introduces(post) ? 'default' : 'primary' }),
    lines: [
      { label: '联系人：', value: 'contacts' },
      { label: '联系电话：', value: 'tel' },
      { value: (post) => `${describe(post)}描述：${brief(post.gxDescribe)}` },
      { label: '有效期限：', value: 'validTime', dateformat: 'YYYY-MM-DD', when: trades },
    ],
    open: ({ id }) => navTo(page, { id }),
  },
})

// ---- Rows

/** Who posts, and one of the first so many kinds. */
export const poster = (kindCount: number): FormRow<Post>[] => [
  text('企业名称', 'qyName', must),
  text('联系人', 'contacts', must),
  text('联系电话', 'tel', must, { inputType: 'tel' }),
  choice('发布类型', 'releaseType', options(kinds).slice(0, kindCount), must),
]
export const terms: FormRow<Post>[] = [
  // Nobody gives anything away by leaving the box as it was.
  count('价格', 'price', '元', must, { start: null, step: 10000, when: trades }),
  // Its last day counts.
  date('有效期限', 'validTime', must, {
    inputs: { valueFormat: 'YYYY-MM-DD 23:59:59' },
    rules: ahead('有效期限不能早于今天'),
    when: trades,
  }),
]
export const description = longText<Post>('供需描述', 'gxDescribe', must, { maxlength: 2000 })
export const talk = choice<Post>('在线沟通', 'isCommunicate', options({ 0: '否', 1: '是' }), must)
export const pictures = photos<Post>('展示图片', 'picture', {
  count: 9,
  inputs: { type: 'image', division: ',' },
  // While viewing, the row is left out if there is no picture; while editing it must stay so that
  // one can be added.
  when: ({ picture }, viewing) => !viewing || picture,
})
export const attachments = files<Post>('附件', 'attachments')

/**
 * `annex` is the row for the files, which each board keeps in its own way. `terms` is shared with
 * the form, and its `when` also hides price and last day of an introduction here.
 */
export const reading = (annex: FormRow<Post>): FormLine<Post>[] => [
  { label: '发布类型', text: kindOf },
  text('企业名称', 'qyName'),
  text('联系人', 'contacts'),
  text('联系电话', 'tel', { dial: true }),
  ...terms,
  text('发布人(咨询人)', 'createUserName'),
  description,
  annex,
]

/** Writes to the poster, who has allowed it. */
export const talks: PageButton<Post> = {
  text: '在线咨询',
  // A missing `isCommunicate` counts as no, and nobody is offered a chat with themselves.
  when: ({ isCommunicate, createUserId }) => Number(isCommunicate) === 1 && createUserId !== useUserStore().userId,
  run: ({ createUserId, createUserName }) =>
    navTo('pages/msg/chat/index', {
      receiveType: '好友聊天',
      receiveCode: friendKey(useUserStore().userId!, createUserId),
      receiveName: createUserName,
    }),
}
