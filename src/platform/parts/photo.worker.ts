/*
 * Draws each photo it is sent away from the page's thread and posts back the JPEG, or null when
 * drawing fails.
 */
import { type Drawing, redraw } from './redraw'

export interface PhotoOrder extends Drawing {
  photo: Blob
}

self.onmessage = async ({ data: { photo, ...order } }: MessageEvent<PhotoOrder>) => {
  const drawn = await redraw(photo, order, (width, height) => new OffscreenCanvas(width, height)).catch(() => null)
  self.postMessage(drawn)
}
