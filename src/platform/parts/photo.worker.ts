import { redraw } from './redraw'

export interface PhotoOrder {
  photo: Blob
  quality: number
}

self.onmessage = async ({ data: { photo, quality } }: MessageEvent<PhotoOrder>) => {
  const drawn = await redraw(photo, quality, (width, height) => new OffscreenCanvas(width, height)).catch(() => null)
  self.postMessage(drawn)
}
