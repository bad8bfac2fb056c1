export interface Drawing {
  /** From 0 to 1. */
  quality: number
  /** Pixels of the longer side at most; phones refuse to draw larger pictures than 4096. */
  longest: number
}

type Canvas = OffscreenCanvas | HTMLCanvasElement

/** Photos come upright by themselves. Older iPhones know no bitmaps. */
async function read(photo: Blob) {
  if (typeof createImageBitmap === 'function') return createImageBitmap(photo)
  const image = new Image()
  image.src = URL.createObjectURL(photo)
  await image.decode().finally(() => URL.revokeObjectURL(image.src))
  return image
}

/** Draws a photo anew, upright and as a smaller JPEG file. */
export async function redraw(
  photo: Blob,
  { quality, longest }: Drawing,
  canvasOf: (width: number, height: number) => Canvas,
) {
  const picture = await read(photo)
  const scale = Math.min(1, longest / Math.max(picture.width, picture.height))
  const canvas = canvasOf(Math.round(picture.width * scale), Math.round(picture.height * scale))
  const pen = canvas.getContext('2d') as CanvasRenderingContext2D | OffscreenCanvasRenderingContext2D
  // A transparent picture would turn black.
  pen.fillStyle = '#fff'
  pen.fillRect(0, 0, canvas.width, canvas.height)
  pen.imageSmoothingQuality = 'high'
  pen.drawImage(picture, 0, 0, canvas.width, canvas.height)
  if ('close' in picture) picture.close()
  const drawn = await ('convertToBlob' in canvas
    ? canvas.convertToBlob({ type: 'image/jpeg', quality })
    : new Promise<Blob | null>((resolve) => canvas.toBlob(resolve, 'image/jpeg', quality)))
  // Some browsers keep the memory of a canvas that nobody uses any more.
  canvas.width = canvas.height = 0
  return drawn
}
