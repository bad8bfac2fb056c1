import { settings } from '@/config/settings'

/** Inside the WeChat browser a page speaks to the topmost window, which may be this app or its web server's. */
export const inWeixin = /micromessenger/i.test(navigator.userAgent)

export function postToWeixin(payload: object) {
  const origins = new Set([location.origin, new URL(settings.webUrl, location.href).origin])
  for (const origin of origins) top?.postMessage(payload, origin)
}
