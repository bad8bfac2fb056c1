import { nativeModule } from './phone'

/** Turns the whole interface grey for the rest of the run. */
export function turnGrey() {
  const native = nativeModule<{ gray(): void }>('DxGrayModule')
  if (native) native.gray()
  else document.documentElement.classList.add('grey')
}
