import { hasInjectionContext, inject, onActivated, onDeactivated, onScopeDispose } from 'vue'
import { onShow, pageKey, topPage } from '@/platform/pages'

/** Calls when what failed may work again: it shows anew, or the phone that shows it is back online. */
export function useRetry(retry: () => unknown) {
  const page = hasInjectionContext() && inject(pageKey, undefined)
  if (!page) return
  let isPutAway = false
  onDeactivated(() => (isPutAway = true))
  onActivated(() => {
    isPutAway = false
    retry()
  })
  onShow(() => isPutAway || retry())
  const onOnline = () => topPage() === page && !isPutAway && retry()
  addEventListener('online', onOnline)
  onScopeDispose(() => removeEventListener('online', onOnline))
}
