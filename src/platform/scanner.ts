import { showToast } from './feedback'
import { loadOverlay } from './overlay'
import { nativeModule, phone } from './phone'

declare module './phone' {
  interface Phone {
    /** Reads one QR code; nothing when the user gives up, an error when the scanner fails. */
    scanCode?: () => Promise<string | undefined>
  }
}

interface ScanModule {
  mpaasScan(
    options: { scanType: string[]; hideAlbum: boolean },
    answer: (result: { resp_code: number; resp_result: string; resp_message: string }) => void,
  ): void
}

/** Lets the user scan a QR code or choose a picture of one. Nothing when the user gives up. */
export async function scanCode(): Promise<string | undefined> {
  const native = phone('scanCode')
  return native ? native() : loadOverlay<string>(() => import('./parts/scannerView.vue'))
}

/** With the phone's scanner module bar codes are read too. */
export function scanAnyCode(): Promise<string | undefined> {
  const module = nativeModule<ScanModule>('Mpaas-Scan-Module')
  if (!module) return scanCode()
  return new Promise((resolve) =>
    module.mpaasScan(
      { scanType: ['qrCode', 'barCode'], hideAlbum: false },
      ({ resp_code, resp_result, resp_message }) => {
        if (resp_code === 11) showToast(resp_message)
        resolve(resp_code === 1000 ? resp_result : undefined)
      },
    ),
  )
}
