import { onErrorCaptured } from 'vue'

/**
 * For what a server puts together: a part below this component that can't be drawn, for a slip in its settings, say,
 * draws nothing, and takes neither the others nor the page with it.
 */
export const partsApart = () =>
  onErrorCaptured((error) => {
    console.error('a part of the page broke', error)
    return false
  })
