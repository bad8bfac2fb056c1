import type { ImMessage } from '@/api/core/immsg'
import { pageFromData, type PagePath } from '@/config/pageTable'
import { navTo } from '@/core/navigation'
import { openWorkflow } from '@/core/workflow'
import { emit } from '@/platform/events'
import { useUserStore } from '@/store/user'
import { readJson } from '@/utils/readJson'

/** A message about a record: it shows as a card, and a tap leads to the record. */
interface Card {
  /** The title when left out. */
  badge?: string
  title: string
  /** Under the text, where the card leads somewhere. */
  link?: string
  /** Brackets in its text are no faces. */
  plain?: boolean
  /** The one conversation in which messages of this kind are cards. */
  only?: string
  open?: (message: ImMessage) => unknown
}

const approval: Card = {
  badge: '审批',
  title: '工作审批',
  link: '查阅办理',
  plain: true,
  open: ({ businessId }) => openWorkflow(businessId),
}

/** Leads to the page of the record that the message is about. */
const record = (badge: string, title: string, page: PagePath): Card => ({
  badge,
  title,
  link: '查阅办理',
  open: ({ businessId: id }) => navTo(page, { id }),
})

const consultation = (page: 'detail' | 'lawconsuledetail', link: string): Card => ({
  title: '法律咨询',
  only: '法律咨询',
  link,
  open({ msgParameter }) {
    const [id, zixunUserId] = String(msgParameter).split(':')
    if (zixunUserId) navTo(`views/cityservice/legalservice/consule/${page}`, { id, zixunUserId }, '1')
  },
})

async function openNotary({ msgParameter }: ImMessage) {
  const told = readJson<{ id: number; applyState: number } | null>(msgParameter)
  const { openNotice } = await import('@/views/cityservice/legalservice/gongzhengfuwu/parts/application')
  if (told?.id) await openNotice(told)
}

/** By the kind of message. */
const cards: Record<string, Card> = {
  事件督办: approval,
  抄送信息: approval,
  审批信息: approval,
  催办: approval,
  延时办理: approval,
  会议: { badge: '会议', title: '会议通告' },
  活动: { badge: '活动', title: '活动通知' },
  提案: { badge: '提案', title: '提案通知' },
  社情民意: { badge: '社情民意', title: '社情民意通知' },
  政协通知公告: { title: '政协通知公告' },
  日程安排: { badge: '日程', title: '日程安排' },
  视频会议: {
    badge: '视频',
    title: '视频会议',
    link: '进行会议室',
    open: ({ businessId: id }) => emit('openHST', { id, name: useUserStore().userInfo?.nickname }),
  },
  通知公告: record('通知', '通知公告', 'views/core/tzgltzjs/tzgltzjs-view'),
  任务派发: record('任务', '任务派发', 'views/core/tzgltzjs/rwpf/rwpf-view'),
  任务管理: record('任务', '任务管理', 'views/core/task/view'),
  任务指令: record('任务指令', '任务指令', 'views/citydata/jdrh/task/taskInfo'),
  公证预约: { title: '公证预约', link: '查阅办理', open: openNotary },
  律师回复: consultation('detail', '查看详情'),
  用户咨询: consultation('lawconsuledetail', '查看咨询'),
  法律援助: {
    title: '法律援助',
    only: '法律援助',
    link: '查看详情',
    open: async ({ businessId }) =>
      (await import('@/views/cityservice/legalservice/assistance/parts/aid')).openNotice(businessId!),
  },
}

/** Any other message may carry a page of the app as its link. */
function linkOf({ msgType, msgParameter, receiveCode }: ImMessage): Card | undefined {
  if (msgType === '图片') return undefined
  const { appUrl, buttonText } = readJson<{ appUrl?: unknown; buttonText?: string } | null>(msgParameter) ?? {}
  const title = String(receiveCode)
  if (!appUrl) return undefined
  return { badge: title.slice(0, 2), title, link: buttonText ?? '', open: () => navTo(pageFromData(String(appUrl))) }
}

export function cardOf(message: ImMessage) {
  const card = Object.hasOwn(cards, message.msgType) ? cards[message.msgType] : undefined
  return card && (!card.only || card.only === String(message.receiveCode)) ? card : linkOf(message)
}

/** A line across the list in place of a message. */
export function noteOf({ msgState, msgType, msgContent, sendUserName }: ImMessage) {
  if (String(msgState) === '0') return `---${sendUserName ?? ''}撤回了一条消息 ---`
  return msgType === '系统消息' ? `--- ${msgContent} ---` : ''
}
