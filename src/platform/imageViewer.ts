import { loadOverlay } from './overlay'

/** Shows pictures over the whole screen, to be swiped and zoomed, beginning with `current`. */
export const viewImages = (images: string[], current: string = images[0] ?? '') =>
  loadOverlay<void>(() => import('./parts/imageView.vue'), { images, current })
