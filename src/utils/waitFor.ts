import { masked } from '@/platform/feedback'
import { topPage } from '@/platform/pages'

/**
 * Waits for what a tap needs before it can go on, as when it opens what the server has yet to name. A second tap
 * meanwhile does nothing. There is no answer for whoever has left the page, nor to a call that failed.
 */
export async function waitFor<Answer>(answer: Promise<Answer>, text?: string) {
  const page = topPage()
  const found = await masked(() => answer, text).catch(() => undefined)
  return topPage() === page ? found : undefined
}
