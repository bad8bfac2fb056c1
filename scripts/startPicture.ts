import type { Plugin } from 'vite'

/**
 * Lets the document show its start picture at once: the app's own style, which in the head would hold it up, is asked
 * for early and counts from below it.
 */
export function startPicture(): Plugin {
  return {
    name: 'start-picture',
    transformIndexHtml: {
      order: 'post',
      handler(html) {
        if (!html.includes('id="splash"')) return html
        const styles = html.match(/<link rel="stylesheet"[^>]*>/g) ?? []
        const early = styles.map((style) => style.replace('rel="stylesheet"', 'rel="preload" as="style"'))
        return styles
          .reduce((rest, style) => rest.replace(style, ''), html)
          .replace('<script type="module"', `${early.join('')}\n    $&`)
          .replace('<div id="app">', `${styles.join('')}\n    $&`)
      },
    },
  }
}
