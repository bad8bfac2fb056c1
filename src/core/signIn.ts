import { registerThisPhone } from '@/api/core/mobileclient'
import { restartSignedIn } from './startUp'
import { hideLoading, showLoading } from '@/platform/feedback'
import { type OpenPage, topPage } from '@/platform/pages'
import { useUserStore } from '@/store/user'
import { inTime } from '@/utils/inTime'
import type { ApiResponse, RequestFailure } from '@/utils/request'

/** Without `errMsg` it is the server's refusal, which nobody has told of yet. */
export type SignInFailure = RequestFailure & Partial<ApiResponse>

/** Whoever is signed in waits no longer than this for the push service. */
const patience = 3000

/** The page on which it is. */
let underWay: OpenPage | undefined

/**
 * Runs one sign-in at a time. Success starts the app anew with the session; a refusal is the caller's to treat. Whoever
 * leaves the page has given it up, and may try anew.
 */
export async function signIn(call: () => Promise<unknown>) {
  const page = topPage()
  if (underWay && underWay === page) return
  underWay = page
  // Without a mask: while a slow server thinks, the user can still leave.
  showLoading('正在登录', false)
  try {
    await call()
    useUserStore()
      .loadMember()
      .catch(() => undefined)
    await inTime(registerThisPhone(), patience)
    await restartSignedIn(page)
  } finally {
    if (underWay === page) {
      hideLoading()
      underWay = undefined
    }
  }
}
