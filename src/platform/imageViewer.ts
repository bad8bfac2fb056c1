import { showOverlay } from './overlay'

/** Shows pictures over the whole screen, to be swiped and zoomed, beginning with `current`. */
export async function viewImages(images: string[], current: string = images[0] ?? '') {
  const { default: view } = await import('./parts/imageView.vue')
  await showOverlay(view, { images, current })
}
