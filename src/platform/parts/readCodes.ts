interface Detector {
  detect(picture: ImageBitmapSource): Promise<{ rawValue: string }[]>
}

interface OwnDetector {
  new (options: { formats: string[] }): Detector
  getSupportedFormats(): Promise<string[]>
}

const formats: ['qr_code'] = ['qr_code']

/** Many phones read codes by themselves; for the others a reader is fetched. */
async function loadDetector(): Promise<Detector> {
  const Own = (window as { BarcodeDetector?: OwnDetector }).BarcodeDetector
  if (Own && (await Own.getSupportedFormats()).includes('qr_code')) return new Own({ formats })
  const [{ BarcodeDetector, prepareZXingModule }, { default: file }] = await Promise.all([
    import('barcode-detector/ponyfill'),
    import('zxing-wasm/reader/zxing_reader.wasm?url'),
  ])
  await prepareZXingModule({ overrides: { locateFile: () => file }, fireImmediately: true })
  return new BarcodeDetector({ formats })
}

/** Gives what reads the text of a QR code in a picture, or in what a video shows now. */
export async function loadReader() {
  const detector = await loadDetector()
  return async (picture: ImageBitmapSource) => {
    const [code] = await detector.detect(picture).catch(() => [])
    return code?.rawValue || undefined
  }
}
