import { showModal } from './feedback'

/** Whether the server holds a newer release. Its files have other names, and those of the one that runs are gone. */
export async function isOutdated() {
  const script = document.querySelector('script[type=module][src]')?.getAttribute('src')
  try {
    const reply = await fetch(location.pathname, { cache: 'no-store' })
    return Boolean(script) && reply.ok && !(await reply.text()).includes(script!)
  } catch {
    return false
  }
}

let asking = false

/** Pages and controls load when they are first used. Loading anew keeps the open pages and what was typed. */
export function watchRelease() {
  addEventListener('vite:preloadError', async () => {
    if (asking) return
    asking = true
    if (await isOutdated()) {
      const { confirm } = await showModal({ content: '应用已更新，重新加载后才能继续', confirmText: '重新加载' })
      if (confirm) location.reload()
    }
    asking = false
  })
}
