import { nativeModule } from './phone'

/** The whole interface without colours. A phone that draws it by itself keeps it until the app ends. */
export function turnGrey(grey: boolean) {
  const native = nativeModule<{ gray(): void }>('DxGrayModule')
  if (!native) document.documentElement.classList.toggle('grey', grey)
  else if (grey) native.gray()
}
