import { viewImages } from '@/platform/imageViewer'
import { navigateTo } from '@/platform/pages'
import { fileAddress } from './uploadFile'

const pictures = ['jpeg', 'jpg', 'gif', 'png', 'svg', 'webp', 'jfif', 'bmp', 'dpg']

/** Shows a stored file: a picture over the screen, anything else on the preview page. */
export function viewer(path: string) {
  if (pictures.includes(path.split('.').at(-1)!)) void viewImages([fileAddress(path)])
  else void navigateTo(`/views/admin/pdfviewer/index?filePath=${encodeURIComponent(path)}`)
}
