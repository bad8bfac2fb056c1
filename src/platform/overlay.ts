import { type Component, createApp } from 'vue'
import { codeFor } from './code'

const open: (() => void)[] = []

/** Lays a view over the whole app and answers what it emits as `done`; nothing when the back key closes it. */
export function showOverlay<Answer>(view: Component, props: object = {}): Promise<Answer | undefined> {
  return new Promise((resolve) => {
    const place = document.createElement('div')
    place.className = 'overlay'
    const leave = () => close()
    const app = createApp(view, { ...props, onDone: close })
    function close(answer?: Answer) {
      if (!open.includes(leave)) return
      open.splice(open.indexOf(leave), 1)
      app.unmount()
      place.remove()
      resolve(answer)
    }
    open.push(leave)
    document.querySelector('.phone')!.append(place)
    app.mount(place)
  })
}

/** The same for a view whose code comes with its first use. */
export async function loadOverlay<Answer>(load: () => Promise<{ default: Component }>, props?: object) {
  const view = await codeFor(load)
  return view && showOverlay<Answer>(view.default, props)
}

export const isCovered = () => open.length > 0

/** Closes the uppermost view, if any. */
export function closeOverlay() {
  const leave = open.at(-1)
  leave?.()
  return leave !== undefined
}
