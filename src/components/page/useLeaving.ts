import { showModal } from '@/platform/feedback'
import { navigateBack, onBackPress } from '@/platform/pages'

/** Asked where nothing else is said. */
export const stillUnsent = '填写的内容还没有提交，确定离开吗？'

/** Asks before the back key or the arrow leaves the page; without a question `otherwise` decides. */
export function useLeaving(question: () => string | undefined, otherwise: () => boolean = () => false) {
  let agreed = false
  async function ask(content: string) {
    agreed = (await showModal({ title: '提示', content, confirmText: '确认' })).confirm
    if (agreed) void navigateBack()
  }
  onBackPress(() => {
    const content = question()
    if (agreed) return false
    if (!content) return otherwise()
    void ask(content)
    return true
  })
}
