import { showToast } from '@/platform/feedback'
import { type ApiResponse, refusalOf, succeeded } from '@/utils/request'

/** What a reply brings. A refusal brings nothing, and the user is told why. */
export function dataOrTell<Data>(reply: ApiResponse<Data>) {
  if (succeeded(reply)) return reply.data
  showToast(refusalOf(reply))
}
