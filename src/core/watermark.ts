import { on } from '@/platform/events'

/** Lengths in 1/750 of the screen's width. */
const tile = 300
const font = 35
const colour = 'rgba(200, 200, 200, 0.3)'

let overlay: HTMLElement | undefined
let listening = false

function drawTile(text: string, width: number) {
  const canvas = document.createElement('canvas')
  const scale = (width / 750) * devicePixelRatio
  canvas.width = canvas.height = Math.ceil(tile * scale)
  const pen = canvas.getContext('2d')!
  pen.scale(scale, scale)
  pen.rotate((-20 * Math.PI) / 180)
  pen.font = `${font}px sans-serif`
  pen.fillStyle = colour
  pen.textBaseline = 'middle'
  // A long name is set closer, so that the time stays whole.
  pen.fillText(text, -80, 250, tile)
  return canvas.toDataURL()
}

function toggle(shown: boolean) {
  if (overlay) overlay.hidden = !shown
}

/** Lays a faint text over the whole app, on every page and every picture taken of it. Taps go through. */
export function showWatermark(text: string) {
  if (!text) throw new Error('canvasText is Requied!')
  const app = document.querySelector('.phone')!
  overlay?.remove()
  overlay = document.createElement('div')
  overlay.className = 'app-watermark'
  overlay.style.backgroundImage = `url(${drawTile(text, app.clientWidth)})`
  app.append(overlay)
  if (listening) return
  listening = true
  on('zepho-show-watermark', () => toggle(true))
  on('zepho-hide-watermark', () => toggle(false))
}

export function removeWatermark() {
  overlay?.remove()
  overlay = undefined
}
