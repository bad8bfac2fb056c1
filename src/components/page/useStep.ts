import { ref, watch } from 'vue'
import { isEntered, remember, usePage } from '@/platform/pages'

/** Where one is in a form of several steps. A reload that brings back what was typed leads there again. */
export function useStep(first = 0) {
  const page = usePage()
  const step = ref(isEntered(page) ? Number(page.query.step ?? first) : first)
  watch(step, (now) => remember(page, { ...page.query, step: now }))
  return step
}
