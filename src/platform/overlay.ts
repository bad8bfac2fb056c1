import { type Component, createApp } from 'vue'
import { hideLoading, showLoading, showToast } from './feedback'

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

let loading = false

/** The same for a view whose code comes with its first use. A second tap meanwhile opens no second one. */
export async function loadOverlay<Answer>(load: () => Promise<{ default: Component }>, props?: object) {
  if (loading) return undefined
  loading = true
  const slow = setTimeout(() => showLoading(), 300)
  try {
    const { default: view } = await load()
    return showOverlay<Answer>(view, props)
  } catch (error) {
    console.error('view did not load', error)
    showToast('加载失败，请检查网络')
    return undefined
  } finally {
    clearTimeout(slow)
    hideLoading()
    loading = false
  }
}

/** Closes the uppermost view, if any. */
export function closeOverlay() {
  const leave = open.at(-1)
  leave?.()
  return leave !== undefined
}
