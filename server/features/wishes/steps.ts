import type { Wish, WishProgress, WishRating } from '../../../src/api/civora/dxwishbusiness'

/** A wish with all that has happened to it. */
export interface WishRecord extends Wish {
  createTime?: string
  progress: WishProgress[]
  ratings: WishRating[]
}

const steps: Record<string, [done: string, state: string, text: string]> = {
  0: ['发布', '待受理', '已提交社区'],
  10: ['受理', '待认领', '社区已受理，等待志愿者认领'],
  20: ['认领', '办理中', '志愿者已认领'],
  30: ['办理', '已办理', ''],
  40: ['评价', '已评价', '发布人已评价'],
}

/** What the step that a wish has just taken leaves behind: who did what, and how the wish stands from then on. */
export function noted(wish: WishRecord, { phone }: { phone: string }): Partial<WishRecord> {
  const [handleType, businessState, text] = steps[wish.step]!
  const handleExplain = text || wish.handleExplain || ''
  return { businessState, progress: [...(wish.progress ?? []), { handleType, handleExplain, handleUserTel: phone }] }
}
