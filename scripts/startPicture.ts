import type { Plugin } from 'vite'

/** Lets the start picture show before the app's own style is there: what stands in the head would hold it up. */
export function startPicture(): Plugin {
  return {
    name: 'start-picture',
    transformIndexHtml: {
      order: 'post',
      handler(html) {
        if (!html.includes('id="splash"')) return html
        const styles = html.match(/\s*<link rel="stylesheet"[^>]*>/g) ?? []
        return styles
          .reduce((rest, style) => rest.replace(style, ''), html)
          .replace('<div id="app">', `${styles.join('').trim()}\n    $&`)
      },
    },
  }
}
