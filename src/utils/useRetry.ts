import { hasInjectionContext, inject, onScopeDispose } from 'vue'
import { onShow, pageKey, topPage } from '@/platform/pages'

/** Calls when what failed may work again: the page shows anew, or the phone that shows it is back online. */
export function useRetry(retry: () => unknown) {
  const page = hasInjectionContext() && inject(pageKey, undefined)
  if (!page) return
  onShow(retry)
  const onOnline = () => topPage() === page && retry()
  addEventListener('online', onOnline)
  onScopeDispose(() => removeEventListener('online', onOnline))
}
