import './platform/polyfills'
import './platform/look'
import { createPinia } from 'pinia'
import { createApp } from 'vue'
import App from './App.vue'
import { get } from './config'
import { navTo } from './core/navigation'
import { startUp } from './core/startUp'
import { followFocus } from './platform/focus'
import { watchKeyboard } from './platform/keyboard'
import { startPages } from './platform/pages'
import { watchRelease } from './platform/release'
import { followTypeSize } from './platform/typeSize'
import './styles/index.css'
// Every start shows it, or builds it below the page it shows.
import './pages/index/halvet-people/index.vue'

// The built app's style waits below the start picture. In the head, above those of the pages, it gives way to them.
for (const style of document.querySelectorAll('body link[rel="stylesheet"]')) {
  const first = style.cloneNode() as HTMLLinkElement
  first.onload = () => style.remove()
  document.head.prepend(first)
}

document.title = get('title')
const app = createApp(App).use(createPinia())
// Journeys, and the scripts that make pictures, open pages with it.
app.config.globalProperties.$navTo = navTo

// One at a time: a slow phone draws and answers between them.
const steps = [
  startUp,
  followTypeSize,
  () => app.mount('#app'),
  startPages,
  () => {
    followFocus()
    watchKeyboard()
    watchRelease()
    // Wheels and lists are moved by touch; a mouse can do the same.
    if (!('ontouchstart' in window)) void import('@vant/touch-emulator')
  },
]
const next = () => {
  steps.shift()?.()
  if (steps.length) setTimeout(next)
}
setTimeout(next)
