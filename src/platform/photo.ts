import type { PhotoOrder } from './parts/photo.worker'

/** What every phone and browser shows. */
const common = /^image\/(jpeg|png|gif)$/
const small = 500 * 1024

function redrawAside(order: PhotoOrder): Promise<Blob | null> {
  const worker = new Worker(new URL('./parts/photo.worker.ts', import.meta.url), { type: 'module' })
  return new Promise<Blob | null>((resolve) => {
    worker.onmessage = ({ data }: MessageEvent<Blob | null>) => resolve(data)
    worker.onerror = () => resolve(null)
    worker.postMessage(order)
  }).finally(() => worker.terminate())
}

async function redrawHere({ photo, ...order }: PhotoOrder) {
  const { redraw } = await import('./parts/redraw')
  return redraw(photo, order, (width, height) => Object.assign(document.createElement('canvas'), { width, height }))
}

let last: Promise<unknown> = Promise.resolve()

/** One at a time: a drawn photo takes a hundred times the memory of its file. Nothing when it can't be drawn. */
function redraw(order: PhotoOrder): Promise<Blob | null> {
  const draw = () => (typeof OffscreenCanvas === 'undefined' ? redrawHere : redrawAside)(order)
  const drawn = last.then(draw).catch(() => null)
  last = drawn
  return drawn
}

/**
 * A photo in fewer bytes, without holding the page up, and pictures of rare kinds as one that everybody can open.
 * Small photos and those that cannot be drawn come back as they are, and with `onlyRare` all others, too.
 * `quality` from 0 to 100.
 */
export async function compressPhoto(file: File, quality = 80, onlyRare = false): Promise<File> {
  const isRare = file.type.startsWith('image/') && !common.test(file.type)
  if (!isRare && (onlyRare || file.type !== 'image/jpeg' || file.size < small)) return file
  const drawn = await redraw({ photo: file, quality: quality / 100, longest: 4096 })
  if (!drawn || (drawn.size >= file.size && file.type === 'image/jpeg')) return file
  return new File([drawn], file.name.replace(/(\.\w+)?$/, '.jpg'), {
    type: 'image/jpeg',
    lastModified: file.lastModified,
  })
}

/** A picture for a tile: pages that show many photos whole run out of memory. */
export async function smallPicture(file: File): Promise<Blob> {
  const worthIt = file.type.startsWith('image/') && file.size > small / 5
  return (worthIt && (await redraw({ photo: file, quality: 0.7, longest: 480 }))) || file
}
