import { watch } from 'vue'
import { useLeaving } from '@/components/page/useLeaving'
import { usePage } from '@/platform/pages'

/** What the app fills in by itself, sometimes later. */
const own = { areaId: undefined, areaName: undefined, nextUserList: undefined }
const filledIn = (record: object) => JSON.stringify({ ...record, ...own })

/** Asks before somebody leaves what he has filled in, and answers whether there is any. `record` is there while it can be changed. */
export function useUnsent(record: () => object | undefined, isWaiting = () => false) {
  const page = usePage()
  let begun = ''
  watch(
    () => !!record(),
    (opens) => opens && (begun = page.unsent ? '' : filledIn(record()!)),
    { immediate: true },
  )
  const isTyped = () => {
    const now = record()
    return !!now && (isWaiting() || filledIn(now) !== begun)
  }
  useLeaving(() => (isTyped() ? '内容还没有提交，确定离开吗？' : undefined))
  return isTyped
}
