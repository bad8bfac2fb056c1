import { settings } from '@/config/settings'

/**
 * Opened by the WeChat browser itself, a page speaks to the topmost window, which may be this app's or its web
 * server's. In a frame of the app, which has the same origin, it answers the app wherever that runs.
 */
export const inWeixin = !frameElement && /micromessenger/i.test(navigator.userAgent)

export function postToWeixin(payload: object) {
  const origins = new Set([location.origin, new URL(settings.webUrl, location.href).origin])
  for (const origin of origins) top?.postMessage(payload, origin)
}
