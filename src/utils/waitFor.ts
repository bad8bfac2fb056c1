import { masked } from '@/platform/feedback'
import { topPage } from '@/platform/pages'
import { tellFailure } from './useSubmit'

/**
 * Waits for what a tap needs before it can go on, as when it opens what the server has yet to name. A second tap
 * meanwhile does nothing. There is no answer for whoever has left the page, nor to a call that failed, which is told.
 */
export async function waitFor<Answer>(answer: Promise<Answer>, text?: string) {
  const page = topPage()
  const isHere = () => topPage() === page
  const found = await masked(() => answer, text).catch((failure) => void (isHere() && tellFailure(failure)))
  return isHere() ? found : undefined
}
