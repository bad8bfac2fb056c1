import type { ImMessage } from '@/api/core/immsg'
import { navTo } from '@/core/app'
import { openWorkflow } from '@/core/workflow'

/** A message about a record: it shows as a card, and a tap leads to the record. */
export interface Card {
  badge: string
  title: string
  /** Under the text, where the card leads somewhere. */
  link?: string
  /** Other messages of this kind are ordinary ones. */
  when?: (message: ImMessage) => boolean
  open?: (message: ImMessage) => unknown
}

const approval: Card = {
  badge: '审批',
  title: '工作审批',
  link: '查阅办理',
  open: ({ businessId }) => openWorkflow(businessId),
}

const consultation = (page: string, link: string): Card => ({
  badge: '咨询',
  title: '法律咨询',
  link,
  open({ msgParameter }) {
    const [id, zixunUserId] = String(msgParameter).split(':')
    navTo(`views/cityservice/legalservice/consule/${page}`, { id, zixunUserId })
  },
})

/** By the kind of message. */
const cards: Record<string, Card> = {
  事件督办: approval,
  抄送信息: approval,
  审批信息: approval,
  催办: approval,
  延时办理: approval,
  会议: { badge: '会议', title: '会议通告' },
  通知公告: {
    badge: '通知',
    title: '通知公告',
    link: '查阅办理',
    open: ({ businessId: id }) => navTo('views/core/tzgltzjs/tzgltzjs-view', { id }),
  },
  律师回复: consultation('detail', '查看详情'),
  用户咨询: consultation('lawconsuledetail', '查看咨询'),
  法律援助: {
    badge: '援助',
    title: '法律援助',
    link: '查看详情',
    open: async ({ businessId }) =>
      (await import('@/views/cityservice/legalservice/assistance/parts/aid')).openNotice(businessId!),
  },
}

/** Any other message may carry a page of the app as its link. */
function linkOf({ msgType, msgParameter, receiveCode }: ImMessage): Card | undefined {
  if (msgType === '图片' || !msgParameter) return undefined
  try {
    const { appUrl, buttonText } = JSON.parse(msgParameter) ?? {}
    const name = String(receiveCode)
    if (appUrl) return { badge: name.slice(0, 2), title: name, link: buttonText, open: () => navTo(String(appUrl)) }
  } catch {
    // no link
  }
  return undefined
}

export function cardOf(message: ImMessage) {
  const card = Object.hasOwn(cards, message.msgType) ? cards[message.msgType] : undefined
  return card && (card.when?.(message) ?? true) ? card : linkOf(message)
}

/** A line across the list in place of a message. */
export function noteOf({ msgState, msgType, msgContent, sendUserName }: ImMessage) {
  if (msgState === '0') return `---${sendUserName ?? ''}撤回了一条消息 ---`
  return msgType === '系统消息' ? `--- ${msgContent} ---` : ''
}
