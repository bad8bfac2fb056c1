import { onBeforeUnmount, onMounted, shallowRef } from 'vue'

/** Keeps a layer within what the keyboard leaves: some phones lay it over the page and move that up instead. */
export function useVisibleArea() {
  const edges = shallowRef({})
  const view = window.visualViewport

  function measure() {
    if (!view || view.scale > 1) return
    const below = document.documentElement.clientHeight - view.offsetTop - view.height
    edges.value = { top: `${view.offsetTop}px`, bottom: `${Math.max(0, below)}px` }
  }
  onMounted(() => {
    measure()
    view?.addEventListener('resize', measure)
    view?.addEventListener('scroll', measure)
  })
  onBeforeUnmount(() => {
    view?.removeEventListener('resize', measure)
    view?.removeEventListener('scroll', measure)
  })
  return edges
}
