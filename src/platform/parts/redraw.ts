export interface Drawing {
  /** From 0 to 1. */
  quality: number
  /** Pixels of the longer side at most; phones refuse to draw larger pictures than 4096. */
  longest: number
}

type Canvas = OffscreenCanvas | HTMLCanvasElement

/** Draws a photo anew, upright and as a smaller JPEG file. */
export async function redraw(
  photo: Blob,
  { quality, longest }: Drawing,
  canvasOf: (width: number, height: number) => Canvas,
) {
  const bitmap = await createImageBitmap(photo, { imageOrientation: 'from-image' })
  const scale = Math.min(1, longest / Math.max(bitmap.width, bitmap.height))
  const canvas = canvasOf(Math.round(bitmap.width * scale), Math.round(bitmap.height * scale))
  const pen = canvas.getContext('2d') as CanvasRenderingContext2D | OffscreenCanvasRenderingContext2D
  // A transparent picture would turn black.
  pen.fillStyle = '#fff'
  pen.fillRect(0, 0, canvas.width, canvas.height)
  pen.imageSmoothingQuality = 'high'
  pen.drawImage(bitmap, 0, 0, canvas.width, canvas.height)
  bitmap.close()
  if ('convertToBlob' in canvas) return canvas.convertToBlob({ type: 'image/jpeg', quality })
  return new Promise<Blob | null>((resolve) => canvas.toBlob(resolve, 'image/jpeg', quality))
}
