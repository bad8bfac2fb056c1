import { masked } from '@/platform/feedback'
import { topPage } from '@/platform/pages'
import type { RequestFailure } from './request'
import { tellFailure } from './useSubmit'

/**
 * Waits for what a tap needs before it can go on, as when it opens what the server has yet to name. A second tap
 * meanwhile does nothing. There is no answer for whoever has left the page, nor to a call that failed, which is told.
 */
export async function waitFor<Answer>(answer: Promise<Answer>, text?: string) {
  const page = topPage()
  const isHere = () => topPage() === page
  try {
    const found = await masked(() => answer, text)
    return isHere() ? found : undefined
  } catch (error) {
    const failure = error as RequestFailure | Error
    // Of a lost line the request layer tells.
    if (isHere() && (failure instanceof Error || failure.statusCode === 0)) tellFailure(failure)
    return undefined
  }
}
