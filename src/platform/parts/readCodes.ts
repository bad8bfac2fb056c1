import { BarcodeDetector, prepareZXingModule } from 'barcode-detector/ponyfill'
import reader from 'zxing-wasm/reader/zxing_reader.wasm?url'

prepareZXingModule({ overrides: { locateFile: () => reader } })
const detector = new BarcodeDetector({ formats: ['qr_code'] })

/** The text of a QR code in a picture or in what a video shows now. */
export async function readCode(picture: ImageBitmapSource): Promise<string | undefined> {
  const [code] = await detector.detect(picture)
  return code?.rawValue || undefined
}
