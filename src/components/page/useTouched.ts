import { onScopeDispose } from 'vue'
import { usePage } from '@/platform/pages'

/**
 * Whether the user has changed what a form holds. Until the first tap it fills in what it knows by itself; what was
 * typed before a reload of the app counts. What is there before it `isReady` was not typed either.
 */
export function useTouched(filledIn: () => string, isReady = () => true) {
  let begun = usePage().unsent ? '' : undefined
  const begin = () => void (isReady() && (begun ??= filledIn()))
  for (const event of ['pointerdown', 'focusin']) {
    addEventListener(event, begin, true)
    onScopeDispose(() => removeEventListener(event, begin, true))
  }
  return {
    isTouched: () => begun !== undefined && begun !== filledIn(),
    /** All of it is stored. */
    settle: () => void (begun = undefined),
  }
}
