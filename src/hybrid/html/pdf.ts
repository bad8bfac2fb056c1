/*
 * Opens the PDF, adds one empty canvas per page to the body and draws each canvas once, when it
 * comes within 600 pixels of the view. The notice stays until all canvases stand, and tells the
 * reason if opening fails.
 */
import { getDocument, type PDFDocumentProxy } from 'unpdf/pdfjs'
import { isWebAddress } from '@/utils/webAddress'

/** Draws the PDF file that the query names as `url`: browsers on phones show none inside a page. */
const address = new URLSearchParams(location.search).get('url') ?? ''
const notice = document.querySelector('p')!

async function draw(file: PDFDocumentProxy, number: number, canvas: HTMLCanvasElement) {
  const page = await file.getPage(number)
  const { width } = page.getViewport({ scale: 1 })
  // Fills the canvas's width at the screen's density, at most double. A page 600 wide on a canvas
  // 360 wide with a density of 3 gets 0.6 * 2 = 1.2, so 720 pixels.
  const viewport = page.getViewport({ scale: (canvas.clientWidth / width) * Math.min(devicePixelRatio, 2) })
  // Before the render, because setting a canvas's size empties it.
  Object.assign(canvas, { width: viewport.width, height: viewport.height })
  await page.render({ canvas, viewport }).promise
}

async function open() {
  if (!isWebAddress(address)) throw new Error('no file')
  const file = await getDocument({ url: address }).promise
  const { width, height } = (await file.getPage(1)).getViewport({ scale: 1 })
  // A page is drawn when it comes into view; until then it keeps its place.
  const seen = new IntersectionObserver(
    (entries) => {
      for (const { isIntersecting, target } of entries) {
        if (!isIntersecting) continue
        // Otherwise scrolling back would draw the page again.
        seen.unobserve(target)
        void draw(file, Number((target as HTMLElement).dataset.page), target as HTMLCanvasElement)
      }
    },
    { rootMargin: '600px' },
  )
  for (let number = 1; number <= file.numPages; number++) {
    const canvas = document.createElement('canvas')
    canvas.dataset.page = String(number)
    canvas.style.aspectRatio = `${width} / ${height}`
    document.body.append(canvas)
    seen.observe(canvas)
  }
  notice.remove()
}

open().catch((error) => {
  console.error('PDF did not open', error)
  notice.textContent = error?.name === 'InvalidPDFException' ? '文件已损坏，无法打开' : '文件打开失败，请检查网络'
})
